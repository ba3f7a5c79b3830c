namespace Hollowmere.Game;

/// <summary>Decides from the services' events which scene is shown. It has no screen of its own, and outlives them all.</summary>
sealed class NavigationController(IServiceLocator services, ApplicationController root) : Listener
{
    readonly IApplicationService application = services.ApplicationService;

    protected override void Start()
    {
        Listen(services.UserService.OnLoginCompleted, HandleServerOnLoginCompleted);
        Listen(application.OnReturnToHome, HandleServerOnReturnToHome);
        Listen(application.OnDisconnected, HandleServerGoodbye);
        Listen(services.LobbyService.OnLobbyCreated, HandleServerOnLobbyCreated);
        Listen(services.GameService.OnInvalidGameMode, HandleServerOnInvalidGameMode);
        Listen(services.GameService.OnGameStarted, HandleServerOnGameStarted);
        Listen(services.GameService.OnGameClosed, () => application.ShowScene(Scene.EndGame));
        Listen(services.GameService.OnNonCrashingBugReport, HandleOnNonCrashingBugReport);
        Listen(services.NetworkService.OnDisconnected, HandleServerOnDisconnected);
        Listen(services.NetworkService.OnClientConnectionLost, HandleOnClientConnectionLost);
        Listen(services.FriendService.OnPartyJoinFailed, HandleOnPartyJoinFailed);
        Clock.OnFailure.Listen(HandleOnFailure, Lifetime);
    }

    void HandleServerOnLoginCompleted()
    {
        Logger.Log("Login Completed");
        application.ShowScene(Scene.Home);
    }

    void HandleServerOnReturnToHome()
    {
        Logger.Log("Returning to Home");
        if (services.FriendService.InParty) services.FriendService.ResetParty();
        application.ShowScene(Scene.Home);
    }

    void HandleServerOnLobbyCreated(bool isHost, GameMode mode)
    {
        Logger.Log($"Creating lobby: {mode.Name} | Is host: {isHost}");
        root.CurrentLobbyGameModeId = mode.Id;
        application.ShowScene(Scene.Lobby);
    }

    void HandleServerOnInvalidGameMode(int gameMode)
    {
        Logger.Log($"Invalid game format: {gameMode}");
        HandleServerOnReturnToHome();
    }

    void HandleServerOnGameStarted(int gameMode)
    {
        application.ShowScene(Scene.PreGame);
        application.ShowSceneAdditive(Scene.Game);
    }

    /// <summary>Brings the player home, unless they are in a party or a lobby by now.</summary>
    void HandleOnPartyJoinFailed()
    {
        if (!services.FriendService.InParty && services.LobbyService.CurrentLobby is null) HandleServerOnReturnToHome();
    }

    /// <summary>
    /// Shows the gate when the server has said goodbye. Its notice is written already, and the network does not report such an end.
    /// </summary>
    void HandleServerGoodbye()
    {
        if (!string.IsNullOrEmpty(application.LoginMessagel10nKey)) application.ShowScene(Scene.Login, runAsync: false);
    }

    void HandleOnNonCrashingBugReport(string description, string trace) =>
        FileBugReport("[Auto] Non-disconnecting Bug: Username - ", DisconnectReason.None, description, trace);

    /// <summary>
    /// The scene changes only at the end of the frame, so the report's picture still shows where it happened.
    /// A line found dead when the window comes back from the taskbar is nobody's bug.
    /// </summary>
    void HandleServerOnDisconnected(Disconnection lost)
    {
        var (reason, description, trace) = lost;
        // What the system says of a dead line is English, or its own language, and stands in the log.
        if (reason == DisconnectReason.NetworkError) HandleOnClientConnectionLost();
        else ReturnToLoginWithDisconnectNotice(reason, description);
        if (application.AutoBugReportEnabled && services.UserService.Settings.BugReportingEnabled
            && reason == DisconnectReason.UnexpectedError && !trace.Contains(nameof(ApplicationController.HandleResume)))
            FileBugReport("[Auto] User Disconnected - ", reason, description, trace);
    }

    /// <summary>A listener or routine has stumbled, alone. Its report waits: no picture can be taken in the middle of a change.</summary>
    void HandleOnFailure(Exception failure) =>
        Clock.AtEndOfFrame(() => HandleOnNonCrashingBugReport(failure.Message, $"{failure}"));

    void FileBugReport(string summary, DisconnectReason reason, string description, string trace)
    {
        var username = services.UserService.UserInfo.Username;
        root.BugReports.CreateUserReport(new(summary + username, description) { Username = username, Reason = reason, StackTrace = trace });
    }

    void HandleOnClientConnectionLost() => ReturnToLoginWithDisconnectNotice(
        DisconnectReason.NetworkError, services.LocalizationService.GetLocalizedString("GUI_DISCONNECTED_3"));

    /// <summary>The player is told once, by the first reason that was given.</summary>
    void ReturnToLoginWithDisconnectNotice(DisconnectReason reason, string description)
    {
        if (string.IsNullOrEmpty(application.LoginMessagel10nKey))
        {
            application.LoginMessageDescription = description;
            application.LoginMessagel10nKey = reason == DisconnectReason.UnexpectedError ? "GUI_UNEXPECTED_ERROR" : "GUI_DISCONNECTED";
        }
        application.ShowScene(Scene.Login, runAsync: false);
    }
}
