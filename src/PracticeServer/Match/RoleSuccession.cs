/*
 * Gives seats a new role while the match runs, and tells the seat and its league. FillVacancies
 * and TurnVampire go through Promote, which drops the old goal, while Remember calls Seat.Become
 * itself because it sets a goal of its own. PassTheBook changes no role but moves Mark.Book among
 * the Vethra. What lasts between calls is kept on the village and its seats: YoungestVampire, the
 * book's mark, and the roles each seat has had.
 */
namespace Hollowmere.PracticeServer;

/// <summary>New roles in the middle of a match, and the news of them.</summary>
static class RoleSuccession
{
    static readonly int[] BookOrder = [RoleIds.VethraLeader, RoleIds.HexMaster, RoleIds.Poisoner, RoleIds.Necromancer, RoleIds.Medusa];

    public const int NightOfTheBook = 3;

    /// <summary>
    /// Tells a seat who is in its league. The traitor is left out: a message of his own names him, and none could tell when his role
    /// changes.
    /// </summary>
    public static void IntroduceLeague(Village village, Seat seat)
    {
        var league = village.LeagueOf(seat).Where(member => member.TraitorTo is null).ToList();
        if (league.Count == 0) return;
        int[] positions = [.. league.Positions()], roles = [.. league.Select(member => member.Role.Id)];
        if (seat.Side == Side.Mafia) seat.Tell(new Server.OtherMafiaMessage { Positions = positions, Roles = roles });
        if (seat.Side == Side.Vethra) seat.Tell(new Server.OtherWitchesMessage { Positions = positions, Roles = roles });
        if (seat.Side != Side.Vampire) return;
        // The first call settles who is youngest, and later calls for other vampires keep that
        // choice, so that their lists agree.
        village.YoungestVampire ??= league[^1];
        seat.Tell(new Server.OtherVampiresMessage
        {
            Vampires = [.. league.Select(member =>
                new Server.VampireInfo { Position = member.Position, IsYoungest = member == village.YoungestVampire })],
        });
    }

    /// <summary>After deaths: the Mafia always has a killer, and whoever has lost their purpose finds another.</summary>
    public static void FillVacancies(Village village)
    {
        PromoteInMafia(village);
        foreach (var seat in village.Living)
        {
            // A null goal matches neither goal test, so such a seat keeps its role, as does an
            // executioner who has reached his goal. A hunter is not changed on day 1, even with no
            // vampire alive.
            if (seat.Is(RoleIds.Executioner) && !seat.HasReachedGoal && seat.Goal is { IsAlive: false })
                Promote(village, seat, RoleIds.Jester, new Server.ExecutionerConvertedMessage());
            else if (seat.Is(RoleIds.GuardianAngel) && seat.Goal is { IsAlive: false })
                Promote(village, seat, RoleIds.Survivor, new Server.GuardianAngelPromotedMessage(), uses: 0);
            else if (seat.Is(RoleIds.VampireHunter) && village.Day > 1 && !village.LivingAs(RoleIds.Vampire).Any())
                Promote(village, seat, RoleIds.Vigilante, new Server.VampireHunterPromotedMessage(), uses: 1);
        }
        if (village.YoungestVampire is not { IsAlive: false } fallen) return;
        // With no vampire left this becomes null and the message below reaches nobody;
        // IntroduceLeague can then name a youngest afresh.
        village.YoungestVampire = village.LivingOf(Side.Vampire).LastOrDefault();
        village.LivingOf(Side.Vampire).Tell(
            new Server.VampireDiedMessage { DeadPosition = fallen.Position, YoungestPosition = village.YoungestVampire?.Position });
    }

    public static void TurnVampire(Village village, Seat seat)
    {
        // Sent before the promotion, while the newcomer is not yet a vampire, so that only the
        // others get it. YoungestVampire in turn must be set before IntroduceLeague, whose list
        // marks the youngest.
        village.AllOf(Side.Vampire).Tell(new Server.AddVampireMessage { Position = seat.Position, IsYoungest = true });
        Promote(village, seat, RoleIds.Vampire, new Server.VampirePromotedMessage());
        village.YoungestVampire = seat;
        IntroduceLeague(village, seat);
    }

    public static void Remember(Village village, Seat seat, Role role)
    {
        // Become leaves Goal alone, so a goal found first survives it. Without one,
        // Dealer.WithoutGoal chooses the role, which is why the seat is told seat.Role and not the
        // role passed in.
        seat.Goal = Dealer.GoalFor(village, seat, role.Id);
        seat.Become(seat.Goal is null ? village.Rules.Roles[Dealer.WithoutGoal(role.Id)] : role);
        seat.Tell(new Server.AmnesiacChangedRoleMessage { RoleId = seat.Role.Id, TargetId = seat.Goal?.Position ?? 0 });
        // Become sets the count silently; setting the same number again serves to send it.
        if (seat.Uses != Seat.Uncounted) seat.SetUses(seat.Uses);
        // Outside the three leagues this matches nobody. A vampire is announced without IsYoungest
        // because, unlike TurnVampire, this leaves a known youngest in place.
        village.Seats.Where(seat.IsInLeagueWith).Without(seat).Tell(seat.Side == Side.Vampire
            ? new Server.AddVampireMessage { Position = seat.Position }
            : new Server.AmnesiacConvertedToMafiaOrWitchMessage { Position = seat.Position, RoleId = role.Id });
        IntroduceLeague(village, seat);
        foreach (var traitor in village.LeagueOf(seat).Where(member => member.TraitorTo is not null))
            seat.Tell(new Server.TraitorMessage { Position = traitor.Position });
        foreach (var corpse in village.Seats.Where(corpse => corpse.Has(Mark.Rotten) && seat.Ability.Abroad == Change.Raise))
            seat.Tell(new Server.GhoulRottedMessage { Position = corpse.Position });
    }

    /// <summary>From the third night on, one of the Vethra holds the book that makes their craft deadly.</summary>
    public static void PassTheBook(Village village)
    {
        var circle = village.LivingOf(Side.Vethra).ToList();
        // A traitor cannot hold it, and is told of no book once the others are dead.
        if (circle.Where(seat => seat.TraitorTo is null).MinBy(seat => PlaceInBookOrder(seat.Role.Id)) is not { } heir) return;
        // Day 1 gives 2, day 3 gives 0, and later days stay at 0 instead of going negative.
        var nightsLeft = Math.Max(0, NightOfTheBook - village.Day);
        circle.Tell(new Server.HasNecronomiconMessage { HasNecronomicon = nightsLeft == 0, NightsUntilNecronomicon = nightsLeft });
        // Dead seats are searched too, because the mark outlives its holder; only a living holder
        // keeps the book from passing on.
        var holder = village.Seats.FirstOrDefault(seat => seat.Has(Mark.Book));
        if (nightsLeft > 0 || holder is { IsAlive: true }) return;
        holder?.Clear(Mark.Book);
        heir.Set(Mark.Book);
        if (heir.Role.DefenseTypeWithEnhancement > heir.Defense) heir.Defense = heir.Role.DefenseTypeWithEnhancement;
        village.AllOf(Side.Vethra).Tell(new Server.VethraGotNecronomiconMessage
        {
            IsFirstPossession = holder is null, LostPosition = holder?.Position ?? 0, GainedPosition = heir.Position,
        });
    }

    /// <summary>
    /// IndexOf gives -1 for a role not listed, which would sort ahead of the first heir at 0;
    /// int.MaxValue puts it last instead.
    /// </summary>
    static int PlaceInBookOrder(int roleId) => BookOrder.Contains(roleId) ? Array.IndexOf(BookOrder, roleId) : int.MaxValue;

    static void PromoteInMafia(Village village)
    {
        var family = village.LivingOf(Side.Mafia).ToList();
        if (family.Exists(seat => seat.Is(RoleIds.Godfather))) return;
        if (family.Find(seat => seat.Is(RoleIds.Mafioso)) is { } heir)
        {
            // Only a mafioso who has had no other role rises, and only if some seat, by now dead,
            // is a Godfather. A helper promoted below has at least two roles and so stays Mafioso.
            if (heir.Roles.Count > 1 || !village.Seats.Any(seat => seat.Is(RoleIds.Godfather))) return;
            Promote(village, heir, RoleIds.Godfather, new Server.MafiosoPromotedMessage());
            village.AllOf(Side.Mafia).Without(heir).Tell(new Server.MafiosoPromotedTellMafiaMessage { Position = heir.Position });
        }
        else if (family.Find(seat => seat.TraitorTo is null) is { } helper)
        {
            Promote(village, helper, RoleIds.Mafioso, new Server.MafiaPromotedMessage());
            village.AllOf(Side.Mafia).Without(helper).Tell(new Server.MafiaPromotedTellMafiaMessage { Position = helper.Position });
        }
    }

    static void Promote(Village village, Seat seat, int roleId, Server.BaseMessage news, int? uses = null)
    {
        // Null uses let Become take the new role's own count, while 0 is kept as a real zero.
        seat.Become(village.Rules.Roles[roleId], uses);
        seat.Goal = null;
        seat.Tell(news);
    }
}
