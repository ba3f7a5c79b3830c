namespace Hollowmere.Game;

public sealed class AddFriendPopupController() : PlayerNamePopupController("GUI_FRIEND_ADD", "friend-add", "Moss")
{
    public const int MAX_FRIENDS = 500;

    protected override string RefusalTitleKey => "GUI_FRIEND_REQUEST_FAILED";

    /// <summary>The name can then only be sent, not changed.</summary>
    public void PrepopulateFriendName(string name) => Prepopulate(name);

    protected override string? Objection(string name) =>
        IsMe(name) ? "GUI_FRIEND_CANNOT_FRIEND_SELF"
        : Friends.Friends.Count >= MAX_FRIENDS ? "FriendLimitReached"
        : Friends.Friends.Exists(friend => UserName.Same(friend.UserName, name)) ? "GUI_FRIEND_ALREADY_FRIENDED"
        : Friends.RecentFriendRequests.Contains(name.ToLowerInvariant()) ? "GUI_FRIEND_INVITE_PENDING"
        : null;

    protected override void Send(string name)
    {
        Logger.Log($"Requesting add new friend: {name}");
        Friends.InviteFriend(name);
    }
}
