using Avalonia.Markup.Xaml.MarkupExtensions;

namespace Hollowmere.Game;

/// <summary>
/// The login scene, where every run begins and every lost connection leads. It starts logins and reports what fails;
/// a login that succeeds is the business of <see cref="NavigationController"/>.
/// </summary>
public partial class LoginSceneController : UIController
{
    public const string TestingUsernameKey = "testingUsername", TestingPasswordKey = "testingPassword";

    const string LoginKeyKey = "L_KEY";

    readonly RememberedCredentials remembered;
    readonly LoginDialogs dialogs;

    public LoginSceneController()
    {
        InitializeComponent();
        remembered = new(Settings, Root.Machine.Log.For("Login"));
        dialogs = new(this, Services.NetworkService);
        LoginButton.Click += (_, _) => HandleClickLogin();
        RegisterButton.Click += (_, _) => HandleClickRegister();
        FacebookButton.Click += (_, _) => HandleClickFacebookLogin();
        SteamButton.Click += (_, _) => WithSteamTicket(ProcessSteamLogin);
        StoryButton.Click += (_, _) => ReadStory();
        PatchNotesButton.Click += (_, _) => ReadPatchNotes();
        Form.ChainByEnter(HandleOnEndUserNameEdit, UsernameField);
        Form.ChainByEnter(HandleClickLogin, PasswordField);
        Form.ChainByEnter(HandleClickLogin, RememberMe);
    }

    // As they were at the last click, trimmed.
    protected string Username { get; private set; } = "";
    protected string Password { get; private set; } = "";

    static StoredSettings Settings => Root.Machine.Settings;
    static IUserService User => Services.UserService;
    static int Build => Services.ApplicationService.VersionInfo.build;

    protected override void Start()
    {
        Root.SwitchPlayerLog(Settings.GetInt(UserSettings.USER_SETTING_KEY_PREFIX + nameof(UserSettings.PlayerLogEnabled), 1) != 0,
            "Login Scene");
        // Whoever has logged out by hand often comes back as somebody else.
        var hasLoggedOut = User.IsLoggedIn && string.IsNullOrEmpty(Services.ApplicationService.LoginMessagel10nKey);
        ForgetLastVisit();
        Services.NetworkService.EnableReportingHostDisconnects =
            Services.LocalizationService.GetClientXmlFlagSetting(ClientXMLFlags.ClientXmlFlag.AutoreportHostServerDisconnects);
        Listen(dialogs.OnWaitingChanged, isWaiting => SetButtonsEnabled(!isWaiting));
        Listen(dialogs.OnDismissed, FocusEntry);
        ListenForAnswers();
        ListenForFacebook();
        ListenForSteam();
        SteamButton.IsVisible = Root.PlatformConfig.IsSteamPlatform() && Steam.IsSupported;
        FacebookButton.IsVisible = !Root.PlatformConfig.IsSteamPlatform() && Facebook.IsSupported;
        PracticeHint.IsVisible = Services.NetworkService.Profile.IsPractice;
        // Newcomers need no register there, so the button says what it opens and not whom it is for.
        if (PracticeHint.IsVisible) RegisterButton[!ContentProperty] = new DynamicResourceExtension("GUI_REGISTER_SUBMIT");
        (UsernameField.Text, PasswordField.Text) = remembered.Read();
        RememberMe.IsChecked = remembered.IsWanted;
        if (hasLoggedOut) Enter(UsernameField);
        else FocusEntry();
        ShowLoginMessage();
        Run(AutoshowPatchNotes());
        DatedMusic.PlayDatedMusic();
        PreloadSounds(ButtonClicks.Sound, CommonSound.Error);
        if (Root.PlatformConfig.IsLocalTesting) LogInAsTester();
    }

    void ForgetLastVisit()
    {
        Logger.Log("Requesting disconnection during Login Scene start.");
        Services.NetworkService.Disconnect(muteNotification: false);
        Services.ForgetVisit();
    }

    void LogInAsTester()
    {
        (UsernameField.Text, PasswordField.Text) = (Settings.GetString(TestingUsernameKey), Settings.GetString(TestingPasswordKey));
        if (Root.TestLoginCount++ == 0) After(Wait.Frame, HandleClickLogin);
    }

    protected virtual void HandleOnEndUserNameEdit() => PasswordField.Focus(NavigationMethod.Tab);

    protected void HandleClickLogin()
    {
        if (dialogs.IsWaiting) return;
        if (UsernameField.Trimmed == "" || PasswordField.Trimmed == "")
        {
            dialogs.Tell(l10n("GUI_UNABLE_TO_PROCESS_LOGIN"), l10n("GUI_LOGIN_ERROR_EMPTYERROR"), DialogDetails.IconType.ERROR);
            return;
        }
        var needsSteam = Root.PlatformConfig is { Platform: Client.Platform.STEAM, IsLocalTesting: false };
        if (needsSteam && !Steam.IsInitialized)
        {
            Logger.LogError("HandleClickLogin: SteamService not initialized.");
            dialogs.Tell(l10n("GUI_TARNATION"), l10n("GUI_LOGIN_ERROR_NOT_ON_STEAM"), DialogDetails.IconType.ERROR);
            return;
        }
        (Username, Password, isTokenFresh) = (UsernameField.Trimmed, PasswordField.Trimmed, false);
        dialogs.Wait(l10n("GUI_CONNECTING_TO_SERVER"));
        if (needsSteam)
            User.LoginViaSteamUsername(
                Steam.GetUserSteamID(), Username, Password, Client.LoginType.SteamUsernamePassword, Build);
        else if (Root.PlatformConfig.IsWebPlatform())
            User.Login(Username, Password, Client.LoginType.Web, Build);
        else User.Login(Username, Password, Client.LoginType.Mobile, Build, loginKey: LoginKey());
        if (RememberMe.IsChecked == true) remembered.Write(Username, Password);
        else remembered.Forget();
    }

    /// <summary>Tells the server which installation this is. Never shown or logged.</summary>
    static string LoginKey()
    {
        if (!Settings.HasKey(LoginKeyKey)) Settings.SetString(LoginKeyKey, Guid.NewGuid().ToString());
        Settings.Save();
        return Settings.GetString(LoginKeyKey);
    }

    /// <summary>A paper that has just been hung on the gate swings a little before it rests.</summary>
    void NailUp(Control paper)
    {
        var swing = new RotateTransform();
        (paper.RenderTransform, paper.RenderTransformOrigin) = (swing, new(0.5, 0, RelativeUnit.Relative));
        Run(Clock.Over(0.6, t => swing.Angle = 1.6 * Math.Cos(t * 3 * Math.PI) * (1 - t) * (1 - t)));
    }

    void SetButtonsEnabled(bool enabled)
    {
        foreach (var button in (Button[])[RegisterButton, LoginButton, FacebookButton, SteamButton, PatchNotesButton, StoryButton])
            button.IsEnabled = enabled;
    }

    /// <summary>
    /// Puts the keyboard where the player goes on: a password that stands there is typed over, or sent by Enter. But first comes a name
    /// that nobody can have.
    /// </summary>
    void FocusEntry()
    {
        if (!LoginPanel.IsVisible || dialogs.IsOpen) return;
        Enter(UsernameField.Trimmed == "" || UsernameField.Trimmed.Contains(' ') ? UsernameField : PasswordField);
    }

    void Enter(TextBox field)
    {
        field.SelectAll();
        FocusSoon(field);
    }
}
