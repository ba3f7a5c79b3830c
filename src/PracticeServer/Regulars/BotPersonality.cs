namespace Hollowmere.PracticeServer;

/// <summary>What sets one regular apart from the others, and the past that it brings to the leaderboard.</summary>
sealed record BotPersonality(string Name, int Played, int Won)
{
    /// <summary>Stays in town, so that there is always somebody to answer.</summary>
    public bool NeverLeaves { get; init; }

    /// <summary>Declines the request of anybody who has not finished a match.</summary>
    public bool ShunsNewcomers { get; init; }

    /// <summary>A party with it at the table is refused Vethra's games.</summary>
    public bool LacksVethra { get; init; }

    /// <summary>Takes a new name after each arrival: the digit at its end goes up.</summary>
    public bool CountsItsVisits { get; init; }

    /// <summary>Whether this is its name, or has been.</summary>
    public bool GoesBy(string name) => name == Name || (CountsItsVisits && name != "" && name[..^1] == Name[..^1]);
}
