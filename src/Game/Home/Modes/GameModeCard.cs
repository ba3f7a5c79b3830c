/*
 * Describes the selected game mode, or only its type while no mode is selected. Show is handed
 * both by the view and fills in the title, the summary and a line of facts. For a ranked mode the
 * facts come from the player's entry in RankedInfoMap, through Standing. IsLocked reads the same
 * entry, and the view and the list use it too, so all of them agree on what can be played.
 */
using static Hollowmere.Protocol.RankedInformation;

namespace Hollowmere.Game;

/// <summary>The playbill of the chosen mode: what it is, and how the player stands in it.</summary>
public sealed partial class GameModeCard : UIController
{
    public GameModeCard() => InitializeComponent();

    static int GamesPlayed => Services.UserService.Statistics.GamesPlayed;

    /// <summary>
    /// An unranked mode is never locked. A ranked one without an entry in the map is, because null
    /// is not true.
    /// </summary>
    public static bool IsLocked(GameMode mode) => mode.IsRanked && RankIn(mode)?.IsRankedPlayQualified(GamesPlayed) != true;

    public void Show(GameType? type, GameMode? mode)
    {
        (TypeLabel.Text, TypeLabel.Foreground) = (type?.Name, Palette.Readable(TintController.GetBrandTextColor(), Palette.Brush("Ink")));
        var rank = mode is null ? null : RankIn(mode);
        TitleLabel.Text = mode is null ? l10n("GUI_MODE_NONE")
            : rank?.IsOffseason == true ? $"{mode.Label} <color=red>({l10n("GUI_OFFSEASON")})</color>" : mode.Label;
        SummaryLabel.Text = mode is null ? type?.Summary : mode.Summary;
        string[] facts = rank is not null ? Standing(rank)
            : mode is { IsRanked: false, Rotating: true } ? [l10n("GUI_ROTATING_GAME_MODE"), l10n("GUI_ROTATING_GAME_MODE_TIME")] : [];
        var heading = mode is not null && IsLocked(mode) ? $"<icon=padlock> {l10n("GUI_MODE_LOCKED")}   " : "";
        (FactsLabel.Text, Footer.IsVisible) = (heading + string.Join("      ", facts.Select(fact => "• " + fact)), facts.Length > 0);
    }

    static RankedInformation? RankIn(GameMode mode) => mode.IsRanked ? Services.UserService.RankedInfoMap.GetValueOrDefault(mode.Id) : null;

    static string[] Standing(RankedInformation rank)
    {
        // The order matters: the games needed to qualify come first, then the placement games, and
        // a rating is shown only when neither applies.
        if (!rank.IsRankedPlayQualified(GamesPlayed))
            return [Progress("GUI_RANKED_GAMES_PLAYED", GamesPlayed, TOTAL_GAMES_REQUIRED),
                Progress("GUI_RANKED_PRACTICE_GAMES_PLAYED", rank.PracticeGamesPlayed, PRACTICE_GAMES_REQUIRED)];
        if (rank.InPlacementMatches())
            return [l10n("GUI_GAME_MODE_PLACEMENT_GAMES_PLAYED",
                ("x", rank.RankedGamesSeasonPlayed()), ("y", $"<color=#FFF200>{rank.PlacementGamesRequired}</color>"))];
        return [$"{l10n("GUI_SEASON_RATING")}: {rank.SeasonRating}", l10n("GUI_SEASON_HIGH_X", ("x", rank.SeasonHighRating))];
    }

    /// <summary>
    /// The count is capped at the goal: 60 games played of 50 needed read as 50/50.
    /// </summary>
    static string Progress(string key, int played, int needed) =>
        l10n(key, ("xOfy", $"{Math.Min(played, needed)}<color=#FFFF00>/{needed}</color>"));
}
