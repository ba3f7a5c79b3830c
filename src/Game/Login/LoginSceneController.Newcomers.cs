namespace Hollowmere.Game;

// The forms that take the place of the login form, and the way to a new account.
public partial class LoginSceneController
{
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

    protected override bool HandleEscape()
    {
        if (LoginPanel.IsVisible) return false;
        DeclinePaper();
        return true;
    }

    /// <summary>Whoever wants no account for this Facebook identity may have another.</summary>
    void DeclinePaper()
    {
        if (PaperPlace.Child is RegistrationController { FacebookIdentity: not null }) Facebook.Logout();
        ClosePaper();
    }

    /// <summary>An Android phone starts an account from a Facebook identity: the form opens when the server does not know it.</summary>
    void HandleClickRegister()
    {
        if (IsMobilePlatform && Root.PlatformConfig.Platform == Client.Platform.ANDROID && Facebook.IsSupported) SignInAsNewcomer();
        else if (Root.PlatformConfig.IsSteamPlatform()) WithSteamTicket(_ => ShowRegistrationPopup(steamId: Steam.GetUserSteamID()));
        else ShowRegistrationPopup();
    }

    void ShowRegistrationPopup(AccessToken? facebookIdentity = null, ulong steamId = 0)
    {
        (Registration.FacebookIdentity, Registration.SteamId) = (facebookIdentity, steamId);
        ShowPaper(Registration);
    }

    void ShowPaper(Control paper)
    {
        dialogs.Close();
        // A form makes a connection of its own. This one would only idle until the server drops it, with a notice.
        Services.NetworkService.Disconnect(muteNotification: true);
        (PaperPlace.Child, LoginPanel.IsVisible) = (paper, false);
        NailUp(PaperPlace);
    }

    void ClosePaper()
    {
        Services.NetworkService.Disconnect(muteNotification: true);
        (PaperPlace.Child, LoginPanel.IsVisible) = (null, true);
        NailUp(LoginPanel);
        FocusEntry();
    }

    void HandleOnRegistered(string name, string chosenPassword)
    {
        Logger.Log("Account Creation succeeded.");
        (UsernameField.Text, PasswordField.Text) = (name, chosenPassword);
        ClosePaper();
        HandleClickLogin();
    }
}
