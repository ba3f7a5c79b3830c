namespace Hollowmere.PracticeServer;

/// <summary>The themes of the town in which the regulars take part.</summary>
sealed record Haunts(Whereabouts Whereabouts, Friendships Friendships, Parties Parties, Lobbies Lobbies, Matches Matches);
