/*
 * Starts and ends the game's process. Main makes the clock, the log and its file, then calls Play,
 * which owns the sound, the practice town and the head start, and runs the desktop loop until it
 * shuts down. The toolkit's startup event builds the window, which takes the controller over from
 * the head start. At the end the exit event comes first, then Play's own objects are disposed, and
 * the log file last.
 */
using System.Runtime.InteropServices;
using Avalonia.Controls.ApplicationLifetimes;
using Avalonia.Logging;
using Avalonia.Threading;

namespace Hollowmere.Game;

public static class Program
{
    /// <summary>Names another folder for settings, log, cache and the practice town's accounts.</summary>
    const string FolderVariable = "HOLLOWMERE_DATA";

    public static AppBuilder BuildAvaloniaApp() => AppBuilder.Configure<App>().OnThisMachine();

    [STAThread]
    static int Main(string[] args)
    {
        // DoNotVerify gives the path even if the folder does not exist yet. Without it the answer
        // would be empty, and the data would land in a Hollowmere folder under the working
        // directory.
        var folder = Environment.GetEnvironmentVariable(FolderVariable) ?? Path.Combine(
            Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify),
            "Hollowmere");
        var clock = new Clock();
        MemorySweeper.LimitFreedMemory();
        var log = new Log(clock);
        using var logFile = PlayerLog.Open(log, folder);
        try
        {
            return Play(args, folder, clock, log);
        }
        catch (Exception failure) when (failure.Message.Contains("XOpenDisplay"))
        {
            return GiveUp(l10n("GUI_START_NO_DISPLAY"));
        }
    }

    static int Play(string[] args, string folder, Clock clock, Log log)
    {
        using var sound = new Loudspeaker(clock, log.For("Sound"));
        using var town = new LocalTown(Path.Combine(folder, "town"), log);
        // Disposal runs in reverse order: the head start goes first, then the town and the sound
        // that its controller was given.
        using var headStart = new HeadStart(() => new ApplicationController(Assemble(folder, clock, log, sound, town)));
        var logger = log.For("Window");
        // Set before the toolkit starts, so that errors during its start reach the log too.
        Logger.Sink = new ToolkitLog(logger);
        return BuildAvaloniaApp().StartWithClassicDesktopLifetime(args, desktop =>
        {
            desktop.Startup += (_, _) => desktop.MainWindow = OpenWindow(headStart, logger);
            desktop.Exit += (_, _) => ApplicationController.ApplicationContext.Dispose();
            EndInGoodOrderOnSignals(desktop);
        });
    }

    static Machine Assemble(string folder, Clock clock, Log log, Loudspeaker sound, LocalTown town)
    {
        PlayerLog.WriteHeading(log, clock);
        var settings = new StoredSettings(Path.Combine(folder, "settings.json"), log.For("Settings"));
        var config = new PlatformConfig
        {
            DataDirectory = folder,
            IsLocalTesting = settings.HasKey(LoginSceneController.TestingUsernameKey),
        }.As(settings, log.For("Settings"));
        // The town opens when LocalProfile is called, not here, and the pace is read from the
        // settings at that time.
        return new(clock, log, settings, config, sound, new Random()) { LocalProfile = () => town.Open(settings) };
    }

    static GameWindow OpenWindow(HeadStart headStart, ServiceLogger logger)
    {
        var window = new GameWindow();
        var root = headStart.TakeOver();
        // A fault in one button's handler should not cost the player the match.
        Dispatcher.UIThread.UnhandledException += (_, fault) =>
        {
            root.Machine.Clock.OnFailure.Raise(fault.Exception);
            fault.Handled = true;
        };
        window.RememberFullScreen(root.Machine.Settings);
        root.Present(window.Theatre);
        WakefulScreen.Keep(logger, root.Machine.Clock);
        root.Machine.Clock.Run(MemorySweeper.SweepWhenStill(root.Machine.Clock, logger));
        // The first scene is there before the window opens, so that its pictures are decoded meanwhile.
        root.Machine.Clock.Step(0);
        Frames.HasGraphicsCard = Toolkit.HasGraphicsCard;
        Frames.Drive(window);
        return window;
    }

    /// <summary>
    /// Ends the program in good order when it is told to stop, or its terminal is closed, so that settings and accounts are saved.
    /// </summary>
    static void EndInGoodOrderOnSignals(IClassicDesktopStyleApplicationLifetime desktop)
    {
        PosixSignal[] signals = [PosixSignal.SIGINT, PosixSignal.SIGTERM, PosixSignal.SIGHUP];
        // The exit handler also keeps the registrations reachable, since a collected one would
        // stop listening.
        var listeners = Array.ConvertAll(signals, signal => PosixSignalRegistration.Create(signal, End));
        desktop.Exit += (_, _) => Array.ForEach(listeners, listener => listener.Dispose());

        void End(PosixSignalContext signal)
        {
            // Cancelling holds back the system's own ending of the process, and the shutdown is
            // posted because signals arrive on another thread. Without a main window Cancel stays
            // false, and the process ends at once.
            signal.Cancel = desktop.MainWindow is not null;
            if (signal.Cancel) Dispatcher.UIThread.Post(() => desktop.Shutdown());
        }
    }

    static int GiveUp(string advice)
    {
        Console.Error.WriteLine(advice);
        return 1;
    }
}
