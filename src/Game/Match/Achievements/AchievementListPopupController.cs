namespace Hollowmere.Game;

/// <summary>Shows achievements as they are earned, a few at a time. Secret ones would give a role away, and wait for the end.</summary>
public sealed partial class AchievementListPopupController : MatchPanel
{
    const int CLOSE_POPUP_TIME = 5, MostAtOnce = 3;

    readonly List<Achievements.Achievement> waiting = [];
    Routine? timer;

    public AchievementListPopupController()
    {
        InitializeComponent();
        CloseButton.Click += (_, _) => ShowNext();
    }

    protected override void Start()
    {
        HashSet<int> known = [.. Services.UserService.EarnedAchievements];
        Listen(Services.UserService.OnEarnedAchievements, ids =>
        {
            waiting.AddRange(ids.Where(known.Add).Select(Services.AchievementService.GetAchievement).OfType<Achievements.Achievement>());
            ShowAchievements();
        });
        Listen(Game.OnGameOver, (_, _) => ShowAchievements());
    }

    void ShowNext()
    {
        timer?.Stop();
        Rows.Children.Clear();
        IsVisible = false;
        ShowAchievements();
    }

    /// <summary>
    /// Shows up to three of those that wait. While a popup shows fewer than three, up to three more may join it; its time runs on.
    /// </summary>
    void ShowAchievements()
    {
        var due = waiting.Where(one => !one.isShadowAchievement || Match.CurrentPhase == GameState.Phase.EndGame)
            .Take(Rows.Children.Count < MostAtOnce ? MostAtOnce : 0).ToList();
        waiting.RemoveAll(due.Contains);
        Rows.Children.AddRange(due.Select(one => new AchievementGameContentItem(one)));
        if (IsVisible || due.Count == 0) return;
        IsVisible = true;
        timer = After(CLOSE_POPUP_TIME, ShowNext);
    }
}
