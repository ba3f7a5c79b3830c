using Avalonia.Markup.Xaml.MarkupExtensions;

namespace Hollowmere.Game;

/// <summary>
/// The login scene, where every run begins and every lost connection leads. It starts logins and reports what fails;
/// a login that succeeds is the business of <see cref="NavigationController"/>.
/// </summary>
public partial class LoginSceneController : UIController
{
    public const string LOGIN_STORY_XMLPATH = "XMLData/XMLAssetPopups/LoginStory.xml";
    public const string PATCH_NOTES_XMLPATH = "XMLData/XMLAssetPopups/PatchNotes.xml";
    public const string LAST_PATCH_VERSION_SEEN_SETTING = "AppSetting.LastPatchNotesVersionSeen";
    public const string TestingUsernameKey = "testingUsername", TestingPasswordKey = "testingPassword";

    const string LoginKeyKey = "L_KEY";

    readonly RememberedCredentials remembered;
    readonly LoginDialogs dialogs;
    readonly FacebookLogin facebook;
    readonly SteamLogin steam;
    readonly GateAnswers answers;
    readonly Signpost signpost;

    public LoginSceneController()
    {
        InitializeComponent();
        remembered = new(Settings, Root.Machine.Log.For("Login"));
        dialogs = new(this, Services.NetworkService);
        (facebook, steam, signpost) = (new(this, dialogs), new(this, dialogs), new(this, StoryPath, PatchNotesPath));
        answers = new(this, dialogs, facebook);
        LoginButton.Click += (_, _) => HandleClickLogin();
        RegisterButton.Click += (_, _) => HandleClickRegister();
        FacebookButton.Click += (_, _) => facebook.HandleClickFacebookLogin();
        SteamButton.Click += (_, _) => steam.HandleClickSteamLogin();
        StoryButton.Click += (_, _) => signpost.ReadStory();
        PatchNotesButton.Click += (_, _) => signpost.ReadPatchNotes();
        Form.ChainByEnter(HandleOnEndUserNameEdit, UsernameField);
        Form.ChainByEnter(HandleClickLogin, PasswordField);
        Form.ChainByEnter(HandleClickLogin, RememberMe);
    }

    /// <summary>
    /// The name that was typed when the login button was last clicked, without blanks around it. The same goes for the password.
    /// </summary>
    public string Username { get; private set; } = "";
    public string Password { get; private set; } = "";

    /// <summary>Nothing lies over the login form, and no other form has taken its place.</summary>
    public bool IsFormInFront => LoginPanel.IsVisible && IsInFront(LoginPanel);

    internal static int Build => Services.ApplicationService.VersionInfo.build;

    protected virtual string StoryPath => LOGIN_STORY_XMLPATH;
    protected virtual string PatchNotesPath => PATCH_NOTES_XMLPATH;

    static StoredSettings Settings => Root.Machine.Settings;
    static IUserService User => Services.UserService;

    RegistrationController Registration
    {
        get
        {
            if (field is not null) return field;
            field = new(dialogs);
            field.OnDeclined.Listen(DeclinePaper);
            field.OnRegistered.Listen(HandleOnRegistered);
            return field;
        }
    }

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
        StartAll(answers, facebook, steam);
        SteamButton.IsVisible = Root.PlatformConfig.IsSteamPlatform() && Services.SteamService.IsSupported;
        FacebookButton.IsVisible = !Root.PlatformConfig.IsSteamPlatform() && Services.FacebookService.IsSupported;
        PracticeHint.IsVisible = Services.NetworkService.Profile.IsPractice;
        // Newcomers need no register there, so the button says what it opens and not whom it is for.
        if (PracticeHint.IsVisible) RegisterButton[!ContentProperty] = new DynamicResourceExtension("GUI_REGISTER_SUBMIT");
        (UsernameField.Text, PasswordField.Text) = remembered.Read();
        RememberMe.IsChecked = remembered.IsWanted;
        if (hasLoggedOut) Enter(UsernameField);
        else FocusEntry();
        answers.ShowLoginMessage();
        StartAll(signpost);
        DatedMusic.PlayDatedMusic();
        PreloadSounds(ButtonClicks.Sound, CommonSound.Error);
        if (Root.PlatformConfig.IsLocalTesting) LogInAsTester();
    }

    protected override bool HandleEscape()
    {
        if (LoginPanel.IsVisible) return false;
        DeclinePaper();
        return true;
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

    public void HandleClickLogin()
    {
        if (dialogs.IsWaiting) return;
        if (UsernameField.Trimmed == "" || PasswordField.Trimmed == "")
        {
            dialogs.Tell(l10n("GUI_UNABLE_TO_PROCESS_LOGIN"), l10n("GUI_LOGIN_ERROR_EMPTYERROR"), DialogDetails.IconType.ERROR);
            return;
        }
        var needsSteam = Root.PlatformConfig is { Platform: Client.Platform.STEAM, IsLocalTesting: false };
        if (needsSteam && !Services.SteamService.IsInitialized)
        {
            Logger.LogError("HandleClickLogin: SteamService not initialized.");
            dialogs.Tell(l10n("GUI_TARNATION"), l10n("GUI_LOGIN_ERROR_NOT_ON_STEAM"), DialogDetails.IconType.ERROR);
            return;
        }
        (Username, Password) = (UsernameField.Trimmed, PasswordField.Trimmed);
        facebook.ForgetToken();
        dialogs.Wait(l10n("GUI_CONNECTING_TO_SERVER"));
        if (needsSteam)
            User.LoginViaSteamUsername(
                Services.SteamService.GetUserSteamID(), Username, Password, Client.LoginType.SteamUsernamePassword, Build);
        else if (Root.PlatformConfig.IsWebPlatform())
            User.Login(Username, Password, Client.LoginType.Web, Build);
        else User.Login(Username, Password, Client.LoginType.Mobile, Build, loginKey: LoginKey());
        if (RememberMe.IsChecked == true) remembered.Write(Username, Password);
        else remembered.Forget();
    }

    /// <summary>Tells the server which installation this is. Never shown or logged.</summary>
    internal static string LoginKey()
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

    public void SetButtonsEnabled(bool enabled)
    {
        foreach (var button in (Button[])[RegisterButton, LoginButton, FacebookButton, SteamButton, PatchNotesButton, StoryButton])
            button.IsEnabled = enabled;
    }

    /// <summary>
    /// Puts the keyboard where the player goes on: in the name field if the name is missing or impossible, else in the password field,
    /// where a remembered password can be typed over, or sent by Enter.
    /// </summary>
    public void FocusEntry()
    {
        if (!LoginPanel.IsVisible || dialogs.IsOpen) return;
        Enter(UsernameField.Trimmed == "" || UsernameField.Trimmed.Contains(' ') ? UsernameField : PasswordField);
    }

    /// <summary>
    /// To be called when a page has been closed: puts the keyboard back in the form, unless the player is typing already.
    /// </summary>
    public void GoOnEntering()
    {
        if (!IsTyping) FocusEntry();
    }

    void Enter(TextBox field)
    {
        field.SelectAll();
        FocusSoon(field);
    }

    /// <summary>An Android phone starts an account from a Facebook identity: the form opens when the server does not know it.</summary>
    void HandleClickRegister()
    {
        var isAndroid = IsMobilePlatform && Root.PlatformConfig.Platform == Client.Platform.ANDROID;
        if (isAndroid && Services.FacebookService.IsSupported) facebook.SignInAsNewcomer();
        else if (Root.PlatformConfig.IsSteamPlatform())
            steam.WithTicket(_ => ShowRegistrationPopup(steamId: Services.SteamService.GetUserSteamID()));
        else ShowRegistrationPopup();
    }

    public void ShowRegistrationPopup(AccessToken? facebookIdentity = null, ulong steamId = 0)
    {
        (Registration.FacebookIdentity, Registration.SteamId) = (facebookIdentity, steamId);
        ShowPaper(Registration);
    }

    public void ShowPaper(Control paper)
    {
        dialogs.Close();
        // A form makes a connection of its own. This one would only idle until the server drops it, with a notice.
        Services.NetworkService.Disconnect(muteNotification: true);
        (PaperPlace.Child, LoginPanel.IsVisible) = (paper, false);
        NailUp(PaperPlace);
    }

    public void ClosePaper()
    {
        Services.NetworkService.Disconnect(muteNotification: true);
        (PaperPlace.Child, LoginPanel.IsVisible) = (null, true);
        NailUp(LoginPanel);
        FocusEntry();
    }

    /// <summary>
    /// Closes the paper. Who declines an account for their Facebook identity is signed out there, and so asked anew who they are.
    /// </summary>
    void DeclinePaper()
    {
        if (PaperPlace.Child == Registration && Registration.FacebookIdentity is not null) Services.FacebookService.Logout();
        ClosePaper();
    }

    void HandleOnRegistered(string name, string chosenPassword)
    {
        Logger.Log("Account Creation succeeded.");
        (UsernameField.Text, PasswordField.Text) = (name, chosenPassword);
        ClosePaper();
        HandleClickLogin();
    }
}
