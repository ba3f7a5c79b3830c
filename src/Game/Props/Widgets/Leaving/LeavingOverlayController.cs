namespace Hollowmere.Game;

/// <summary>A popup that covers a scene until the server lets the player go. If that takes too long, it offers a way out.</summary>
public sealed partial class LeavingOverlayController : UIController
{
    public const int SECONDS_UNTIL_SHOW_LOGOUT = 10;

    const int SecondsBetweenPings = 5;

    public LeavingOverlayController()
    {
        InitializeComponent();
        LogoutButton.Click += (_, _) => HandleOnClickForceLogout();
    }

    protected override void Start()
    {
        Late.IsVisible = false;
        Run(WatchTheLine());
        After(SECONDS_UNTIL_SHOW_LOGOUT, () =>
        {
            Logger.Log("Showing Force Logout button.");
            Late.FadeIn();
            FocusSoon(LogoutButton);
        });
    }

    protected override bool HandleEscape() => false;

    /// <summary>A dead line brings no answer, and is only noticed by sending on it.</summary>
    static IEnumerable<Wait> WatchTheLine()
    {
        do yield return Wait.Seconds(SecondsBetweenPings);
        while (Services.NetworkService is { IsConnected: true } network && network.VerifySocketConnection());
    }

    void HandleOnClickForceLogout()
    {
        Logger.Log("User is forcing logout from Leaving Overlay.");
        Services.ApplicationService.ReturnToLogin();
    }
}
