namespace Hollowmere.Core;

/// <summary>One server environment (live, test realm, local): where it is, and which debugging switches are on.</summary>
public sealed record SharedInfoProfile
{
    public string Name { get; init; } = "";

    /// <summary>The practice town: the only server that is ever sent a made-up identity or a purchase that cost nothing.</summary>
    public bool IsPractice { get; init; }

    /// <summary>How many times faster than by the rules a match runs there. Only the practice town hurries.</summary>
    public int Pace { get; init; } = 1;

    public string Host { get; set; } = "";
    public int TCPPort { get; init; } = 3600;

    /// <summary>Whether the host may be changed while the program runs.</summary>
    public bool RuntimeConfigurable { get; init; }

    /// <summary>The server's RSA key (X.509 SubjectPublicKeyInfo in Base64), with which logins are sealed.</summary>
    public string PublicKey { get; init; } = "";

    public string AssetURL { get; init; } = "";
    public bool AssetCacheEnabled { get; init; } = true;
    public bool AssetDebugEnabled { get; init; }

    /// <summary>"%0%" stands for the statistic's number, "%1%" for a random one.</summary>
    public string LeaderboardURL { get; init; } = "";

    /// <summary>The game's number in the Steam store; a notice may lead to that page only.</summary>
    public string SteamAppId { get; init; } = "0";

    public bool NetworkDebugMessages { get; init; }
    public int NetworkLogLevel { get; set; }
    public bool ShopDebugEnabled { get; init; }
    public bool AutoBugReportingEnabled { get; init; }

    /// <summary>The store's name for this environment.</summary>
    public string Environment { get; init; } = "";

    // Profiles carry these for other clients.
    public int WebsocketPort { get; init; } = 3700;
    public bool SecureXMLEnabled { get; init; }
    public string FacebookAppURL { get; init; } = "";
}
