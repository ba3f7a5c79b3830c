namespace Hollowmere.Game;

public enum EndGameView { Splash, RankUp, GameResults, EndGameLobby }

/// <summary>The curtain call: the result, perhaps a new rank, the whole cast, and for those who stay, talk and figures.</summary>
public sealed partial class EndGameSceneController : UIController
{
    const double SplashSeconds = 2;

    /// <summary>While the cast needs the whole stage, the plaque waits on the right curtain.</summary>
    static readonly Point PlaqueAside = new(404, -382);

    readonly Outcome outcome = new(Services);
    bool isLeaving;

    public EndGameSceneController()
    {
        InitializeComponent();
        NextButton.Click += (_, _) => HandleClickNext();
        LeaveButton.Click += (_, _) => HandleClickLeave();
    }

    public EndGameView View { get; private set; }

    protected override void Start()
    {
        VerdictLabel.Text = outcome.Verdict;
        if (outcome.IsRanked) StatsTab.Header = l10n("GUI_END_GAME_MY_SEASON");
        Run(Play());
        // A little later: the drawing thread lets go of this scene's pictures only with the next frames.
        Lifetime.Register(() => Clock.After(2, () => Clock.InBackground(PictureMemory.ReturnGapsToTheSystem), Root.Lifetime));
    }

    // The splash takes no key: an Enter that was meant for the match's chat must not send anybody home.
    protected override bool HandleEnter()
    {
        if (View == EndGameView.RankUp) HandleClickNext();
        else if (View != EndGameView.Splash) HandleClickLeave();
        return true;
    }

    IEnumerable<Wait> Play()
    {
        SetActiveView(EndGameView.Splash);
        yield return Wait.For(Splash());
        if (outcome.RankUp is var (before, now))
        {
            SetActiveView(EndGameView.RankUp);
            ShowHeader(now.Name, l10n("GUI_END_GAME_NEW_RANK"), now.Color.ParseColor().ToBrush(), hasLaurels: true);
            var celebration = Run(RankUpPanel.PlayRankUp(before, now));
            yield return Wait.Until(() => !celebration.IsRunning || View != EndGameView.RankUp);
        }
        if (View < EndGameView.GameResults) ShowResults();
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
        var (word, cloth) = outcome.Result;
        ShowHeader(word, outcome.ModeLine, cloth, hasLaurels: outcome.Data.GameResult == EndGameResult.Win);
        Earnings.SlideTo(default, 0.7, from: new(0, -200));
        Plaque.SlideTo(PlaqueAside, 0.7, from: PlaqueAside + new Point(440, 0));
        Services.UserService.RequestPlayerStatistics();
    }

    void ShowHeader(string title, string subtitle, IBrush cloth, bool hasLaurels)
    {
        (HeaderResultLabel.Text, GameModeLabel.Text, Cloth.Fill, LeftLaurel.IsVisible) = (title, subtitle, cloth, hasLaurels);
        Header.SlideTo(default, 0.5, from: new(0, -110));
    }

    void SetActiveView(EndGameView view)
    {
        View = view;
        SplashPanel.IsVisible = view == EndGameView.Splash;
        Header.IsVisible = Footer.IsVisible = BurgerMenu.IsVisible = view != EndGameView.Splash;
        RankUpPanel.IsVisible = view == EndGameView.RankUp;
        ResultsPanel.IsVisible = LeaveButton.IsVisible = view >= EndGameView.GameResults;
        ChatPanel.IsVisible = DetailsPanel.IsVisible = Footlights.IsVisible = view == EndGameView.EndGameLobby;
        NextButton.IsVisible = view != EndGameView.EndGameLobby;
        NextButton.Content = l10n(view == EndGameView.RankUp ? "GUI_END_GAME_ONWARD" : "GUI_END_GAME_STAY");
        if (view is EndGameView.Splash or EndGameView.EndGameLobby) NarrowCurtains.FadeIn(0.3);
        else NarrowCurtains.FadeOut(0.3);
        Cast.TakePlaces(view);
        if (Footer.IsVisible) FocusSoon(LeaveButton.IsVisible ? LeaveButton : NextButton);
    }

    void HandleClickNext()
    {
        if (View == EndGameView.RankUp)
        {
            ShowResults();
            return;
        }
        SetActiveView(EndGameView.EndGameLobby);
        Plaque.SlideTo(default, 0.5);
        ChatPanel.SlideTo(default, 0.5, from: new(-420, 0));
        DetailsPanel.SlideTo(default, 0.5, from: new(420, 0));
    }

    void HandleClickLeave()
    {
        if (isLeaving) return;
        isLeaving = true;
        ShowPopup(new LeavingOverlayController());
        Services.GameService.LeaveEndGame();
    }
}
