namespace Hollowmere.Game;

/// <summary>Decides from the services' events which scene is shown. It has no screen of its own, and outlives them all.</summary>
sealed class NavigationController(IServiceLocator services, ApplicationController root)
{
    readonly IApplicationService application = services.ApplicationService;
    readonly ServiceLogger logger = root.Machine.Log.For("Navigation");
    GameMode? lobbyGameModeForAutostart;

    public void Initialize()
    {
        services.UserService.OnLoginCompleted.Listen(HandleServerOnLoginCompleted);
        application.OnReturnToHome.Listen(HandleServerOnReturnToHome);
        application.OnDisconnected.Listen(HandleServerGoodbye);
        services.LobbyService.OnLobbyCreated.Listen(HandleServerOnLobbyCreated);
        services.LobbyService.OnHostStartedGame.Listen(HandleOnHostStartedGame);
        services.LobbyService.OnStartCancelled.Listen(() => services.LobbyService.AutoStartLobby = false);
        services.GameService.OnInvalidGameMode.Listen(HandleServerOnInvalidGameMode);
        services.GameService.OnGameStarted.Listen(HandleServerOnGameStarted);
        services.GameService.OnGameClosed.Listen(() => application.ShowScene(Scene.EndGame));
        services.GameService.OnNonCrashingBugReport.Listen(HandleOnNonCrashingBugReport);
        services.NetworkService.OnDisconnected.Listen(HandleServerOnDisconnected);
        services.NetworkService.OnClientConnectionLost.Listen(HandleOnClientConnectionLost);
        services.FriendService.OnPartyJoinFailed.Listen(HandleOnPartyJoinFailed);
    }

    void HandleServerOnLoginCompleted()
    {
        logger.Log("Login Completed");
        application.ShowScene(Scene.Home);
    }

    void HandleServerOnReturnToHome()
    {
        logger.Log("Returning to Home");
        if (services.FriendService.InParty) services.FriendService.ResetParty();
        application.ShowScene(Scene.Home);
    }

    void HandleServerOnLobbyCreated(bool isHost, GameMode mode)
    {
        logger.Log($"Creating lobby: {mode.Name} | Is host: {isHost}");
        lobbyGameModeForAutostart = mode;
        root.CurrentLobbyGameModeId = mode.Id;
        application.ShowScene(Scene.Lobby);
    }

    /// <summary>A lobby scene that is not there yet cannot hear of the start, so it finds the countdown waiting for it.</summary>
    void HandleOnHostStartedGame()
    {
        if (application.CurrentScene == Scene.Lobby) return;
        var seconds = lobbyGameModeForAutostart?.LobbyCountdown ?? GameMode.UsualLobbyCountdown;
        services.LobbyService.AutoStartLobby = true;
        services.LobbyService.LobbyCountdownEndTime = root.Machine.Clock.UtcNow.AddSeconds(seconds);
    }

    void HandleServerOnInvalidGameMode(int gameMode)
    {
        logger.Log($"Invalid game format: {gameMode}");
        HandleServerOnReturnToHome();
    }

    void HandleServerOnGameStarted(int gameMode)
    {
        application.ShowScene(Scene.PreGame);
        application.ShowSceneAdditive(Scene.Game);
    }

    void HandleOnPartyJoinFailed()
    {
        if (!services.FriendService.InParty) HandleServerOnReturnToHome();
    }

    /// <summary>The server's own goodbye has written its notice already, and the network says nothing of it.</summary>
    void HandleServerGoodbye()
    {
        if (!string.IsNullOrEmpty(application.LoginMessagel10nKey)) application.ShowScene(Scene.Login, runAsync: false);
    }

    void HandleOnNonCrashingBugReport(string description, string trace) =>
        FileBugReport("[Auto] Non-disconnecting Bug: Username - ", DisconnectReason.None, description, trace);

    /// <summary>
    /// The scene changes only at the end of the frame, so the report's picture still shows where it happened.
    /// A line that died while the window was minimised is nobody's bug.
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
