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
        foreach (var field in fields) field.TextChanged += (_, _) => Form.Mark(Checks());
        Form.ChainByEnter(HandleClickSubmitRegistration, fields);
        AgreeButton.Click += (_, _) => HandleClickTermsAgree();
        DeclineButton.Click += (_, _) => OnDeclined.Raise();
        BackButton.Click += (_, _) => OnDeclined.Raise();
        ResetButton.Click += (_, _) => HandleClickResetRegistration();
        SubmitButton.Click += (_, _) => HandleClickSubmitRegistration();
    }

    /// <summary>The identity to tie the account to, if any.</summary>
    public AccessToken? FacebookIdentity { get; set; }

    /// <summary>With the name and the password.</summary>
    public Signal<string, string> OnRegistered { get; } = new();

    public Signal OnDeclined { get; } = new();

    protected override void Start()
    {
        (TermsForm.IsVisible, RegistrationForm.IsVisible) = (true, false);
        Listen(Services.UserService.OnRegistrationStatus, HandleServerOnRegistrationStatus);
        Listen(Services.LocalizationService.OnUILanguageChanged, Greet);
        Listen(dialogs.OnWaitingChanged, isWaiting => SubmitButton.IsEnabled = ResetButton.IsEnabled = !isWaiting);
        Greet();
        FocusSoon(AgreeButton);
    }

    void Greet() => WelcomeLabel.Text =
        $"{l10n(FacebookIdentity is null ? "GUI_REGISTER_WELCOME0" : "GUI_REGISTER_WELCOME0FACEBOOK")} {l10n("GUI_REGISTER_WELCOME1")}";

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
        new(RegisterUsername, IsUsernameValidFormat(RegisterUsername.Trimmed), "GUI_ERROR_REG_USERNAME_LENGTH"),
        new(Email, Email.Trimmed != "", "GUI_ERROR_REG_EMAIL_EMPTY"),
        new(Email, StringUtils.IsValidEmail(Email.Trimmed), "GUI_ERROR_REG_EMAIL_INVALID"),
        new(EmailConfirm, Email.Trimmed.Equals(EmailConfirm.Trimmed, StringComparison.OrdinalIgnoreCase), "GUI_ERROR_REG_EMAIL_MISMATCH"),
        new(RegisterPassword, StringUtils.IsPasswordValidFormat(RegisterPassword.Text), "GUI_ERROR_REG_PASSWORD_ISSUE"),
        new(PasswordConfirm, RegisterPassword.Trimmed == PasswordConfirm.Trimmed, "GUI_ERROR_REG_PASSWORD_MISMATCH"),
        new(RegisterPassword, !Form.HasQuotes(RegisterPassword.Trimmed), "GUI_ERROR_REG_PASSWORD_INVALID_CHARS"),
        new(Referer, Referer.Trimmed == "" || IsUsernameValidFormat(Referer.Trimmed), "GUI_ERROR_REG_REFER_INVALID"),
    ];

    static bool IsUsernameValidFormat(string name) => name.Length is >= 3 and <= 20;

    void HandleClickSubmitRegistration()
    {
        if (dialogs.IsWaiting || !Form.Passes(Checks(), dialogs, "GUI_ERROR_REG_INVALID_INPUT")) return;
        dialogs.Wait(l10n("GUI_REGISTER_WAITING"));
        var (name, password, email, referrer) = (RegisterUsername.Trimmed, RegisterPassword.Trimmed, Email.Trimmed, Referer.Trimmed);
        var reports = LoginSceneController.ReportsHostDisconnects;
        if (FacebookIdentity is { } identity)
            Services.UserService.RegisterFacebookUser(name, password, email, referrer, identity.UserId, identity.TokenString, reports);
        else Services.UserService.RegisterStandardUser(name, password, email, referrer, reports);
    }

    void HandleServerOnRegistrationStatus(RegistrationStatus status)
    {
        var key = $"GUI_ERROR_REG_{(int)(Enum.IsDefined(status) ? status : RegistrationStatus.Failed)}";
        if (status == RegistrationStatus.Success)
        {
            dialogs.Close();
            OnRegistered.Raise(RegisterUsername.Trimmed, RegisterPassword.Trimmed);
        }
        else if (status is RegistrationStatus.ValidatingFacebookId or RegistrationStatus.ValidatingSteamId)
            dialogs.Wait(l10n(key), DialogDetails.IconType.NONE);
        else dialogs.Refuse(l10n("GUI_ERROR_REG_FAILED"), l10n(key));
    }
}
