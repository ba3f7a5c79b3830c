namespace Hollowmere.PracticeServer;

/// <summary>Says when the match is over, and for whom.</summary>
sealed class Victory(Village village)
{
    const int QuietDaysToStalemate = 3, DaysToFindTraitor = 3;

    /// <summary>When the last two cannot be rid of each other, the later side of these prevails. No side means a witch here.</summary>
    static readonly List<Side> ByMenace =
    [
        Side.Town, Side.None, Side.Vampire, Side.Mafia, Side.Vethra, Side.SerialKiller, Side.Arsonist, Side.Werewolf, Side.Juggernaut,
        Side.Plague,
    ];

    /// <summary>The winning groups of those who have no side.</summary>
    static readonly Dictionary<int, int> LoneGroups = new()
    {
        [RoleIds.Witch] = WinningGroupIds.Witch, [RoleIds.Amnesiac] = WinningGroupIds.Amnesiac,
        [RoleIds.Executioner] = WinningGroupIds.Executioner, [RoleIds.Survivor] = WinningGroupIds.Survivor,
        [RoleIds.Jester] = WinningGroupIds.Jester, [RoleIds.GuardianAngel] = WinningGroupIds.GuardianAngel,
        [RoleIds.Pirate] = WinningGroupIds.Pirate,
    };

    int? traitorWinsAfter;
    Side winningSide;

    bool IsEvening => village.Phase is not (Phase.DayTransition or Phase.Day);

    /// <summary>If only two are left, the one of the weaker side.</summary>
    Seat? LesserOfTwo => village.Living.OrderBy(seat => ByMenace.IndexOf(seat.Side)).ToList() is [var lesser, _] ? lesser : null;

    Seat? LoneTraitor => village.Living.FirstOrDefault(seat => seat.TraitorTo is not null && village.LeagueOf(seat).Count() == 1);

    /// <returns>The winning group; null while the match goes on.</returns>
    public int? Decide()
    {
        var sides = village.Living.Select(seat => seat.Side).Where(side => side != Side.None).Distinct().ToList();
        // A witch gets on with all but the Town, which must be rid of her too.
        if (sides is [Side.Town] && village.LivingAs(RoleIds.Witch).Any()) sides.Add(Side.None);
        // Without its guest of honour the Town no longer counts.
        if (village.GuestOfHonour is { IsAlive: false }) return sides.Count(side => side != Side.Town) == 0
            ? WinningGroupIds.Draw : GroupOf(sides.MaxBy(ByMenace.IndexOf));
        if (village.Living.ToList() is [var one, var other] && one.Lover == other && (one.Side != other.Side || one.Side == Side.None))
            return WinningGroupIds.Lovers;
        if (sides.Count == 0) return GroupOfTheSideless();
        if (sides.Count == 1) return GroupOf(sides[0]);
        if (IsDecidedBetweenTwo()) return GroupOf(sides.MaxBy(ByMenace.IndexOf));
        if (IsEvening && village.Day >= traitorWinsAfter && LoneTraitor is { } traitor) return GroupOf(traitor.Side);
        return IsEvening && village.QuietDays >= QuietDaysToStalemate ? WinningGroupIds.Draw : null;
    }

    public void WarnOfTheEnd()
    {
        if (LoneTraitor is null)
        {
            traitorWinsAfter = null;
            if (village.QuietDays == QuietDaysToStalemate - 1) village.Seats.Tell(new Server.OneDayBeforeStalemateMessage());
            return;
        }
        traitorWinsAfter ??= village.Day + DaysToFindTraitor - 1;
        // Whoever has only the day that has begun is promised no other.
        if (LesserOfTwo?.Is(RoleIds.Mayor) == true) traitorWinsAfter = village.Day;
        village.Seats.Tell(new Server.DaysLeftToFindTraitorMessage { DaysLeft = traitorWinsAfter.Value - village.Day + 1 });
    }

    public List<Seat> WinnersWith(int group) => [.. village.Seats.Where(seat => HasWon(seat, isDraw: group == WinningGroupIds.Draw)
        || (group == WinningGroupIds.Lovers && seat.IsAlive)
        || seat.Rival?.Death?.Hour < (seat.Death?.Hour ?? int.MaxValue))];

    /// <summary>The group whose victory a winner celebrates: not another's, if they have won by a goal of their own.</summary>
    public int GroupToCelebrate(Seat winner, int group) =>
        group is WinningGroupIds.Draw or WinningGroupIds.Neutrals or WinningGroupIds.Lovers
            || (winner.Side != Side.None && winner.Side == winningSide)
            ? group : LoneGroups.GetValueOrDefault(winner.Role.Id, WinningGroupIds.Neutrals);

    /// <summary>
    /// Two players cannot outvote each other, unless one is a mayor. So if the weaker side's one is, they get the day that has begun; if
    /// they can kill, they get one more night to do so.
    /// </summary>
    bool IsDecidedBetweenTwo() => LesserOfTwo is { } lesser
        && (lesser.Is(RoleIds.Mayor) ? IsEvening : lesser.Role.InitialAttackType == AttackType.None || village.QuietDays > 0);

    int GroupOf(Side side)
    {
        winningSide = side;
        if (side == Side.None) return GroupOfTheSideless();
        return side == Side.Plague && village.LivingAs(RoleIds.Pestilence).Any() ? WinningGroupIds.Pestilence : (int)side;
    }

    int GroupOfTheSideless()
    {
        var groups = village.Living.Where(seat => seat.Side == Side.None && HasWon(seat, isDraw: false))
            .Select(seat => LoneGroups[seat.Role.Id]).Distinct().ToList();
        return groups.Count switch { 0 => WinningGroupIds.Draw, 1 => groups[0], _ => WinningGroupIds.Neutrals };
    }

    /// <summary>A goal that has been reached counts whatever becomes of them.</summary>
    bool HasWon(Seat seat, bool isDraw) => seat.HasReachedGoal || seat.Role.Id switch
    {
        _ when seat.Side != Side.None => seat.Side == winningSide,
        RoleIds.Survivor => seat.IsAlive,
        RoleIds.GuardianAngel => seat.Goal is { IsAlive: true },
        RoleIds.Witch => seat.IsAlive && !isDraw && winningSide != Side.Town,
        _ => false,
    };
}
