namespace Hollowmere.Game;

/// <summary>A sheet in the middle of the stage, to read or to write on. It is made for one showing; the match goes on around it.</summary>
public partial class PaperController : MatchPanel
{
    string opened = "";

    protected PaperController(string titleKey, string about, string text, bool readOnly)
    {
        InitializeComponent();
        (TitleLabel.Text, AboutLabel.Text, Input.Text) = (l10n(titleKey), about, text.ReplaceLineEndings("\n"));
        (Input.IsReadOnly, SealButton.IsVisible, Quill.IsVisible) = (readOnly, !readOnly, !readOnly);
        if (!readOnly) _ = new ChatInputValidator(Input) { AllowNewLines = true };
        CloseButton.Content = l10n(readOnly ? "GUI_PAPER_CLOSE" : "GUI_PAPER_DISCARD");
        CloseButton.Click += (_, _) => Close(save: false);
        SealButton.Click += (_, _) => Close(save: true);
        SendToChatButton.Click += (_, _) => SendToChatButton.IsEnabled = !PasteTextController.FormatAndPasteToChat(Text, Chat.Typed);
        Input.TextChanged += (_, _) => ShowWhetherChanged();
    }

    public MatchChat Chat { get; set; } = null!;

    public virtual string Text => Input.Text?.ReplaceLineEndings("\n").Trim() ?? "";

    protected virtual bool IsChanged => Text != opened;

    protected virtual Control FirstFocus => Input.IsReadOnly ? CloseButton : Input;

    /// <summary>An unchanged paper is never saved.</summary>
    public void Close(bool save)
    {
        if (Parent is not Desk desk) return;
        if (save && IsChanged) Save();
        desk.Content = null;
        OnClosed.Raise();
    }

    protected virtual void Save() { }

    protected override void Start()
    {
        opened = Text;
        if (!Input.IsReadOnly) Input.CaretIndex = Input.Text?.Length ?? 0;
        FocusSoon(FirstFocus);
        var slide = new TranslateTransform();
        RenderTransform = slide;
        Run(Clock.Over(0.22, t => slide.Y = Math.Round(120 * (1 - Ease.Out(t)))));
    }

    protected override bool HandleEscape()
    {
        Close(save: true);
        return true;
    }

    protected virtual void ShowWhetherChanged() => UnsavedMark.IsVisible = !Input.IsReadOnly && IsChanged;
}
