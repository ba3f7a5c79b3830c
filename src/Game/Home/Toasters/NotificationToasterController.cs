namespace Hollowmere.Game;

/// <summary>One piece of news of friends or a party, shown for a few seconds, and longer while the pointer rests on it.</summary>
public sealed partial class NotificationToasterController : UIController
{
    public const int SecondsToDisplayToaster = 5;

    const double PhoneScale = 1.75;

    readonly ToasterData data;
    readonly bool isChat;

    public NotificationToasterController(ToasterData data)
    {
        InitializeComponent();
        this.data = data;
        isChat = data.ToasterType == ToasterData.ToasterDataType.FriendChatMessage;
        (Title.Text, Text.Text) = (data.Title, data.Content);
        ActionButton.Content = l10n(isChat ? "GUI_TOASTER_ANSWER" : "GUI_TOASTER_LOOK");
        if (IsMobilePlatform) Sizer.LayoutTransform = new ScaleTransform(PhoneScale, PhoneScale);
        CloseButton.Click += (_, _) => Dismiss();
        ActionButton.Click += (_, _) =>
        {
            if (isChat) Services.FriendService.RequestShowChat(data.Id);
            else Services.FriendService.RequestShowNotifications();
            Dismiss();
        };
    }

    protected override void Start()
    {
        PlaySound(isChat ? CommonSound.Chat : "Sound/Cauldron/Ding");
        this.SlideTo(default, from: new(0, -90));
        Run(Stay());
        // Whoever opens the conversation meanwhile need not be told, and would find the slip over its heading.
        if (isChat) After(Wait.Until(() => Services.FriendService.IsFriendConversationRead(data.Id)), Dismiss);
    }

    IEnumerable<Wait> Stay()
    {
        do yield return Wait.Seconds(SecondsToDisplayToaster);
        while (IsPointerOver);
        Dismiss();
    }

    void Dismiss() => (Parent as Panel)?.Children.Remove(this);
}
