using Hollowmere.Protocol.Client;

namespace Hollowmere.Game;

/// <summary>Warns a player who has touched nothing for a long while, tells the server, and in the end sends them to the gate.</summary>
public sealed class AFKDetectorController(UIController scene) : Listener
{
    public const int SECONDS_UNTIL_LOGOUT = 300;

    const int Extension = 3600;

    int secondsUntilWarning = AFKMessage.SecondsUntilIdle;
    IPointer? pointer;
    IdleWarning? warning;
    Routine? logoutTimer;

    protected override void Start()
    {
        ResetTimers();
        Listen(Services.ChatService.OnExtendAFK, HandleOnExtendAFK);
        if (Root.PlatformConfig.IsLocalTesting) HandleOnExtendAFK();
        scene.Watch(InputElement.KeyDownEvent, HandleKey);
        scene.Watch(InputElement.PointerPressedEvent, press => HandlePointer(press.Pointer));
        scene.Watch(InputElement.PointerReleasedEvent, release => HandlePointer(release.Pointer));
    }

    void HandleKey(KeyEventArgs press)
    {
        // The key that wakes the player must not answer what lay behind the warning. But what has come over it is meant.
        if (warning is { IsInSight: true } && press.Key is Key.Enter or Key.Space or Key.Escape) press.Handled = true;
        ResetTimers();
    }

    void HandlePointer(IPointer used)
    {
        pointer = used;
        if (warning is not null) PlaySound(ButtonClicks.Sound);
        ResetTimers();
    }

    void HandleOnExtendAFK()
    {
        Logger.Log($"Extending AFK by {Extension} seconds.");
        secondsUntilWarning += Extension;
    }

    void ResetTimers()
    {
        if (warning is not null)
        {
            Logger.Log("Resetting AFK Timer and hiding AFK popup.");
            warning.Close();
            warning = null;
            Tell(AFKStatus.Active);
        }
        CountDown(secondsUntilWarning);
    }

    void CountDown(int seconds)
    {
        logoutTimer?.Stop();
        logoutTimer = After(seconds, HandleOnCountdownComplete);
    }

    void HandleOnCountdownComplete()
    {
        Logger.Log("AFK Countdown complete.");
        // Whoever holds a button or a finger down is there. The pointer itself is asked, because the system can take a finger away, and its
        // release is then never heard.
        if (pointer?.Captured is not null) ResetTimers();
        else if (warning is null) Warn();
        else LogOut();
    }

    void Warn()
    {
        Logger.Log("Showing AFK warning popup.");
        warning = scene.ShowPopup(new IdleWarning(ResetTimers));
        CountDown(SECONDS_UNTIL_LOGOUT);
        PlaySound("Sound/Home/RankedQueueSound");
        Logger.Log("Sending AFK message to server.");
        Tell(AFKStatus.AFK);
    }

    void LogOut()
    {
        Logger.Log("Popup was open.");
        // At the timeout the server hangs up: what was chosen in the wardrobe must come before it.
        Services.UserService.SaveSelections();
        Logger.Log("Sending AFK timeout to server.");
        Tell(AFKStatus.Timeout);
        Services.ApplicationService.ReturnToLogin("GUI_YOU_HAVE_BEEN_LOGGED_OUT");
    }

    static void Tell(AFKStatus status) => Services.NetworkService.SendMessage(new AFKMessage(status));
}
