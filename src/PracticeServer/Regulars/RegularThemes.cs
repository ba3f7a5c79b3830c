namespace Hollowmere.PracticeServer;

/// <summary>The themes of the town in which the regulars take part.</summary>
sealed record RegularThemes(ActivityStatuses Activities, Friendships Friendships, Parties Parties, Lobbies Lobbies, Matches Matches);
