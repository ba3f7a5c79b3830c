using Avalonia.Input.Platform;

namespace Hollowmere.Game;

/// <summary>A sheet to read or to write on. It is made for one showing; the match goes on around it.</summary>
public partial class PaperController : DeskPiece
{
    const double WholePage = 468, NarrowPage = 390;
    const string TooLate = "GUI_PAPER_TOO_LATE";

    string opened = "";

    protected PaperController(string titleKey, string about, string text, bool readOnly)
    {
        InitializeComponent();
        (TitleLabel.Text, AboutLabel.Text, Input.Text) = (l10n(titleKey), about, text.ReplaceLineEndings("\n"));
        // What another wrote is never sent in the reader's name.
        (Input.IsReadOnly, SealButton.IsVisible, SendToChatButton.IsVisible) = (readOnly, !readOnly, !readOnly);
        PasteButton.IsVisible = !readOnly && Root.PlatformConfig.IsWebPlatform();
        if (!readOnly) _ = new ChatInputValidator(Input) { AllowNewLines = true };
        CloseButton.Content = l10n(readOnly ? "GUI_PAPER_CLOSE" : "GUI_PAPER_DISCARD");
        CloseButton.Click += (_, _) => base.PutAway();
        SealButton.Click += (_, _) => PutAway();
        SendToChatButton.Click += (_, _) => ReadOut();
        PasteButton.Click += (_, _) => Paste();
        Input.TextChanged += (_, _) => ShowWhetherChanged();
    }

    public required MatchChat Chat { get; set; }

    public virtual string Text => Input.Text?.ReplaceLineEndings("\n").Trim() ?? "";

    protected virtual bool IsChanged => Text != opened;

    protected virtual bool NeedsSaving => IsChanged;

    protected virtual Control FirstFocus => Input.IsReadOnly ? CloseButton : Input;

    /// <summary>A sheet that shares the desk is cut narrower, so that its letters need hardly shrink.</summary>
    public virtual void Place(double left, double top, double width, bool isAlone) =>
        (Margin, Width, Page.Width) = (new(left, top, 0, 0), width, isAlone ? WholePage : NarrowPage);

    /// <summary>
    /// Whether what is written now may come too late. It is sent all the same, since only the server knows whether it still takes anything.
    /// </summary>
    static bool IsLate => Match.HasDied || Match.CurrentPhase == GameState.Phase.EndGame;

    /// <summary>Saves what has been written, also by the dead: between night and morning it may still be read.</summary>
    public override void PutAway()
    {
        if (IsOpen) SaveChanges();
        base.PutAway();
    }

    protected virtual void Save() { }

    void SaveChanges()
    {
        if (Input.IsReadOnly || !NeedsSaving) return;
        Save();
        if (IsLate) Chat.Hint(TooLate);
    }

    /// <summary>What becomes of a paper that the player writes for others.</summary>
    protected static string AboutOwn(string key) => l10n(IsLate ? TooLate : key);

    protected override void Start()
    {
        opened = Text;
        // The match may go on without this scene: the player has logged out, or closed the window.
        Lifetime.Register(() =>
        {
            if (IsOpen && Services.NetworkService.IsConnected) SaveChanges();
        });
        if (!Input.IsReadOnly) Input.CaretIndex = Input.Text?.Length ?? 0;
        if (!IsMobilePlatform || (IsTyping && !Input.IsReadOnly)) FocusSoon(FirstFocus);
    }

    protected override bool HandleEscape() => (!IsMobilePlatform || Input.IsReadOnly) && base.HandleEscape();

    protected void ShowWhetherChanged() => UnsavedMark.IsVisible = !Input.IsReadOnly && IsChanged;

    void ReadOut() => SendToChatButton.IsEnabled = !PasteTextController.FormatAndPasteToChat(Text, Chat.Typed);

    void Paste()
    {
        if (TopLevel.GetTopLevel(this)?.Clipboard is { } clipboard)
            When(clipboard.TryGetTextAsync(), text => PasteTextController.UpdateWithPastedText(Input, text));
    }
}
