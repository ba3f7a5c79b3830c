using Avalonia.VisualTree;

namespace Hollowmere.Game;

/// <summary>The open menu: a drawer of the entries that make sense in this scene, and two more that come out from under it.</summary>
public partial class BurgerMenuController : UIController
{
    readonly BurgerMenu handle;

    public BurgerMenuController(BurgerMenu handle)
    {
        InitializeComponent();
        this.handle = handle;
        Outside.PointerPressed += (_, _) => SlideOut();
        LitButton.Click += (_, _) => SlideOut();
        CloseMenuButton.Click += (_, _) => SlideOut();
        AccountPanel.ProfileButton.Click += (_, _) => MakeWayFor(() => handle.ShowPopup(handle.ProfilePopup!()));
        FriendsEntry.Click += (_, _) => MakeWayFor(handle.OnRequestShowFriends.Raise);
        NotificationsEntry.Click += (_, _) => MakeWayFor(handle.OnRequestShowNotifications.Raise);
        LeavePartyEntry.Click += (_, _) => MakeWayFor(handle.OnLeaveParty.Raise);
        LeaveLobbyEntry.Click += (_, _) => MakeWayFor(handle.OnLeaveLobby.Raise);
        LeaveGameEntry.Click += (_, _) => MakeWayFor(handle.OnLeaveGame.Raise);
        RankedProfileEntry.Click += (_, _) => HandleClickRankedProfileButton();
        CloseRankedProfileButton.Click += (_, _) => HandleClickRankedProfileButton();
        SettingsEntry.Click += (_, _) => HandleClickSettingsButton();
        InviteFBFriendsEntry.Click += (_, _) => HandleClickInviteFBFriendsButton();
        LogoutEntry.Click += (_, _) => MakeWayFor(HandleClickLogoutButton);
        FullScreenEntry.Click += (_, _) => FullScreenSwitch.Flip(this);
        QuitEntry.Click += (_, _) => HandleClickQuitButton();
        ApplyServerButton.Click += (_, _) => HandleOnClickReload();
    }

    public bool IsOpen => MainPanelDrawer.IsShown;

    protected static IApplicationService Application => Services.ApplicationService;

    static IFriendService Friends => Services.FriendService;

    public void SlideOut()
    {
        if (!IsOpen) return;
        SettingsPanelDrawer.HideInstantly();
        RankedProfilePanelDrawer.HideInstantly();
        MainPanelDrawer.Hide();
        StepBack();
        After(Wait.Until(() => !MainPanelDrawer.IsVisible), Close);
    }

    protected override void Start()
    {
        SetupForScene();
        ShowServer();
        Listen(Friends.OnCountsChanged, UpdateNotificationBubbles);
        Listen(Services.FacebookService.OnFacebookAppInviteSucceeded, _ => Tell("GUI_MENU_INVITE_SENT", DialogDetails.IconType.TICK));
        Listen(Services.FacebookService.OnFacebookAppInviteFailed, _ => Tell("GUI_MENU_INVITE_FAILED", DialogDetails.IconType.ERROR));
        var place = handle.TranslatePoint(default, handle.FindAncestorOfType<SceneHost>()!);
        if (place?.X < Theatre.StageSize.Width / 2) TurnToTheLeft();
        MainPanelDrawer.Show();
        LitButton.IsVisible = false;
        FocusSoon(Entries);
        After(Wait.EndOfFrame, LightTheButton);
    }

    protected override bool HandleEscape()
    {
        handle.RequestToggleBurgerMenu();
        return true;
    }

    protected virtual void SetupForScene()
    {
        var atGate = Application.CurrentScene == Scene.Login;
        var atHome = Application.CurrentScene == Scene.Home;
        var inLobby = Application.CurrentScene == Scene.Lobby;
        AccountPanel.IsVisible = atHome || inLobby;
        AccountPanel.ProfileButton.IsEnabled = handle.ProfilePopup is not null;
        Heading.IsVisible = !AccountPanel.IsVisible;
        FriendsEntry.IsVisible = NotificationsEntry.IsVisible = RankedProfileRow.IsVisible = atHome;
        RankedProfileEntry.IsEnabled = handle.RankedProfile is not null;
        LeavePartyEntry.IsVisible = atHome && Friends.InParty;
        LeaveLobbyEntry.IsVisible = inLobby;
        LeaveGameEntry.IsVisible = Application.CurrentScene == Scene.Game;
        LogoutEntry.IsVisible = !atGate;
        ServerRow.IsVisible = atGate;
        UpdateNotificationBubbles();
    }

    void TurnToTheLeft()
    {
        Sides.Classes.Add("left");
        MainPanelDrawer.DrawerSide = SettingsPanelDrawer.DrawerSide = RankedProfilePanelDrawer.DrawerSide = Drawer.Side.Left;
    }

    /// <summary>The button that opened the menu shines through the dark.</summary>
    void LightTheButton()
    {
        if (!handle.IsEffectivelyVisible || handle.MenuButton.TranslatePoint(default, this) is not { } place) return;
        LitButton.Margin = new(place.X, place.Y, 0, 0);
        LitButton.Width = handle.MenuButton.Bounds.Width;
        LitButton.IsVisible = true;
    }

    /// <summary>Closes the menu first, because what follows may want the keyboard, or a picture of the scene.</summary>
    void MakeWayFor(Action next)
    {
        Close();
        next();
    }

    void HandleClickSettingsButton()
    {
        if (!SettingsPanelDrawer.IsShown)
        {
            BaseSettingsController settings = IsMobilePlatform ? new SettingsController() : new BigSettingsController();
            settings.OnRequestClose.Listen(HandleClickSettingsButton);
            settings.OnRequestReload.Listen(HandleClickReloadButton);
            settings.OnRequestCloseBurgerMenuAndShowRoleLibrary.Listen(() => MakeWayFor(handle.OnRequestShowRoleLibrary.Raise));
            settings.OnRequestBugReport.Listen(() => MakeWayFor(() => Root.BugReports.CreateTestUserReport(handle)));
            SettingsPanelDrawer.Child = settings;
            Logger.Log("The settings are open.");
        }
        else Services.UserService.SaveSettings();
        ToggleDrawer(SettingsPanelDrawer, SettingsRow, other: RankedProfilePanelDrawer);
    }

    void HandleClickRankedProfileButton()
    {
        if (!RankedProfilePanelDrawer.IsShown) RankedProfilePlace.Child = handle.RankedProfile!();
        ToggleDrawer(RankedProfilePanelDrawer, RankedProfileRow, other: SettingsPanelDrawer);
    }

    void ToggleDrawer(Drawer drawer, Panel row, Drawer other)
    {
        other.Hide();
        drawer.Toggle();
        FocusSoon(drawer.IsShown ? drawer : row);
        SettingsRow.Classes.Set("chosen", SettingsPanelDrawer.IsShown);
        RankedProfileRow.Classes.Set("chosen", RankedProfilePanelDrawer.IsShown);
    }

    void HandleClickInviteFBFriendsButton()
    {
        if (Services.FacebookService.IsSupported) Services.FacebookService.FBAppInvite();
        else Tell("GUI_FACEBOOK_NOT_AVAILABLE", DialogDetails.IconType.INFORMATION);
    }

    void Tell(string key, DialogDetails.IconType icon) => this.Tell("", l10n(key), icon);

    void UpdateNotificationBubbles()
    {
        if (!FriendsEntry.IsVisible) return;
        var (requests, invites, kicks) = (Friends.FriendRequests.Count, Friends.PartyInvites.Count, Friends.KickedNotifications.Count);
        FriendNotificationBubble.Amount = Friends.GetTotalNumberOfUnreadMessages();
        NotificationsNotificationBubble.Amount = Friends.NumberOfNotifications;
        Logger.Log($"Number of Friend Notifications: {FriendNotificationBubble.Amount}");
        Logger.Log($"Number of Notifications: Total: {NotificationsNotificationBubble.Amount} | FriendRequests: {requests} | "
            + $"PartyInvites: {invites} | KickedCount: {kicks}");
    }
}
