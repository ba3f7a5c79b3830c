namespace Hollowmere.Game;

// None of these closes the line: the scene goes first, so that what is open in it can still tell the server of its changes.
public partial class BurgerMenuController
{
    void HandleClickLogoutButton()
    {
        Logger.Log("User clicked Logout button.");
        handle.Ask(l10n("GUI_LOGOUT_Q"), () => Leaving.Question("GUI_LOGOUT_MSG", canReturn: true), () =>
        {
            handle.OnRequestShowLeavingOverlay.Raise();
            Root.LeftLobbyDateTime = Clock.Now;
            Logger.Log("User is logging out.");
            Application.ReturnToLogin();
        });
    }

    void HandleClickQuitButton()
    {
        Logger.Log("User clicked Quit button.");
        if (Root.PlatformConfig.IsWebPlatform()) this.NavigateToUrl(l10n("GUI_URL_MAKERS"));
        else QuitQuestion.Ask(this);
    }

    void HandleClickReloadButton()
    {
        Logger.Log("User clicked Reload button.");
        if (Root.PlatformConfig.IsSteamPlatform()) Logger.LogWarning("Steam version cannot reload app.");
        else if (Root.PlatformConfig.IsWebPlatform()) Logger.LogWarning("Web version cannot reload app.");
        else this.Ask(l10n("GUI_SETTINGS_RELOAD_Q"), () => Leaving.Question("GUI_SETTINGS_RELOAD_MSG", canReturn: true),
            () => Application.ShowScene(Scene.Reload, false));
    }

    void ShowServer()
    {
        var (profile, version) = (Services.NetworkService.Profile, Application.VersionInfo);
        ServerChoice.SelectedIndex = ServerSelection.Of(profile);
        VersionLabel.Text = $"{version.Number} ({version.build}) Environment: {ServerSelection.EnvironmentName(profile)}";
    }

    void HandleOnClickReload()
    {
        if (ServerChoice.SelectedIndex is >= ServerSelection.Live and <= ServerSelection.Local)
        {
            Root.Machine.Settings.SetInt(ServerSelection.Key, ServerChoice.SelectedIndex);
            Root.Reload();
        }
        else this.Tell(l10n("GUI_TARNATION"), l10n("GUI_INVALID_SELECTION"), DialogDetails.IconType.ERROR);
    }
}
