namespace Hollowmere.Game;

/// <summary>The sheet on which the player writes to one friend, and does what else can be done about them.</summary>
public sealed partial class FriendChatPanelController : UIController
{
    public FriendChatPanelController()
    {
        InitializeComponent();
        HideButton.Click += (_, _) => OnRequestHide.Raise();
        BestFriendButton.Click += (_, _) => AskAboutStar();
        RemoveButton.Click += (_, _) => AskAbout("GUI_FRIEND_BUTTON_REMOVE", "GUI_FRIEND_REMOVE_DIALOG", RemoveFriend);
        BlockButton.Click += (_, _) =>
            AskAbout("GUI_FRIEND_BLOCK_TITLE", "GUI_FRIEND_BLOCK_DESC", friend => Friends.BlockUser(friend.UserName));
        chatInput.AddHandler(KeyDownEvent, (_, press) =>
        {
            // As in every chat, Up and Down do not lead away from a half-written line.
            press.Handled = press.Key is Key.Enter or Key.Up or Key.Down;
            if (press.Key == Key.Enter) Submit();
        }, RoutingStrategies.Tunnel);
    }

    public Signal OnRequestHide { get; } = new();

    /// <summary>
    /// The friend to whom the player writes. What has been typed is kept for as long as it is the same friend, and they are online.
    /// </summary>
    public Friend Friend
    {
        get;
        set
        {
            var isAnother = value.AccountId != field.AccountId;
            var isHere = value.Status != ActivityStatus.Offline;
            ListController.Friend = field = value;
            if (isAnother || !isHere) chatInput.Text = "";
            // Not disabled: the keyboard would go to the party's chat, and with it what was meant for this friend alone.
            chatInput.IsReadOnly = !isHere;
            chatInput.PlaceholderText = l10n(isHere ? "GUI_CHAT_ENTER_YOUR_CHAT_MESSAGE_HERE" : "GUI_FRIEND_CHAT_OFFLINE");
            PlayerName.Text = Markup.Defuse(value.UserName);
            BestFriendStar.IsVisible = value.BestFriend;
            BestFriendButton.Classes.Set("best", value.BestFriend);
            if (isAnother) SetFocusToChatBox();
        }
    } = new();

    static IFriendService Friends => Services.FriendService;

    protected override void Start()
    {
        if (!IsMobilePlatform) MakeKeyboardHome(chatInput);
        SetFocusToChatBox();
    }

    protected override bool HandleEscape()
    {
        if (string.IsNullOrEmpty(chatInput.Text)) return false;
        Logger.Log("Escape Key");
        chatInput.Text = "";
        return true;
    }

    void SetFocusToChatBox()
    {
        if (!IsMobilePlatform) FocusSoon(chatInput);
    }

    void Submit()
    {
        var text = (chatInput.Text ?? "").RemoveNewLines().Trim();
        chatInput.Text = "";
        if (text == "") return;
        Logger.Log($"Messaged this: {text.Length} characters");
        if (Friend.Status == ActivityStatus.Offline) PlaySound(CommonSound.Error);
        else Friends.SendFriendMessage(Friend, text);
    }

    void AskAboutStar()
    {
        var isBest = !Friend.BestFriend;
        var question = isBest ? "GUI_FRIEND_TOGGLE_BEST_FRIEND_ENABLE" : "GUI_FRIEND_TOGGLE_BEST_FRIEND_DISABLE";
        AskAbout("GUI_FRIEND_TOGGLE_BEST_FRIEND", question, friend => Friends.ToggleBestFriend(friend, isBest));
    }

    void RemoveFriend(Friend friend)
    {
        OnRequestHide.Raise();
        Friends.RemoveFriend(friend);
    }

    void AskAbout(string titleKey, string questionKey, Action<Friend> act)
    {
        var friend = Friend;
        this.Confirm(l10n(titleKey), l10n(questionKey, ("name", Markup.Defuse(friend.UserName))), () => act(friend));
    }
}
