using static Hollowmere.Game.DialogDetails;

namespace Hollowmere.Game;

/// <summary>Tells a player who is at home what has failed, and demands a new name if the server does.</summary>
public sealed class ServerWarnings(HomeSceneController scene) : Listener
{
    bool isDemandingName;

    protected override void Start()
    {
        var user = Services.UserService;
        Listen(user.OnSendMessageToServerFailed, reason => Warn($"{l10n("GUI_CHECK_INTERNET")}\n\n{Markup.Defuse(reason)}"));
        Listen(Services.FriendService.OnUserRejoinedLobbyTooQuickly, () => Warn(l10n("GUI_RANKED_MUST_WAIT")));
        Listen(user.OnNameChangeRequired, HandleOnNameChangeRequired);
        if (Root.PlatformConfig.IsSteamPlatform())
            Listen(user.OnLinkingFailed, reason =>
                scene.PopupController.ShowGeneralDialog("GUI_FLUMMERY", ServerPopups.Explain(reason), IconType.ERROR));
        // A scene that is still being put on stage can take no popup.
        After(Wait.Frame, () =>
        {
            if (user.IsNameChangeRequired) HandleOnNameChangeRequired();
        });
    }

    void Warn(string message) => scene.PopupController.ShowGeneralDialog("GUI_TARNATION", message, IconType.WARNING);

    void HandleOnNameChangeRequired()
    {
        if (isDemandingName) return;
        isDemandingName = true;
        PlaySound(CommonSound.Error);
        scene.Tell(l10n("GUI_FLUMMERY"), l10n("GUI_ACCOUNT_NAME_CHANGE_REQUIRED"), IconType.WARNING).OnClosed.Listen(() =>
            scene.PopupController.ShowNameChangePopup(isNameChangeRequired: true).OnClosed.Listen(() => isDemandingName = false));
    }
}
