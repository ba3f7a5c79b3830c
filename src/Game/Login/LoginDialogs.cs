using static Hollowmere.Game.DialogDetails;

namespace Hollowmere.Game;

/// <summary>
/// The dialogs of the login scene and its forms: each takes the place of the one before, but for the reason of a refused login.
/// A wait covers all buttons, and ends with the next answer, a lost line or its own patience, so that no form can stay locked.
/// </summary>
public sealed class LoginDialogs(UIController scene, INetworkService network)
{
    public const double PatienceSeconds = 20;

    DialogController? tracked;
    Routine? patience;
    double waitingSince;
    bool isTrackedARefusal;
    int untracked;

    public bool IsOpen => tracked is not null || untracked > 0;
    public bool IsWaiting { get; private set; }

    /// <summary>The server's reason for turning the player away is on screen.</summary>
    public bool IsShowingRefusal => isTrackedARefusal || untracked > 0;

    public Signal<bool> OnWaitingChanged { get; } = new();

    /// <summary>The player has closed a dialog.</summary>
    public Signal OnDismissed { get; } = new();

    /// <summary>Shows a wait for a server that has yet to say anything. If it stays silent for too long, the login is given up.</summary>
    public void Wait(string message)
    {
        waitingSince = Frames.Clock.Time;
        Open(message, IconType.INFORMATION);
        WhenLate(() =>
        {
            HangUp();
            Refuse(l10n("GUI_LOGIN_NO_ANSWER_TITLE"), l10n("GUI_LOGIN_NO_ANSWER"));
        });
    }

    /// <summary>
    /// Shows a wait for a server that has said what it is doing. However often it says so, patience counts from the first wait.
    /// </summary>
    public void WaitOn(string message, IconType icon = IconType.INFORMATION)
    {
        if (!IsWaiting) waitingSince = Frames.Clock.Time;
        Open(message, icon);
        BePatient();
    }

    /// <summary>A server that is at work may take as long as it needs. From now on only the player can give up on it.</summary>
    public void BePatient()
    {
        if (IsWaiting && tracked!.Details.button1Details is null) WhenLate(OfferToGiveUp);
    }

    public DialogController Tell(string title, string message, IconType icon, Preset preset = Preset.OK)
    {
        Close();
        tracked = scene.ShowDialog(title, message, preset, icon);
        tracked.OnButtonActivated.Listen(_ => Dismiss());
        return tracked;
    }

    public void Refuse(string title, string message, IconType icon = IconType.ERROR, Preset preset = Preset.OK)
    {
        Tell(title, message, icon, preset);
        isTrackedARefusal = true;
    }

    public void HandleCommonLoginError(string title, string message)
    {
        PlaySound(CommonSound.Error);
        RefuseForGood(title, message);
    }

    /// <summary>Stays until the player closes it, whatever comes after.</summary>
    public void RefuseForGood(string title, string message)
    {
        Close();
        untracked++;
        scene.Tell(title, message, IconType.ERROR).OnClosed.Listen(() =>
        {
            untracked--;
            OnDismissed.Raise();
        });
    }

    public void Close()
    {
        patience?.Stop();
        IsWaiting = isTrackedARefusal = false;
        // Buttons first: one of them may get the keyboard back.
        OnWaitingChanged.Raise(false);
        tracked?.Close();
        tracked = null;
    }

    void Open(string message, IconType icon)
    {
        Close();
        tracked = scene.ShowDialog("", message, Preset.NO_BUTTONS, icon);
        IsWaiting = true;
        OnWaitingChanged.Raise(true);
    }

    void WhenLate(Action act)
    {
        patience?.Stop();
        patience = Frames.Clock.After(waitingSince + PatienceSeconds - Frames.Clock.Time, act, scene.Lifetime);
    }

    void OfferToGiveUp()
    {
        tracked!.Show(tracked.Details with { button1Details = new(DialogDetails.Button.CANCEL, "GUI_CANCEL") });
        tracked.OnButtonActivated.Listen(_ =>
        {
            HangUp();
            Dismiss();
        });
    }

    void Dismiss()
    {
        Close();
        OnDismissed.Raise();
    }

    /// <summary>Closes the line, so that a late answer cannot take the player by surprise.</summary>
    void HangUp() => network.Disconnect(muteNotification: true);
}
