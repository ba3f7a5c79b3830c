namespace Hollowmere.PracticeServer;

/// <summary>
/// What each human takes away from the match. It is booked when the winner is known, so that leaving early loses nothing.
/// </summary>
sealed class Results(Village village, Dictionary<Seat, Server.BaseMessage> screens)
{
    /// <summary>How long the players may talk after the match.</summary>
    public const int SecondsToLinger = 600;

    public static Results Settle(Village village, int winningGroup, List<Seat> winners)
    {
        var screens = new Dictionary<Seat, Server.BaseMessage>();
        foreach (var seat in village.Seats)
        {
            if (seat.Human is not { } human) continue;
            var isDraw = village.Rules.IsDraw(winningGroup, seat.Role.Id);
            // Walking out on one's side alive is a loss, whatever comes of it.
            var result = seat.HasDeserted ? EndGameResult.Loss
                : winners.Contains(seat) ? EndGameResult.Win
                : isDraw ? EndGameResult.Draw : EndGameResult.Loss;
            var reward = default(MatchReward);
            // What cannot be booked for one of them costs nobody the results.
            village.Clock.Guard(() => reward = human.Settle(village.Setup.Mode, result, RolesPlayed(seat)));
            screens[seat] = new Server.AfterGameScreenDataMessage
            {
                EndGameTimeSeconds = SecondsToLinger, GameMode = village.Setup.Mode.Id, GameResult = result,
                // A client calls a draw a draw for all whose role has no goal of its own, also for who has outlived their rival.
                WinningGroup = isDraw && result == EndGameResult.Win ? WinningGroupIds.Neutrals : winningGroup,
                ELOChange = reward.RatingChange, MeritPointsAwarded = reward.MeritPoints, PlayerList = [.. village.Seats.Select(Row)],
            };
        }
        return new(village, screens);
    }

    public void Show()
    {
        village.IsAfterGame = true;
        village.Each(screens.Keys, seat => seat.Tell(screens[seat]));
        var whoIsThere = new Server.AfterGameScreenUserInfoMessage
        {
            UserState = village.Seats.ToDictionary(seat => seat.Position, seat => seat.Presence switch
            {
                Presence.Here => EndGamePartyMemberStatus.Joined,
                Presence.Gone when !seat.WasCutOff => EndGamePartyMemberStatus.Left,
                _ => EndGamePartyMemberStatus.Disconnected,
            }),
        };
        village.Each(village.Seats, seat => seat.Tell(whoIsThere));
        village.OnPhase.Raise();
    }

    /// <summary>
    /// The roles for which the match is booked: the last one, and earlier ones of the same side. So a vampire hunter who has outlived the
    /// vampires wins as one too. An amnesiac always counts.
    /// </summary>
    static List<int> RolesPlayed(Seat seat) => [.. seat.Roles.Where(role => role == seat.Role || role.Id == RoleIds.Amnesiac
        || (Sides.Of(role) != Side.None && Sides.Of(role) == seat.Side)).Select(role => role.Id).Distinct()];

    static EndGamePartyMemberInfo Row(Seat seat) =>
        new(seat.Name, seat.AccountName, seat.Position, default) { Roles = [.. seat.Roles.Select(role => role.Id)] };
}
