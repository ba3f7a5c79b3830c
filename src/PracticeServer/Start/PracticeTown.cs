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
        var reception = new Reception(this);
        _ = new Wardrobe(this);
        var almanac = new Almanac(this);
        Chronicle = new(this, almanac);
        TownCrier = new(this);
        Whereabouts = new(this);
        var friendships = new Friendships(this, reception, Whereabouts);
        var sharing = new Sharing(this);
        Matches = new(this, Whereabouts, Chronicle, sharing);
        var lobbies = new Lobbies(this, almanac, Whereabouts, TownCrier, Matches);
        var rankedQueue = new RankedQueue(this, almanac, Whereabouts, lobbies);
        var parties = new Parties(this, reception, almanac, Whereabouts, lobbies, rankedQueue);
        var hallOfFame = new HallOfFame(this, Chronicle);
        Offers = new(this);
        _ = new Referrals(this, reception, Whereabouts);
        var brewery = new Brewery(this, Chronicle);
        _ = new Market(this, Offers, brewery);
        _ = new Moderation(this, new(almanac, Chronicle, TownCrier, Matches, lobbies, hallOfFame, Offers, brewery));
        Regulars = new(this, new(Whereabouts, friendships, parties, lobbies, Matches));
        Open();
    }

    /// <summary>What a client needs to reach this town.</summary>
    public SharedInfoProfile Profile { get; }

    public Chronicle Chronicle { get; }
    public TownCrier TownCrier { get; }
    public Whereabouts Whereabouts { get; }
    public Matches Matches { get; }
    public Offers Offers { get; }
    public Regulars Regulars { get; }
}
