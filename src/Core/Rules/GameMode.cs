namespace Hollowmere.Core;

public enum LobbyType { Classic, Custom, Ranked }

/// <summary>The brand: the plain game or its expansion.</summary>
public enum PermissionLevel { Unspecified = -1, Classic, Vethra }

public static class GameModeIds
{
    public const int Classic = 1, Custom = 2, AllAny = 3, Ranked = 6, RankedPractice = 10, RapidCustom = 11,
        VethraRanked = 12, VethraClassic = 13, VethraCustom = 14, VethraAllAny = 15, GuestOfHonour = 16, Lovers = 17, Rivals = 18,
        VethraTraitor = 20, MafiaTraitor = 21;
}

public sealed class GameMode
{
    public const string RESTRICTION_NoParty = "NoParty", RESTRICTION_RankedPlay = "RankedPlay";
    public const int UsualLobbyCountdown = 20;

    public int Id { get; init; }

    /// <summary>For developers; players see <see cref="Label"/>.</summary>
    public string Name { get; init; } = "";
    public string Label { get; init; } = "";
    public string Summary { get; init; } = "";
    public LobbyType LobbyType { get; init; }
    public PermissionLevel PermissionLevel { get; init; }

    /// <summary>0, or one more than the <see cref="PermissionLevel"/> whose default mode this is.</summary>
    public int DefaultForBrand { get; init; }
    public int MinimumPlayers { get; init; }
    public int MaximumPlayers { get; init; }

    /// <summary>Trials allowed on one day.</summary>
    public int TrialCount { get; init; }
    public bool Rotating { get; init; }
    public List<string> Flags { get; init; } = [];

    /// <summary>Seconds by the keys of <see cref="Timings"/>.</summary>
    public Dictionary<string, int> TimingProfile { get; init; } = [];

    /// <summary>The fixed role list. A custom mode has a catalog and rule sets instead.</summary>
    public List<Role>? RoleList { get; init; }
    public Catalog? Catalog { get; init; }
    public List<RuleSet>? RoleListRuleSets { get; init; }

    /// <summary>Seconds from the news that the host has started to the match.</summary>
    public int LobbyCountdown => TimingProfile.TryGetValue(Timings.LobbyStart, out var whole) ? whole - 1 : UsualLobbyCountdown;

    public bool IsRapid => TimingProfile.ContainsKey("rapid");
    public bool IsRanked => Flags.Contains(RESTRICTION_RankedPlay);
}

/// <summary>Modes that the mode picker shows together.</summary>
public sealed record GameType(string Name, string Summary, List<GameMode> GameModes);
