using static Hollowmere.Game.DialogDetails;

namespace Hollowmere.Game;

/// <summary>
/// The one dialog of the login scene and its forms: each takes the place of the one before. A wait covers all buttons,
/// and ends with the next answer, a lost line or its own patience, so that no form can stay locked.
/// </summary>
public sealed class LoginDialogs(UIController scene, INetworkService network)
{
    public const double PatienceSeconds = 20;

    DialogController? shown;
    Routine? patience;

    public bool IsOpen => shown is not null;
    public bool IsWaiting => patience is not null;

    /// <summary>The server's reason for turning the player away is on screen.</summary>
    public bool IsShowingRefusal { get; private set; }

    public Signal<bool> OnWaitingChanged { get; } = new();

    /// <summary>The player has closed a dialog.</summary>
    public Signal OnDismissed { get; } = new();

    public void Wait(string message, IconType icon = IconType.INFORMATION)
    {
        Close();
        shown = scene.ShowDialog("", message, Preset.NO_BUTTONS, icon);
        patience = Frames.Clock.After(PatienceSeconds, GiveUp, scene.Lifetime);
        OnWaitingChanged.Raise(true);
    }

    public DialogController Tell(string title, string message, IconType icon, Preset preset = Preset.OK)
    {
        Close();
        shown = scene.ShowDialog(title, message, preset, icon);
        shown.OnButtonActivated.Listen(_ =>
        {
            Close();
            OnDismissed.Raise();
        });
        return shown;
    }

    public void Refuse(string title, string message, IconType icon = IconType.ERROR, Preset preset = Preset.OK)
    {
        Tell(title, message, icon, preset);
        IsShowingRefusal = true;
        if (icon == IconType.ERROR) ApplicationRoot.ApplicationContext.AudioController.PlaySoundEffect(CommonSound.Error);
    }

    public void Close()
    {
        patience?.Stop();
        (patience, IsShowingRefusal) = (null, false);
        // Buttons first: one of them may get the keyboard back.
        OnWaitingChanged.Raise(false);
        shown?.Close();
        shown = null;
    }

    /// <summary>Hangs up, so that a late answer cannot take the player by surprise.</summary>
    void GiveUp()
    {
        network.Disconnect(muteNotification: true);
        Refuse(UIController.l10n("GUI_LOGIN_NO_ANSWER_TITLE"), UIController.l10n("GUI_LOGIN_NO_ANSWER"));
    }
}
