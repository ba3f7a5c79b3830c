namespace Hollowmere.PracticeServer;

/// <summary>The themes of the town in which moderators can give orders.</summary>
sealed record Desks(
    Almanac Almanac, Chronicle Chronicle, TownCrier TownCrier, Matches Matches, Lobbies Lobbies, HallOfFame HallOfFame, Offers Offers,
    Brewery Brewery);
