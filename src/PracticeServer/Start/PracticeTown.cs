namespace Hollowmere.PracticeServer;

/// <summary>
/// The practice server. It lives on one thread and acts only when its clock is stepped, so a test can run it and several clients on one
/// clock. Each of its themes is a class that is built here, is handed the others that it needs, and registers for its messages.
/// </summary>
public sealed class PracticeTown : TownBase
{
    /// <exception cref="IOException">A port is taken or the data folder is unusable; the message says what to do.</exception>
    public PracticeTown(Clock clock, Log log, TownOptions options) : base(clock, log, options)
    {
        Profile = new()
        {
            Name = "Practice", IsPractice = true, Pace = options.Pace,
            Host = Socket.Host, TCPPort = Socket.Port, PublicKey = Socket.PublicKey, AssetURL = Shelf?.AssetURL ?? "",
            LeaderboardURL = Shelf is null ? "" : $"{Shelf.Url}{StatisticsAndAchievements.Page}?statistic=%0%&random=%1%",
        };

        // The themes hear of a login or a message in this order, so it is also the order in which a client gets their answers.
        var logins = new Logins(this);
        _ = new InventoryAndSettings(this);
        var calendar = new GameCalendar(this);
        MatchRecords = new(this, calendar);
        Notices = new(this);
        Activities = new(this);
        var friendships = new Friendships(this, logins, Activities);
        var sharing = new Sharing(this);
        Matches = new(this, Activities, MatchRecords, sharing, Notices);
        var lobbies = new Lobbies(this, calendar, Activities, Notices, Matches);
        var rankedQueue = new RankedQueue(this, calendar, lobbies);
        var parties = new Parties(this, logins, calendar, Activities, lobbies, rankedQueue);
        var achievements = new StatisticsAndAchievements(this, MatchRecords);
        Promotions = new(this);
        _ = new Referrals(this, logins, Activities);
        var cauldrons = new Cauldrons(this, MatchRecords);
        _ = new Purchases(this, Promotions, cauldrons);
        _ = new Moderation(this, new(calendar, MatchRecords, Notices, Matches, lobbies, achievements, Promotions, cauldrons));
        Regulars = new(this, new(Activities, friendships, parties, lobbies, Matches));
        Open();
    }

    /// <summary>What a client needs to reach this town.</summary>
    public SharedInfoProfile Profile { get; }

    public MatchRecords MatchRecords { get; }
    public NoticesAndCaptchas Notices { get; }
    public ActivityStatuses Activities { get; }
    public Matches Matches { get; }
    public PromotionsAndCodes Promotions { get; }
    public Regulars Regulars { get; }
}
