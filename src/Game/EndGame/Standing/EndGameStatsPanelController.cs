/*
 * Rebuilds two groups of figures on each opening: counts of wins, losses and draws, and captioned
 * lines. The outcome's season decides between the ranked and the regular set. Both sets go through
 * the same helpers, which take this match's share out of a total and show it in a pill beside what
 * remains.
 */
namespace Hollowmere.Game;

/// <summary>The season's figures after a ranked match, else the account's: each as it stood before, with what this match added.</summary>
public sealed partial class EndGameStatsPanelController : UIController
{
    const int CLASSIC_RANKED = GameModeIds.Ranked, VETHRA_RANKED = GameModeIds.VethraRanked;

    readonly Outcome outcome = new(Services);

    public EndGameStatsPanelController() => InitializeComponent();

    /// <summary>Fills the panel anew each time its tab is opened, because fresher figures may have come.</summary>
    protected override void OnAttachedToVisualTree(VisualTreeAttachmentEventArgs e)
    {
        base.OnAttachedToVisualTree(e);
        // The children outlive a closed tab, so without clearing, a second opening would add the
        // same rows again.
        Counts.Children.Clear();
        Lines.Children.Clear();
        if (outcome.Season is { } season) ShowRankedStats(season);
        else ShowRegularStats();
    }

    void ShowRankedStats(RankedInformation season)
    {
        // In the off-season no result is counted: the totals stay whole and no pill appears.
        ShowCounts(season.SeasonWins, season.SeasonLosses, season.SeasonDraws, season.IsOffseason ? null : outcome.Data.GameResult);
        if (outcome.IsPlaced) ShowRankedStatsDetails(season);
        else AddLine("GUI_END_GAME_PLACEMENT", $"{season.RankedGamesSeasonPlayed()}/{season.PlacementGamesRequired}");
    }

    void ShowRankedStatsDetails(RankedInformation season)
    {
        // A negative previous high means there is none to compare with, so the rise is 0.
        // Otherwise a high of 1540 after 1500 gives a rise of 40, and the line below reads 1500
        // with +40.
        var rise = season.PreviousSeasonHigh < 0 ? 0 : Math.Max(0, season.SeasonHighRating - season.PreviousSeasonHigh);
        var rank = AddLine("GUI_POST_GAME_LOBBY_RANK_X", outcome.Tier?.Name ?? l10n("GUI_PARTY_PENDING"));
        // The coin goes in at index 0 to stand before the tier's name in the figure that AddLine
        // returned.
        if (outcome.Tier is { Icon.Length: > 0 } tier)
            rank.Children.Insert(0, new Coin { Size = 34, Glyph = tier.Icon, Background = tier.Color.ParseColor().ToBrush() });
        AddLine("GUI_END_GAME_SEASON_RATING", $"{outcome.Rating.Before}", outcome.Rating.Change);
        AddLine("GUI_SEASON_HIGH_X", $"{season.SeasonHighRating - rise}", rise);
        if (outcome.RankUpAt is { } goal) AddLine("GUI_RANK_UP_AT_X", $"{goal}");
    }

    void ShowRegularStats()
    {
        var (account, queues) = (Services.UserService.Statistics, Services.UserService.RankedInfoMap);
        // This queue only stands in when the mode played has none of its own. Without a mode, or
        // at another level, it is null.
        var brandQueue = outcome.Mode?.PermissionLevel switch
        {
            PermissionLevel.Classic => queues.GetValueOrDefault(CLASSIC_RANKED),
            PermissionLevel.Vethra => queues.GetValueOrDefault(VETHRA_RANKED),
            _ => null,
        };
        // A missing mode does not match this pattern, so only a mode with another level is logged.
        if (outcome.Mode is { PermissionLevel: not (PermissionLevel.Classic or PermissionLevel.Vethra) and var level })
            Logger.LogWarning($"Unrecognized permission level: {level}");
        var practiceGames = (queues.GetValueOrDefault(outcome.Data.GameModeId) ?? brandQueue)?.PracticeGamesPlayed ?? 0;
        ShowCounts(account.GamesWon, account.GamesLost, account.GamesDrawn, outcome.Data.GameResult);
        AddLine("GUI_END_GAME_GAMES_UNTIL_RANKED", Share(account.GamesPlayed, RankedInformation.TOTAL_GAMES_REQUIRED));
        AddLine("GUI_END_GAME_PRACTICE_GAMES", Share(practiceGames, RankedInformation.PRACTICE_GAMES_REQUIRED));

        // Caps what was played at what is required, so 12 of 10 reads 10/10.
        static string Share(int played, int required) => $"{Math.Min(played, required)}/{required}";
    }

    // The counters should hold this match already, but the fresh ones may not have come. A first loss then reads 1, not -1.
    void ShowCounts(int wins, int losses, int draws, EndGameResult? counted)
    {
        // At most one of these is 1. With a win counted, 5 wins read 4 with +1; if the counter
        // still stands at 0, the floor keeps the figure from going below it.
        var (won, lost, drawn) = (Once(EndGameResult.Win), Once(EndGameResult.Loss), Once(EndGameResult.Draw));
        AddCount("GUI_END_GAME_WON", Math.Max(0, wins - won), won);
        AddCount("GUI_END_GAME_LOST", Math.Abs(losses - lost), lost);
        AddCount("GUI_END_GAME_DRAWN", Math.Max(0, draws - drawn), drawn);

        int Once(EndGameResult result) => counted == result ? 1 : 0;
    }

    void AddCount(string key, int count, int change) => Counts.Children.Add(new StackPanel
    {
        Children = { Figure($"{count}", change), new TextBlock { Classes = { "note" }, FontSize = 16, Text = l10n(key) } },
    });

    // The value has a column of its own, so a caption that expects it inline goes without.
    StackPanel AddLine(string key, string value, int change = 0)
    {
        var (caption, figure) = (new TextBlock { Text = l10n(key, ("x", "")).TrimEnd(' ', ':') }, Figure(value, change));
        // The figure must be docked and come before the caption, because a DockPanel gives its
        // last child the space that is left.
        DockPanel.SetDock(figure, Dock.Right);
        Lines.Children.Add(new Border { Child = new DockPanel { Children = { figure, caption } } });
        return figure;
    }

    static StackPanel Figure(string value, int change)
    {
        var gain = new EndGameQuickPingController();
        // A change of 0 keeps the pill hidden, so lines without a change pass through here too.
        gain.Show(change);
        return new() { Classes = { "figure" }, Children = { new TextBlock { Text = value }, gain } };
    }
}
