namespace Hollowmere.PracticeServer;

/// <summary>
/// Deeds that give somebody a new role. The role changes when the night is over, so that it was the old one all night. What a deed is
/// about puts it in this class; when it happens, its <see cref="Effect"/> says.
/// </summary>
static class Conversion
{
    const int MostVampires = 4;

    /// <summary>Makes the victim a vampire, or kills one who cannot be turned.</summary>
    public static readonly Deed Bite = new(Effect.Kill, (night, visit) =>
    {
        var (village, vampire, victim) = (night.Village, visit.Actor, visit.Target);
        if (victim.Is(RoleIds.VampireHunter))
        {
            victim.Tell(new Server.VampireVisitedMessage { Position = vampire.Position });
            night.Strike(victim, vampire, AttackType.Basic, KillerIds.VampireHunter, Notice.Staked);
        }
        else if (IsTurnable(village, victim)) night.Then(Effect.Convert, () => Turn(night, victim));
        else night.Assault(visit, AttackType.Basic, KillerIds.Vampire, Notice.Bitten);
    });

    public static readonly Deed Remember = new(Effect.Convert, IsUnseen: true, Do: (night, visit) =>
        night.ChangeRoleAtDawn(visit.Actor, () =>
        {
            var role = visit.Target.Role;
            // Nobody can choose a corpse of such a role, unless a forger has written another on its gravestone.
            if (role.Tags.IsSet(RoleTag.Forgettable))
            {
                visit.Actor.Tell(Notice.OneOfAKind);
                return;
            }
            RoleSuccession.Remember(night.Village, visit.Actor, role);
            night.MorningNews.Add(new Server.TellTownAmnesiacChangedRoleMessage { Role = role.Id });
        }));

    public static readonly Deed Infect = new(Effect.Convert, (_, visit) => Catch(visit.Target, visit.Actor));

    /// <summary>
    /// Infects all who have called on somebody infected tonight, or had a call from them. When everybody has the plague, its bearer becomes
    /// Pestilence.
    /// </summary>
    public static readonly Deed SpreadPlague = new(Effect.Clean, GoesOnAlone: true, Do: (night, visit) =>
    {
        var bearer = visit.Actor;
        bearer.Set(Mark.Infected);
        foreach (var call in night.Visits.FindAll(call => call.IsSeen && (call.Actor.Has(Mark.Infected) || call.Target.Has(Mark.Infected))))
        {
            Catch(call.Actor, bearer);
            Catch(call.Target, bearer);
        }
        night.ChangeRoleAtDawn(bearer, () =>
        {
            if (!night.Village.Living.All(seat => seat.Has(Mark.Infected) || seat.Tonight.Fate is not null)) return;
            bearer.Become(night.Village.Rules.Roles[RoleIds.Pestilence]);
            bearer.Tell(new Server.PestilenceConversionMessage());
        });
    });

    /// <summary>After turning somebody, the vampires rest for a night.</summary>
    public static bool CanBite(Village village) => village.LastNightWithBite != village.Day - 1;

    /// <summary>Vampires bite once a night between them: of those who can still go, the one who chose last, or is made to.</summary>
    public static void AgreeOnABite(Night night)
    {
        var bites = night.Visits.FindAll(visit => visit.Deed == Bite && visit.IsSeen);
        foreach (var visit in bites.OrderByDescending(visit => (visit.Actor.Tonight.IsControlled, visit.Actor.Tonight.ChosenAs)).Skip(1))
            visit.IsOff = true;
    }

    /// <summary>
    /// A revealed mayor dies instead, because nothing could tell the town that he is one no longer; and so does whoever has reached a goal
    /// of their own, because they have won as what they are.
    /// </summary>
    static bool IsTurnable(Village village, Seat victim) =>
        victim is { Side: Side.Town or Side.None, Defense: DefenseType.None, Tonight: { Shields.Count: 0, Guards.Count: 0 } }
        && !victim.Has(Mark.Revealed) && !victim.HasReachedGoal && village.LivingOf(Side.Vampire).Count() < MostVampires;

    static void Turn(Night night, Seat victim)
    {
        // A pirate may have plundered for the last time since the bite.
        if (victim.Tonight.Fate is not null || victim.HasReachedGoal) return;
        victim.Tell(Notice.Turned);
        night.Village.LastNightWithBite = night.Village.Day;
        night.ChangeRoleAtDawn(victim, () => RoleSuccession.TurnVampire(night.Village, victim));
    }

    static void Catch(Seat seat, Seat bearer)
    {
        if (seat.Has(Mark.Infected) || !seat.IsAlive || seat == bearer) return;
        seat.Set(Mark.Infected);
        bearer.Tell(new Server.PlagueSpreadMessage { Position = seat.Position });
    }
}
