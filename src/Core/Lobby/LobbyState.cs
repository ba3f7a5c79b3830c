namespace Hollowmere.Core;

/// <summary>The player's lobby and what is decided in it. Whoever is sent home begins with a new one.</summary>
sealed class LobbyState
{
    public Lobby? Lobby { get; set; }
    public List<string> Muted { get; } = [];
    public bool IsSilentVoting { get; set; }
    public bool IsNoLastWillsRoles { get; set; }

    public bool HasStarted { get; set; }
    public DateTime CountdownEndsAt { get; set; }
}

/// <summary>The player's place in the ranked queue, or the wait for one. The next account begins with a new one.</summary>
sealed class RankedQueueState
{
    public bool IsIn { get; set; }
    public (int IsRequeue, int SecondsUntilQueue) LastStart { get; set; }
    public DateTime OpensAt { get; set; }
}
