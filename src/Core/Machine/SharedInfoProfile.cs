using System.Text.Json.Serialization;

namespace Hollowmere.Core;

/// <summary>One server environment (live, test realm, local): where it is, and which debugging switches are on.</summary>
/// <remarks>The properties have "set", because with "init" whatever a file leaves out would lose the value that stands here.</remarks>
public sealed record SharedInfoProfile
{
    public string Name { get; set; } = "";

    /// <summary>The practice town: the only server that is ever sent a made-up identity or a purchase that cost nothing.</summary>
    public bool IsPractice { get; set; }

    /// <summary>How many times faster than by the rules a match runs there. Only the practice town hurries.</summary>
    public int Pace { get; set; } = 1;

    public string Host { get; set; } = "";
    public int TCPPort { get; set; } = 3600;

    /// <summary>Whether the host may be changed while the program runs.</summary>
    public bool RuntimeConfigurable { get; set; }

    /// <summary>The server's RSA key (X.509 SubjectPublicKeyInfo in Base64), with which logins are sealed.</summary>
    public string PublicKey { get; set; } = "";

    public string AssetURL { get; set; } = "";
    public bool AssetCacheEnabled { get; set; } = true;
    public bool AssetDebugEnabled { get; set; }

    /// <summary>"%0%" stands for the statistic's number, "%1%" for a random one.</summary>
    public string LeaderboardURL { get; set; } = "";

    /// <summary>The game's number in the Steam store; a notice may lead to that page only.</summary>
    public string SteamAppId { get; set; } = "0";

    public bool NetworkDebugMessages { get; set; }
    public int NetworkLogLevel { get; set; }
    public bool ShopDebugEnabled { get; set; }
    public bool AutoBugReportingEnabled { get; set; }

    /// <summary>The store's name for this environment.</summary>
    public string Environment { get; set; } = "";

    // Profiles carry these for other clients.
    public int WebsocketPort { get; set; } = 3700;
    public bool SecureXMLEnabled { get; set; }
    public string FacebookAppURL { get; set; } = "";
}

/// <summary>How a profile is read and written.</summary>
[JsonSerializable(typeof(SharedInfoProfile))]
public sealed partial class ProfileJson : JsonSerializerContext;
