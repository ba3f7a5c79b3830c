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

    public static void ReturnLargeBlocksToTheSystem()
    {
        if (NativeLibrary.TryLoad("libc.so.6", out var libc) && NativeLibrary.TryGetExport(libc, "mallopt", out var call))
            Marshal.GetDelegateForFunctionPointer<Mallopt>(call)(MmapThreshold, LargeBlock);
    }
}
