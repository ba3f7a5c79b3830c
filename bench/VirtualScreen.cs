using System.Diagnostics;

namespace Hollowmere.Bench;

/// <summary>An X11 display as large as the stage, without a graphics card. Its program has pointer and keyboard to itself.</summary>
sealed class VirtualScreen : IDisposable
{
    readonly Process server;

    public VirtualScreen()
    {
        string[] arguments = ["-displayfd", "1", "-nolisten", "tcp", "-terminate", "60", "-screen", "0", "1280x720x24"];
        // Its errors are kept from the terminal, because it complains of every display that it finds taken.
        server = Process.Start(new ProcessStartInfo("Xvfb", arguments) { RedirectStandardOutput = true, RedirectStandardError = true })!;
        Display = ":" + server.StandardOutput.ReadLine();
    }

    public string Display { get; }

    public void Dispose()
    {
        Shell.Run("sh", "-c", $"kill {server.Id}");
        server.WaitForExit();
        server.Dispose();
    }
}
