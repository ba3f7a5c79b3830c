namespace Hollowmere.Core;

/// <summary>The program as a whole: which scene is shown, whether start-up has ended, and why the server dropped the player.</summary>
public abstract class IApplicationService
{
    /// <summary>The key of the notice that the login screen shows after a disconnect.</summary>
    public string? LoginMessagel10nKey { get; set; }

    public string? LoginMessageDescription { get; set; }

    public bool IsServiceInitializationComplete { get; private set; }

    public VersionInfo VersionInfo { get; set; } = new(0, 0, 0, 0, "");

    public bool AutoBugReportEnabled { get; set; }

    public Signal OnServicesInitialized { get; } = new();

    /// <summary>The connection has ended, or the server has sent the player away.</summary>
    public Signal OnDisconnected { get; } = new();

    public Signal OnClientConnectionLost { get; } = new();
    public Signal OnReturnToHome { get; } = new();
    public Signal<Scene> OnSceneLoaded { get; } = new();

    public Scene CurrentScene { get; protected set; }

    public abstract bool IsMobilePlatform { get; }

    public void SetServiceInitializationComplete()
    {
        IsServiceInitializationComplete = true;
        OnServicesInitialized.Raise();
    }

    /// <summary>Without <paramref name="runAsync"/> the scene is current at once, though it appears at the end of the frame.</summary>
    public abstract void ShowScene(Scene scene, bool runAsync = true);

    /// <summary>Shows the login scene at once, and in it the notice of this key, if any.</summary>
    public void ReturnToLogin(string noticeKey = "", string description = "")
    {
        (LoginMessagel10nKey, LoginMessageDescription) = (noticeKey, description);
        ShowScene(Scene.Login, runAsync: false);
    }

    /// <summary>Shows the scene on top of the others, and makes it the current one.</summary>
    public abstract void ShowSceneAdditive(Scene scene);

    public abstract void UnloadScene(Scene scene);
}
