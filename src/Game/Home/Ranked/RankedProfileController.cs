/*
 * Shows the player's standing in one ranked mode at a time. Choosing a tab calls ShowStats with
 * the mode's id, which reads the user service and picks one of two panels: progress towards
 * qualifying, or ranked figures. The ranked figures split again, into placement progress or a rank
 * with its ladder. The numbers are read when a tab is chosen, and nothing here listens for later
 * changes.
 */
using static Hollowmere.Protocol.RankedInformation;

namespace Hollowmere.Game;

/// <summary>The player's standing in a ranked mode: on the way to it, in its placement matches, or with a rank.</summary>
public sealed partial class RankedProfileController : UIController
{
    /// <summary>
    /// Keys under which RankedInfoMap holds the two modes.
    /// </summary>
    public const int CLASSIC_RANKED = 6, VETHRA_RANKED = 12;

    public RankedProfileController()
    {
        InitializeComponent();
        // The tab marked here and the ShowStats call below must name the same mode, or the tab
        // would stand over another mode's figures.
        Tabs.Mark(AddTab("GUI_LIST_CLASSIC_HEADER", PermissionLevel.Classic, CLASSIC_RANKED));
        AddTab("GUI_LIST_VETHRA_HEADER", PermissionLevel.Vethra, VETHRA_RANKED);
        ShowStats(CLASSIC_RANKED);
    }

    public Signal OnRequestCloseBurgerMenu { get; } = new();

    /// <summary>
    /// The mask drops the alpha byte and X6 keeps leading zeros: 0xFF00A0C8 becomes #00A0C8.
    /// </summary>
    Button AddTab(string key, PermissionLevel brand, int modeId) =>
        Tabs.Add(l10n(key), $"#{TintController.GetBrandTextColor(brand).ToUInt32() & 0xFFFFFF:X6}", () => ShowStats(modeId));

    void ShowStats(int modeId)
    {
        var (rank, games) = (Services.UserService.RankedInfoMap.GetValueOrDefault(modeId), Services.UserService.Statistics.GamesPlayed);
        // A mode without an entry gives null, which does not equal true and so counts as
        // unqualified. Qualified therefore implies that rank is not null, on which the uses of
        // rank! below rely.
        var isQualified = rank?.IsRankedPlayQualified(games) == true;
        (RankedStatsPanel.IsVisible, RegularStatsPanel.IsVisible) = (isQualified, !isQualified);
        OffseasonPanel.IsVisible = isQualified && rank!.IsOffseason;
        (RankImage.Glyph, RankImage.Background) = (isQualified ? "sands-of-time" : "padlock", Palette.Brush("Midnight"));
        // The glyph set above is a fallback that ShowRankedStatsDetails may replace with the
        // tier's own, so this call must come after it.
        if (isQualified) ShowRankedStats(rank!);
        else ShowRegularStats(games, rank?.PracticeGamesPlayed ?? 0);
    }

    void ShowRegularStats(int games, int practiceGames)
    {
        SubheaderText.Text = l10n("GUI_RANKED_PROFILE_REGULAR");
        ShowProgress(GamesUntilRankedNumLabel, GamesBar, games, TOTAL_GAMES_REQUIRED);
        ShowProgress(PracticeGamesNumLabel, PracticeBar, practiceGames, PRACTICE_GAMES_REQUIRED);
    }

    void ShowRankedStats(RankedInformation rank)
    {
        WinRankedNumLabel.Text = $"{rank.SeasonWins}";
        LossRankedNumLabel.Text = $"{rank.SeasonLosses}";
        DrawRankedNumLabel.Text = $"{rank.SeasonDraws}";
        var isPlacing = rank.InPlacementMatches() || rank.FinishedPlacementMatchesThisGame();
        (InPlacementPanel.IsVisible, InRankedPanel.IsVisible) = (isPlacing, !isPlacing);
        SubheaderText.Text = l10n(isPlacing ? "GUI_RANKED_PROFILE_IN_PLACEMENT" : "GUI_RANKED_PROFILE_RANKED");
        if (isPlacing)
            ShowProgress(PlacementGamesPlayedNumLabel, PlacementBar, rank.RankedGamesSeasonPlayed(), rank.PlacementGamesRequired);
        else ShowRankedStatsDetails(rank);
    }

    /// <summary>The rank follows the season's best rating, not the present one.</summary>
    void ShowRankedStatsDetails(RankedInformation rank)
    {
        var rules = Services.GameRulesService;
        // No tier may be found. The label then says pending, the fallback glyph stays, no next
        // rank is named and the whole ladder is faint.
        var tier = rules.GetRatingTierForRating(rank.SeasonHighRating);
        RankLabel.Text = Fact("GUI_POST_GAME_LOBBY_RANK_X", tier?.Name ?? l10n("GUI_PARTY_PENDING"));
        if (tier is { Icon.Length: > 0 }) (RankImage.Glyph, RankImage.Background) = (tier.Icon, MetalOf(tier));
        (SeasonRatingNumLabel.Text, SeasonHighLabel.Text) = ($"{rank.SeasonRating}", Fact("GUI_SEASON_HIGH_X", rank.SeasonHighRating));
        var canRise = tier is not null && tier.Id != rules.GetHighestPossibleRatingTier()?.Id;
        // The maximum still belongs to the present tier, so the next begins one above it: a
        // maximum of 1199 gives 1200. The highest tier has nothing to rise to and leaves the label
        // empty.
        RankUpNumLabel.Text = canRise ? Fact("GUI_RANK_UP_AT_X", tier!.MaximumRating + 1) : "";
        // The method runs again when tabs are switched, and without this the rungs would pile up.
        Ladder.Children.Clear();
        // Rungs up to the player's tier are solid and those above faint: at tier id 3, ids 1 to 3
        // are solid. Comparing with a null tier is false, which makes each rung faint.
        foreach (var rung in rules.GetGameRules().RatingTiers.Values.OrderBy(one => one.Id))
            Ladder.Children.Add(new Coin
            {
                Size = 34, Glyph = rung.Icon, Background = MetalOf(rung), Opacity = rung.Id <= tier?.Id ? 1 : 0.3,
                [ToolTip.TipProperty] = rung.Name,
            });
    }

    static IBrush MetalOf(RatingTier tier) => tier.Color.ParseColor().ToBrush();

    static string Fact(string key, object value) => l10n(key, ("x", $"<color=white>{value}</color>"));

    /// <summary>
    /// The label is capped, so 12 played of 10 needed reads 10/10. Maximum is set before Value
    /// because the bar keeps its value within its range, and the old range might cut the new value
    /// short.
    /// </summary>
    static void ShowProgress(TextBlock label, ProgressBar bar, int played, int needed) =>
        (label.Text, bar.Maximum, bar.Value) = ($"{Math.Min(played, needed)}/{needed}", needed, played);
}
