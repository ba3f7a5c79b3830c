namespace Hollowmere.Game;

// Facebook, and the way to a new account.
public sealed partial class LoginSceneController
{
    RegistrationController? registration;

    static IFacebookService Facebook => Services.FacebookService;

    protected override bool HandleEscape()
    {
        if (LoginPanel.IsVisible) return false;
        CloseRegistration();
        return true;
    }

    void ListenForFacebook()
    {
        FacebookButton.IsVisible = Facebook.IsSupported;
        Listen(Facebook.OnFacebookLoginSucceeded, _ => LogInByFacebook());
        Listen(Facebook.OnFacebookLoginFailed, _ => RefuseFacebook());
        Listen(Facebook.OnFacebookLoginCancelled, _ => dialogs.Close());
        Listen(User.OnFacebookLogin, HandleServerOnFacebookLogin);
    }

    /// <summary>On Android an account starts from a Facebook identity: the form opens when the server does not know it.</summary>
    void HandleClickRegister()
    {
        if (Root.PlatformConfig.Platform == Client.Platform.ANDROID && Facebook.IsSupported) HandleClickFacebookLogin();
        else ShowRegistrationPopup(identity: null);
    }

    void HandleClickFacebookLogin()
    {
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
        var loginType = Services.ApplicationService.IsMobilePlatform ? Client.LoginType.FBMobile : Client.LoginType.FBWeb;
        var loginKey = Root.PlatformConfig.Platform is Client.Platform.STEAM or Client.Platform.WEB ? "" : LoginKey();
        User.LoginViaFacebook(token.UserId, token.TokenString, loginType, Build, ReportsHostDisconnects, loginKey);
    }

    void RelogWithToken(string token) =>
        User.LoginMessageMobileWithFBToken(username, password, Client.LoginType.Mobile, Build, ReportsHostDisconnects, token, LoginKey());

    void RefuseFacebook() => dialogs.Refuse("", l10n("GUI_CONNECTION_STATUS_5"));

    void HandleServerOnFacebookLogin(bool isKnown)
    {
        if (isKnown) SetButtonsEnabled(true);
        else if (Facebook.GetAccessToken() is { } token) ShowRegistrationPopup(token);
        else RefuseFacebook();
    }

    void ShowRegistrationPopup(AccessToken? identity)
    {
        dialogs.Close();
        // The form makes a connection of its own. This one would only idle until the server drops it, with a notice.
        Services.NetworkService.Disconnect(muteNotification: true);
        if (registration is null)
        {
            registration = new(dialogs);
            registration.OnDeclined.Listen(CloseRegistration);
            registration.OnRegistered.Listen(HandleOnRegistered);
        }
        registration.FacebookIdentity = identity;
        (RegistrationPanel.Child, LoginPanel.IsVisible) = (registration, false);
        NailUp(RegistrationPanel);
    }

    void CloseRegistration()
    {
        Services.NetworkService.Disconnect(muteNotification: true);
        (RegistrationPanel.Child, LoginPanel.IsVisible) = (null, true);
        NailUp(LoginPanel);
        FocusEntry();
    }

    void HandleOnRegistered(string name, string chosenPassword)
    {
        Logger.Log("Account Creation succeeded.");
        (UsernameField.Text, PasswordField.Text) = (name, chosenPassword);
        CloseRegistration();
        HandleClickLogin();
    }
}
