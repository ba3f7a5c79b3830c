/*
 * Switches scenes through the loader and turns network messages into signals. A request is first
 * noted in requested; the callback made by Arrival then sets CurrentScene and raises
 * OnSceneLoaded, either once loading ends or immediately. The two scene fields and the counter
 * have no lock, so calls and loader callbacks must not overlap.
 */
namespace Hollowmere.Core;

public sealed class ApplicationService : IApplicationService
{
    readonly ISceneLoader scenes;
    readonly ServiceLogger logger;
    readonly ScreenLayout layout;

    // What was asked for last counts, not the current scene: a player sent home while the lobby still loads must end at home.
    Scene requested;
    /// <summary>
    /// Counts the switches made with runAsync false. A pending arrival compares it with the value
    /// it captured, and lapses if they differ.
    /// </summary>
    int switchesAtOnce;

    public ApplicationService(PlatformConfig config, INetworkService network, ISceneLoader scenes, ServiceLogger logger)
    {
        this.scenes = scenes;
        this.logger = logger;
        layout = config.Layout;
        network.RegisterCallback<Server.ReturnToHomeMessage>(_ => OnReturnToHome.Raise());
        network.RegisterCallback<Server.DisconnectMessage>(message =>
        {
            // The notice is set before the disconnect and the signal, so that listeners already
            // find it. Only a reason above zero is appended to the key.
            LoginMessagel10nKey = message.Reason > 0 ? $"GUI_DISCONNECTED_{message.Reason}" : "GUI_DISCONNECTED";
            LoginMessageDescription = "";
            network.Disconnect(muteNotification: false);
            OnDisconnected.Raise();
        });
        network.OnDisconnected.Listen(_ => OnDisconnected.Raise());
        network.OnClientConnectionLost.Listen(OnClientConnectionLost.Raise);
    }

    public override bool IsMobilePlatform => layout == ScreenLayout.Phone;

    public override void ShowScene(Scene scene, bool runAsync = true)
    {
        if (!Exists(scene))
        {
            // The scene is announced all the same, or whoever waits for it would wait for ever.
            Announce(scene, $"{scene} is not defined in sceneList_. Cannot show scene.");
            return;
        }
        if (scene == requested) return;
        requested = scene;
        logger.Log($"Switching to {scene} Scene");
        // Counted before Arrival captures the number, or this switch would cancel its own arrival.
        if (!runAsync) switchesAtOnce++;
        var arrive = Arrival(scene, $"Switched to {scene} Scene");
        // A switch at once gives the loader an empty callback, because arrive runs just below;
        // passing it here too would announce the scene twice.
        scenes.Load(scene, runAsync ? arrive : () => { });
        if (!runAsync) arrive();
    }

    /// <summary>
    /// A scene that is requested but still loading matches no branch: its pending arrival will
    /// announce it.
    /// </summary>
    public override void ShowSceneAdditive(Scene scene)
    {
        if (Exists(scene) && scene != requested)
        {
            requested = scene;
            logger.Log($"Additive {scene} Scene");
            scenes.LoadAdditive(scene, Arrival(scene, $"Switched additively to scene {scene} Scene"));
        }
        else if (scene == CurrentScene) Announce(scene, $"{scene} is already loaded.");
        else if (!Exists(scene)) Announce(scene, $"{scene} is not defined in sceneList_. Cannot show scene additively.");
    }

    public override void UnloadScene(Scene scene)
    {
        var canUnload = Exists(scene) && scene != CurrentScene;
        logger.Log(canUnload ? $"Unloading {scene} Scene" : $"{scene} is not defined in sceneList_. Cannot unload scene.");
        if (canUnload) scenes.Unload(scene);
    }

    static bool Exists(Scene scene) => scene != Scene.None && Enum.IsDefined(scene);

    /// <summary>Announces the scene when it has loaded, unless a switch that takes effect at once has come in between.</summary>
    Action Arrival(Scene scene, string logLine)
    {
        // Example: Lobby starts loading at count 0, then Login is shown at once and makes it 1.
        // When Lobby has loaded, 1 differs from 0, and CurrentScene stays Login.
        var switchesSoFar = switchesAtOnce;
        return () =>
        {
            if (switchesAtOnce != switchesSoFar) return;
            CurrentScene = scene;
            Announce(scene, logLine);
        };
    }

    void Announce(Scene scene, string logLine)
    {
        logger.Log(logLine);
        OnSceneLoaded.Raise(scene);
    }
}
