/*
 * Follows what the server tells of the player's name, statistics, ranks, bonus time, events and
 * referrals, and counts finished matches in between. ListenForStanding registers the handlers,
 * which store the news in the service's properties and then raise the matching event. Statistics
 * has two sources: UserStatisticsMessage replaces it whole, and CountMatch adds one match to the
 * copy held. The bonus time is kept as a moment and turned into seconds on reading, so it runs
 * down without further messages.
 */
namespace Hollowmere.Core;

// Name, counters and ranks, and the server's news for the account.
public partial class UserService
{
    static readonly TimeSpan BetweenDailyBonuses = TimeSpan.FromHours(23), BonusWaitUntilTold = TimeSpan.FromSeconds(23);

    /// <summary>
    /// The moment, by clock.UtcNow, at which the next daily bonus falls due; its default value, in
    /// year 1, marks it as unset.
    /// </summary>
    DateTime dailyBonusTime;

    public override int DailyBonusWinTimeRemaining
    {
        get
        {
            // Unset, until the server has told.
            if (dailyBonusTime.Year < 2000) dailyBonusTime = clock.UtcNow + BonusWaitUntilTold;
            // Negative once the moment has passed, so callers must not take the result for a plain
            // duration.
            return (int)Math.Round((dailyBonusTime - clock.UtcNow).TotalSeconds);
        }
        // Takes the seconds since the last win, not the seconds remaining. A value of 3600 puts
        // the next bonus 22 hours ahead, and reading it back at once gives 79200.
        set => dailyBonusTime = clock.UtcNow - TimeSpan.FromSeconds(value) + BetweenDailyBonuses;
    }

    public override void ClearSpecialEvents() => (SpecialEvents, IsSpecialEventsReceived) = ([], false);

    public override void RequestPlayerStatistics() => network.SendMessage(new Client.RequestPlayerStatisticsMessage());

    public override void RequestReferralCodes() => network.SendMessage(new Client.RequestCodesMessage());

    void ListenForStanding()
    {
        network.RegisterCallback<Server.UserInformationMessage>(TakeUserInformation);
        network.RegisterCallback<Server.UserStatisticsMessage>(message => Statistics = message.Statistics);
        network.RegisterCallback<Server.PlayerStatisticsMessage>(message => OnPlayerStatisticsReceived.Raise(message.stats));
        network.RegisterCallback<Server.RankedInfoUpdateMessage>(message => TakeRank(message.rankedInfo));
        game.Heard<Server.AfterGameScreenDataMessage>().Listen(CountMatch);
        network.RegisterCallback<Server.ActiveSpecialEventsMessage>(message =>
        {
            (SpecialEvents, IsSpecialEventsReceived) = (message.specialEvents, true);
            OnActiveSpecialEvents.Raise(SpecialEvents);
        });
        network.RegisterCallback<Server.ActiveGameModesMessage>(message =>
        {
            // The same list object is kept and refilled, so references to it stay valid.
            ActiveGameModes.Clear();
            ActiveGameModes.AddRange(message.activeModes);
            OnActiveGameModesChanged.Raise();
        });
        network.RegisterCallback<Server.LastBonusWinTimeMessage>(message =>
        {
            DailyBonusWinTimeRemaining = message.LastBonusWinTime;
            // Read back through the getter, so listeners receive the seconds left and not the
            // elapsed seconds in the message.
            OnLastBonusWinTimeChanged.Raise(DailyBonusWinTimeRemaining);
        });
        network.RegisterCallback<Server.ReferralCodesMessage>(message =>
        {
            ReferralCodes = message.referralCodesList;
            OnFriendReferralCodesUpdated.Raise();
        });
        network.RegisterCallback<Server.ReferralFeedbackMessage>(message =>
        {
            CurrentFriendReferralFeedback = message.Feedback;
            OnFriendReferralFeedbackReceived.Raise(message.Feedback);
        });
        network.RegisterCallback<Server.GeneralNotificationMessage>(OnGeneralNotification.Raise);
    }

    void TakeUserInformation(Server.UserInformationMessage message)
    {
        (UserInfo.Username, UserInfo.AccountId) = (message.Username, message.AccountId);
        UserInfo.CurrencyTotal[CurrencyType.TownPoints] = message.TownPoints;
        UserInfo.CurrencyTotal[CurrencyType.MeritPoints] = message.MeritPoints;
        OnUserInformationChanged.Raise(UserInfo);
    }

    void TakeRank(RankedInformation rank)
    {
        // Reads the entry before it is replaced. The rating and high of the update held so far
        // become the previous ones, so 1500 followed by 1520 leaves 1500 as PreviousSeasonRating;
        // without an earlier entry the message's own values stay.
        if (RankedInfoMap.TryGetValue(rank.GameMode, out var before))
            (rank.PreviousSeasonRating, rank.PreviousSeasonHigh) = (before.SeasonRating, before.SeasonHighRating);
        RankedInfoMap[rank.GameMode] = rank;
        OnRankedInformationChanged.Raise(rank);
    }

    void CountMatch(Server.AfterGameScreenDataMessage message)
    {
        // Names are compared without regard to case or outer blanks, and if several seats match,
        // the last one is taken.
        var me = message.PlayerList.LastOrDefault(player => UserName.Same(player.AccountName, UserInfo.Username));
        if (me is null || !ActiveGameRules.GameModes.TryGetValue(message.GameMode, out var mode))
        {
            logger.LogWarning($"A match of mode {message.GameMode} is not counted: the mode or the player's own seat is unknown.");
            return;
        }
        // Ranked matches leave these counters untouched; their ratings arrive through TakeRank.
        if (mode.LobbyType == LobbyType.Ranked) return;
        // The rules decide on a draw first, from the winning group and the player's final role;
        // only otherwise does the message's result stand.
        var result = ActiveGameRules.IsDraw(message.WinningGroup, me.FinalRoleId) ? EndGameResult.Draw : message.GameResult;
        if (!Enum.IsDefined(result)) logger.LogWarning($"Unexpected GameResult: {result}");
        // Makes a changed copy and puts it in place of the old one. A win takes 10 played and 4
        // won to 11 and 5; an undefined result raises GamesPlayed alone.
        Statistics = Statistics with
        {
            GamesPlayed = Statistics.GamesPlayed + 1,
            GamesWon = Statistics.GamesWon + (result == EndGameResult.Win ? 1 : 0),
            GamesLost = Statistics.GamesLost + (result == EndGameResult.Loss ? 1 : 0),
            GamesDrawn = Statistics.GamesDrawn + (result == EndGameResult.Draw ? 1 : 0),
        };
    }
}
