/*
 * Asks for the name and password of an existing account and sends them with the Steam ticket given
 * at construction. A failure is explained here and leaves the form open for another try; success
 * is handled by SteamLogin, which closes the form and logs in.
 */
namespace Hollowmere.Game;

/// <summary>Ties the Steam identity of a ticket to an account that exists. The scene takes over when that has succeeded.</summary>
public sealed partial class LinkingController : UIController
{
    readonly LoginDialogs dialogs;
    /// <summary>
    /// Fetched before this form opened and used for each attempt made in it.
    /// </summary>
    readonly string steamToken;

    public LinkingController(LoginDialogs dialogs, string steamToken)
    {
        InitializeComponent();
        (this.dialogs, this.steamToken) = (dialogs, steamToken);
        SubmitButton.Click += (_, _) => HandleClickSubmitLink();
        Form.ChainByEnter(HandleClickSubmitLink, UsernameField, PasswordField);
    }

    protected override void Start()
    {
        Listen(Services.UserService.OnLinkingFailed, reason => dialogs.Refuse(l10n("GUI_FLUMMERY"), ServerPopups.Explain(reason)));
        Listen(Services.LocalizationService.OnUILanguageChanged, Greet);
        Listen(dialogs.OnWaitingChanged, isWaiting => SubmitButton.IsEnabled = !isWaiting);
        Greet();
        FocusSoon(UsernameField);
    }

    void Greet() => WelcomeLabel.Text = $"{l10n("GUI_REGISTER_WELCOME0STEAM")} {l10n("GUI_REGISTER_LINK_EXPLANATION")}";

    void HandleClickSubmitLink()
    {
        var (name, password) = (UsernameField.Trimmed, PasswordField.Trimmed);
        // An empty name or password breaks the length rule as well, so its own message stands
        // before that one. Passwords of 8 to 32 characters pass: 7 or 33 are refused. The last
        // check has no field because the player cannot correct a bad ticket by typing.
        Form.Check[] checks =
        [
            new(UsernameField, name != "", "GUI_ERROR_REG_USERNAME_EMPTY"),
            new(UsernameField, UserName.HasGoodLength(name), "GUI_ERROR_REG_USERNAME_LENGTH"),
            new(PasswordField, password != "", "GUI_ERROR_REG_PASSWORD_EMPTY"),
            new(PasswordField, password.Length is >= 8 and <= 32, "GUI_ERROR_REG_PASSWORD_ISSUE"),
            new(PasswordField, !Form.HasQuotes(password), "GUI_ERROR_REG_PASSWORD_INVALID_CHARS"),
            new(null, ISteamService.IsTicket(steamToken), "GUI_ERROR_STEAMSERVICE_BAD_AUTH_TICKET"),
        ];
        // Enter in the fields gets here even while the button is disabled, hence the question
        // about waiting.
        if (dialogs.IsWaiting || !Form.Passes(checks, dialogs, "GUI_TARNATION")) return;
        dialogs.Wait(l10n("GUI_ATTEMPTING_TO_LINK"));
        Services.UserService.LinkSteamUser(name, password, steamToken);
    }
}
