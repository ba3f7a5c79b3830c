/*
 * Turns what the connection and the user service report into dialogs on the login scene. Start
 * subscribes the handlers, which answer through LoginDialogs, where a new dialog replaces the
 * tracked one and so ends a running wait. A password that is due opens a popup instead, and a
 * demand for a Facebook token goes to FacebookLogin. A lost line leaves its reason in
 * ApplicationService; ShowLoginMessage takes it from there, after a disconnection and when the
 * scene starts.
 */
using static Hollowmere.Game.DialogDetails;
using static Hollowmere.Protocol.Server.ConnectionStatusMessage;

namespace Hollowmere.Game;

/// <summary>Every way in which a login or a line can end, put into a sentence.</summary>
sealed class GateAnswers(LoginSceneController gate, LoginDialogs dialogs, FacebookLogin facebook) : Listener
{
    /// <summary>
    /// Kept so that a second demand for a new password closes the first popup before it opens
    /// another.
    /// </summary>
    UpdatePasswordPopupController? updatePasswordPopup;

    static IUserService User => Services.UserService;

    protected override void Start()
    {
        Listen(User.OnConnectionStatusReceived, HandleOnConnectionStatusReceived);
        // BePatient swaps the timer that would give up the login for one that only offers a cancel
        // button, 20 seconds after the wait began.
        Listen(User.OnLoginUnderWay, dialogs.BePatient);
        Listen(User.OnLoginStatusReceived, HandleOnLoginStatusReceived);
        Listen(User.OnSendMessageToServerFailed, HandleServerOnSendMessageToServerFailed);
        Listen(User.OnPublicKeyUnusable, HandleOnPublicKeyUnusable);
        Listen(User.OnGeneralNotification, HandleOnGeneralNotification);
        Listen(Services.ApplicationService.OnDisconnected, HandleServerOnDisconnected);
        // If both events report one loss, the second finds the stored key emptied and adds no
        // notice.
        Listen(Services.ApplicationService.OnClientConnectionLost, HandleServerOnDisconnected);
    }

    /// <summary>
    /// Waits for the end of the frame, because navigation hears of the lost line after this scene does, and only then writes the notice.
    /// </summary>
    void HandleServerOnDisconnected()
    {
        Logger.Log("Entered HandleServerOnDisconnected. Notifying user of disconnection.");
        PlaySound(CommonSound.Error);
        After(Wait.EndOfFrame, () =>
        {
            // Only a wait is closed here. A refusal must stay open, since ShowLoginMessage checks
            // for it before it speaks.
            if (dialogs.IsWaiting) dialogs.Close();
            ShowLoginMessage();
        });
    }

    /// <summary>Shows what the last connection left behind, once. A server that hangs up after a refusal has said why already.</summary>
    public void ShowLoginMessage()
    {
        var application = Services.ApplicationService;
        var (key, description) = (application.LoginMessagel10nKey, application.LoginMessageDescription);
        // Emptied before the checks below, so a notice that is muted or outdone by a refusal is
        // dropped and does not turn up later.
        application.LoginMessagel10nKey = application.LoginMessageDescription = "";
        if (string.IsNullOrEmpty(key) || Services.NetworkService.IsDisconnectNotificationMuted || dialogs.IsShowingRefusal) return;
        // A server may give a reason that this version has no words for.
        var message = l10n(FirstKnown(key, "GUI_DISCONNECTED"));
        Logger.Log($"Showing error message during login: {message} | {description}");
        if (string.IsNullOrEmpty(description)) dialogs.Refuse("", message, IconType.INFORMATION);
        else dialogs.Refuse(message.TrimEnd('.'), WithAdvice(description, "GUI_DISCONNECTED_ADVICE"), IconType.INFORMATION);
    }

    void HandleOnConnectionStatusReceived(Server.ConnectionStatusMessage answer)
    {
        var status = answer.Status;
        Logger.Log($"HandleOnConnectionStatusReceived - {status}");
        // The most specific text wins: status 5 with reason 2 tries
        // GUI_CONNECTION_STATUS_5_REASON_2, then GUI_CONNECTION_STATUS_5, and ends up empty if the
        // table has neither.
        var message = TextOrNull($"GUI_CONNECTION_STATUS_{status}_REASON_{answer.Reason}")
            ?? TextOrNull($"GUI_CONNECTION_STATUS_{status}") ?? "";
        // Read only by the numbered refusals and the case for leftover messages; the other
        // refusals take the default, OK. Status 11 gets no button, so its dialog stays until code
        // closes or replaces it.
        var preset = status is (>= 5 and <= 10) or 12 or InOwnWords ? Preset.OK : Preset.NO_BUTTONS;
        switch (status)
        {
            case >= 0 and <= LastOfProgress:
                // WaitOn keeps the time of the first wait, so repeated progress reports do not put
                // off the offer to cancel.
                dialogs.WaitOn(message);
                break;
            case 5 or 6 or 8 or 11 or 12:
                dialogs.Refuse(l10n("GUI_FLUMMERY"), message, status == 8 ? IconType.WARNING : IconType.ERROR, preset);
                break;
            case Suspended:
                var time = TimeUtils.ConvertToDHMSwLargestTwoElements(
                    Math.Max(0, answer.SuspensionTime), showAbbreviations: true, smallAbbreviations: false);
                dialogs.Refuse(l10n("GUI_LOGIN_ACCOUNT_SUSPENDED"), message.Replace("%suspensiontime%", time), IconType.WARNING);
                break;
            case Frozen:
                dialogs.Refuse("", message.Replace("%email%", l10n("GUI_FROZEN_ACCOUNT_EMAIL")), IconType.WARNING);
                break;
            case PasswordIsDue:
                OpenUpdatePasswordPopup();
                break;
            case InOwnWords:
                dialogs.Refuse("", answer.DirectMessage, IconType.INFORMATION);
                break;
            case var _ when message != "":
                dialogs.Refuse("", message, IconType.INFORMATION, preset);
                break;
            default:
                Logger.LogWarning($"Unrecognized connection status: {status}");
                // With nothing to say, the wait must still end, or the login buttons would stay
                // disabled.
                dialogs.Close();
                break;
        }
    }

    void HandleOnLoginStatusReceived(LoginStatus status)
    {
        // The other statuses are refused in a dialog that LoginDialogs does not track, so it
        // outlives a hang-up that follows. Arms are tried in order, which is why the practice text
        // precedes the general one for the same status.
        if (status == LoginStatus.MobileFBTokenRequired) facebook.RefreshToken();
        else dialogs.HandleCommonLoginError(l10n("GUI_TARNATION"), status switch
        {
            LoginStatus.InvalidUsernamePassword when Services.NetworkService.Profile.IsPractice =>
                $"{l10n("GUI_INVALID_USERNAME_OR_PASSWORD")}\n\n<size=80%>{l10n("GUI_LOGIN_PRACTICE_RULES")}</size>",
            LoginStatus.InvalidUsernamePassword => l10n("GUI_INVALID_USERNAME_OR_PASSWORD"),
            >= LoginStatus.InvalidSteamId and <= LoginStatus.FacebookInvalid => l10n($"GUI_LOGIN_STATUS_{(int)status}"),
            _ => $"{l10n("GUI_LOGIN_ERROR_AUTH_INVALID")}\n\nStatus: {status}",
        });
    }

    void HandleServerOnSendMessageToServerFailed(string reason)
    {
        Logger.LogWarning($"Entered HandleServerOnSendMessageToServerFailed: reason: {reason}");
        // Failures outside a wait are only logged. The refusal below ends the wait, so further
        // failures in a row stay silent too.
        if (!dialogs.IsWaiting) return;
        PlaySound(CommonSound.Error);
        dialogs.Refuse(l10n("GUI_LOGIN_NO_ANSWER_TITLE"), WithAdvice(reason, "GUI_LOGIN_UNREACHABLE"));
    }

    void HandleOnPublicKeyUnusable()
    {
        PlaySound(CommonSound.Error);
        dialogs.Refuse(l10n("GUI_LOGIN_NO_KEY_TITLE"), l10n("GUI_LOGIN_NO_KEY", ("profile", Services.NetworkService.Profile.Name)));
    }

    void HandleOnGeneralNotification(Server.GeneralNotificationMessage message)
    {
        if (ServerPopups.NotificationDialog(message) is not { } notice) return;
        Logger.Log($"LOGIN - HandleOnGeneralNotification - {message.MessageCode}: {notice.message}");
        // Tell does not mark this as a refusal, so the notice of a later disconnection may replace
        // it.
        dialogs.Tell("", notice.message, notice.iconType);
    }

    void OpenUpdatePasswordPopup()
    {
        dialogs.Close();
        updatePasswordPopup?.Close();
        // Username is the name of the last login attempt, not what the field holds now.
        updatePasswordPopup = gate.ShowPopup(new UpdatePasswordPopupController(gate.Username, dialogs));
        updatePasswordPopup.OnPasswordUpdated.Listen(newPassword => gate.PasswordField.Text = newPassword);
        updatePasswordPopup.OnClosed.Listen(gate.FocusEntry);
        // Without the line of the refused login the popup could send nothing.
        Clock.After(Wait.Until(() => !Services.NetworkService.IsConnected), updatePasswordPopup.Close, updatePasswordPopup.Lifetime);
    }

    /// <summary>The system's own words, and under them what the player can do.</summary>
    static string WithAdvice(string text, string adviceKey) => $"{l10n(adviceKey)}\n\n<size=80%><i>{Markup.Defuse(text)}</i></size>";
}
