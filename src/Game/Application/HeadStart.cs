using System.Diagnostics;
using System.Runtime;

namespace Hollowmere.Game;

/// <summary>Makes the way to the gate short: the other cores work while the toolkit is still making its window.</summary>
sealed class HeadStart : IDisposable
{
    const double NotedSeconds = 120;

    static readonly TimeSpan Grace = TimeSpan.FromMilliseconds(150);

    readonly Thread stepping;
    volatile bool isWanted = true;

    HeadStart(Clock clock, Func<bool> until) => stepping = new(() =>
    {
        for (var watch = Stopwatch.StartNew(); isWanted && !until(); Thread.Sleep(1)) clock.Step(watch.Elapsed.TotalSeconds - clock.Time);
    });

    /// <summary>Most of a start goes on compiling code at its first use. The runtime notes what one start needed, for the next.</summary>
    public static void CompileAhead(string folder, Clock clock)
    {
        ProfileOptimization.SetProfileRoot(folder);
        ProfileOptimization.StartProfile("start.profile");
        // Long enough to get into a match. Ending a profile writes it, and so does the end of the program.
        clock.After(NotedSeconds, () => ProfileOptimization.StartProfile(null));
    }

    /// <summary>Steps the clock on a thread of its own. The main thread must leave the game alone until it has disposed of this.</summary>
    public static HeadStart StepBeside(Clock clock, Func<bool> until)
    {
        var headStart = new HeadStart(clock, until);
        headStart.stepping.Start();
        return headStart;
    }

    /// <summary>Collects the start's garbage while the login scene stands still, not in the first frames that move.</summary>
    public static void SweepUpAtTheGate(Theatre theatre, Clock clock) => theatre.OnLightsUp.Listen(scene =>
    {
        if (scene.Tag is Scene.Login) clock.After(0.4, () => GC.Collect(generation: 1));
    });

    /// <summary>A start that is nearly over is waited for: a loading scene that only flashes would slow it down.</summary>
    public void Dispose()
    {
        stepping.Join(Grace);
        isWanted = false;
        stepping.Join();
    }
}
