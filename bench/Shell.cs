using System.Diagnostics;

namespace Hollowmere.Bench;

static class Shell
{
    /// <summary>A step that failed must not be measured past: the figures would be those of an older program.</summary>
    public static void Run(string program, params string[] arguments)
    {
        using var process = Process.Start(program, arguments);
        process.WaitForExit();
        if (process.ExitCode != 0) throw new IOException($"\"{program} {string.Join(' ', arguments)}\" ended with {process.ExitCode}.");
    }
}
