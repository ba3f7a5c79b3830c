namespace Hollowmere.Core;

/// <summary>The local player's targets as one message has told them to the server. What is shown as chosen can be newer.</summary>
sealed class SentTargets(IEnumerable<Player> targets, int marked)
{
    public IReadOnlyList<Player> Targets { get; } = [.. targets];

    /// <summary>The seat that gets the role's mark at dawn if these targets hold.</summary>
    public int Marked { get; set; } = marked;

    /// <summary>They were sent so long ago that the server would have refused them by now, had they come too late.</summary>
    public bool AreSettled { get; set; }
}
