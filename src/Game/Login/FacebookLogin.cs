namespace Hollowmere.Game;

/// <summary>Logs in by a Facebook identity, and fetches the fresh token that a server may want of a phone.</summary>
sealed class FacebookLogin(LoginSceneController gate, LoginDialogs dialogs) : Listener
{
    bool isNewcomer, isTokenFresh;

    static IFacebookService Facebook => Services.FacebookService;

    static IUserService User => Services.UserService;

    public void HandleClickFacebookLogin()
    {
        isNewcomer = false;
        SignIn();
    }

    /// <summary>Signs the last player out of Facebook first, so that it asks the new one who they are.</summary>
    public void SignInAsNewcomer()
    {
        isNewcomer = true;
        Facebook.Logout();
        SignIn();
    }

    /// <summary>
    /// Fetches a fresh token and logs in with it, but only once: a server that refuses a fresh token will refuse the next one too.
    /// </summary>
    public void RefreshToken()
    {
        if (isTokenFresh)
        {
            dialogs.HandleCommonLoginError(l10n("GUI_TARNATION"), l10n($"GUI_LOGIN_STATUS_{(int)LoginStatus.InvalidFacebookToken}"));
            return;
        }
        (isNewcomer, isTokenFresh) = (false, true);
        Facebook.AttemptToRefreshToken(RelogWithToken);
    }

    /// <summary>To be called when another login begins: in each, the server may ask for a fresh token once.</summary>
    public void ForgetToken() => isTokenFresh = false;

    protected override void Start()
    {
        Listen(Facebook.OnFacebookLoginSucceeded, _ => LogInByFacebook());
        Listen(Facebook.OnFacebookLoginFailed, _ => RefuseFacebook());
        Listen(Facebook.OnFacebookLoginCancelled, _ =>
        {
            Logger.Log("LoginSceneController received the OnFacebookLoginCancelled event.");
            dialogs.Close();
        });
        Listen(User.OnFacebookLogin, HandleServerOnFacebookLogin);
        if (Services.PracticeFacebook is not { } practice) return;
        Listen(practice.OnAsksWhoIsThere, answer =>
        {
            // A login that has led here now waits for the player, who may take his time.
            dialogs.Close();
            gate.ShowPopup(new PracticeFacebookPopupController(practice, isNewcomer, answer));
        });
    }

    void SignIn()
    {
        ForgetToken();
        gate.SetButtonsEnabled(false);
        Facebook.Login();
    }

    void LogInByFacebook()
    {
        if (Facebook.GetAccessToken() is not { } token)
        {
            RefuseFacebook();
            return;
        }
        dialogs.Wait(l10n("GUI_VERIFYING_FACEBOOK_ACCOUNT"));
        var loginType = IsMobilePlatform ? Client.LoginType.FBMobile : Client.LoginType.FBWeb;
        var loginKey = Root.PlatformConfig.Platform is Client.Platform.STEAM or Client.Platform.WEB ? "" : LoginSceneController.LoginKey();
        User.LoginViaFacebook(token.UserId, token.TokenString, loginType, LoginSceneController.Build, loginKey);
    }

    void RelogWithToken(string token) =>
        User.LoginMessageMobileWithFBToken(
            gate.Username, gate.Password, Client.LoginType.Mobile, LoginSceneController.Build, token, LoginSceneController.LoginKey());

    void RefuseFacebook() => dialogs.HandleCommonLoginError("", l10n("GUI_CONNECTION_STATUS_5"));

    void HandleServerOnFacebookLogin(bool isKnown)
    {
        if (isKnown) gate.SetButtonsEnabled(true);
        else if (Facebook.GetAccessToken() is { } token) gate.ShowRegistrationPopup(token);
        else RefuseFacebook();
    }
}
