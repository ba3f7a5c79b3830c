/*
 * Keeps the account's name, purse totals, match counters, ranks and news in step with what the
 * server sends. Follow registers the handlers, and nothing here is updated until it has run. Where
 * a handler both stores a value and raises an event, it stores first, so a listener that reads the
 * account finds the new state. CountMatch adds finished matches locally, while a
 * UserStatisticsMessage replaces the counters as a whole.
 */
namespace Hollowmere.Core;

/// <summary>Name, counters and ranks, and the server's news for the account.</summary>
sealed class Standing(IUserService user, INetworkService network, IGameService game, ServiceLogger logger)
{
    /// <summary>
    /// Looked up through the service on each use, so a handler writes to the account the service
    /// holds at that moment.
    /// </summary>
    AccountState Account => user.Account;

    public void Follow()
    {
        network.RegisterCallback<Server.UserInformationMessage>(TakeUserInformation);
        network.RegisterCallback<Server.UserStatisticsMessage>(message => Account.Statistics = message.Statistics);
        network.RegisterCallback<Server.PlayerStatisticsMessage>(message => user.OnPlayerStatisticsReceived.Raise(message.stats));
        network.RegisterCallback<Server.RankedInfoUpdateMessage>(message => TakeRank(message.rankedInfo));
        game.OnGameOver.Listen((_, _) => Account.GamesUntilDecision = Account.Statistics.GamesPlayed);
        game.Heard<Server.AfterGameScreenDataMessage>().Listen(CountMatch);
        network.RegisterCallback<Server.ActiveSpecialEventsMessage>(message =>
        {
            (Account.SpecialEvents, Account.HasSpecialEvents) = (message.specialEvents, true);
            user.OnActiveSpecialEvents.Raise(message.specialEvents);
        });
        network.RegisterCallback<Server.ActiveGameModesMessage>(message =>
        {
            // Emptied and refilled in place, so code that holds this list sees the new modes
            // without fetching it again.
            Account.ActiveGameModes.Clear();
            Account.ActiveGameModes.AddRange(message.activeModes);
            user.OnActiveGameModesChanged.Raise();
        });
        network.RegisterCallback<Server.LastBonusWinTimeMessage>(message =>
        {
            // The setter takes seconds since the last bonus win and the getter gives seconds until
            // the next, so the value raised is not the one received: 3600 goes in, about 79200
            // comes out.
            user.DailyBonusWinTimeRemaining = message.LastBonusWinTime;
            user.OnLastBonusWinTimeChanged.Raise(user.DailyBonusWinTimeRemaining);
        });
        network.RegisterCallback<Server.ReferralCodesMessage>(message =>
        {
            Account.ReferralCodes = message.referralCodesList;
            user.OnFriendReferralCodesUpdated.Raise();
        });
        network.RegisterCallback<Server.ReferralFeedbackMessage>(message =>
        {
            Account.ReferralFeedback = message.Feedback;
            user.OnFriendReferralFeedbackReceived.Raise(message.Feedback);
        });
        network.RegisterCallback<Server.GeneralNotificationMessage>(user.OnGeneralNotification.Raise);
    }

    void TakeUserInformation(Server.UserInformationMessage message)
    {
        (Account.Info.Username, Account.Info.AccountId) = (message.Username, message.AccountId);
        Account.Info.CurrencyTotal[CurrencyType.TownPoints] = message.TownPoints;
        Account.Info.CurrencyTotal[CurrencyType.MeritPoints] = message.MeritPoints;
        user.OnUserInformationChanged.Raise(Account.Info);
    }

    void TakeRank(RankedInformation rank)
    {
        // Must run before the map entry is overwritten. The earlier update's figures become the
        // previous ones: with 1500 held and 1520 arriving, PreviousSeasonRating becomes 1500. The
        // first update for a mode keeps the values it came with.
        if (Account.RankedInfoMap.TryGetValue(rank.GameMode, out var before))
            (rank.PreviousSeasonRating, rank.PreviousSeasonHigh) = (before.SeasonRating, before.SeasonHighRating);
        Account.RankedInfoMap[rank.GameMode] = rank;
        user.OnRankedInformationChanged.Raise(rank);
    }

    void CountMatch(Server.AfterGameScreenDataMessage message)
    {
        var me = message.PlayerList.LastOrDefault(player => UserName.Same(player.AccountName, user.UserInfo.Username));
        if (me is null || !user.ActiveGameRules.GameModes.TryGetValue(message.GameMode, out var mode))
        {
            logger.LogWarning($"A match of mode {message.GameMode} is not counted: the mode or the player's own seat is unknown.");
            return;
        }
        if (mode.LobbyType == LobbyType.Ranked) return;
        // A draw by the game rules overrides the result in the message, and it depends on the role
        // the player ended with, hence the search for the own seat.
        var result = user.ActiveGameRules.IsDraw(message.WinningGroup, me.FinalRoleId) ? EndGameResult.Draw : message.GameResult;
        // An undefined result is only logged; the match still counts as played, but as neither
        // won, lost nor drawn.
        if (!Enum.IsDefined(result)) logger.LogWarning($"Unexpected GameResult: {result}");
        var before = Account.Statistics;
        Account.Statistics = before with
        {
            GamesPlayed = Math.Max(before.GamesPlayed, Account.GamesUntilDecision) + 1,
            GamesWon = before.GamesWon + (result == EndGameResult.Win ? 1 : 0),
            GamesLost = before.GamesLost + (result == EndGameResult.Loss ? 1 : 0),
            GamesDrawn = before.GamesDrawn + (result == EndGameResult.Draw ? 1 : 0),
        };
    }
}
