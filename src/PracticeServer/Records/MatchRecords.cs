namespace Hollowmere.PracticeServer;

/// <summary>What accounts have achieved: books each match, and tells the statistics and ranks.</summary>
public sealed class MatchRecords
{
    const int FirstRating = 1000, RatingStep = 25, PlacementMatches = 3, FirstWinMerits = 30;

    readonly TownBase town;
    readonly GameCalendar calendar;

    internal MatchRecords(TownBase town, GameCalendar calendar)
    {
        (this.town, this.calendar, OnBooked) = (town, calendar, new(town.Clock.Guard));
        town.OnLoggingIn.Listen(visitor => SendStanding(visitor.Account));
    }

    /// <summary>A finished match has been entered in the account.</summary>
    internal Signal<Account> OnBooked { get; }

    /// <summary>Whether matches yield twice their merit points. Everybody in town is told.</summary>
    public bool DoublesMerits
    {
        get;
        set
        {
            field = value;
            town.TellAll(Multiplier);
        }
    }

    /// <summary>Whether the ranks are told as between two seasons. Everybody in town is told.</summary>
    public bool IsOffseason
    {
        get;
        set
        {
            field = value;
            foreach (var visitor in town.Visitors) SendRanks(visitor.Account);
        }
    }

    internal int MeritMultiplier => DoublesMerits ? 2 : 1;

    Server.CurrencyMultiplierMessage Multiplier => new() { MeritPoints = MeritMultiplier };

    /// <summary>Forgets the account's matches and ranks, and the games that it was credited with. It keeps what it owns.</summary>
    public void StartOver(Account account)
    {
        account.EarnsRanked = true;
        account.LastBonusWin = default;
        account.Matches = new();
        account.MatchesByRole.Clear();
        account.Ranks.Clear();
        SendStanding(account);
    }

    /// <summary>Opens Ranked again to an account that has started over.</summary>
    public void Credit(Account account)
    {
        account.EarnsRanked = false;
        foreach (var rank in account.Ranks.Values) rank.PracticeGamesPlayed = RankedInformation.PRACTICE_GAMES_REQUIRED;
        SendStanding(account);
    }

    /// <summary>
    /// Books a finished match and tells the client its new rank and purse. Call it before the results are sent. The merit points are told
    /// plain, and shown with the multiplier beside them.
    /// </summary>
    public (int RatingChange, int MeritPoints) Book(Account account, GameMode mode, EndGameResult result, params List<int> roles)
    {
        foreach (var counts in (MatchCounts[])[account.Matches, .. roles.Select(account.MatchesAs)])
        {
            counts.Played++;
            if (result == EndGameResult.Win) counts.Won++;
            if (result == EndGameResult.Draw) counts.Drawn++;
        }
        var merits = result switch { EndGameResult.Win => 30, EndGameResult.Draw => 15, _ => 10 };
        if (result == EndGameResult.Win) merits += ClaimFirstWinBonus(account);
        var ratingChange = mode.LobbyType == LobbyType.Ranked ? Rate(account, mode, result) : 0;
        if (account.EarnsRanked && mode.Id == GameModeIds.RankedPractice) CountPractice(account);
        account.Earn(CurrencyType.MeritPoints, merits * MeritMultiplier);
        OnBooked.Raise(account);
        return (ratingChange, merits);
    }

    /// <summary>Books a match that the player walked out of while alive. In a ranked mode that is a loss as well.</summary>
    public void BookLeaving(Account account, GameMode mode)
    {
        account.Matches.Left++;
        if (mode.LobbyType != LobbyType.Ranked) return;
        var rank = RankIn(account, mode);
        if (!IsOffseason) rank.SeasonLeaves++;
        rank.CareerLeaves++;
        account.Matches.Played++;
        Rate(account, mode, EndGameResult.Loss);
    }

    /// <summary>
    /// The account's rank in this mode. A new one begins with the practice games that Ranked asks for, because the whole town is for
    /// practice; only an account that has started over must play them.
    /// </summary>
    public static RankedInformation RankIn(Account account, GameMode mode)
    {
        account.Ranks.TryAdd(mode.Id, new()
        {
            GameMode = mode.Id, SeasonNumber = 1, PlacementGamesRequired = PlacementMatches,
            PracticeGamesPlayed = account.EarnsRanked ? 0 : RankedInformation.PRACTICE_GAMES_REQUIRED,
            SeasonRating = FirstRating, SeasonHighRating = FirstRating, CareerHighRating = FirstRating,
        });
        return account.Ranks[mode.Id];
    }

    /// <summary>Between two seasons only the career goes on.</summary>
    int Rate(Account account, GameMode mode, EndGameResult result)
    {
        var rank = RankIn(account, mode);
        if (result == EndGameResult.Win) rank.CareerWins++;
        else if (result == EndGameResult.Loss) rank.CareerLosses++;
        else rank.CareerDraws++;
        var change = IsOffseason ? 0 : RateInSeason(rank, result);
        account.Send(new Server.RankedInfoUpdateMessage { rankedInfo = rank });
        return change;
    }

    static int RateInSeason(RankedInformation rank, EndGameResult result)
    {
        if (result == EndGameResult.Win) rank.SeasonWins++;
        else if (result == EndGameResult.Loss) rank.SeasonLosses++;
        else rank.SeasonDraws++;
        var change = result switch
        {
            EndGameResult.Win => RatingStep,
            EndGameResult.Loss => -Math.Min(RatingStep, rank.SeasonRating),
            _ => 0,
        };
        rank.SeasonRating += change;
        rank.SeasonHighRating = Math.Max(rank.SeasonHighRating, rank.SeasonRating);
        rank.CareerHighRating = Math.Max(rank.CareerHighRating, rank.SeasonHighRating);
        return change;
    }

    /// <summary>A win in the future was noted by a clock that was wrong, and holds no bonus back.</summary>
    int SecondsSinceBonus(Account account) => town.Clock.UtcNow < account.LastBonusWin ? TimeUtils.SECONDS_IN_DAY
        : (int)Math.Min((town.Clock.UtcNow - account.LastBonusWin).TotalSeconds, TimeUtils.SECONDS_IN_DAY);

    int ClaimFirstWinBonus(Account account)
    {
        if (SecondsSinceBonus(account) < TimeUtils.SECONDS_IN_23_HOURS) return 0;
        account.LastBonusWin = town.Clock.UtcNow;
        account.Send(new Server.LastBonusWinTimeMessage());
        return FirstWinMerits;
    }

    /// <summary>
    /// The client counts unranked matches only, and locks Ranked until there are fifty. So the town credits an account with that many, as
    /// draws, because the client takes all others for wins or losses. The credit is not stored, and is left out when a match's results are
    /// shown.
    /// </summary>
    internal static void SendCounters(Account account, bool isCredited = true) =>
        account.Send(new Server.UserStatisticsMessage { Statistics = CountersOf(account, isCredited) });

    /// <summary>All games, ranked or not, as the client counts them at home.</summary>
    internal static int GamesAsTold(Account account) => CountersOf(account, isCredited: true).GamesPlayed
        + account.Ranks.Values.Sum(rank => rank.CareerWins + rank.CareerLosses + rank.CareerDraws + rank.CareerLeaves);

    static UserStatistics CountersOf(Account account, bool isCredited)
    {
        var (all, ranks) = (account.Matches, account.Ranks.Values);
        var played = all.Played - ranks.Sum(rank => rank.RankedGamesCareerPlayed());
        var credit = isCredited && !account.EarnsRanked ? RankedInformation.TOTAL_GAMES_REQUIRED : 0;
        return new()
        {
            GamesPlayed = played + credit,
            GamesWon = all.Won - ranks.Sum(rank => rank.CareerWins),
            GamesDrawn = all.Drawn - ranks.Sum(rank => rank.CareerDraws) + credit,
            GamesDisconnected = all.Left - ranks.Sum(rank => rank.CareerLeaves),
            FriendsReferred = account.FriendsReferred,
        };
    }

    void SendStanding(Account account)
    {
        account.Send(new Server.LastBonusWinTimeMessage { LastBonusWinTime = SecondsSinceBonus(account) });
        account.Send(calendar.Modes);
        account.Send(calendar.Events);
        account.Send(Multiplier);
        SendCounters(account);
        SendRanks(account);
    }

    void CountPractice(Account account)
    {
        foreach (var rank in account.Ranks.Values) rank.PracticeGamesPlayed++;
        SendRanks(account);
    }

    void SendRanks(Account account)
    {
        foreach (var mode in town.Rules.GameModes.Values.Where(mode => mode.LobbyType == LobbyType.Ranked))
        {
            var rank = RankIn(account, mode);
            rank.IsOffseason = IsOffseason;
            account.Send(new Server.RankedInfoUpdateMessage { rankedInfo = rank });
        }
    }
}
