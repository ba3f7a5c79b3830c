namespace Hollowmere.Game;

/// <summary>
/// The root of one run: it starts the services, joins them to the stage, and then polls the network once a frame.
/// A reload throws it away and makes a new one.
/// </summary>
public sealed class ApplicationController : ApplicationRoot, ISceneLoader, IDisposable
{
    readonly CancellationTokenSource life = new();
    readonly ServiceLogger logger;
    Theatre? theatre;

    /// <summary>Begins to start, which touches nothing of the toolkit. <see cref="Present"/> does the rest.</summary>
    public ApplicationController(Machine machine) : base(machine)
    {
        logger = machine.Log.For("ApplicationController");
        logger.Log("Initializing ApplicationController. IsReinitialize: False");
        StartUp = new(machine, this, logger, Lifetime);
        BugReports = new(machine, () => Stage);
    }

    public StartUp StartUp { get; }

    public override UserReportingScript BugReports { get; }

    public override CancellationToken Lifetime => life.Token;

    Theatre Stage => theatre ?? throw new InvalidOperationException("The application has no stage before Present.");

    /// <summary>Takes the stage: with the loading scene for as long as the start still lasts, then with the login scene.</summary>
    public void Present(Theatre stage)
    {
        theatre = stage;
        Frames.Clock = Machine.Clock;
        var isPhone = PlatformConfig.Layout == ScreenLayout.Phone;
        (stage.Resources["IsPhoneLayout"], stage.Resources["IsLargeLayout"]) = (isPhone, !isPhone);
        stage.Classes.Set("phone", isPhone);
        stage.OnLightsUp.Listen(HandleLightsUp, Lifetime);
        stage.Scenes.OnPopupShown.Listen(popup => logger.Log($"{popup.GetType().Name} is open."), Lifetime);
        if (StartUp is { HasEnded: true, Failure: null })
        {
            Enter(GlobalServiceLocator.Instance!);
            return;
        }
        var loading = new LoadingSceneController(StartUp);
        stage.Scenes.Load(() => loading, () => Machine.Clock.After(Wait.Until(() => StartUp.HasEnded), () =>
        {
            if (StartUp.Failure is { } failure) ShowStartFailure(loading, failure);
            else Enter(GlobalServiceLocator.Instance!);
        }, Lifetime));
    }

    /// <summary>A line may have died while the window was minimised.</summary>
    public static void HandleResume()
    {
        if (GlobalServiceLocator.Instance?.NetworkService is { IsConnected: true } network) network.VerifySocketConnection();
    }

    public override void Reload() => Machine.Clock.AtEndOfFrame(() =>
    {
        if (life.IsCancellationRequested) return;
        logger.Log("Entered Reload Scene.");
        Dispose();
        new ApplicationController(Machine).Present(Stage);
    });

    public override void Dispose()
    {
        theatre?.Scenes.Children.Clear();
        life.Cancel();
        AudioController.StopMusic();
        GlobalServiceLocator.Instance?.SteamService.Destroy();
        GlobalServiceLocator.Destroy();
        Machine.Settings.Save();
        logger.Log("Application Controller is destroyed.");
    }

    void ISceneLoader.Load(Scene scene, Action loaded)
    {
        if (scene is Scene.Reload or Scene.Loading) Reload();
        else Stage.Scenes.Load(() => Create(scene), loaded, Lifetime);
    }

    void ISceneLoader.LoadAdditive(Scene scene, Action loaded) => Stage.Scenes.LoadAdditive(() => Create(scene), loaded, Lifetime);

    void ISceneLoader.Unload(Scene scene) => Stage.Scenes.Unload(shown => shown.Tag is Scene its && its == scene);

    /// <summary>A screen that cannot be made leaves nobody in the dark: like a line that breaks, it ends at the gate, with a reason.</summary>
    Control Create(Scene scene)
    {
        try { return Scenes.Create(scene, PlatformConfig.Layout); }
        catch (Exception failure) when (scene != Scene.Login)
        {
            logger.LogException(failure);
            var network = GlobalServiceLocator.Instance!.NetworkService;
            network.Disconnect();
            network.OnDisconnected.Raise(new(DisconnectReason.UnexpectedError, failure.Message, $"{failure}"));
            return new Panel();
        }
    }

    /// <summary>CI and the benchmarks read these two lines.</summary>
    void HandleLightsUp(Control scene)
    {
        logger.Log($"{scene.Tag ?? Scene.Loading} is on stage.");
        Machine.Clock.After(0.5, () => logger.Log(
            $"The longest frame up to {scene.Tag ?? Scene.Loading} took {Frames.LongestSinceLastPress.TotalMilliseconds:0} ms."), Lifetime);
    }

    void Enter(IServiceLocator services)
    {
        var network = services.NetworkService;
        services.Reachability.Start(hasJustAnswered: !PlatformConfig.LocalAssetsOnly, Lifetime);
        Palette.Tint(services.ThemeService);
        Action<Action> guard = Machine.Clock.Guard;
        services.ThemeService.OnTintsChanged.Listen(() => Palette.Tint(services.ThemeService), Lifetime, guard);
        services.GameService.OnGamePhaseChanged.Listen(Stage.Tooltip.Hide, Lifetime, guard);
        services.UserService.OnRenamed.Listen((oldName, newName) =>
            RememberedCredentials.Rename(Machine.Settings, Machine.Log.For("Login"), oldName, newName), Lifetime, guard);
        MarkupWords.Offer(services.LocalizationService, Lifetime);
        services.LocalizationService.OnUILanguageChangeFailed.Listen(ShowLanguageFailure, Lifetime, guard);
        AudioController.InitializeListeners(services.UserService, Lifetime);
        new DisplaySettings(Stage).Start(Lifetime);
        new SoftKeyboardRule(Stage).Start(Lifetime);
        Machine.Clock.OnPoll.Listen(network.Poll, Lifetime);
        new NavigationController(services, this).Start(Lifetime);
        if (Machine.OpeningScene is { } opening) Stage.Scenes.Load(opening, () => { }, Lifetime);
        else services.ApplicationService.ShowScene(Scene.Login);
    }

    void ShowLanguageFailure() => Stage.Scenes.Scenes.OfType<UIController>().LastOrDefault(scene => scene.IsEffectivelyVisible)
        ?.Tell("", l10n("GUI_LANGUAGE_NOT_FETCHED"), DialogDetails.IconType.ERROR);

    void ShowStartFailure(LoadingSceneController loading, Exception failure)
    {
        var details = new DialogDetails
        {
            title = l10n("GUI_START_FAILED"),
            message = $"{Words.Explain(failure)}\n\n{l10n("GUI_START_HELP")}",
            iconType = DialogDetails.IconType.ERROR,
            button1Details = new(DialogDetails.Button.OK, label: l10n("GUI_START_OK")),
            // The practice town is offered here, because there is no menu yet in which the player could choose another server.
            button2Details = ServerSelection.IsLocal(Machine.Settings)
                ? null
                : new(DialogDetails.Button.ACCEPT, label: l10n("GUI_START_IN_PRACTICE_TOWN")),
        };
        loading.ShowDialog(details).AutoClose().OnButtonActivated.Listen(button =>
        {
            if (button == DialogDetails.Button.ACCEPT) Machine.Settings.SetInt(ServerSelection.Key, ServerSelection.Local);
            logger.LogWarning("Reloading application due to a problem initializing services.");
            Reload();
        });
    }
}
