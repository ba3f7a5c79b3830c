using Avalonia.Controls.Documents;
using Avalonia.VisualTree;

namespace Hollowmere.Game;

/// <summary>The looks of a chat's lines, by the names that the string table and the game give them.</summary>
public sealed class ChatStyleDictionary : SerializableDictionary<string, ChatStyle>;

/// <summary>
/// Every chat box and chat log: styled lines over a field to type in. It brings no paper, and sends nothing by itself.
/// It follows the newest line, unless the reader has scrolled up.
/// </summary>
public sealed partial class ChatController : UIController
{
    public static readonly StyledProperty<string?> PlaceholderProperty =
        AvaloniaProperty.Register<ChatController, string?>(nameof(Placeholder));

    /// <summary>How long a player may type on without having seen that others listen, or that the line has gone.</summary>
    const double UnseenSeconds = 0.5;

    /// <summary>How far a hasty click may slip. Whoever draws the pointer further means to mark a part of the line.</summary>
    const double ClickReach = 12;

    static readonly PlayerTag[] MarksBesideAName =
    [
        PlayerTag.Disconnected, PlayerTag.VIP, PlayerTag.Lover, PlayerTag.YoungestVampire, PlayerTag.GuardianAngelProtection,
        PlayerTag.GoalTarget, PlayerTag.Necronomicon, PlayerTag.Infected, PlayerTag.Rotten, PlayerTag.Hexed, PlayerTag.Doused,
        PlayerTag.Poisoned, PlayerTag.TrapBeingBuilt, PlayerTag.TrapReady, PlayerTag.TrapSet,
    ];

    static readonly double[] FontSizes = [14, 17, 22];
    static readonly IBrush Marked = new Avalonia.Media.Immutable.ImmutableSolidColorBrush(0xFFF7D48F);

    readonly List<ChatMessage> messages = [];
    List<ChatMessage> shown = [];
    int seenCount;
    double sentAt = double.NegativeInfinity;

    /// <summary>See <see cref="GiveBack"/>.</summary>
    string? givenBack;
    Point pressedAt;

    public ChatController()
    {
        InitializeComponent();
        _ = new ChatInputValidator(chatInput);
        Lines.LineAt = LineAt;
        Lines.OnArranged.Listen(ShowPlace);
        Bar.Scroll += (_, _) => Lines.ScrollTo(Bar.Value);
        More.Click += (_, _) => ScrollToBottom();
        Lines.Tapped += (_, tap) => HotLink.Follow(Lines, Lines.LinkAt(tap.GetPosition(Lines)), tap.GetPosition(Lines));
        ((Panel)Lines.Parent!).Children.Add(new ChatCopier(Lines, index => shown.ElementAtOrDefault(index)));
        chatInput.LostFocus += (_, change) => HandleOnEndEdit(change.NewFocusedElement as Visual);
        chatInput.GotFocus += (_, _) => MarkGivenBack();
        chatInput.AddHandler(PointerPressedEvent, (_, press) => pressedAt = press.GetPosition(chatInput), handledEventsToo: true);
        chatInput.AddHandler(PointerReleasedEvent, (_, release) => HandleOnClick(release.GetPosition(chatInput)), handledEventsToo: true);
        chatInput.SizeChanged += (_, _) => KeepCaretInSight();
        chatInput.TextChanged += (_, _) => chatInput.Classes.Set("whisper", ChatService.IsWhisper(chatInput.Text ?? ""));
        // Whoever marks anything in the field themselves has asked for it: see MarkGivenBack.
        chatInput.PropertyChanged += (_, change) =>
        {
            if (change.Property == TextBox.SelectionStartProperty || change.Property == TextBox.SelectionEndProperty)
                chatInput.Classes.Remove("unasked");
        };
        AddHandler(KeyDownEvent, (_, press) => press.Handled = HandleKey(press.Key), RoutingStrategies.Tunnel);
    }

    /// <summary>A line that the player has typed and sent with Enter, trimmed. Of blanks alone, nothing is left.</summary>
    public Signal<string> OnChatInput { get; } = new();

    public ChatStyleDictionary ChatStyles { get; } = [];

    public PlayerTagIconDictionary TagIcons { get; set; } = [];

    public string? Placeholder { get => GetValue(PlaceholderProperty); set => SetValue(PlaceholderProperty, value); }

    /// <summary>The field is shut for a moment, because others have just begun to listen: see <see cref="DropLine"/>.</summary>
    public bool IsHushed => !chatInput.IsEnabled;

    /// <summary>Without a field, the lines themselves take the keyboard, for scrolling.</summary>
    public bool HasInput { get => chatInput.IsVisible; set => (chatInput.IsVisible, Lines.Focusable) = (value, !value); }

    /// <summary>On the large screen the keyboard is here whenever nobody else has it.</summary>
    public bool IsKeyboardHome { get; set; }

    /// <summary>Whether Enter on an empty line answers what the scene asks. Elsewhere it would press the scene's main button.</summary>
    public bool LetsEnterPass { get; set; }

    /// <summary>Whether whoever leaves the field for this may be about to choose who hears the line. Then it is not sent.</summary>
    public Predicate<Visual> ChoosesAListener { get; set; } = _ => false;

    /// <summary>Whether the command that clears chats, and the notice of a longer absence, reach this one. A log says no.</summary>
    public bool FollowsChatCommands { get; set; } = true;

    public IReadOnlyList<ChatMessage> Messages => messages;

    /// <summary>Which lines are shown; without one, all. Setting it goes to the newest line.</summary>
    public Predicate<ChatMessage>? Filter { get; set { field = value; ShowAnew(); } }

    /// <summary>Which lines are marked.</summary>
    public Predicate<ChatMessage>? Highlight { get; set { field = value; Lines.Refresh(); } }

    /// <summary>A line of the game's own, in markup.</summary>
    public void AddMessage(string text, string style = "") => AddMessage(new ChatMessage(text, style));

    /// <summary>A line that a player typed: neither name nor text can bring markup.</summary>
    public void AddUserMessage(string user, string text, string style = "") => AddMessage(ChatMessage.Typed(user, text, style));

    /// <summary>The same from a seat of the match, with its coin, its tags and the colour of its role, where that is known.</summary>
    public void AddUserMessage(int position, string user, string text, string style = "") =>
        AddMessage(ChatMessage.Typed(user, text, style, position));

    public void AddMessage(ChatMessage message)
    {
        if (!ChatStyles.ContainsKey(message.Style)) Logger.LogError($"Invalid Style {message.Style}");
        var game = Services.GameService;
        if (game.ActiveGameState.PlayerAt(message.Position) is { IsAlive: true } player)
        {
            var role = game.ActiveGameState.GetPlayerColorRole(player.Position, game.ActiveGameRules);
            var tags = string.Concat(MarksBesideAName.Where(tag => player.Tags.IsSet(tag)).Select(tag => $"<icon={TagIcons[tag]}>"));
            message = message with { RoleColor = role?.Color.ToHex(), Tags = tags };
        }
        messages.Add(message);
        if (Filter?.Invoke(message) == false) return;
        shown.Add(message);
        Lines.Count = shown.Count;
    }

    public void Clear()
    {
        messages.Clear();
        ShowAnew();
    }

    public void ScrollToBottom() => Lines.ScrollTo(double.PositiveInfinity);

    /// <summary>
    /// Begins a line for the player, who types on from its end. What was half written is not lost, unless it was a command or has been
    /// refused.
    /// </summary>
    public void Begin(string command)
    {
        DropGivenBack();
        var line = command + (chatInput.Text is { } begun && !begun.StartsWith('/') ? begun : "");
        FocusSoon(chatInput);
        Write(line);
    }

    /// <summary>
    /// A line could not be said, or not yet: it lies in the field again, unless another has been begun. There it waits for Enter, even if
    /// the settings send lines on leaving the field: each click would have it refused again. It is marked, so that whatever is written
    /// takes its place: "He lies" before "4 is innocent" would have 4 hanged.
    /// </summary>
    public void GiveBack(string line)
    {
        if (line == "" || IsHushed || !string.IsNullOrEmpty(chatInput.Text)) return;
        givenBack = line;
        Write(line);
        MarkGivenBack();
    }

    /// <summary>Drops a line that has come back, unless the player has changed it.</summary>
    public void DropGivenBack()
    {
        if (chatInput.Text == givenBack) (chatInput.Text, givenBack) = ("", null);
    }

    /// <summary>Drops a whisper that has been begun, because nobody may whisper any more.</summary>
    public void DropWhisper()
    {
        if (chatInput.Text is { } text && ChatService.IsWhisper(text)) DropLine();
    }

    /// <summary>
    /// Empties the field and shuts it for a moment, because others listen now: what was begun goes, and so does what is typed on, even if a
    /// line has just been sent.
    /// </summary>
    public void DropLine()
    {
        (chatInput.Text, chatInput.IsEnabled) = ("", false);
        After(UnseenSeconds, () => chatInput.IsEnabled = true);
    }

    protected override void Start()
    {
        // If the chat went off the stage after a dropped line, the field is still shut.
        chatInput.IsEnabled = true;
        Listen(Services.UserService.OnUserSettingsChanged, FollowSettings);
        Listen(Services.UserService.OnUserSettingsInformationReceived, FollowSettings);
        FollowSettings();
        // Who comes back to a party's table hears what is said now.
        ScrollToBottom();
        // A click elsewhere leaves the keyboard in the field, but ends the editing. Scrolling back or copying a line does not: the buttons
        // for that lie beside the lines, and a finger that scrolls has been taken over by the window. Nor does turning to another tab,
        // where whoever is to hear the line may be found.
        Watch(PointerReleasedEvent, release =>
        {
            if (chatInput.IsFocused && release.Source is Visual clicked and not TopLevel
                && !chatInput.IsVisualAncestorOf(clicked) && clicked.FindAncestorOfType<RadioButton>(includeSelf: true) is null
                && (clicked == Lines || !Lines.GetVisualParent()!.IsVisualAncestorOf(clicked))) HandleOnEndEdit(clicked);
        });
        if (IsKeyboardHome && !IsMobilePlatform) MakeKeyboardHome(chatInput);
        if (!FollowsChatCommands) return;
        Listen(Services.ChatService.OnClearChat, Clear);
        Listen(Services.ChatService.OnExtendAFK, () => AddMessage(l10n("GUI_CHATBOX_AFK_EXTENDED"), ChatStyle.Moderator));
    }

    protected override bool HandleShortcut(Key key)
    {
        if (!IsKeyboardHome || IsMobilePlatform || key is not (Key.T or Key.B)) return false;
        Lines.ScrollTo(key == Key.T ? 0 : double.PositiveInfinity);
        return true;
    }

    protected override void OnPropertyChanged(AvaloniaPropertyChangedEventArgs change)
    {
        base.OnPropertyChanged(change);
        // This must be a binding: only that replaces the field's own one, which would bring the usual words back as the field comes on
        // stage.
        if (change.Property == PlaceholderProperty && change.OldValue is null)
            chatInput[!TextBox.PlaceholderTextProperty] = this[!PlaceholderProperty];
    }

    void FollowSettings()
    {
        var size = Services.UserService.Settings.FontSize;
        if (size >= 0 && size < FontSizes.Length) TextElement.SetFontSize(Lines, FontSizes[size]);
        Lines.Refresh();
    }

    RichLine LineAt(int index)
    {
        var message = shown[index];
        var line = message.ToLine(ChatStyles.GetValueOrDefault(message.Style) ?? ChatStyles[""], Services.UserService.Settings);
        var isMarked = message.IsMention || Highlight?.Invoke(message) == true;
        return isMarked ? line with { Ground = Marked, Foreground = Palette.Brush("Ink") } : line;
    }

    void ShowAnew()
    {
        shown = messages.FindAll(Filter ?? (_ => true));
        Lines.Count = seenCount = shown.Count;
        Lines.Refresh();
        ScrollToBottom();
    }

    void ShowPlace()
    {
        (Bar.Minimum, Bar.Maximum) = (Lines.TopPosition, Lines.Count);
        Bar.Value = Lines.Position;
        Bar.ViewportSize = Lines.TopPosition;
        Bar.LargeChange = Lines.TopPosition;
        Bar.IsVisible = Lines.CanScroll;
        seenCount = Math.Max(seenCount, (int)Lines.Position);
        More.IsVisible = seenCount < Lines.Count;
        if (More.IsVisible) MoreLabel.Text = l10n("GUI_CHATBOX_NEW_LINES", ("count", Lines.Count - seenCount));
    }

    /// <summary>
    /// Sends the line when the player leaves the field, if the settings say so. A field that goes, or a popup that comes over it, does not
    /// count. What was pressed has its say first: "Whisper" beside a name makes the line a whisper, and one that is still empty stays.
    /// </summary>
    void HandleOnEndEdit(Visual? goal)
    {
        if (chatInput.Text is not { Length: > 0 } line || !Services.UserService.Settings.SendChatOnLostFocusEnabled) return;
        if (!chatInput.IsEffectivelyVisible || !chatInput.IsEffectivelyEnabled || !IsInFront(chatInput)) return;
        if (line == givenBack || (goal is not null && ChoosesAListener(goal))) return;
        After(Wait.EndOfFrame, () =>
        {
            if (chatInput.Text == line && !ChatService.IsEmptyWhisper(line)) Submit();
        });
    }

    bool HandleKey(Key key)
    {
        var page = Lines.Bounds.Height * 0.85;
        switch (key)
        {
            case Key.Enter when chatInput is { IsFocused: true, Text.Length: > 0 }: Submit(); break;
            // Out of another field they lead away. Here that could send a line half written.
            case Key.Up or Key.Down when chatInput.IsFocused: break;
            case Key.PageUp: Lines.ScrollBy(-page); break;
            case Key.PageDown: Lines.ScrollBy(page); break;
            case Key.Up when Lines.IsFocused: Lines.ScrollBy(-page / 6); break;
            case Key.Down when Lines.IsFocused: Lines.ScrollBy(page / 6); break;
            case Key.Home when Lines.IsFocused: Lines.ScrollTo(0); break;
            case Key.End when Lines.IsFocused: ScrollToBottom(); break;
            default: return key == Key.Enter && chatInput.IsFocused && !(LetsEnterPass && Clock.Time - sentAt > UnseenSeconds);
        }
        return true;
    }

    void Write(string line)
    {
        // The caret is drawn anew only when its place changes.
        (chatInput.CaretIndex, chatInput.Text) = (0, line);
        chatInput.CaretIndex = line.Length;
        chatInput.ClearSelection();
    }

    void HandleOnClick(Point releasedAt)
    {
        if (chatInput.SelectedText != "" && Point.Distance(pressedAt, releasedAt) >= ClickReach) return;
        MarkGivenBack();
        chatInput.Classes.Remove("unasked");
    }

    /// <summary>Whoever comes back to the field, or clicks into it out of habit, is still about to write something new.</summary>
    void MarkGivenBack()
    {
        if (givenBack is null || chatInput.Text != givenBack) return;
        chatInput.CaretIndex = givenBack.Length;
        // From the end back: after SelectAll, the toolkit's End key leads to the beginning.
        (chatInput.SelectionStart, chatInput.SelectionEnd) = (givenBack.Length, 0);
        // Until the player marks anything in it themselves, Ctrl+C is not for this line.
        chatInput.Classes.Add("unasked");
    }

    /// <summary>In a field that has become narrower, the end of a long line would be out of sight until the next letter.</summary>
    void KeepCaretInSight()
    {
        if (!chatInput.IsFocused || chatInput.SelectionStart != chatInput.SelectionEnd) return;
        var caret = chatInput.CaretIndex;
        // It is brought into sight only when its place changes.
        chatInput.CaretIndex = 0;
        chatInput.CaretIndex = caret;
    }

    void Submit()
    {
        Logger.Log("Submitting chat input.");
        var text = chatInput.Text!.RemoveNewLines().Trim();
        (chatInput.Text, givenBack, sentAt) = ("", null, Clock.Time);
        ScrollToBottom();
        OnChatInput.Raise(text);
        if (IsMobilePlatform && TopLevel.GetTopLevel(this) is { } window && Root.Machine.ShowsSoftKeyboard(window))
            window.FocusManager.Focus(null);
    }
}
