/*
 * Signs the player in at Facebook and trades the token for a login. SignIn starts it, an event of
 * the Facebook service answers, and LogInByFacebook sends the token to the server. If the server
 * does not know the identity, HandleServerOnFacebookLogin opens the registration form with it.
 */
namespace Hollowmere.Game;

public partial class LoginSceneController
{
    /// <summary>
    /// isNewcomer decides whether the practice popup offers known people; isTokenFresh is set by a
    /// refresh and cleared by SignIn, so a second demand after a refresh is refused.
    /// </summary>
    bool isNewcomer, isTokenFresh;

    static IFacebookService Facebook => Services.FacebookService;

    void ListenForFacebook()
    {
        Listen(Facebook.OnFacebookLoginSucceeded, _ => LogInByFacebook());
        Listen(Facebook.OnFacebookLoginFailed, _ => RefuseFacebook());
        Listen(Facebook.OnFacebookLoginCancelled, _ =>
        {
            Logger.Log("LoginSceneController received the OnFacebookLoginCancelled event.");
            // Close raises OnWaitingChanged even if no wait was open, and that enables the buttons
            // that SignIn has disabled.
            dialogs.Close();
        });
        Listen(User.OnFacebookLogin, HandleServerOnFacebookLogin);
        if (Services.PracticeFacebook is not { } practice) return;
        Listen(practice.OnAsksWhoIsThere, answer =>
        {
            // A login that has led here now waits for the player, who may take his time.
            dialogs.Close();
            ShowPopup(new PracticeFacebookPopupController(practice, isNewcomer, answer));
        });
    }

    void HandleClickFacebookLogin()
    {
        isNewcomer = false;
        SignIn();
    }

    /// <summary>Signs the last player out first, who is somebody else.</summary>
    void SignInAsNewcomer()
    {
        isNewcomer = true;
        Facebook.Logout();
        SignIn();
    }

    void SignIn()
    {
        isTokenFresh = false;
        SetButtonsEnabled(false);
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
        // Steam and web send an empty key; elsewhere LoginKey makes and stores one on first use.
        var loginKey = Root.PlatformConfig.Platform is Client.Platform.STEAM or Client.Platform.WEB ? "" : LoginKey();
        User.LoginViaFacebook(token.UserId, token.TokenString, loginType, Build, loginKey);
    }

    /// <summary>A server that does not take a fresh token will not take the next one either.</summary>
    void RefreshFacebookToken()
    {
        if (isTokenFresh)
        {
            HandleOnLoginStatusReceived(LoginStatus.InvalidFacebookToken);
            return;
        }
        (isNewcomer, isTokenFresh) = (false, true);
        // RelogWithToken repeats the login with the name and password of the last click on the
        // login button, now with the new token added.
        Facebook.AttemptToRefreshToken(RelogWithToken);
    }

    void RelogWithToken(string token) =>
        User.LoginMessageMobileWithFBToken(Username, Password, Client.LoginType.Mobile, Build, token, LoginKey());

    void RefuseFacebook() => HandleCommonLoginError("", l10n("GUI_CONNECTION_STATUS_5"));

    void HandleServerOnFacebookLogin(bool isKnown)
    {
        if (isKnown) SetButtonsEnabled(true);
        else if (Facebook.GetAccessToken() is { } token) ShowRegistrationPopup(token);
        else RefuseFacebook();
    }
}
