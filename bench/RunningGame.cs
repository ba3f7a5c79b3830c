using System.Diagnostics;

namespace Hollowmere.Bench;

/// <summary>The real program in a process of its own, watched through its log and typed into with xdotool.</summary>
sealed class RunningGame : IDisposable
{
    readonly string log;
    readonly VirtualScreen screen;

    public RunningGame(string program, string folder, VirtualScreen screen)
    {
        this.screen = screen;
        log = Path.Combine(folder, "Player.log");
        // The last run's log would be taken for this one's.
        File.Delete(log);
        // At a first start the news would lie over the gate.
        var settings = new StoredSettings(Path.Combine(folder, "settings.json"), new Log(new()).For("Settings"));
        settings.SetString(LoginSceneController.LAST_PATCH_VERSION_SEEN_SETTING, "1.0");
        settings.Save();
        Process = Process.Start(new ProcessStartInfo(program)
        {
            Environment = { ["HOLLOWMERE_DATA"] = folder, ["DISPLAY"] = screen.Display },
        })!;
    }

    public Process Process { get; }

    /// <summary>What follows these words in a line of the log, if there is one.</summary>
    public string? Find(string words)
    {
        if (!File.Exists(log)) return null;
        using var reader = new StreamReader(new FileStream(log, FileMode.Open, FileAccess.Read, FileShare.ReadWrite));
        return reader.ReadToEnd().Split(words) is [_, var rest, ..] ? rest.Split('\n')[0] : null;
    }

    public string Await(string words)
    {
        // It looks more often at first, since only a start is timed to the millisecond.
        for (var waited = Stopwatch.StartNew(); !Process.HasExited && waited.Elapsed.TotalSeconds < 120;)
        {
            if (Find(words) is { } rest) return rest;
            Thread.Sleep(waited.Elapsed.TotalSeconds < 5 ? 5 : 100);
        }
        throw new TimeoutException($"\"{words}\" did not come; see {log}.");
    }

    /// <summary>Moves the pointer and presses keys, in xdotool's words.</summary>
    public void Use(string commands) => Shell.Run("env", [$"DISPLAY={screen.Display}", "xdotool", .. commands.Split(' ')]);

    /// <summary>Logs in at a person's pace, and tells the longest frame from the last Enter to the lit home scene.</summary>
    public double LogIn(string name = "Maren")
    {
        Await("Login took ");
        Use("search --name ^Hollowmere$ windowfocus");
        Use($"type --delay 200 {name}\rLamplight-15\r");
        return double.Parse(Await("Home took ").Split(' ')[0]);
    }

    /// <summary>Ends it as a player would, so that its settings and accounts are saved.</summary>
    public void Quit()
    {
        Shell.Run("sh", "-c", $"kill {Process.Id}");
        Process.WaitForExit();
    }

    public void Dispose()
    {
        Process.Kill();
        Process.WaitForExit();
        Process.Dispose();
    }
}
