using static Hollowmere.Game.DialogDetails;

namespace Hollowmere.Game;

/// <summary>Asks for the name of another account, and stays until it has one that it may pass on.</summary>
public abstract partial class PlayerNamePopupController : UIController
{
    /// <param name="words">The key of the title; with _HINT and _SUBMIT, those of the line under it and of the button.</param>
    protected PlayerNamePopupController(string words, string glyph, string colour)
    {
        InitializeComponent();
        (Paper.Glyph, Paper.Background) = (glyph, Palette.Brush(colour));
        TitleLabel.Text = l10n(words);
        HintLabel.Text = l10n($"{words}_HINT");
        SubmitButton.Content = l10n($"{words}_SUBMIT");
        SubmitButton.Click += (_, _) => HandleEnter();
        CloseButton.Click += (_, _) => Close();
    }

    public Signal OnSuccess { get; } = new();

    protected static IFriendService Friends => Services.FriendService;

    protected abstract string RefusalTitleKey { get; }

    protected static bool IsMe(string name) => UserName.Same(name, Services.UserService.UserInfo.Username);

    /// <summary>The key of what speaks against a name, if anything but its length does.</summary>
    protected abstract string? Objection(string name);

    protected abstract void Send(string name);

    protected void Prepopulate(string name)
    {
        if (name != "") (InputField.Text, InputField.IsReadOnly) = (name, true);
    }

    protected override void Start()
    {
        if (!IsMobilePlatform && !InputField.IsReadOnly) FocusSoon(InputField);
    }

    protected override bool HandleEnter()
    {
        var name = InputField.Trimmed;
        if ((Objection(name) ?? (UserName.HasGoodLength(name) ? null : "GUI_ERROR_REG_USERNAME_LENGTH")) is { } key)
        {
            PlaySound(CommonSound.Error);
            this.Tell(l10n(RefusalTitleKey), l10n(key, ("name", Markup.Defuse(name.ToUpperInvariant()))), IconType.ERROR);
            return true;
        }
        Send(name);
        OnSuccess.Raise();
        Close();
        return true;
    }
}
