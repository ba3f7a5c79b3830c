using System.Runtime.InteropServices;

namespace Hollowmere.Game;

/// <summary>
/// Left to itself, the GNU C library keeps freed blocks of up to 32 MB, apart for each thread. Backdrops are decoded on whichever
/// thread is free, so an evening of matches would leave 300 MB behind that nothing uses.
/// </summary>
static class PictureMemory
{
    const int MmapThreshold = -3, LargeBlock = 1 << 20;

    delegate int Mallopt(int option, int value);

    delegate int MallocTrim(nuint pad);

    public static void ReturnLargeBlocksToTheSystem() => Find<Mallopt>("mallopt")?.Invoke(MmapThreshold, LargeBlock);

    /// <summary>A match leaves thousands of small pictures behind, in gaps that the library keeps until it is asked.</summary>
    public static bool ReturnGapsToTheSystem()
    {
        GC.Collect();
        GC.WaitForPendingFinalizers();
        return Find<MallocTrim>("malloc_trim")?.Invoke(0) == 1;
    }

    static T? Find<T>(string name) where T : Delegate =>
        NativeLibrary.TryLoad("libc.so.6", out var libc) && NativeLibrary.TryGetExport(libc, name, out var call)
            ? Marshal.GetDelegateForFunctionPointer<T>(call)
            : null;
}
