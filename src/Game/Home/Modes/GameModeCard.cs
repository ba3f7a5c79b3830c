using static Hollowmere.Protocol.RankedInformation;

namespace Hollowmere.Game;

/// <summary>The playbill of the chosen mode: what it is, how the player stands in it, and what unlocks it.</summary>
public sealed partial class GameModeCard : UIController
{
    public GameModeCard() => InitializeComponent();

    static int GamesPlayed => Services.UserService.Statistics.GamesPlayed;

    public static bool IsLocked(GameMode mode) => mode.IsRanked && RankIn(mode)?.IsRankedPlayQualified(GamesPlayed) != true;

    public void Show(GameType? type, GameMode? mode)
    {
        TypeLabel.Text = type?.Name;
        if (mode is null)
        {
            (TitleLabel.Text, SummaryLabel.Text, FactsLabel.Text) = (l10n("GUI_MODE_NONE"), type?.Summary, l10n("GUI_SELECT_GAME_MODE"));
            return;
        }
        var rank = RankIn(mode);
        TitleLabel.Text = rank?.IsOffseason == true ? $"{mode.Label} <color=red>({l10n("GUI_OFFSEASON")})</color>" : mode.Label;
        SummaryLabel.Text = mode.Summary;
        FactsLabel.Text = IsLocked(mode) ? WhatUnlocks(rank) : Listed(rank is null ? Facts(mode) : Standing(rank));
    }

    static RankedInformation? RankIn(GameMode mode) => mode.IsRanked ? Services.UserService.RankedInfoMap.GetValueOrDefault(mode.Id) : null;

    static string WhatUnlocks(RankedInformation? rank) => "<icon=padlock> " + (rank is null
        ? l10n("GUI_MODES_NO_RANK")
        : l10n("GUI_MODES_LOCKED", ("games", TOTAL_GAMES_REQUIRED), ("practice", PRACTICE_GAMES_REQUIRED)) + "\n" + Listed(
            Progress("GUI_RANKED_GAMES_PLAYED", GamesPlayed, TOTAL_GAMES_REQUIRED),
            Progress("GUI_RANKED_PRACTICE_GAMES_PLAYED", rank.PracticeGamesPlayed, PRACTICE_GAMES_REQUIRED)));

    static string Progress(string key, int played, int needed) =>
        l10n(key, ("xOfy", $"{Math.Min(played, needed)}<color=#FFFF00>/{needed}</color>"));

    static string[] Standing(RankedInformation rank) => rank.InPlacementMatches()
        ? [l10n("GUI_GAME_MODE_PLACEMENT_GAMES_PLAYED", ("x", rank.RankedGamesSeasonPlayed()), ("y", rank.PlacementGamesRequired))]
        : [$"{l10n("GUI_SEASON_RATING")}: {rank.SeasonRating}", l10n("GUI_SEASON_HIGH_X", ("x", rank.SeasonHighRating))];

    static string[] Facts(GameMode mode) => mode.Rotating
        ? [l10n("GUI_ROTATING_GAME_MODE"), l10n("GUI_ROTATING_GAME_MODE_TIME")]
        : [l10n(mode.MinimumPlayers < mode.MaximumPlayers ? "GUI_MODES_PLAYERS_FROM_TO" : "GUI_MODES_PLAYERS",
            ("min", mode.MinimumPlayers), ("max", mode.MaximumPlayers))];

    static string Listed(params string[] facts) => string.Join("      ", facts.Select(fact => "• " + fact));
}
