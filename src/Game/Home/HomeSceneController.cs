using Avalonia.Markup.Xaml.MarkupExtensions;

namespace Hollowmere.Game;

/// <summary>
/// The screen between login and a match. It shows one view at a time under the back button and the purse.
/// A new view is a <see cref="HomeViewController"/>, a member of <see cref="View"/> and a line in <see cref="Create"/>.
/// </summary>
public sealed partial class HomeSceneController : UIController
{
    public enum View { None, Home, GameModeSelect }

    const string Music = "Sound/Home/HomepageMusic";

    readonly Dictionary<View, HomeViewController> views = [];

    public HomeSceneController()
    {
        InitializeComponent();
        BackButton.Click += (_, _) => BackHandler();
    }

    public View ActiveView { get; private set; }

    SquareController Square => field ??= new(ShowView);

    public void ShowView(View view)
    {
        Logger.Log($"Entered HomeSceneController.ShowView() - View passed in: {view}");
        if (!views.TryGetValue(view, out var next)) Views.Children.Add(next = views[view] = Create(view));
        views.GetValueOrDefault(ActiveView)?.SetActive(false);
        if (ActiveView != View.None && ActiveView != view)
        {
            next.IsVisible = false;
            next.FadeIn();
        }
        next.SetActive(true);
        ActiveView = view;
        (DoorIcon.IsVisible, ArrowIcon.IsVisible) = (view == View.Home, view != View.Home);
        BackButton[!ToolTip.TipProperty] = new DynamicResourceExtension(view == View.Home ? "GUI_HOME_LEAVE_TIP" : "GUI_HOME_BACK_TIP");
        if (AudioController.IsMusicPlaying(Music)) return;
        AudioController.StopMusic();
        AudioController.PlayMusic(Music, loop: true);
    }

    HomeViewController Create(View view) => view switch
    {
        View.Home => Square,
        View.GameModeSelect => new GameModeSelectViewController(),
        _ => throw new NotSupportedException($"The home scene has no view {view}."),
    };

    protected override void Start()
    {
        // The poll that sent the player here may have gone on to a lobby or a match, whose state must then be left alone.
        Clock.AtEndOfFrame(() =>
        {
            if (!Lifetime.IsCancellationRequested) ForgetLastMatch();
        });
        // The frame that brings the player here has had a whole login to read.
        After(Wait.Frame, () => ShowView(View.Home));
        Listen(Services.ApplicationService.OnDisconnected, ForgetParty);
        Listen(Services.ApplicationService.OnClientConnectionLost, ForgetParty);
        Listen(Services.LobbyService.OnStartRankedQueue, (_, _) => ShowView(View.Home));
        ListenForNotices();
        Services.LocalizationService.SetQueueLanguage(Services.LocalizationService.GetQueueLanguageId());
    }

    protected override bool HandleEscape()
    {
        if (ActiveView == View.Home) return false;
        BackHandler();
        return true;
    }

    void BackHandler()
    {
        if (ActiveView != View.Home) ShowView(View.Home);
        else Square.RankedQueue.AskToLeave("GUI_EXIT_QUORV", "GUI_ARE_YOU_SURE_EXIT", Quit);
    }

    void Quit()
    {
        if (Services.FriendService.InParty) Services.FriendService.LeaveParty();
        else if (Square.RankedQueue.IsWaiting) Services.LobbyService.LeaveRankedQueue();
        (TopLevel.GetTopLevel(this) as Window)?.Close();
    }

    static void ForgetParty()
    {
        if (Services.FriendService.InParty) Services.FriendService.ResetParty();
    }

    static void ForgetLastMatch()
    {
        var (game, lobby) = (Services.GameService, Services.LobbyService);
        ForgetParty();
        game.ForgetMatch();
        game.ReportedPlayers.Clear();
        game.CustomizationsReceived = lobby.AutoStartLobby = lobby.IsSilentVoting = lobby.IsNoLastWillsRoles = false;
    }
}
