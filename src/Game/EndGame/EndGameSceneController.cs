/*
 * Leads the player through the views in order. Start hooks up popups and sharing and runs Play,
 * which shows the splash, the rank-up if there is one, and the results. There the routine ends,
 * and the Next button alone leads on to the lobby. Each step goes through SetActiveView, which
 * derives the visible panels from the view and passes it to the cast.
 */
namespace Hollowmere.Game;

/// <summary>
/// The order matters: SetActiveView shows the header, footer and results from GameResults onwards
/// by comparing values.
/// </summary>
public enum EndGameView { Splash, RankUp, GameResults, EndGameLobby }

/// <summary>The results scene, played as a curtain call: result, new rank, all players, and for those who stay, chat and figures.</summary>
public sealed partial class EndGameSceneController : UIController
{
    const double SplashSeconds = 2;

    /// <summary>While the cast needs the whole stage, the plaque waits on the right curtain.</summary>
    static readonly Point PlaqueAside = new(404, -382);

    readonly Outcome outcome = new(Services);
    readonly ServerPopups popups;
    bool isLeaving;

    public EndGameSceneController()
    {
        InitializeComponent();
        popups = new(this) { HoldsOpenQuestion = true };
        NextButton.Click += (_, _) => HandleClickNext();
        LeaveButton.Click += (_, _) => HandleClickLeave();
        // The panel is visible only in the lobby, so a selection made before that stays silent.
        DetailsPanel.SelectionChanged += (_, _) =>
        {
            if (View == EndGameView.EndGameLobby) PlaySound(ButtonClicks.Sound);
        };
    }

    public EndGameView View { get; private set; }

    protected override void Start()
    {
        Logger.Log("Initializing EndGameSceneController listeners.");
        Lifetime.Register(() => Logger.Log("EndGameSceneController listeners destroyed."));
        VerdictLabel.Text = outcome.Verdict;
        if (outcome.IsRanked) StatsTab.Header = l10n("GUI_END_GAME_MY_SEASON");
        Emblem.ShowGroup(outcome.Data.WinningGroup, Services.GameRulesService.GetGameRules());
        Listen(BurgerMenu.OnRequestShowLeavingOverlay, () => ShowPopup(new LeavingOverlayController()));
        StartAll(popups, new FacebookShareController(this));
        Run(Play());
    }

    IEnumerable<Wait> Play()
    {
        SetActiveView(EndGameView.Splash);
        // The splash view is set even for an unknown result, because that is when the cast creates
        // its puppets. Only the pause is skipped then, and the scene moves on at once.
        if (Enum.IsDefined(outcome.Data.GameResult)) yield return Wait.For(Splash());
        else Logger.LogWarning($"Unrecognized gameResult (w/l/d) in EndGameSceneController: {outcome.Data.GameResult}");
        // The pattern does not match null, so without a new rank the results follow directly.
        if (outcome.RankUp is var (before, now))
        {
            SetActiveView(EndGameView.RankUp);
            yield return Wait.For(RankUpPanel.PlayRankUp(before, now));
        }
        ShowResults();
    }

    IEnumerable<Wait> Splash()
    {
        (SplashResultText.Text, SplashPanel.Background) = outcome.Result;
        SplashPanel.Pop(0.6);
        yield return Wait.Seconds(SplashSeconds);
    }

    void ShowResults()
    {
        SetActiveView(EndGameView.GameResults);
        (HeaderResultLabel.Text, Cloth.Fill) = outcome.Result;
        GameModeLabel.Text = outcome.ModeLine;
        // The right laurel is shown with the left one.
        LeftLaurel.IsVisible = outcome.Data.GameResult == EndGameResult.Win;
        Header.SlideTo(default, 0.5, from: new(0, -110));
        Earnings.SlideTo(default, 0.7, from: new(0, -200));
        // Comes in from x 844 to 404 and stays there until HandleClickNext brings it to its own
        // place at 0, 0.
        Plaque.SlideTo(PlaqueAside, 0.7, from: PlaqueAside + new Point(440, 0));
        popups.CheckForActiveCaptcha();
        Services.UserService.RequestPlayerStatistics();
    }

    void SetActiveView(EndGameView view)
    {
        View = view;
        (SplashPanel.IsVisible, RankUpPanel.IsVisible) = (view == EndGameView.Splash, view == EndGameView.RankUp);
        Header.IsVisible = Footer.IsVisible = BurgerMenu.IsVisible = ResultsPanel.IsVisible = view >= EndGameView.GameResults;
        ChatPanel.IsVisible = DetailsPanel.IsVisible = Footlights.IsVisible = Emblem.IsVisible = view == EndGameView.EndGameLobby;
        NextButton.IsVisible = view == EndGameView.GameResults;
        // The curtains close in for the splash and the lobby; the rank-up and the results need the
        // full width for the cast.
        if (view is EndGameView.Splash or EndGameView.EndGameLobby) NarrowCurtains.FadeIn(0.3);
        else NarrowCurtains.FadeOut(0.3);
        Cast.TakePlaces(view);
    }

    void HandleClickNext()
    {
        // The view comes first, since the chat and details panels are hidden until it is set and
        // their slides would go unseen.
        SetActiveView(EndGameView.EndGameLobby);
        Emblem.Pop(0.5);
        Plaque.SlideTo(default, 0.5);
        ChatPanel.SlideTo(default, 0.5, from: new(-420, 0));
        DetailsPanel.SlideTo(default, 0.5, from: new(420, 0));
    }

    void HandleClickLeave()
    {
        // A second press would send the request to leave again and stack another overlay.
        if (isLeaving) return;
        isLeaving = true;
        ShowPopup(new LeavingOverlayController());
        Services.GameService.LeaveEndGame();
    }
}
