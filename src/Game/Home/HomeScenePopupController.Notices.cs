using static Hollowmere.Game.DialogDetails;

namespace Hollowmere.Game;

// What the server has to tell a player who is at home.
public sealed partial class HomeScenePopupController
{
    bool isDemandingName;

    protected override void Start()
    {
        var user = Services.UserService;
        Listen(user.OnSendMessageToServerFailed, reason => Warn($"{l10n("GUI_CHECK_INTERNET")}\n\n{Markup.Defuse(reason)}"));
        Listen(Services.FriendService.OnUserRejoinedLobbyTooQuickly, () => Warn(l10n("GUI_RANKED_MUST_WAIT")));
        Listen(user.OnNameChangeRequired, HandleOnNameChangeRequired);
        Listen(user.OnReferAFriendPopup, _ => ShowCachedRAFAward());
        Listen(user.OnFriendReferralFeedbackReceived, _ => ShowCachedRAFFeedback());
        if (Root.PlatformConfig.IsSteamPlatform())
            Listen(user.OnLinkingFailed, reason =>
                ShowGeneralDialog("GUI_FLUMMERY", ServerPopups.Explain(reason), IconType.ERROR));
        ListenForPurchases();
        serverPopups.Start(Lifetime);
        // Shows what came while another scene was shown. It waits a frame, because a scene that is still being put on stage can take no
        // popup.
        After(Wait.Frame, () =>
        {
            if (user.IsNameChangeRequired) HandleOnNameChangeRequired();
            ShowCachedPromo();
            ShowCachedRAFAward();
            ShowCachedRAFFeedback();
        });
    }

    void Warn(string message) => ShowGeneralDialog("GUI_TARNATION", message, IconType.WARNING);

    void HandleOnNameChangeRequired()
    {
        if (isDemandingName) return;
        isDemandingName = true;
        PlaySound(CommonSound.Error);
        scene.Tell(l10n("GUI_FLUMMERY"), l10n("GUI_ACCOUNT_NAME_CHANGE_REQUIRED"), IconType.WARNING)
            .OnClosed.Listen(() => ShowNameChangePopup(isNameChangeRequired: true).OnClosed.Listen(() => isDemandingName = false));
    }
}
