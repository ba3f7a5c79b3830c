using System.Runtime.InteropServices;

namespace Hollowmere.Game;

/// <summary>
/// Gives back to the system what scenes, views and days have left behind. Neither the collector nor the C library does so unasked.
/// A sweep may cost a frame, so it waits until nothing moves; but a town by day never rests, and must not keep what the evening left.
/// </summary>
public static class MemorySweeper
{
    /// <summary>Options of the C library: from which size on a freed block is given back at once, and the number of heaps.</summary>
    const int MmapThreshold = -3, MostArenas = -8;

    const int LargeBlock = 1 << 20, Arenas = 2, WorthASweep = 16 << 20;
    const double StillSeconds = 1.5, PatienceSeconds = 15;

    delegate int Mallopt(int option, int value);

    delegate int MallocTrim(nuint pad);

    /// <summary>
    /// Left to itself, the GNU C library keeps freed blocks of up to 32 MB, apart for each thread. Backdrops are decoded on whichever
    /// thread is free, so an evening of matches would leave 300 MB behind that nothing uses.
    /// </summary>
    public static void LimitFreedMemory()
    {
        if (Find<Mallopt>("mallopt") is not { } set) return;
        set(MmapThreshold, LargeBlock);
        set(MostArenas, Arenas);
    }

    public static IEnumerable<Wait> SweepWhenStill(Clock clock, ServiceLogger logger)
    {
        var (swept, lastMoved) = (Environment.WorkingSet, clock.Time);
        clock.OnLayout.Listen(() =>
        {
            if (clock.IsBusy || double.IsFinite(clock.NextStepWithin)) lastMoved = clock.Time;
        });
        while (true)
        {
            yield return Wait.Until(() => clock.Time - lastMoved < StillSeconds);
            var restless = clock.Time;
            yield return Wait.Until(() => clock.Time - lastMoved > StillSeconds || clock.Time - restless > PatienceSeconds);
            if (Environment.WorkingSet - swept < WorthASweep) continue;
            // In the background: a collection that stops all threads would be heard as a gap in the music.
            GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
            yield return Wait.Seconds(1);
            yield return Wait.For(clock.InBackground(ReturnGaps));
            swept = Environment.WorkingSet;
            var memory = GC.GetGCMemoryInfo();
            if (memory.MemoryLoadBytes > memory.HighMemoryLoadThresholdBytes) logger.LogWarning("Low memory warning received.");
        }
    }

    /// <summary>A day in town leaves thousands of small pictures behind, in gaps that the library keeps until it is asked.</summary>
    public static bool ReturnGaps()
    {
        GC.WaitForPendingFinalizers();
        return Find<MallocTrim>("malloc_trim")?.Invoke(0) == 1;
    }

    static T? Find<T>(string name) where T : Delegate =>
        NativeLibrary.TryLoad("libc.so.6", out var libc) && NativeLibrary.TryGetExport(libc, name, out var call)
            ? Marshal.GetDelegateForFunctionPointer<T>(call)
            : null;
}
