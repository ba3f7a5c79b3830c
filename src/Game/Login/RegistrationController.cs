/*
 * Takes a new player from the terms to the account form, checks the form locally and sends one of
 * three registration requests. Checks() holds the rules for both uses: ValidateRegistrationForm
 * marks the fields by them as the text changes, and HandleClickSubmitRegistration sends nothing
 * until they pass. The answer arrives later through OnRegistrationStatus and ends in OnRegistered,
 * a new waiting text or a refusal at the field concerned. FacebookIdentity and SteamId must be set
 * before Start, which builds the greeting from them; submitting reads them again to choose the
 * request.
 */
namespace Hollowmere.Game;

/// <summary>A new account: first the town's rules, then the form. It keeps what was typed from one opening to the next.</summary>
public sealed partial class RegistrationController : UIController
{
    readonly LoginDialogs dialogs;
    readonly TextBox[] fields;

    public RegistrationController(LoginDialogs dialogs)
    {
        InitializeComponent();
        this.dialogs = dialogs;
        fields = [RegisterUsername, Referer, Email, EmailConfirm, RegisterPassword, PasswordConfirm];
        foreach (var field in fields) field.TextChanged += (_, _) => ValidateRegistrationForm();
        // Enter can submit without the button, so disabling SubmitButton is not enough to hold
        // back a second request; the handler asks dialogs.IsWaiting itself.
        Form.ChainByEnter(HandleClickSubmitRegistration, fields);
        AgreeButton.Click += (_, _) => HandleClickTermsAgree();
        DeclineButton.Click += (_, _) => OnDeclined.Raise();
        BackButton.Click += (_, _) => OnDeclined.Raise();
        ResetButton.Click += (_, _) => HandleClickResetRegistration();
        PasswordHelpButton.Click += (_, _) => Form.ShowPasswordHelp(dialogs);
        SubmitButton.Click += (_, _) => HandleClickSubmitRegistration();
    }

    /// <summary>The identity to tie the account to, if any.</summary>
    public AccessToken? FacebookIdentity { get; set; }

    /// <summary>The Steam identity to tie the account to; 0 if there is none.</summary>
    public ulong SteamId { get; set; }

    /// <summary>With the name and the password.</summary>
    public Signal<string, string> OnRegistered { get; } = new();

    /// <summary>
    /// Raised by DeclineButton and BackButton alike, so a listener cannot tell which of them was
    /// clicked.
    /// </summary>
    public Signal OnDeclined { get; } = new();

    protected override void Start()
    {
        (TermsForm.IsVisible, RegistrationForm.IsVisible) = (true, false);
        Listen(Services.UserService.OnRegistrationStatus, HandleServerOnRegistrationStatus);
        Listen(Services.LocalizationService.OnUILanguageChanged, Greet);
        // Reset is held back together with Submit because a successful answer reads the name and
        // password from the fields again; emptying them while a request is under way would raise
        // OnRegistered with empty strings.
        Listen(dialogs.OnWaitingChanged, isWaiting => SubmitButton.IsEnabled = ResetButton.IsEnabled = !isWaiting);
        Greet();
        // No text has changed yet at this point, so the marks have to be set once by hand.
        ValidateRegistrationForm();
        FocusSoon(AgreeButton);
    }

    /// <summary>
    /// A Facebook identity outweighs the platform in the first half, while the second half depends
    /// on SteamId alone. On Steam with SteamId 0, for example, the text is
    /// GUI_REGISTER_WELCOME0STEAM followed by GUI_REGISTER_WELCOME1. The text is put together here
    /// and not bound, so it has to be built again when the language changes.
    /// </summary>
    void Greet()
    {
        var greeting = FacebookIdentity is not null ? "GUI_REGISTER_WELCOME0FACEBOOK" : Root.PlatformConfig.Platform switch
        {
            Client.Platform.STEAM => "GUI_REGISTER_WELCOME0STEAM",
            Client.Platform.ANDROID => "GUI_REGISTER_WELCOME0ANDROID",
            Client.Platform.IOS => "GUI_REGISTER_WELCOME0IOS",
            _ => "GUI_REGISTER_WELCOME0",
        };
        WelcomeLabel.Text = $"{l10n(greeting)} {l10n(SteamId != 0 ? "GUI_REGISTER_CREATE_NEW_EXPLANATION" : "GUI_REGISTER_WELCOME1")}";
    }

    void ValidateRegistrationForm()
    {
        var checks = Checks();
        foreach (var field in (TextBox[])[RegisterUsername, Email, RegisterPassword, Referer]) Form.ValidateControl(IsGood(field), field);
        // A confirmation counts as good only if the field it repeats is good too. Two empty
        // addresses match each other, yet EmailConfirm is still marked because Email fails its own
        // checks.
        Form.ValidateControl(IsGood(Email) && IsGood(EmailConfirm), EmailConfirm);
        Form.ValidateControl(IsGood(RegisterPassword) && IsGood(PasswordConfirm), PasswordConfirm);

        // Every check of a field must be met, and Email and RegisterPassword have two each. A
        // field without a check would count as good.
        bool IsGood(TextBox field) => checks.All(check => check.Field != field || check.IsMet);
    }

    void HandleClickTermsAgree()
    {
        (TermsForm.IsVisible, RegistrationForm.IsVisible) = (false, true);
        FocusSoon(RegisterUsername);
    }

    void HandleClickResetRegistration()
    {
        foreach (var field in fields)
        {
            field.Text = "";
            field.Classes.Remove("wrong");
        }
        FocusSoon(RegisterUsername);
    }

    Form.Check[] Checks() =>
    [
        new(RegisterUsername, UserName.HasGoodLength(RegisterUsername.Trimmed), "GUI_ERROR_REG_USERNAME_LENGTH"),
        new(Email, Email.Trimmed != "", "GUI_ERROR_REG_EMAIL_EMPTY"),
        new(Email, StringUtils.IsValidEmail(Email.Trimmed), "GUI_ERROR_REG_EMAIL_INVALID"),
        new(EmailConfirm, Email.Trimmed.Equals(EmailConfirm.Trimmed, StringComparison.OrdinalIgnoreCase), "GUI_ERROR_REG_EMAIL_MISMATCH"),
        new(RegisterPassword, StringUtils.IsPasswordValidFormat(RegisterPassword.Text), "GUI_ERROR_REG_PASSWORD_ISSUE"),
        new(PasswordConfirm, RegisterPassword.Trimmed == PasswordConfirm.Trimmed, "GUI_ERROR_REG_PASSWORD_MISMATCH"),
        new(RegisterPassword, !Form.HasQuotes(RegisterPassword.Trimmed), "GUI_ERROR_REG_PASSWORD_INVALID_CHARS"),
        new(Referer, Referer.Trimmed == "" || UserName.HasGoodLength(Referer.Trimmed), "GUI_ERROR_REG_REFER_INVALID"),
    ];

    void HandleClickSubmitRegistration()
    {
        if (dialogs.IsWaiting || !Form.Passes(Checks(), dialogs, "GUI_ERROR_REG_INVALID_INPUT")) return;
        dialogs.Wait(l10n("GUI_REGISTER_WAITING"));
        // The values are taken now because the Steam request leaves only after a delay, and it
        // must carry what was checked at the click.
        var (name, password, email, referrer) = (RegisterUsername.Trimmed, RegisterPassword.Trimmed, Email.Trimmed, Referer.Trimmed);
        // The Facebook identity comes first: if both identities are set, SteamId is not used.
        if (FacebookIdentity is { } identity)
            Services.UserService.RegisterFacebookUser(name, password, email, referrer, identity.UserId, identity.TokenString);
        else if (SteamId != 0)
        {
            // A ticket cannot be used at once, so it is requested here and sent after
            // SecondsUntilTicketIsGood; the waiting dialog is open meanwhile.
            var ticket = Services.SteamService.GetAuthTicket();
            After(ISteamService.SecondsUntilTicketIsGood,
                () => Services.UserService.RegisterSteamUser(name, password, email, referrer, $"{SteamId}", ticket));
        }
        else Services.UserService.RegisterStandardUser(name, password, email, referrer);
    }

    void HandleServerOnRegistrationStatus(RegistrationStatus status)
    {
        // The number of the status is part of the message key. A number that the enum does not
        // define borrows the key of Failed, then runs into the last branch, where FieldOf finds no
        // field for it. The two Validating statuses are no verdict yet, so they only put their
        // text on the waiting dialog.
        var key = $"GUI_ERROR_REG_{(int)(Enum.IsDefined(status) ? status : RegistrationStatus.Failed)}";
        if (status == RegistrationStatus.Success)
        {
            dialogs.Close();
            OnRegistered.Raise(RegisterUsername.Trimmed, RegisterPassword.Trimmed);
        }
        else if (status is RegistrationStatus.ValidatingFacebookId or RegistrationStatus.ValidatingSteamId)
            dialogs.WaitOn(l10n(key), DialogDetails.IconType.NONE);
        else
        {
            PlaySound(CommonSound.Error);
            Form.Refuse(FieldOf(status), dialogs, l10n("GUI_ERROR_REG_FAILED"), l10n(key));
        }
    }

    /// <summary>
    /// Null means that the refusal concerns no single field, as with a general failure or an
    /// undefined status.
    /// </summary>
    TextBox? FieldOf(RegistrationStatus refusal) => refusal switch
    {
        RegistrationStatus.InvalidUsername or RegistrationStatus.UsernameTaken or RegistrationStatus.InvalidUsernameNotAlphanumeric
            or RegistrationStatus.InvalidUsernameNumericOnly or RegistrationStatus.InvalidUsernameBannedWord => RegisterUsername,
        RegistrationStatus.InvalidPassword => RegisterPassword,
        RegistrationStatus.InvalidEmail => Email,
        RegistrationStatus.InvalidReferAFriend => Referer,
        _ => null,
    };
}
