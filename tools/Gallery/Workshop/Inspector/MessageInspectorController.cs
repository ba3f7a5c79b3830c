using System.Collections.ObjectModel;

namespace Hollowmere.Gallery;

public sealed class MessageInspectorListItem(Server.BaseMessage message)
{
    public Server.BaseMessage Message => message;
    public int MessageId => (int)message.MessageType;
    public string MessageName => $"{message.MessageType}";
}

/// <summary>Lists every message from the server, and shows the chosen one. Only the rows in sight are controls.</summary>
public sealed partial class MessageInspectorController : UIController
{
    readonly ObservableCollection<MessageInspectorListItem> rows = [];

    public MessageInspectorController()
    {
        InitializeComponent();
        ListContentPanel.ItemsSource = rows;
        ListContentPanel.SelectionChanged += (_, _) => HandleOnItemSelected(ListContentPanel.SelectedIndex);
        ListContentPanel.AddHandler(ScrollViewer.ScrollChangedEvent, FollowTheEnd);
    }

    protected override void Start()
    {
        Listen(Services.NetworkService.OnAnyMessage, HandleOnAnyMessage);
        foreach (var message in Services.NetworkService.GetReceivedMessages()) HandleOnAnyMessage(message);
    }

    /// <summary>Scrolls along with new messages, unless somebody has scrolled back to read.</summary>
    static void FollowTheEnd(object? sender, ScrollChangedEventArgs change)
    {
        if (change.Source is ScrollViewer list && change.ExtentDelta.Y > 0 && change.OffsetDelta.Y >= 0
            && list.Offset.Y + list.Viewport.Height >= list.Extent.Height - change.ExtentDelta.Y - 1)
            list.ScrollToEnd();
    }

    /// <summary>The font's blanks are so narrow that bytes run together. A label's own word spacing would cut long messages.</summary>
    static string Widen(string markup) => markup.Replace(" ", "  ");

    void HandleOnAnyMessage(Server.BaseMessage message) => rows.Add(new(message));

    void HandleOnItemSelected(int index)
    {
        if (index < 0) return;
        MessageDetails.Text = Widen(MessageText.GetMessageDetails(rows[index].Message));
        MessageContents.Text = Widen(MessageText.GetContents(rows[index].Message));
        ContentsPanel.IsVisible = MessageContents.Text != "";
        DetailsScroller.ScrollToHome();
        ContentsScroller.ScrollToHome();
    }
}
