using static Hollowmere.Game.DialogDetails;

namespace Hollowmere.Game;

/// <summary>Shows the server's captcha questions and general notifications over a scene.</summary>
public sealed class ServerPopups(UIController scene) : Listener
{
    const int ErrorPopup = 2, WarningPopup = 3;

    CaptchaPopupController? captcha;
    DialogController? generalDialog;
    bool isStarted;

    /// <summary>False while another scene stands in front and answers. An open question goes to the one that listens.</summary>
    public bool IsListening
    {
        get;
        set
        {
            field = value;
            if (!value) captcha?.Close();
            else if (isStarted) CheckForActiveCaptcha();
        }
    } = true;

    /// <summary>A question that was open before the scene came waits for <see cref="CheckForActiveCaptcha"/>.</summary>
    public bool HoldsOpenQuestion { get; set; }

    /// <summary>What a general notification says; null if it says nothing.</summary>
    public static DialogDetails? NotificationDialog(Server.GeneralNotificationMessage notice)
    {
        var key = $"GUI_GENERAL_NOTIFICATION_{notice.MessageCode}";
        var isOurs = notice.MessageCode != Server.GeneralNotificationMessage.InOwnWords
            && Services.LocalizationService.StringExists(key);
        var text = isOurs ? l10n(key) : notice.DirectMessage;
        var icon = notice.PopupType switch { ErrorPopup => IconType.ERROR, WarningPopup => IconType.WARNING, _ => IconType.INFORMATION };
        return string.IsNullOrEmpty(text) ? null : Presets[Preset.OK] with { message = text, iconType = icon };
    }

    /// <summary>Why an account could not be linked with Steam.</summary>
    public static string Explain(LinkingFailure reason) =>
        l10n(FirstKnown($"GUI_ERROR_STEAM_LINKING_{(int)reason}", "GUI_ERROR_REG_GENERIC_STEAM_LINKING_ERROR"));

    /// <summary>A scene has one general dialog at a time: the new one closes the old.</summary>
    public DialogController ShowGeneralDialog(DialogDetails details)
    {
        generalDialog?.Close();
        return generalDialog = scene.ShowDialog(details).AutoClose();
    }

    protected override void Start()
    {
        isStarted = true;
        Listen(Services.UserService.OnCaptchaQuestion, HandleOnCaptchaQuestion);
        Listen(Services.UserService.OnGeneralNotification, HandleOnGeneralNotification);
        if (!HoldsOpenQuestion) CheckForActiveCaptcha();
    }

    // A frame later, because a scene that is still being put on stage can take no popup.
    public void CheckForActiveCaptcha() => After(Wait.Frame, () =>
    {
        if (captcha is not { IsAsking: true } && Services.UserService.CaptchaActiveQuestion is { Length: > 0 } question)
            HandleOnCaptchaQuestion(question);
    });

    void HandleOnCaptchaQuestion(string question)
    {
        if (!IsListening) return;
        if (captcha is null)
        {
            captcha = scene.ShowPopup(new CaptchaPopupController());
            captcha.OnClosed.Listen(() => captcha = null);
        }
        captcha.Ask(question);
    }

    void HandleOnGeneralNotification(Server.GeneralNotificationMessage message)
    {
        if (!IsListening || NotificationDialog(message) is not { } details) return;
        var current = Services.ApplicationService.CurrentScene;
        var place = current == Scene.EndGame ? "END GAME" : $"{current}".ToUpperInvariant();
        Logger.Log($"{place} - HandleOnGeneralNotification - {message.MessageCode}: {details.message}");
        ShowGeneralDialog(details);
    }
}
