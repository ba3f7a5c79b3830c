namespace Hollowmere.Protocol;

/// <summary>An account's record in one ranked mode.</summary>
public sealed class RankedInformation
{
    public const int PRACTICE_GAMES_REQUIRED = 10, TOTAL_GAMES_REQUIRED = 50;

    public int GameMode;
    public int PracticeGamesPlayed;
    public int CareerWins, CareerLosses, CareerDraws, CareerLeaves, CareerHighRating;
    public int SeasonNumber;
    public bool IsOffseason;
    public int PlacementGamesRequired;
    public int SeasonWins, SeasonLosses, SeasonDraws, SeasonLeaves, SeasonHighRating;

    /// <summary>-1 while there is none.</summary>
    public int SeasonRating = -1;

    /// <summary>Copied from the record that this one replaced; the server does not send them.</summary>
    public int PreviousSeasonRating = -1, PreviousSeasonHigh = -1;

    public int RankedGamesSeasonPlayed() => SeasonWins + SeasonLosses + SeasonDraws;

    public int RankedGamesCareerPlayed() => CareerWins + CareerLosses + CareerDraws;

    public bool InPlacementMatches() => RankedGamesSeasonPlayed() < PlacementGamesRequired;

    public bool FinishedPlacementMatchesThisGame() => RankedGamesSeasonPlayed() == PlacementGamesRequired;

    public bool IsRankedPlayQualified(long totalGamesPlayed) =>
        totalGamesPlayed >= TOTAL_GAMES_REQUIRED && PracticeGamesPlayed >= PRACTICE_GAMES_REQUIRED;
}
