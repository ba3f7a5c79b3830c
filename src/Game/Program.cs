/*
 * Starts the game, and ends it with exit code 1 and a line of advice if the data folder cannot be
 * written or no display is found. Main opens the log before anything else that may need it; Play
 * then builds the settings, sound, practice town and root controller and runs the desktop
 * lifetime. OpenWindow joins the root to a window once the toolkit has started. Closing the window
 * or a signal ends the lifetime, and Play's using declarations then clean up in reverse order.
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

    public static AppBuilder BuildAvaloniaApp() => OnThisMachine(AppBuilder.Configure<App>());

    /// <summary>
    /// The X11 modes are tried in order, so software drawing is the fallback where Glx fails.
    /// OverlayPopups draws popups inside the game's window instead of in windows of their own.
    /// </summary>
    public static AppBuilder OnThisMachine(AppBuilder toolkit) => toolkit.UsePlatformDetect()
        .With(new X11PlatformOptions
        {
            RenderingMode = [X11RenderingMode.Glx, X11RenderingMode.Software],
            UseRetainedFramebuffer = true,
            OverlayPopups = true,
            UseDBusMenu = false,
            UseDBusFilePicker = false,
        })
        .With(new Win32PlatformOptions { OverlayPopups = true })
        .With(new AvaloniaNativePlatformOptions { OverlayPopups = true })
        .With(new SkiaOptions { MaxGpuResourceSizeBytes = 512_000_000 });

    [STAThread]
    static int Main(string[] args)
    {
        // DoNotVerify yields the path even if the folder does not exist yet; without it the result
        // would be an empty string.
        var folder = Environment.GetEnvironmentVariable(FolderVariable) ?? Path.Combine(
            Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify),
            "Hollowmere");
        var clock = new Clock();
        HeadStart.CompileAhead(folder, clock);
        var log = new Log(clock);
        try
        {
            // The first write to the folder, as far as Main is concerned, so a folder that refuses
            // it is reported here in plain words. Other exceptions pass through.
            PlayerLog.Open(log, folder, clock);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            return GiveUp($"Hollowmere cannot write to {folder}: make that folder writable, or name another in {FolderVariable}.");
        }

        try
        {
            return Play(args, folder, clock, log);
        }
        catch (Exception failure) when (failure.Message.Contains("XOpenDisplay"))
        {
            // Recognised by the text of the exception, which names the X11 call that failed. Any
            // other failure leaves Main unhandled.
            return GiveUp("Hollowmere found no display: start it from a desktop session, or set DISPLAY.");
        }
    }

    static int Play(string[] args, string folder, Clock clock, Log log)
    {
        var settings = new StoredSettings(Path.Combine(folder, "settings.json"), log.For("Settings"));
        using var sound = new Loudspeaker(clock, log.For("Sound"));
        // Any layout other than "desktop" means Phone. Local testing depends on whether the key is
        // there, not on its value.
        var config = new PlatformConfig
        {
            DataDirectory = folder,
            Layout = settings.GetString("layout") == "desktop" ? ScreenLayout.Desktop : ScreenLayout.Phone,
            IsLocalTesting = settings.HasKey(LoginSceneController.TestingUsernameKey),
        };
        // Declared after the sound and therefore disposed before it, when the lifetime has ended.
        using var town = new LocalTown(Path.Combine(folder, "town"), log);
        var machine = new Machine(clock, log, settings, config, sound, new Random()) { LocalProfile = town.Open };
        var logger = log.For("Window");
        // The registrations must live as long as the window does: disposing of one restores the
        // signal's usual effect.
        using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, EndInGoodOrder);
        using var terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, EndInGoodOrder);
        var root = new ApplicationController(machine);
        // The very first start has everything to fetch: it is shown from its first step on.
        var isFirstStart = !Directory.Exists(config.AssetCacheDirectory);
        // The condition holds from the outset on a first start, and otherwise once the start-up
        // has ended. OpenWindow disposes of this head start early and the using does so again, so
        // Dispose must bear a second call.
        using var headStart = HeadStart.StepBeside(clock, until: () => isFirstStart || root.StartUp.HasEnded);

        var app = BuildAvaloniaApp().LogToDelegate(line => LogToolkit(logger, line), LogEventLevel.Error);
        return app.StartWithClassicDesktopLifetime(args, desktop =>
        {
            // The window can be made only here, when the toolkit is running. EndInGoodOrder takes
            // a MainWindow that is set as the sign that an orderly end is possible.
            desktop.Startup += (_, _) => desktop.MainWindow = OpenWindow(root, headStart, logger);
            desktop.Exit += (_, _) => ApplicationController.ApplicationContext.Dispose();
        });
    }

    static GameWindow OpenWindow(ApplicationController root, HeadStart headStart, ServiceLogger logger)
    {
        // A fault in one button's handler should not cost the player the match.
        Dispatcher.UIThread.UnhandledException += (_, fault) =>
        {
            logger.LogException(fault.Exception);
            fault.Handled = true;
        };
        var window = new GameWindow();
        // The head start has to end before the root is presented and the clock is stepped from
        // here, or two callers could step the same clock.
        headStart.Dispose();
        window.RememberFullScreen(root.Machine.Settings);
        root.Present(window.Theatre);
        HeadStart.SweepUpAtTheGate(window.Theatre, root.Machine.Clock);
        // The first scene is there before the window opens, so that its pictures are decoded meanwhile.
        root.Machine.Clock.Step(0);
        // Comes last, after the root is in place and the clock has made its first step.
        Frames.Drive(window);
        return window;
    }

    /// <summary>
    /// An exception in drawing code shows nowhere else. A machine without a graphics card or a session bus is no error of ours.
    /// </summary>
    static void LogToolkit(ServiceLogger logger, string line)
    {
        // These two areas are logged as ordinary lines, cut to their first line to leave out any
        // stack trace. The rest is logged whole, as errors.
        if (line.StartsWith("[OpenGL]", StringComparison.Ordinal) || line.StartsWith("[DBUS]", StringComparison.Ordinal))
            logger.Log(line.Split('\n')[0]);
        else logger.LogError(line);
    }

    /// <summary>So that settings and accounts are saved.</summary>
    static void EndInGoodOrder(PosixSignalContext signal)
    {
        // Without a main window there is nothing to shut down, so the signal keeps its usual
        // effect and ends the process.
        if (Application.Current?.ApplicationLifetime is not IClassicDesktopStyleApplicationLifetime { MainWindow: not null } desktop)
            return;
        // Holds off the immediate end, which would skip the clean-up in Play.
        signal.Cancel = true;
        // Signal handlers run on another thread, and the lifetime may be shut down only from the
        // UI thread.
        Dispatcher.UIThread.Post(() => desktop.Shutdown());
    }

    static int GiveUp(string advice)
    {
        Console.Error.WriteLine(advice);
        return 1;
    }
}
