/*
 * Carries one run of the program from its first scene to its end. Initialize publishes the new
 * controller, shows the loading scene and lets the clock run InitializeServices, which waits for
 * the choice of server, builds the services and then waits for the preload. A failure on this way
 * shows a dialog whose button calls Reload. Reload disposes of the controller and calls Initialize
 * again with the same Machine and Theatre, so these two outlive a run while the services do not.
 * Lifetime is cancelled in Dispose and is handed to the listeners that should end with the run.
 */
using System.Globalization;

namespace Hollowmere.Game;

/// <summary>
/// The root of one run: it chooses the server, builds the services, starts the preload and then polls the network once a frame.
/// A reload throws it away and makes a new one.
/// </summary>
public sealed class ApplicationController : ISceneLoader, IDisposable
{
    const string StartFailureHelp = "<size=70%>Unable to load required assets. Possible steps to correct:\n"
        + "1) Check your internet connection and then click OK to try to connect again.\n2) Force close the application.\n"
        + "3) Clear disk space.\n4) Restart the application to check if working.\n5) If still not working, uninstall and reinstall.\n"
        + "6) If still not working, the server may be undergoing maintenance.</size>";

    /// <summary>
    /// Cancelled in Dispose and not renewed, since the next run has its own controller. Reload also
    /// reads it to learn whether this run is already over.
    /// </summary>
    readonly CancellationTokenSource life = new();
    readonly Theatre theatre;
    readonly ServiceLogger logger;

    ApplicationController(Machine machine, Theatre theatre)
    {
        (Machine, this.theatre, logger) = (machine, theatre, machine.Log.For("ApplicationController"));
        // The clip is looked up through the locator only when a sound is wanted, because the
        // services do not exist yet when the controller is built.
        AudioController = new(machine.Sound, machine.Clock, name => GlobalServiceLocator.Instance!.AssetService.GetAudioClip(name),
            machine.Log.For("Audio"));
    }

    /// <summary>
    /// Replaced at each reload, so a reference kept from before points to a run that has ended.
    /// </summary>
    public static ApplicationController ApplicationContext { get; private set; } = null!;

    public Machine Machine { get; }
    public PlatformConfig PlatformConfig => Machine.Config;
    public SharedInfoProfile Profile { get; private set; } = new();
    public AudioController AudioController { get; }

    /// <summary>There as soon as the services are.</summary>
    public UserReportingScript BugReports { get; private set; } = null!;

    /// <summary>There from the moment the services are.</summary>
    public Reachability Reachability { get; private set; } = null!;

    /// <summary>Lasts over all scenes, until a reload or the end of the program.</summary>
    public CancellationToken Lifetime => life.Token;

    /// <summary>The mode of the lobby that was entered last; -1 once its match has begun.</summary>
    public int CurrentLobbyGameModeId { get; set; } = -1;

    public DateTime LeftLobbyDateTime { get; set; }

    /// <summary>A local test logs in by itself, but only once.</summary>
    public int TestLoginCount { get; set; }

    public static void Initialize(Machine machine, Theatre theatre)
    {
        // Set for this thread and as the default for others, so that numbers and dates formatted
        // without a named culture look the same on each system.
        CultureInfo.CurrentCulture = CultureInfo.DefaultThreadCurrentCulture = CultureInfo.InvariantCulture;
        Frames.Clock = machine.Clock;
        // The lambdas below hold this local and not ApplicationContext, so they stay with their
        // own run after a reload has replaced the property.
        var root = ApplicationContext = new(machine, theatre);
        var loading = new LoadingSceneController();
        theatre.OnLightsUp.Listen(scene => root.logger.Log($"{scene.Tag ?? Scene.Loading} is on stage."), root.Lifetime);
        theatre.Scenes.Load(() => loading, () => machine.Clock.Run(root.InitializeServices(loading), root.Lifetime));
    }

    /// <summary>A line may have died while the window was minimised.</summary>
    public static void HandleResume()
    {
        // Does nothing while there are no services yet or no connection stands.
        if (GlobalServiceLocator.Instance?.NetworkService is { IsConnected: true } network) network.VerifySocketConnection();
    }

    /// <summary>
    /// Put off to the end of the frame, because the caller may itself be part of the scene or the
    /// services that Dispose takes down.
    /// </summary>
    public void Reload() => Machine.Clock.AtEndOfFrame(() =>
    {
        // Two calls in one frame queue two actions. The first cancels life, and this line stops
        // the second from starting another run beside the new one.
        if (life.IsCancellationRequested) return;
        logger.Log("Entered Reload Scene.");
        Dispose();
        Initialize(Machine, theatre);
    });

    /// <summary>
    /// The order matters. The scenes go while the services still stand, the music stops before the
    /// locator that supplies its clips is destroyed, and the settings are saved after that, so that
    /// whatever was stored up to then is written.
    /// </summary>
    public void Dispose()
    {
        theatre.Scenes.Children.Clear();
        life.Cancel();
        AudioController.StopMusic();
        GlobalServiceLocator.Destroy();
        Machine.Settings.Save();
        logger.Log("Application Controller is destroyed.");
    }

    /// <summary>
    /// Asking for the loading scene means a whole new run, just like Reload; the loaded callback is
    /// not called in that case.
    /// </summary>
    void ISceneLoader.Load(Scene scene, Action loaded)
    {
        if (scene is Scene.Reload or Scene.Loading) Reload();
        else theatre.Scenes.Load(() => Scenes.Create(scene), loaded, Lifetime);
    }

    void ISceneLoader.LoadAdditive(Scene scene, Action loaded) => theatre.Scenes.LoadAdditive(() => Scenes.Create(scene), loaded, Lifetime);

    /// <summary>
    /// A scene whose Tag is no Scene value never matches and stays.
    /// </summary>
    void ISceneLoader.Unload(Scene scene) => theatre.Scenes.Unload(shown => shown.Tag is Scene its && its == scene);

    /// <summary>
    /// The clock steps this routine, and each yield hands control back until the wait is over.
    /// </summary>
    IEnumerable<Wait> InitializeServices(LoadingSceneController loading)
    {
        var profile = ServerSelection.Choose(Machine, logger);
        yield return Wait.For(profile);
        // Declared outside because C# allows no yield return inside a try that has a catch; only
        // the building of the services is guarded here, and failures of the preload come through
        // OnFailed.
        Preload preload;
        try
        {
            // The task has been waited for above. GetResult hands over its value, or throws the
            // failure itself and not an AggregateException, so the dialog shows the real message.
            preload = BuildServices(profile.GetAwaiter().GetResult());
        }
        catch (Exception failure)
        {
            logger.LogException(failure);
            ShowStartFailure(loading, failure);
            yield break;
        }
        loading.Follow(preload);
        // Attached before the preload begins, so that an early failure is not missed.
        preload.OnFailed.Listen(failure => ShowStartFailure(loading, failure));
        yield return Wait.For(preload.InitializeServices());
    }

    /// <summary>
    /// The locator is filled before the objects that are built on the services, and the listeners
    /// are attached before the preload is returned, so they are in place when it raises its
    /// signals.
    /// </summary>
    Preload BuildServices(SharedInfoProfile profile)
    {
        // The network log level is set to 2 here, whatever the chosen profile says.
        Profile = profile with { NetworkLogLevel = 2 };
        var around = new Surroundings(Profile, Machine.Config, Machine.Clock, Machine.Log, Machine.Settings, Machine.Random, this);
        var services = Machine.ServiceLocator(around);
        GlobalServiceLocator.Init(services);
        BugReports = new(services, Machine, theatre);
        Reachability = new(Profile, services.AssetService, services.NetworkService, Machine.Clock, Machine.Log.For("Reachability"));
        services.ThemeService.OnTintsChanged.Listen(() => Palette.Tint(services.ThemeService));
        services.GameService.OnGamePhaseChanged.Listen(theatre.Tooltip.Hide, Lifetime);
        MarkupWords.Offer(services.LocalizationService, Lifetime);
        AudioController.InitializeListeners(services.UserService, Lifetime);
        // Polling, the reachability check and navigation wait for this signal, so none of them
        // meets services that are only half initialised.
        services.ApplicationService.OnServicesInitialized.Listen(() =>
        {
            Machine.Clock.OnPoll.Listen(services.NetworkService.Poll, Lifetime);
            Reachability.Start(hasJustAnswered: !PlatformConfig.LocalAssetsOnly, Lifetime);
            new NavigationController(services, this).Initialize();
        });
        return new Preload(services, around, Lifetime);
    }

    /// <summary>
    /// Serves both a failure to build the services and a failed preload. The only button reloads,
    /// which starts again from the choice of server.
    /// </summary>
    void ShowStartFailure(LoadingSceneController loading, Exception failure)
    {
        var details = new DialogDetails
        {
            title = "Error",
            message = $"{failure.Message}\n\n{StartFailureHelp}",
            iconType = DialogDetails.IconType.ERROR,
            button1Details = new(DialogDetails.Button.OK, label: "OK"),
        };
        loading.ShowDialog(details).AutoClose().OnButtonActivated.Listen(_ =>
        {
            logger.LogWarning("Reloading application due to a problem initializing services.");
            Reload();
        });
    }
}
