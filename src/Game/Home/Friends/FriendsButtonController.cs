namespace Hollowmere.Game;

/// <summary>One badge for all that waits for the player, to lay over a button that leads to friends and notices alike.</summary>
public sealed class FriendsButtonController : UIController
{
    readonly NotificationBubble notificationBubble = new();

    public FriendsButtonController() => (Content, IsHitTestVisible, ClipToBounds) = (notificationBubble, false, false);

    protected override void Start()
    {
        Listen(Services.FriendService.OnCountsChanged, Invalidate);
        Invalidate();
    }

    void Invalidate() =>
        notificationBubble.Amount = Services.FriendService.NumberOfNotifications + Services.FriendService.GetTotalNumberOfUnreadMessages();
}
