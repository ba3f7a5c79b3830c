using System.Diagnostics;

namespace Hollowmere.Bench;

/// <summary>The real program in a real window. Needs a display: xvfb-run will do.</summary>
sealed class WindowBenchmark : Benchmark
{
    public const string EmptyWindow = "--empty-window";

    const int Starts = 7;

    public override IEnumerable<Figure> Run()
    {
        if (OperatingSystem.IsLinux() && string.IsNullOrEmpty(Environment.GetEnvironmentVariable("DISPLAY")))
        {
            Console.WriteLine("The window's benchmarks need a display: put xvfb-run before the command.");
            yield break;
        }
        var folder = Directory.CreateTempSubdirectory("hollowmere-");
        // The news open once, and would stand over the idle scene if this start were cut short of them.
        var firstStart = Milliseconds(() => Stop(StartGame(folder.FullName, until: "assets (0 Failed)")));
        var times = Enumerable.Range(0, Starts).Select(_ => (Game: TimeGame(folder.FullName), Empty: TimeEmptyWindow())).ToList();
        yield return Ratio("start to the login scene, against an empty window", Median(times.Select(time => time.Game)),
            Median(times.Select(time => time.Empty)), atMost: 1.5);
        Console.WriteLine($"       The very first start, which also makes the town's key and fills the cache, took {firstStart:0} ms.");
        yield return new("per cent of one core that the idle login scene takes", IdleShare(folder.FullName), AtMost: 2);
        folder.Delete(recursive: true);
    }

    public static int ShowEmptyWindow() => Game.Program.OnThisMachine(AppBuilder.Configure<Application>()).StartWithClassicDesktopLifetime([],
        desktop => desktop.Startup += (_, _) => desktop.MainWindow = Announcing(new Window { Width = 1280, Height = 720 }));

    static Window Announcing(Window window)
    {
        window.Opened += (_, _) => window.RequestAnimationFrame(_ => window.RequestAnimationFrame(_ => Console.WriteLine("drawn")));
        return window;
    }

    static double TimeEmptyWindow()
    {
        var watch = Stopwatch.StartNew();
        var window = Process.Start(new ProcessStartInfo(Environment.ProcessPath!, EmptyWindow) { RedirectStandardOutput = true })!;
        window.StandardOutput.ReadLine();
        var time = watch.Elapsed.TotalMilliseconds;
        Stop(window);
        return time;
    }

    static double TimeGame(string folder)
    {
        Process game = null!;
        var time = Milliseconds(() => game = StartGame(folder));
        Stop(game);
        return time;
    }

    static double IdleShare(string folder)
    {
        var game = StartGame(folder);
        // The runtime goes on compiling for a while.
        Thread.Sleep(TimeSpan.FromSeconds(20));
        var before = game.TotalProcessorTime;
        Thread.Sleep(TimeSpan.FromSeconds(10));
        game.Refresh();
        var share = (game.TotalProcessorTime - before) / TimeSpan.FromSeconds(10);
        Stop(game);
        return 100 * share;
    }

    /// <summary>Returns when the login scene can be seen.</summary>
    static Process StartGame(string folder, string until = "Login is on stage.")
    {
        var log = Path.Combine(folder, "Player.log");
        File.Delete(log);
        var program = Path.Combine(AppContext.BaseDirectory, "Hollowmere.Game" + (OperatingSystem.IsWindows() ? ".exe" : ""));
        var game = Process.Start(new ProcessStartInfo(program) { Environment = { ["HOLLOWMERE_DATA"] = folder } })!;
        for (var waited = Stopwatch.StartNew(); !File.Exists(log) || !ReadShared(log).Contains(until); Thread.Sleep(5))
        {
            if (!game.HasExited && waited.Elapsed.TotalSeconds < 60) continue;
            Stop(game);
            throw new TimeoutException($"The login scene did not come; see {log}.");
        }
        return game;
    }

    static string ReadShared(string path)
    {
        using var reader = new StreamReader(new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite));
        return reader.ReadToEnd();
    }

    static void Stop(Process process)
    {
        process.Kill();
        process.WaitForExit();
        process.Dispose();
    }
}
