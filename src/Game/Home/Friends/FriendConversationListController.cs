namespace Hollowmere.Game;

/// <summary>The lines between the player and one friend. New ones wait unseen while the reader has scrolled up.</summary>
public sealed partial class FriendConversationListController : UIController
{
    /// <summary>So much of the way up still counts as the bottom.</summary>
    const double scrollBarZero = 0.05;

    public FriendConversationListController()
    {
        InitializeComponent();
        More.Click += (_, _) => ShowPendingMessages();
        Scroller.ScrollChanged += (_, change) =>
        {
            if (More.IsVisible && IsAtBottom) ShowPendingMessages();
            // The end moves once new rows have been measured, or the soft keyboard has come.
            else if (!More.IsVisible && (change.ExtentDelta.Y != 0 || change.ViewportDelta.Y != 0)) Scroller.ScrollToEnd();
        };
    }

    public Friend Friend
    {
        get;
        set
        {
            var isAnother = value.AccountId != field.AccountId;
            field = value;
            if (isAnother) InitializeNewConversation();
        }
    } = new();

    bool IsAtBottom => Scroller.Offset.Y >= Scroller.ScrollBarMaximum.Y * (1 - scrollBarZero) - 1;

    protected override void Start()
    {
        InitializeNewConversation();
        Listen(Services.FriendService.OnFriendChatMessage, HandleOnFriendChatMessage);
    }

    protected override bool HandleShortcut(Key key)
    {
        if (key == Key.T) Scroller.ScrollToHome();
        if (key == Key.B) ShowPendingMessages();
        return key is Key.T or Key.B;
    }

    void InitializeNewConversation()
    {
        Rows.Children.Clear();
        var lines = Services.FriendService.GetFriendConversation(Friend)?.GetMessages() ?? [];
        Rows.Children.AddRange(lines.Select(line => new FriendConversationListItem(Friend, line)));
        ShowPendingMessages();
    }

    void HandleOnFriendChatMessage(Friend friend, FriendChatMessage line)
    {
        if (friend.AccountId != Friend.AccountId) return;
        Rows.Children.Add(new FriendConversationListItem(friend, line) { IsVisible = false });
        if (IsAtBottom) ShowPendingMessages();
        else More.IsVisible = true;
    }

    void ShowPendingMessages()
    {
        (More.IsVisible, Silence.IsVisible) = (false, Rows.Children.Count == 0);
        foreach (var row in Rows.Children) row.IsVisible = true;
        Scroller.ScrollToEnd();
    }
}
