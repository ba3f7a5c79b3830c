using Avalonia.Markup.Xaml.MarkupExtensions;
using Avalonia.Markup.Xaml.Templates;
using static Hollowmere.Game.FriendsPanelController;

namespace Hollowmere.Game;

/// <summary>Each view of the scene, which is built when it is first shown.</summary>
public sealed class ViewStateDictionary : SerializableDictionary<HomeSceneController.View, Template>;

/// <summary>
/// The screen between login and a match. It shows one view at a time under its header.
/// A new view is a <see cref="HomeViewController"/>, a member of <see cref="View"/> and a line of <see cref="ViewStates"/> in the markup.
/// </summary>
public partial class HomeSceneController : UIController
{
    public enum View { None, Home, Customization, Cauldron, Shop, Achievements, Statistics, GameModeSelect, Party, RoleLibrary }

    public const View StartingView = View.Home;

    const string Music = "Sound/Home/HomepageMusic";

    readonly Dictionary<View, HomeViewController> views = [];

    public HomeSceneController()
    {
        InitializeComponent();
        (PopupController, Party) = (new(this), new(this));
        BackButton.Click += (_, _) => BackHandler();
        ProfileButton.Click += (_, _) => PopupController.ShowProfilePopup();
        BurgerMenu.ProfilePopup = PopupController.CreateProfilePopup;
        BurgerMenu.RankedProfile = CreateRankedProfile;
        HeaderFriends.Serve(FriendsPanel);
    }

    public View ActiveView { get; private set; }

    public ViewStateDictionary ViewStates { get; } = [];
    public ShopCustomPurchasePanelDictionary CustomPurchasePanels { get; } = [];

    /// <summary>Every way to open a popup that more than one view asks for.</summary>
    public HomeScenePopupController PopupController { get; }

    public PartySession Party { get; }

    protected override Control? OpenDrawer => FriendsPanel.IsVisible ? FriendsPanel : null;

    SquareController Square => (SquareController)ViewOf(View.Home);

    HomeViewController ViewOf(View view)
    {
        if (!views.TryGetValue(view, out var built)) views[view] = built = (HomeViewController)ViewStates[view].Build()!;
        return built;
    }

    /// <summary>Puts a view on the stage. One that is shown already begins anew.</summary>
    public void ShowView(View view)
    {
        Logger.Log($"Entered HomeSceneController.ShowView() - View passed in: {view}");
        var next = ViewOf(view);
        var before = ActiveView;
        if (before == View.Party && view != View.Party) RankedQueue.IsWaiting = false;
        ActiveView = view;
        Views.View = null;
        // Whoever plays by keys begins at the view's first stop, unless the view itself names another; at a party's table, in its chat.
        if (view != View.Party) FocusSoon(next);
        Views.View = next;
        if (before != View.None && before != view)
        {
            next.Opacity = 0;
            next.FadeIn();
        }
        // The cauldron may have been left while it still held a prize back.
        if (before == View.Cauldron) CurrencyController.ShowTotals();
        OverTheSquare.IsVisible = DoorIcon.IsVisible = view == View.Home;
        ArrowIcon.IsVisible = view != View.Home;
        BackButton[!ToolTip.TipProperty] = new DynamicResourceExtension(view == View.Home ? "GUI_HOME_LEAVE_TIP" : "GUI_HOME_BACK_TIP");
        if (view is View.Home or View.GameModeSelect) PlayMusic();
        InitializeStore();
    }

    /// <summary>The player asks for a view, from the square or from the menu.</summary>
    public void MenuHandler(View view)
    {
        Logger.Log($"User clicked {view} menu option.");
        Services.NetworkService.VerifySocketConnection();
        if (view != View.Cauldron || Services.Reachability.isNetVerified()) ShowView(view);
        else PopupController.ShowGeneralDialog("GUI_TARNATION", l10n("GUI_DISCONNECTED_3"), DialogDetails.IconType.ERROR);
    }

    protected override void Start()
    {
        // The poll that sent the player here may have gone on to a lobby or a match, whose state must then be left alone.
        Clock.AtEndOfFrame(() =>
        {
            if (!Lifetime.IsCancellationRequested) ForgetLastMatch();
        });
        // The first view waits a frame: the one that brings the player here has had a whole login to read.
        After(Wait.Frame, () =>
        {
            if (ActiveView == View.None) ShowView(StartingView);
            WatchCauldron();
        });
        Listen(Services.LocalizationService.OnUILanguageChangeCompleted, () =>
        {
            if (ActiveView != View.None) ShowView(ActiveView);
        });
        WatchPartyAndQueue();
        WatchMenu();
        WatchFriends();
        Listen(Services.UserService.OnCurrencyUpdated, HandleOnCurrencyUpdated);
        Listen(Services.UserService.OnAccountFlagsChanged, InitializeStore);
        if (Root.PlatformConfig.IsWebPlatform()) Listen(Services.ShopService.OnExternalPurchaseResponse, HandleOnExternalPurchaseResponse);
        if (Services.SteamService is { IsSupported: true, IsInitialized: true } steam) Run(KeepStepping(steam));
        // The friends' news comes before the toasters, which ask whether a line has been read.
        StartAll(
            new FriendsNotificationController(this, FriendsPanel), new AFKDetectorController(this), Party, new HomeSteamController(this),
            // What came while another scene was shown opens in this order.
            PopupController.ServerPopups, new ServerWarnings(this), new PurchaseAnswers(this), new ReferralAnswers(this));
    }

    protected virtual void HandleOnExternalPurchaseResponse(string url) { }

    static IEnumerable<Wait> KeepStepping(ISteamService steam)
    {
        while (true)
        {
            yield return Wait.AnyFrame;
            steam.Update();
        }
    }

    void WatchMenu()
    {
        Listen(BurgerMenu.OnLeaveParty, Party.LeaveParty);
        Listen(BurgerMenu.OnRequestShowRoleLibrary, () => MenuHandler(View.RoleLibrary));
        Listen(BurgerMenu.OnRequestShowLeavingOverlay, () => ShowPopup(new LeavingOverlayController()));
        Listen(BurgerMenu.OnRequestShowFriends, () => FriendsPanel.ShowView(TabView.Friends));
        Listen(BurgerMenu.OnRequestShowNotifications, Services.FriendService.RequestShowNotifications);
    }

    void WatchFriends()
    {
        Listen(Services.FriendService.OnRequestShowNotifications, () => FriendsPanel.ShowView(TabView.Notifications));
        Listen(Services.FriendService.OnRequestShowChat, FriendsPanel.OpenFriendsToChat);
        // A phone's toaster would cover the tabs of the open drawer, so it stands beside that.
        Listen(FriendsPanel.OnViewChanged, view =>
            Toasters.HorizontalAlignment = view == ViewMode.Closed ? HorizontalAlignment.Center : HorizontalAlignment.Left);
    }

    RankedProfileController CreateRankedProfile()
    {
        var profile = new RankedProfileController();
        profile.OnRequestCloseBurgerMenu.Listen(BurgerMenu.Shut);
        return profile;
    }

    void InitializeStore()
    {
        var store = Services.ShopService.Store;
        if (Services.UserService.IsAccountFlagsReceived && !store.IsInitialized() && ActiveView is View.Home or View.Shop)
            store.Initialize();
    }

    // The cauldron tells the purse itself, once its prize has been seen.
    void HandleOnCurrencyUpdated(CurrencyType type, int total)
    {
        if (ActiveView != View.Cauldron) CurrencyController.UpdateCurrencyDisplay(type, total);
    }

    static void PlayMusic()
    {
        if (AudioController.IsMusicPlaying(Music)) return;
        AudioController.StopMusic();
        AudioController.PlayMusic(Music, loop: true);
    }

    static void ForgetLastMatch()
    {
        if (Services.FriendService.InParty) Services.FriendService.ResetParty();
        Services.GameService.ForgetMatch();
    }
}
