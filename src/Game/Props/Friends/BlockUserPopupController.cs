namespace Hollowmere.Game;

public sealed class BlockUserPopupController() : PlayerNamePopupController("GUI_BLOCK_USER", "friend-block", "Oxblood")
{
    public const int MAX_BLOCKS = 100;

    protected override string RefusalTitleKey => "GUI_BLOCK_FAILED";

    /// <summary>The name can then only be sent, not changed.</summary>
    public void PrepopulateUserName(string name) => Prepopulate(name);

    protected override string? Objection(string name) =>
        IsMe(name) ? "GUI_CANNOT_BLOCK_SELF"
        : Friends.BlockedUsers.Count >= MAX_BLOCKS ? "GUI_BLOCK_LIMIT_REACHED"
        : Friends.BlockedUsers.Exists(blocked => UserName.Same(blocked.UserName, name)) ? "GUI_ALREADY_BLOCKED"
        : null;

    protected override void Send(string name)
    {
        Logger.Log($"Blocking user: {name}");
        Friends.BlockUser(name);
    }
}
