using System.Diagnostics;

namespace Hollowmere.Bench;

/// <summary>The real program in a process of its own, watched through its log and typed into with xdotool.</summary>
sealed class RunningGame : IDisposable
{
    readonly string log;

    public RunningGame(string folder)
    {
        File.Delete(log = Path.Combine(folder, "Player.log"));
        // At a first start the news would lie over the gate.
        var settings = new StoredSettings(Path.Combine(folder, "settings.json"), new Log(new()).For("Settings"));
        settings.SetString(LoginSceneController.LAST_PATCH_VERSION_SEEN_SETTING, "1.0");
        settings.Save();
        Process = Process.Start(new ProcessStartInfo(Published.Game)
        {
            Environment = { ["HOLLOWMERE_DATA"] = folder },
        })!;
    }

    public Process Process { get; }

    /// <summary>Waits for a line of the log, and gives what follows these words in it.</summary>
    public string Await(string words)
    {
        for (var waited = Stopwatch.StartNew(); !Process.HasExited && waited.Elapsed.TotalSeconds < 60; Thread.Sleep(5))
        {
            if (!File.Exists(log)) continue;
            using var reader = new StreamReader(new FileStream(log, FileMode.Open, FileAccess.Read, FileShare.ReadWrite));
            if (reader.ReadToEnd().Split(words) is [_, var rest, ..]) return rest.Split('\n')[0];
        }
        throw new TimeoutException($"\"{words}\" did not come; see {log}.");
    }

    /// <summary>Logs in at a person's pace, and tells the longest frame from the last Enter to the lit home scene.</summary>
    public double LogIn()
    {
        Await("The longest frame up to BigLogin");
        Shell.Run("xdotool", "search", "--name", "^Hollowmere$", "windowfocus");
        Shell.Run("xdotool", "type", "--delay", "200", "Maren\rLamplight-15\r");
        return double.Parse(Await("The longest frame up to BigHome took ").Split(' ')[0]);
    }

    /// <summary>Ends it as a player would, so that it saves what it has learnt for the next start.</summary>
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
