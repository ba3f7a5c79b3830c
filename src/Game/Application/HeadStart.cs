using System.Runtime;

namespace Hollowmere.Game;

/// <summary>
/// Most of a start is spent compiling code at its first use. The runtime can note what one start needed, and at the next
/// compile it on another core ahead of time.
/// </summary>
static class HeadStart
{
    const double NotedSeconds = 15;

    public static void Begin(string folder, Clock clock)
    {
        ProfileOptimization.SetProfileRoot(folder);
        ProfileOptimization.StartProfile("start.profile");
        // Ending a profile writes it.
        clock.After(NotedSeconds, () => ProfileOptimization.StartProfile(null));
    }
}
