using System.Runtime.CompilerServices;
using System.Security.Cryptography;
using Avalonia.Threading;

namespace Hollowmere.Gallery;

/// <summary>
/// The whole program and a practice town in one process, on one clock that is stepped by hand.
/// The gallery's states, the tests and the benchmarks are all written against it.
/// </summary>
public sealed partial class Rehearsal : IDisposable
{
    public const string Password = "Lamplight-15";

    public static readonly DateTime OpeningNight = new(2026, 3, 14, 19, 0, 0, DateTimeKind.Utc);

    // Making a key takes longer than most rehearsals.
    static readonly RSA TownKey = RSA.Create(2048);

    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("hollowmere-");
    bool showsSoftKeyboard;

    public Rehearsal(int seed = 1, int languageId = 1, ScreenLayout layout = ScreenLayout.Desktop)
    {
        var log = new Log(Clock);
        log.OnLine.Listen(Lines.Add);
        Settings.SetInt("UserSetting.UILanguage", languageId);
        // At a first start the news would lie over the gate.
        Settings.SetString(LoginSceneController.LAST_PATCH_VERSION_SEEN_SETTING, "1.0");
        Town = new(Clock, log, new() { Seed = seed, PrivateKey = TownKey, HashRounds = 1, HasRegulars = false });
        Machine = new(Clock, log, Settings, new() { DataDirectory = folder.FullName, Layout = layout }, Sound, new Random(seed))
        {
            LocalProfile = () => Task.FromResult(Town.Profile with { AssetCacheEnabled = false }),
            ShowsSoftKeyboard = _ => showsSoftKeyboard,
        };
        // Tasks go on through the toolkit's queue, which also does the layout.
        Clock.OnLayout.Listen(RunJobs);
        Frames.Clock = Clock;
        Window.Show();
        if (Headless.IsOn) Canvas = new(Window);
    }

    public Clock Clock { get; } = new(OpeningNight);
    public GameWindow Window { get; } = new();

    /// <summary>The game window's pixels, if it is headless.</summary>
    public KeptFramebuffer? Canvas { get; }

    /// <summary>The tools beside the game, once they are opened.</summary>
    public WorkshopWindow? Workshop { get; set; }

    /// <summary>The window that hands and eyes are at: the game's, unless they have turned to another.</summary>
    public Window Attended { get => field ?? Window; set; }

    public PracticeTown Town { get; }
    public StoredSettings Settings { get; } = new();
    public SilentSoundDevice Sound { get; } = new();

    /// <summary>Change it before <see cref="Start"/> to run on another machine.</summary>
    public Machine Machine { get; set; }

    public List<LogLine> Lines { get; } = [];

    public IEnumerable<LogLine> Errors => Lines.Where(line => line.Level >= LogLevel.Error);

    public IServiceLocator Services => GlobalServiceLocator.Instance!;

    public bool IsPhone => Machine.Config.Layout == ScreenLayout.Phone;

    /// <summary>Chooses the platform. Call it before the start.</summary>
    public Rehearsal OnPlatform(Client.Platform platform)
    {
        Machine = Machine with { Config = Machine.Config with { Platform = platform } };
        return this;
    }

    /// <summary>Chooses settings, named as in <see cref="Preferences"/>: "BigChatEnabled=true". Call it before the start.</summary>
    public Rehearsal With(params IEnumerable<string> choices)
    {
        var ledger = new SettingsLedger(Settings, new());
        var preferences = new Preferences(ledger);
        foreach (var choice in choices.Select(choice => choice.Split('=')))
        {
            switch (typeof(Preferences).GetProperty(choice[0])?.GetValue(preferences))
            {
                case Setting<bool> setting: setting.Set(bool.Parse(choice[1])); break;
                case Setting<int> setting: setting.Set(int.Parse(choice[1])); break;
                case Setting<float> setting: setting.Set(float.Parse(choice[1])); break;
                default: throw new ArgumentException($"Preferences has no setting {choice[0]}.");
            }
        }
        ledger.StoreChanges();
        return this;
    }

    /// <summary>The system's on-screen keyboard comes or goes.</summary>
    public Rehearsal SoftKeyboard(bool isShown)
    {
        showsSoftKeyboard = isShown;
        return Settle();
    }

    /// <summary>Starts the program, and no more: the loading scene comes with the next frame.</summary>
    public Rehearsal Start()
    {
        new ApplicationController(Machine).Present(Window.Theatre);
        return this;
    }

    /// <summary>Starts the program, unless it runs already, and waits for the login scene.</summary>
    public Rehearsal Open() => GlobalServiceLocator.IsReady ? this : Start().UntilScene(Scene.Login);

    /// <summary>Starts the program and logs in, without typing, up to the home scene.</summary>
    public Rehearsal LogIn(string name = "Maren")
    {
        Open().Services.UserService.LogInAsTester(name, Password);
        return UntilScene(Scene.Home);
    }

    /// <summary>Puts a widget on the stage by itself, on the theatre's dark ground.</summary>
    public T Show<T>(T widget) where T : Control
    {
        Open().Window.Theatre.Scenes.Load(() => widget, () => { });
        Settle();
        return widget;
    }

    /// <summary>Hands the client a message as if the server had sent it, and lets a frame pass.</summary>
    public Rehearsal Hear(params Server.BaseMessage[] messages)
    {
        foreach (var message in messages) Services.NetworkService.Hear(message);
        return Pass(HandCrank.FrameSeconds);
    }

    public Rehearsal Pass(double seconds, double frameSeconds = HandCrank.FrameSeconds)
    {
        Clock.Pass(seconds, frameSeconds);
        return this;
    }

    /// <summary>Waits until a scene has lit up, or a popup has come in.</summary>
    public Rehearsal Settle() => Pass(0.8, frameSeconds: 0.05);

    /// <summary>
    /// Waits until nothing keeps these in memory: a frame must be drawn without them, and the toolkit's own timers run out.
    /// </summary>
    public Rehearsal UntilForgotten(params IEnumerable<WeakReference> gone) => Until(() =>
    {
        Look().Dispose();
        GC.Collect();
        return !gone.Any(each => each.IsAlive);
    });

    /// <param name="within">Seconds of game time. Long waits pass sooner with longer frames.</param>
    public Rehearsal Until(Func<bool> condition, double within = 30, double frameSeconds = 0.05,
        [CallerArgumentExpression(nameof(condition))] string what = "")
    {
        try { Clock.PassUntil(condition, within, frameSeconds, what); }
        catch (TimeoutException late)
        {
            throw new TimeoutException($"{late.Message}\nThe log ends:\n{string.Join('\n', Errors.Take(3).Concat(Lines.TakeLast(12)))}");
        }
        return this;
    }

    public bool IsShowing(Scene scene) =>
        Window.Theatre.Scenes is { IsVisible: true } stage
        && stage.Scenes.Any(shown => shown.Tag is Scene its && its == scene);

    public Rehearsal UntilScene(Scene scene, double within = 30) =>
        Until(() => IsShowing(scene), within, what: $"{scene} is shown").Settle();

    public void Dispose()
    {
        if (Window.Theatre.Scenes.Children.Count > 0 || GlobalServiceLocator.IsReady) ApplicationController.ApplicationContext?.Dispose();
        Window.Close();
        SpinWait.SpinUntil(() => !Clock.IsWorkingInBackground, TimeSpan.FromSeconds(10));
        Town.Dispose();
        folder.Delete(recursive: true);
    }

    /// <summary>Hands the clock to the window, so that one can play on from here.</summary>
    public void PlayOn()
    {
        Clock.OnLayout.Forget(RunJobs);
        Frames.Drive(Window);
    }

    static void RunJobs() => Dispatcher.UIThread.RunJobs();
}
