namespace Hollowmere.Game;

/// <summary>The player's statistics, drawn as a ledger. Pointing at one shows its leaderboard beside it.</summary>
public sealed partial class PlayerStatisticsViewController : HallViewController
{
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
            if (Statistics.UpdateStatisticsValues(stats)) ShowStatistics();
        });
        Services.UserService.RequestPlayerStatistics();
    }

    /// <summary>Opens the first chapter, unless the player has turned to another before the numbers came.</summary>
    void ShowStatistics()
    {
        if (Statistics.GetGenres() is not [var first, ..]) return;
        if (chosen is null) Genres.Mark(Genres.Children[0]);
        ShowPlayerStatistics(chosen ?? first);
    }

    void ShowPlayerStatistics(PlayerStatistics.Genre genre)
    {
        chosen = genre;
        (CategoryTitle.Text, Page.Offset) = ($"{l10n("GUI_STATISTICS")} ({genre.name})", default);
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
        foreach (var line in Lines.Children) line.Classes.Set("chosen", line == chosen);
        Leaderboard.ShowLeaderboard(statistic.id, statistic.title);
    }
}
