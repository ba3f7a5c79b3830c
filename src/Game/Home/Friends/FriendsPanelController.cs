/*
 * Switches one drawer between friends, chat, notices, blocked players and closed. Tabs, row
 * clicks, Escape and calls from outside all end in SetViewMode, which alone changes viewMode,
 * shows the matching panels and raises OnViewChanged. FriendsList.SelectedId holds the account of
 * the chosen friend. When the service reports new counts, FollowService hands the chat a fresh
 * record of that friend, or leaves the chat if they are gone.
 */
using Avalonia.Controls.Primitives;

namespace Hollowmere.Game;

/// <summary>The drawer with friends, notices and blocked players, and the chat that slides out of it.</summary>
public sealed partial class FriendsPanelController : UIController
{
    public enum TabView { Notifications, Friends, BlockedUsers }

    public enum ViewMode { Closed, Friends, Notifications, Chat, BlockedUsers }

    /// <summary>
    /// Indexed by TabView, so the order must match that enum, as must the order of tabButtons.
    /// </summary>
    static readonly ViewMode[] ModeOfTab = [ViewMode.Notifications, ViewMode.Friends, ViewMode.BlockedUsers];

    readonly ToggleButton[] tabButtons;
    /// <summary>
    /// Null until the first ShowView. Shut leaves it alone, so it tells the last tab and not
    /// whether the drawer is open.
    /// </summary>
    TabView? shownTab;
    Control? openedFrom;

    public FriendsPanelController()
    {
        InitializeComponent();
        tabButtons = [NotificationsTab, FriendsTab, BlockedUsersTab];
        foreach (var tab in Enum.GetValues<TabView>())
        {
            tabButtons[(int)tab].Click += (_, _) =>
            {
                // During a chat the friends' tab is already the shown one, and ShowView would then
                // keep the friend selected; so a click lets go of them here.
                FriendsList.SelectedId = null;
                ShowView(tab);
            };
        }
        CloseButton.Click += (_, _) => Shut();
        Veil.PointerPressed += (_, _) => Shut();
        // A second click on the chosen row ends the chat: with account 7 selected, 7 again selects
        // nobody, while 9 moves the chat to 9.
        FriendsList.OnRowClicked.Listen(friend => Select(friend.AccountId == FriendsList.SelectedId ? null : friend));
        FriendChat.OnRequestHide.Listen(ShowFriends);
    }

    public ViewMode viewMode { get; private set; }

    public Signal<ViewMode> OnViewChanged { get; } = new();

    static IFriendService Friends => Services.FriendService;

    /// <summary>Coming to the friends from another tab lets go of the chosen friend; showing their tab again does not.</summary>
    public void ShowView(TabView tab)
    {
        if (tab == TabView.Friends && shownTab != tab) FriendsList.SelectedId = null;
        shownTab = tab;
        foreach (var (index, button) in tabButtons.Index()) button.IsChecked = index == (int)tab;
        SetViewMode(ModeOfTab[(int)tab]);
    }

    public void OpenFriendsToChat(int friendId)
    {
        // Without this, ShowView would leave the chat and Select enter it again, raising
        // OnViewChanged twice and repeating the slide.
        if (viewMode == ViewMode.Chat && friendId == FriendsList.SelectedId) return;
        ShowView(TabView.Friends);
        if (Friends.Friends.Find(friend => friend.AccountId == friendId) is { } friend) Select(friend);
    }

    public void Shut()
    {
        FriendsList.SelectedId = null;
        SetViewMode(ViewMode.Closed);
    }

    protected override void Start()
    {
        Listen(Friends.OnPartyResponseSent, response =>
        {
            // Accepting an invitation sends Loading, so the drawer shuts for that answer and stays
            // open after a refusal.
            if (response != PartyResponse.Loading) return;
            // The keyboard is to go on to the party's chat, and not back to the button that opened the drawer.
            openedFrom = null;
            Shut();
        });
        Listen(Friends.OnCountsChanged, FollowService);
        Listen(Services.LocalizationService.OnUILanguageChanged, FollowService);
        FollowService();
    }

    protected override bool HandleEscape()
    {
        if (viewMode == ViewMode.Chat) ShowFriends();
        else Shut();
        return true;
    }

    // Enter must not press the main button of the view behind the veil.
    protected override bool HandleEnter() => true;

    void ShowFriends() => Select(null);

    void Select(Friend? friend)
    {
        // The chat must have its friend before the mode changes, because SetViewMode raises
        // OnViewChanged, and FriendsNotificationController then marks the conversation of
        // FriendChat.Friend as read.
        FriendsList.SelectedId = friend?.AccountId;
        if (friend is not null) FriendChat.Friend = friend;
        SetViewMode(friend is null ? ViewMode.Friends : ViewMode.Chat);
    }

    void SetViewMode(ViewMode view)
    {
        // Until it is assigned below, viewMode still holds the old view; that is how opening,
        // closing and entering the chat are told from a mere switch.
        if (viewMode == ViewMode.Closed && view != ViewMode.Closed)
        {
            this.FadeIn(0.15);
            Papers.SlideTo(default, 0.25, from: new(60, 0));
            // Only somebody who plays by keys has pressed a button that holds the keyboard.
            openedFrom = TopLevel.GetTopLevel(this)?.FocusManager.GetFocusedElement() as Button;
            FocusSoon(Tabs);
        }
        if (view == ViewMode.Closed && openedFrom is not null)
        {
            FocusSoon(openedFrom);
            openedFrom = null;
        }
        if (viewMode != ViewMode.Chat && view == ViewMode.Chat) FriendChat.SlideTo(default, 0.25, from: new(280, 0));
        viewMode = view;
        IsVisible = view != ViewMode.Closed;
        FriendsPanel.IsShown = view is ViewMode.Friends or ViewMode.Chat;
        ChatWings.IsShown = view == ViewMode.Chat;
        NotificationsPanel.IsVisible = view == ViewMode.Notifications;
        BlockedUsersPanel.IsShown = view == ViewMode.BlockedUsers;
        if (view == ViewMode.Notifications) NotificationsPanel.ShowNewest();
        // Raised last, because listeners read viewMode back, and also when the view stays the
        // same, as when the chat passes from one friend to another.
        OnViewChanged.Raise(view);
    }

    void FollowService()
    {
        UpdateNotificationBubbles();
        if (viewMode != ViewMode.Chat) return;
        // The friend is looked up by account, because a new list from the server brings new records.
        if (Friends.Friends.Find(friend => friend.AccountId == FriendsList.SelectedId) is { } friend) FriendChat.Friend = friend;
        else ShowFriends();
    }

    void UpdateNotificationBubbles()
    {
        var (unread, total) = (Friends.GetTotalNumberOfUnreadMessages(), Friends.NumberOfNotifications);
        // The badges still hold the previous amounts here, so a line is logged only when a number
        // has changed.
        if (unread != FriendNotificationBubble.Amount) Logger.Log($"Number of Friend Notifications: {unread}");
        if (total != NotificationsNotificationBubble.Amount)
        {
            Logger.Log($"Number of Notifications: Total: {total} | FriendRequests: {Friends.FriendRequests.Count}"
                + $" | PartyInvites: {Friends.PartyInvites.Count} | KickedCount: {Friends.KickedNotifications.Count}");
        }
        (FriendNotificationBubble.Amount, NotificationsNotificationBubble.Amount) = (unread, total);
    }
}
