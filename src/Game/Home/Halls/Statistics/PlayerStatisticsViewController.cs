/*
 * Builds the genre buttons at once but shows no lines until the server has sent the player's
 * numbers. The first accepted answer opens the first genre, unless the player has already chosen
 * one; later answers only rewrite the numbers of the lines on the page. A click on a line marks it
 * and passes its id and title to the leaderboard.
 */
namespace Hollowmere.Game;

/// <summary>The player's statistics, drawn as a ledger. Pointing at one shows its leaderboard beside it.</summary>
public sealed partial class PlayerStatisticsViewController : HallViewController
{
    /// <summary>
    /// Null until a genre has been shown; the handler in Start goes by it to tell a first answer
    /// from a later one.
    /// </summary>
    PlayerStatistics.Genre? chosen;

    public PlayerStatisticsViewController() => InitializeComponent();

    static IPlayerStatisticsService Statistics => Services.PlayerStatisticsService;

    protected override void Start()
    {
        chosen = null;
        Genres.Children.Clear();
        foreach (var genre in Statistics.GetGenres()) Genres.Add(genre.name, genre.color, () => ShowPlayerStatistics(genre));
        CategoryTitle.Text = l10n("GUI_STATISTICS");
        Listen(Services.UserService.OnPlayerStatisticsReceived, stats =>
        {
            if (!Statistics.UpdateStatisticsValues(stats)) return;
            if (chosen is null) ShowFirstChapter();
            // The end of a match that goes on without the player may bring newer numbers.
            else foreach (var line in Lines.Children.OfType<PlayerStatisticsContentItem>()) line.ShowValue();
        });
        // Asked only after the listener is in place, so that the answer can't be missed.
        Services.UserService.RequestPlayerStatistics();
    }

    void ShowFirstChapter()
    {
        // Without genres there is no button to mark, and the page stays empty. Otherwise the first
        // button belongs to the first genre, as Start adds them in that order.
        if (Statistics.GetGenres() is not [var first, ..]) return;
        Genres.Mark(Genres.Children[0]);
        ShowPlayerStatistics(first);
    }

    void ShowPlayerStatistics(PlayerStatistics.Genre genre)
    {
        chosen = genre;
        (CategoryTitle.Text, Page.Offset) = ($"{l10n("GUI_STATISTICS")} ({genre.name})", default);
        // Lines not yet dealt when newer numbers come read their value as they are built, so they
        // need no ShowValue.
        Deal(Lines, Statistics.GetPlayerStatistics(genre).OrderBy(one => one.priority), statistic =>
        {
            var line = new PlayerStatisticsContentItem(statistic, genre.color.ParseColor().ToBrush());
            line.Click += (_, _) => Cry(statistic, line);
            return line;
        });
    }

    void Cry(PlayerStatistics.PlayerStatistic statistic, Control chosen)
    {
        Logger.Log($"User clicked statistic: {statistic.id}");
        // Here chosen is the clicked line and hides the field of that name, which holds the genre.
        foreach (var line in Lines.Children) line.Classes.Set("chosen", line == chosen);
        Leaderboard.ShowLeaderboard(statistic.id, statistic.title);
    }
}
