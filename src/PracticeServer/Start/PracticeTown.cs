namespace Hollowmere.PracticeServer;

/// <summary>
/// The practice server. It lives on one thread and acts only when its clock is stepped, so a test can run it and several clients on one
/// clock. Each of its themes is a class that is built here, is handed the others that it needs, and registers for its messages.
/// </summary>
public sealed class PracticeTown : Commons
{
    /// <exception cref="IOException">A port is taken or the data folder is unusable; the message says what to do.</exception>
    public PracticeTown(Clock clock, Log log, TownOptions options) : base(clock, log, options)
    {
        Profile = new()
        {
            Name = "Practice", IsPractice = true,
            Host = Gate.Host, TCPPort = Gate.Port, PublicKey = Gate.PublicKey, AssetURL = Shelf?.AssetURL ?? "",
            LeaderboardURL = Shelf is null ? "" : $"{Shelf.Url}{HallOfFame.Page}?statistic=%0%&random=%1%",
        };

        // The themes hear of a login or a message in this order, so it is also the order in which a client gets their answers.
        Reception = new(this);
        Wardrobe = new(this);
        Almanac = new(this);
        Chronicle = new(this, Almanac);
        TownCrier = new(this);
        Whereabouts = new(this);
        Friendships = new(this, Reception, Whereabouts);
        Sharing = new(this);
        Matches = new(this, Whereabouts, Chronicle, Sharing);
        Lobbies = new(this, Almanac, Whereabouts, TownCrier, Matches);
        RankedQueue = new(this, Almanac, Whereabouts, Lobbies);
        Parties = new(this, Reception, Almanac, Whereabouts, Lobbies, RankedQueue);
        HallOfFame = new(this, Chronicle);
        Offers = new(this);
        Referrals = new(this, Reception, Whereabouts);
        Brewery = new(this, Chronicle);
        Market = new(this, Offers, Brewery);
        Moderation = new(this, Reception, Almanac, Chronicle, TownCrier, Matches, Lobbies, RankedQueue, HallOfFame, Offers, Brewery);
        Regulars = new(this, new(Whereabouts, Friendships, Parties, Lobbies, Matches));
        Open();
    }

    /// <summary>What a client needs to reach this town.</summary>
    public SharedInfoProfile Profile { get; }

    public Reception Reception { get; }
    public Wardrobe Wardrobe { get; }
    public Almanac Almanac { get; }
    public Chronicle Chronicle { get; }
    public TownCrier TownCrier { get; }
    public Whereabouts Whereabouts { get; }
    public Friendships Friendships { get; }
    public Parties Parties { get; }
    public RankedQueue RankedQueue { get; }
    public Lobbies Lobbies { get; }
    public Matches Matches { get; }
    public HallOfFame HallOfFame { get; }
    public Market Market { get; }
    public Offers Offers { get; }
    public Referrals Referrals { get; }
    public Brewery Brewery { get; }
    internal Sharing Sharing { get; }
    internal Moderation Moderation { get; }
    public Regulars Regulars { get; }
}
