/*
 * Shows the counts of unread messages, notices and friends online in the header, and lets two
 * buttons drive the drawer. Serve ties the buttons to a panel, and until it is called their clicks
 * do nothing; the badges need no panel and follow the friend service from Start on.
 */
using static Hollowmere.Game.FriendsPanelController;

namespace Hollowmere.Game;

/// <summary>The header's buttons for friends and notices, with their badges. On the large screen a second click closes.</summary>
public sealed partial class HeaderFriendsNotificationController : UIController
{
    public HeaderFriendsNotificationController() => InitializeComponent();

    static IFriendService Friends => Services.FriendService;

    public void Serve(FriendsPanelController panel)
    {
        // Chat counts as the friends' button's own mode, so the button stays marked as open during
        // a chat, and on the large screen a click then closes the drawer.
        Wire(FriendsButton, TabView.Friends, ViewMode.Friends, ViewMode.Chat);
        Wire(NotificationsButton, TabView.Notifications, ViewMode.Notifications);

        void Wire(Button button, TabView tab, params ViewMode[] itsModes)
        {
            panel.OnViewChanged.Listen(mode => button.Classes.Set("open", itsModes.Contains(mode)));
            button.Click += (_, _) =>
            {
                if (!IsMobilePlatform && itsModes.Contains(panel.viewMode)) panel.Shut();
                else panel.ShowView(tab);
            };
        }
    }

    protected override void Start()
    {
        Listen(Friends.OnCountsChanged, UpdateNotificationBubbles);
        Listen(Friends.OnFriendChatMessage, (_, _) => PlaySound(FriendsNotificationController.NotificationSound));
        // In local testing an invitation gets the accepting answer as soon as it arrives, with no
        // click.
        if (Root.PlatformConfig.IsLocalTesting)
            Listen(Friends.OnAddPartyInvite, invite => Friends.SendPartyInviteResponse(invite, PartyResponse.Loading));
        UpdateNotificationBubbles();
    }

    void UpdateNotificationBubbles()
    {
        HeaderFriendNotificationBubble.Amount = Friends.GetTotalNumberOfUnreadMessages();
        HeaderNotificationsNotificationBubble.Amount = Friends.NumberOfNotifications;
        HeaderFriendsOnlineBubble.Amount = Friends.GetNumberOfFriendsOnline();
        HeaderNoFriendsOnlineImage.IsVisible = HeaderFriendsOnlineBubble.Amount == 0;
    }
}
