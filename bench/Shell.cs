using System.Diagnostics;

namespace Hollowmere.Bench;

static class Shell
{
    /// <summary>Runs a program to its end, and throws if it fails: what is measured then would be an older program.</summary>
    public static void Run(string program, params string[] arguments)
    {
        using var process = Process.Start(program, arguments);
        process.WaitForExit();
        if (process.ExitCode != 0) throw new IOException($"\"{program} {string.Join(' ', arguments)}\" ended with {process.ExitCode}.");
    }
}
