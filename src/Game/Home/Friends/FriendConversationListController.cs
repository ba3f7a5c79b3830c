using Avalonia.Collections;
using Avalonia.Controls.Templates;

namespace Hollowmere.Game;

/// <summary>
/// The lines between the player and one friend, of which only those in sight exist. New ones wait unseen while the reader has scrolled up.
/// </summary>
public sealed partial class FriendConversationListController : UIController
{
    /// <summary>The share of the way up that still counts as the bottom.</summary>
    const double scrollBarZero = 0.05;

    readonly AvaloniaList<FriendChatMessage> shown = [];
    readonly List<FriendChatMessage> pending = [];

    /// <summary>The reader has not scrolled up since the newest line was shown.</summary>
    bool followsEnd;

    public FriendConversationListController()
    {
        InitializeComponent();
        // The list also asks for the row of null, when it clears one.
        Rows.ItemTemplate = new FuncDataTemplate<FriendChatMessage?>(
            (line, _) => line is null ? null : new FriendConversationListItem(Friend, line));
        Rows.ItemsSource = shown;
        More.Click += (_, _) => ShowPendingMessages();
        Scroller.ScrollChanged += (_, change) =>
        {
            if (More.IsVisible && IsAtBottom) ShowPendingMessages();
            var isAtEnd = Scroller.Offset.Y >= Scroller.ScrollBarMaximum.Y - 1;
            followsEnd = isAtEnd || (followsEnd && change.OffsetDelta.Y >= 0);
            // The end moves once new rows have been measured, or the soft keyboard has come.
            if (followsEnd && !isAtEnd) Scroller.ScrollToEnd();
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
        shown.Clear();
        pending.Clear();
        pending.AddRange(Services.FriendService.GetFriendConversation(Friend)?.GetMessages() ?? []);
        ShowPendingMessages();
    }

    void HandleOnFriendChatMessage(Friend friend, FriendChatMessage line)
    {
        if (friend.AccountId != Friend.AccountId) return;
        pending.Add(line);
        if (IsAtBottom) ShowPendingMessages();
        else More.IsVisible = true;
    }

    void ShowPendingMessages()
    {
        shown.AddRange(pending);
        pending.Clear();
        (More.IsVisible, Silence.IsVisible) = (false, shown.Count == 0);
        followsEnd = true;
        Scroller.ScrollToEnd();
    }
}
