using System.Diagnostics;

namespace Hollowmere.Game;

/// <summary>Shortens the start: the other cores prepare the login scene while the toolkit is still making its window.</summary>
sealed class HeadStart : IDisposable
{
    static readonly TimeSpan Grace = TimeSpan.FromMilliseconds(150);

    readonly Task<ApplicationController> starting;
    volatile bool isWanted = true;

    /// <summary>Starts the game on a thread of its own. The main thread must leave it alone until <see cref="TakeOver"/>.</summary>
    public HeadStart(Func<ApplicationController> begin) =>
        starting = Task.Factory.StartNew(() => Step(begin()), TaskCreationOptions.LongRunning);

    /// <summary>
    /// Hands the start over to the main thread. One that is nearly over is waited for: a loading scene that only flashes would slow it
    /// down.
    /// </summary>
    public ApplicationController TakeOver()
    {
        starting.Wait(Grace);
        Dispose();
        return starting.Result;
    }

    public void Dispose()
    {
        isWanted = false;
        starting.Wait();
    }

    ApplicationController Step(ApplicationController root)
    {
        // The very first start has everything to fetch: it is shown from its first step on.
        if (!Directory.Exists(root.PlatformConfig.AssetCacheDirectory)) return root;
        var (clock, watch) = (root.Machine.Clock, Stopwatch.StartNew());
        while (isWanted && !root.StartUp.HasEnded)
        {
            clock.Step(watch.Elapsed.TotalSeconds - clock.Time);
            if (clock.IsWorkingInBackground) Thread.Sleep(1);
        }
        return root;
    }
}
