using static Hollowmere.Game.DialogDetails;

namespace Hollowmere.Game;

/// <summary>The one modal message of the game. It reports which button was pressed, and closes only when told to.</summary>
public sealed partial class DialogController : UIController
{
    public DialogController(DialogDetails details)
    {
        InitializeComponent();
        foreach (var button in (Avalonia.Controls.Button[])[Button1, Button2, Button3])
            button.Click += (_, _) => Answer(((ButtonDetails)button.Tag!).id);
        CloseButton.Click += (_, _) => HandleEscape();
        MessageLabel.OnLinkClicked.Listen(address => URLUtils.OnLinkClick(address));
        KeyDown += (_, press) =>
        {
            if (press.Key == Key.PageDown) Scroller.PageDown();
            else if (press.Key == Key.PageUp) Scroller.PageUp();
        };
        Show(details);
    }

    public DialogDetails Details { get; private set; }

    /// <summary>The pressed button's id. The cross and Escape report <see cref="DialogDetails.Button.CANCEL"/>.</summary>
    public Signal<int> OnButtonActivated { get; } = new();

    [System.Diagnostics.CodeAnalysis.MemberNotNull(nameof(Details))]
    public void Show(DialogDetails details)
    {
        Details = details;
        Logger.Log($"Saying: {details.title} {details.message}");
        (TitleLabel.Text, TitleLabel.IsVisible) = (details.title, details.title.Length > 0);
        MessageLabel.Text = RichTextUtils.Linkify(details.message);
        var (glyph, colour) = Emblem(details.iconType);
        (Kind.Glyph, Kind.Background) = (details.iconImage ?? glyph, Palette.Brush(colour));
        Offer(Button1, details.button1Details);
        Offer(Button2, details.button2Details);
        Offer(Button3, details.button3Details);
        Buttons.IsVisible = Buttons.Children.Any(button => button.IsVisible);
    }

    public DialogController AutoClose()
    {
        OnButtonActivated.Listen(_ => Close());
        return this;
    }

    protected override Layer PopupLayer => Layer.Dialogs;

    protected override void Start()
    {
        FocusSoon(Details.isGrave ? Button2 : Button1);
        // A dialog that nobody listens to is a wait: its cross would do nothing.
        After(Wait.EndOfFrame, () => CloseButton.IsVisible = OnButtonActivated.HasListeners);
    }

    protected override bool HandleEscape()
    {
        Answer(DialogDetails.Button.CANCEL);
        return true;
    }

    protected override bool HandleEnter()
    {
        var answer = Details.isGrave ? Details.button2Details : Details.button1Details;
        Answer(answer?.id ?? DialogDetails.Button.CANCEL);
        return true;
    }

    void Answer(int id)
    {
        ButtonDetails?[] offered = [Details.button1Details, Details.button2Details, Details.button3Details];
        Logger.Log($"User answered: {(Array.Find(offered, button => button?.id == id) is { } chosen ? LabelOf(chosen) : "closed it")}");
        OnButtonActivated.Raise(id);
    }

    static string LabelOf(ButtonDetails button) => button.localizationKey.Length > 0 ? l10n(button.localizationKey) : button.label;

    static void Offer(Avalonia.Controls.Button button, ButtonDetails? details)
    {
        (button.IsVisible, button.Tag) = (details is not null, details);
        button.Content = details is null ? null : LabelOf(details);
    }

    static (string? Glyph, string Colour) Emblem(IconType type) => type switch
    {
        IconType.ERROR => ("dialog-error", "Brick"),
        IconType.WARNING => ("dialog-warning", "Oxblood"),
        IconType.INFORMATION => ("dialog-information", "River"),
        IconType.QUESTION => ("dialog-question", "River"),
        IconType.TICK => ("dialog-tick", "Moss"),
        IconType.CUSTOM or IconType.NONE => (null, "Violet"),
        _ => ("dialog-default", "Violet"),
    };
}
