namespace Hollowmere.PracticeServer;

/// <summary>
/// Deeds that end a life, if nothing stronger stands in their way. What a deed is about puts it in this class; when it happens, its
/// <see cref="Effect"/> says.
/// </summary>
static class Kill
{
    public static readonly Deed ForTheMafia = Plain(KillerIds.Mafia);
    public static readonly Deed Stab = Plain(KillerIds.SerialKiller);
    public static readonly Deed Drain = Plain(KillerIds.VethraLeader);
    public static readonly Deed Vitriol = Plain(KillerIds.PotionMaster);
    public static readonly Deed Curse = Plain(KillerIds.HexMaster);
    public static readonly Deed Ghoul = Plain(KillerIds.Necromancer) with { IsUnseen = true };

    /// <summary>The head of the Mafia sends a mafioso in place of that one's own errand, and goes himself only if none can.</summary>
    public static readonly Deed GiveOrder = new(Effect.Protect, (night, visit) =>
    {
        var hand = night.Village.LivingAs(RoleIds.Mafioso)
            .FirstOrDefault(seat => seat is { Presence: not Presence.Gone, Tonight: { IsBlocked: false, IsControlled: false } });
        visit.IsOff = true;
        if (hand is null || !visit.Actor.IsAlive)
        {
            night.Send(new(visit.Actor, ForTheMafia, visit.Target) { Mind = visit.Mind });
            return;
        }
        foreach (var errand in night.ErrandsOf(hand)) errand.IsOff = true;
        night.Send(new(hand, ForTheMafia, visit.Target));
    });

    public static readonly Deed Shoot = new(Effect.Kill, (night, visit) =>
    {
        if (!night.Assault(visit, AttackType.Basic, KillerIds.Vigilante) || !AreBothTown(visit) || !visit.Actor.IsAlive) return;
        night.Then(Effect.Look, () => visit.Actor.Set(Mark.Guilt));
        visit.Actor.Tell(new Server.VigilanteKilledTownMessage());
    });

    public static readonly Deed Execute = new(Effect.Kill, IsUnseen: true, Do: (night, visit) =>
    {
        if (!night.Strike(visit.Actor, visit.Target, AttackType.Unstoppabled, KillerIds.Jailor, Notice.Executed))
        {
            visit.Mind.Tell(Notice.TargetTooStrong);
            return;
        }
        if (!AreBothTown(visit)) return;
        visit.Actor.Memory.HasExecutedTown = true;
        visit.Actor.SetUses(0);
    });

    public static readonly Deed Stake = new(Effect.Kill, (night, visit) =>
    {
        var isVampire = visit.Target.Is(RoleIds.Vampire);
        visit.Mind.Tell(isVampire ? Notice.StakedAVampire : Notice.NoVampireThere);
        if (isVampire) night.Assault(visit, AttackType.Basic, KillerIds.VampireHunter, Notice.Staked);
    });

    public static readonly Deed Ambush = new(Effect.Kill, (night, visit) =>
    {
        night.CallersAt(visit.Target).Where(caller => !caller.IsInLeagueWith(visit.Mind)).Without(visit.Actor)
            .Tell(new Server.AmbusherNightAbilityMessage { Position = visit.Actor.Position });
        OneCaller(night, visit, KillerIds.Ambusher);
    });

    public static readonly Deed Haunt = new(Effect.Kill, IsUnseen: true, Do: (night, visit) =>
        night.Strike(null, visit.Target, AttackType.Unstoppabled, KillerIds.Jester, Notice.Haunted));

    public static readonly Deed Ignite = new(Effect.Kill, (night, visit) =>
    {
        foreach (var victim in night.Village.Living.Where(seat => seat.Has(Mark.Doused)))
            night.Strike(visit.Actor, victim, AttackType.Unstoppabled, KillerIds.Arsonist, Notice.Burned);
    });

    /// <summary>Needs a full moon, unless the werewolf has been raised from the grave.</summary>
    public static readonly Deed Maul = new(Effect.Kill, (night, visit) =>
    {
        if (night.Village.IsFullMoon || visit.Mind != visit.Actor)
            Rampage(night, visit, AttackType.Powerful, KillerIds.Werewolf, Notice.Mauled);
    });

    public static readonly Deed Blight =
        new(Effect.Kill, (night, visit) => Rampage(night, visit, AttackType.Powerful, KillerIds.Pestilence));

    /// <summary>
    /// The juggernaut goes out every night after one kill, attacks callers too after two, and is unstoppable after three.
    /// </summary>
    public static readonly Deed Crush = new(Effect.Kill, (night, visit) =>
    {
        var (brute, power) = (visit.Actor, visit.Actor.Kills >= 3 ? AttackType.Unstoppabled : AttackType.Powerful);
        var hasKilled = brute.Kills >= 2
            ? Rampage(night, visit, power, KillerIds.Juggernaut) : night.Assault(visit, power, KillerIds.Juggernaut);
        if (!hasKilled) return;
        brute.Kills++;
        // Whoever is dead by dawn is promised no other night.
        night.Then(Effect.Convert, () =>
        {
            if (brute is { IsAlive: true, Tonight.Fate: null }) brute.Tell(new Server.JuggernautKillsMessage { Kills = brute.Kills });
        });
    });

    public static readonly Deed Petrify = new(Effect.Kill, (night, visit) =>
    {
        if (night.Assault(visit, AttackType.Powerful, KillerIds.Medusa, Notice.Stoned)) LeaveAStatue(visit.Target);
    });

    public static readonly Deed Gaze = new(Effect.Kill, (night, visit) =>
    {
        foreach (var caller in night.CallersAt(visit.Actor).Where(caller => !caller.IsInLeagueWith(visit.Actor)))
        {
            visit.Actor.Tell(Notice.StruckAVisitor);
            if (night.Strike(visit.Actor, caller, AttackType.Powerful, KillerIds.Medusa, Notice.Stoned)) LeaveAStatue(caller);
        }
    });

    /// <summary>Kills a night later, unless a healer comes first. Whoever dies tonight anyway is told of no tomorrow.</summary>
    public static readonly Deed Poison = new(Effect.Kill, (night, visit) => night.Then(Effect.Convert, () =>
    {
        if (visit.Target.Tonight.Fate is not null) return;
        var (victim, isCurable) = (visit.Target, !visit.Actor.Has(Mark.Book));
        Night.TellHealers(victim);
        if (victim.Defense > DefenseType.None || victim.Tonight.Shields.Count > 0)
        {
            victim.Tell(Notice.PoisonShruggedOff);
            visit.Mind.Tell(Notice.TargetTooStrong);
            return;
        }
        night.Village.Poisonings.Add(new(visit.Actor, victim, isCurable));
        victim.Tell(isCurable ? Notice.Poisoned : Notice.PoisonedBeyondCure);
    }));

    /// <summary>When everybody outside the Vethra is hexed, they all fall.</summary>
    public static readonly Deed LastHex = new(Effect.Kill, GoesOnAlone: true, Do: (night, visit) =>
    {
        var outsiders = night.Village.Living.Where(seat => !seat.IsInLeagueWith(visit.Actor)).ToList();
        if (outsiders.TrueForAll(seat => seat.Has(Mark.Hexed)))
            outsiders.ForEach(seat => night.Strike(visit.Actor, seat, AttackType.Unstoppabled, KillerIds.HexMaster, Notice.HexFell));
    });

    /// <summary>Deaths that were settled before this night: poison, guilt, and having left town.</summary>
    public static void OldDebts(Night night)
    {
        foreach (var (poisoner, victim, _) in night.Village.Poisonings.Where(poisoning => poisoning.Victim.IsAlive))
            Night.Fell(victim, KillerIds.Poisoner, Notice.DiedOfPoison, poisoner);
        night.Village.Poisonings.Clear();
        foreach (var seat in night.Village.Living)
        {
            if (seat.Presence == Presence.Gone) Night.Fell(seat, KillerIds.LeftTown);
            else if (seat.Has(Mark.Guilt)) Night.Fell(seat, KillerIds.Guilt, Notice.DiedOfGuilt);
        }
    }

    public static void OneCaller(Night night, Visit visit, int cause)
    {
        var callers = night.CallersAt(visit.Target).Without(visit.Actor).Where(caller => !caller.IsInLeagueWith(visit.Mind));
        if (night.Village.Random.OneOf(callers) is not { } victim) return;
        visit.Mind.Tell(Notice.StruckAVisitor);
        night.Strike(visit.Actor, victim, AttackType.Basic, cause);
    }

    /// <summary>A serial killer who is kept at home turns on the guest, and spoils their will.</summary>
    public static void TheBlocker(Night night, Visit block)
    {
        block.Target.Tell(Notice.AttackedTheBlocker);
        if (night.Strike(block.Target, block.Actor, AttackType.Basic, KillerIds.SerialKiller)) block.Actor.Tonight.Fate!.IsBloody = true;
    }

    static Deed Plain(int cause) => new(Effect.Kill, (night, visit) => night.Assault(visit, AttackType.Basic, cause));

    static void LeaveAStatue(Seat victim) => victim.Tonight.Fate!.ShownRole = RoleIds.Stoned;

    /// <summary>A traitor regrets killing a townsperson, but nobody regrets killing a traitor.</summary>
    static bool AreBothTown(Visit visit) => Sides.Of(visit.Actor.Role) == Side.Town && visit.Target.Side == Side.Town;

    static bool Rampage(Night night, Visit visit, AttackType power, int cause, Notice lastThought = Notice.Killed)
    {
        var hasKilled = visit.Target != visit.Actor && night.Assault(visit, power, cause, lastThought);
        foreach (var caller in night.CallersAt(visit.Target).Without(visit.Actor))
            hasKilled |= night.Strike(visit.Actor, caller, power, cause, lastThought);
        return hasKilled;
    }
}
