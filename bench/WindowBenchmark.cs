/*
 * Starts the published game on a virtual screen and judges its folder's size, its start, its
 * longest frame at login and its idle load. Run makes one visit on a fresh data folder, then
 * alternates visits with starts of an empty window and compares the medians. All visits share that
 * folder, so the later ones find what the first has saved.
 */
using System.Diagnostics;

namespace Hollowmere.Bench;

/// <summary>The real program in a real window, against an empty window with the same toolkit, which is not native code.</summary>
sealed class WindowBenchmark : Benchmark
{
    const int Starts = 11;

    public override IEnumerable<Figure> Run()
    {
        using var screen = new VirtualScreen();
        var folder = Directory.CreateTempSubdirectory("hollowmere-").FullName;
        Console.WriteLine($"       The window's figures are those of the program {Published.Game}, as players get it.");
        // Reading the property publishes the program now. Otherwise the first timed start of the
        // empty window would include its build.
        _ = Published.EmptyWindow;
        yield return new("megabytes of the folder that players get", Megabytes(Path.GetDirectoryName(Published.Game)!), AtMost: 75);
        // Kept out of the figures below, since it finds an empty folder; it is merely printed.
        var first = Visit(folder, screen);
        // Taking turns lets a slow spell of the machine weigh on both programs alike.
        var visits = Enumerable.Range(0, Starts).Select(_ => (Game: Visit(folder, screen), Empty: TimeEmptyWindow(screen))).ToList();
        var emptyWindow = Median(visits.Select(visit => visit.Empty));
        // With an empty window at 400 ms, the game may take up to 260 ms.
        yield return Ratio("start to the login scene, against an empty window",
            Median(visits.Select(visit => visit.Game.Start)), emptyWindow, 0.65);
        yield return new("milliseconds of the longest frame from the login click to the home scene",
            visits.Max(visit => visit.Game.LongestFrame), AtMost: 50, $"[in {Starts} logins]");
        Console.WriteLine("       The very first start also makes the town's key and fills the cache: "
            + $"{first.Start / emptyWindow:0.00} times an empty window, longest frame {first.LongestFrame} ms.");
        yield return new("per cent of one core that the idle login scene takes", IdleShare(folder, screen), AtMost: 2);
        Directory.Delete(folder, recursive: true);
    }

    static double Megabytes(string folder) =>
        new DirectoryInfo(folder).EnumerateFiles("*", SearchOption.AllDirectories).Sum(file => file.Length) / 1e6;

    static double TimeEmptyWindow(VirtualScreen screen)
    {
        var watch = Stopwatch.StartNew();
        using var window = Process.Start(new ProcessStartInfo(Published.EmptyWindow)
        {
            RedirectStandardOutput = true, Environment = { ["DISPLAY"] = screen.Display },
        })!;
        // Blocks until the empty window's first line of output, which ends the timing.
        window.StandardOutput.ReadLine();
        var time = watch.Elapsed.TotalMilliseconds;
        window.Kill();
        window.WaitForExit();
        return time;
    }

    static (double Start, double LongestFrame) Visit(string folder, VirtualScreen screen)
    {
        var watch = Stopwatch.StartNew();
        using var game = new RunningGame(Published.Game, folder, screen);
        game.Await("Login is on stage.");
        // A tuple's elements are evaluated from left to right, so the start time is read before
        // the login begins.
        var figures = (watch.Elapsed.TotalMilliseconds, game.LogIn());
        // Quitting saves the settings and accounts for the next visit; Dispose alone would kill
        // the game without that.
        game.Quit();
        return figures;
    }

    static double IdleShare(string folder, VirtualScreen screen)
    {
        using var game = new RunningGame(Published.Game, folder, screen);
        // By then, the start's last errands are done and its memory is swept.
        Thread.Sleep(TimeSpan.FromSeconds(10));
        var before = game.Process.TotalProcessorTime;
        Thread.Sleep(TimeSpan.FromSeconds(10));
        // Process keeps what it has read, so it must be refreshed before the second reading. A
        // gain of 0.15 s in ten seconds gives 1.5 per cent.
        game.Process.Refresh();
        return 100 * ((game.Process.TotalProcessorTime - before) / TimeSpan.FromSeconds(10));
    }
}
