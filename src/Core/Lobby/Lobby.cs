namespace Hollowmere.Core;

/// <summary>Where players gather before a match.</summary>
public sealed class Lobby
{
    public required GameMode GameMode { get; set; }

    /// <summary>In the order in which they came; a member's index is its position.</summary>
    public List<LobbyUser> Users { get; } = [];

    /// <summary>The host's choice in a custom lobby; a role may stand in it several times.</summary>
    public List<Role> CustomRoles { get; } = [];

    public LobbyUser? Me { get; set; }
    public bool IAmHost { get; set; }

    /// <summary>How many players and matches the whole server has; null until it has told.</summary>
    public int? PlayerCount { get; set; }
    public int? GameCount { get; set; }
}

public sealed class LobbyUser
{
    public int Position { get; set; }
    public int LobbyIconId { get; init; }
    public string Username { get; init; } = "";
    public bool IsHost { get; set; }
}
