namespace Hollowmere.Game;

/// <summary>A note in the letterbox. Its answers are marks on the large screen; on the phone they are words, after a tap.</summary>
public sealed partial class NotificationsListItem : UIController
{
    public NotificationsListItem(NotificationListData data, Action<NotificationsListItem> select)
    {
        InitializeComponent();
        UserName.Text = Markup.Defuse(data.UserName);
        this.StandsFor(data.UserName);
        UserName.IsVisible = data.UserName != "";
        NotificationType.Text = data.Message;
        (Kind.Glyph, Kind.Background) = data switch
        {
            FriendRequestNotificationListData => ("friend-add", Palette.Brush("River")),
            PartyInviteNotificationListData => ("friend-party", Palette.Brush("Brass")),
            _ => ("leave", Palette.Brush("Oxblood")),
        };
        // Where nothing can be declined, the one answer only puts the note away.
        var isQuestion = data.DeclineString != "";
        Offer(isQuestion ? AcceptMark : DeclineMark, AcceptButton, data.AcceptString, data.OnAccept);
        Offer(isQuestion ? DeclineMark : AcceptMark, DeclineButton, data.DeclineString, data.OnDecline);
        ThisButton.IsHitTestVisible = ThisButton.Focusable = IsMobilePlatform;
        ThisButton.Click += (_, _) => select(this);
    }

    public bool IsSelected { set => controlPanel.IsVisible = value; }

    static void Offer(Button mark, Button labelled, string caption, Action? answer)
    {
        labelled.Content = mark[ToolTip.TipProperty] = caption;
        mark.IsVisible = labelled.IsVisible = caption != "";
        mark.Click += (_, _) => answer?.Invoke();
        labelled.Click += (_, _) => answer?.Invoke();
    }
}
