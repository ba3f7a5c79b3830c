/*
 * Turns the command line into town options, starts the town on its own thread and waits for its
 * profile, or for the failure to open. Main then sleeps until a signal completes its task; leaving
 * Main disposes the town, which waits for that thread to end. Refusals go to standard error with
 * exit code 1.
 */
using System.Net;
using System.Runtime.InteropServices;

namespace Hollowmere.PracticeServer;

/// <summary>Runs the practice town without a game beside it, until Ctrl+C.</summary>
static class Program
{
    const string Usage = "Options: --data FOLDER (without it, nothing is kept)  --port N  --file-port N  --address IP  --seed N\n"
        + "  --moderators NAME,NAME (accounts made before the town was given an --address)  --pace N (matches N times as fast)";

    static async Task<int> Main(string[] arguments)
    {
        if (Read(arguments) is not { } options) return Fail(Usage);
        using var town = new EmbeddedTown(options, line => Console.WriteLine(line));
        try { await town.Profile; }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException) { return Fail(Explain(failure)); }
        var profile = town.Profile.Result;
        if (town.HasJoinedAnother) return Fail($"This town is already open, on port {profile.TCPPort}.");
        Console.WriteLine(
            $"The town is open at {profile.Host}:{profile.TCPPort}.\nFiles: {profile.AssetURL}\nPublic key: {profile.PublicKey}");

        // Continuing asynchronously keeps the rest of Main, which joins the town's thread, out of
        // the signal handler.
        var stopped = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, Stop);
        using var terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Stop);
        await stopped.Task;
        return 0;

        void Stop(PosixSignalContext signal)
        {
            // Without this the default handling would end the process before Main could dispose
            // the town.
            signal.Cancel = true;
            // A second signal may come while the town closes, and SetResult would then throw.
            stopped.TrySetResult();
        }
    }

    /// <summary>
    /// Folds over flag and value pairs, a later pair overriding an earlier one. "--port 70000"
    /// overflows ushort and falls to the last arm, and that null outlasts all later pairs. A flag
    /// without its value is a chunk of one, which also gives null.
    /// </summary>
    static TownOptions? Read(string[] arguments) => arguments.Chunk(2).Aggregate((TownOptions?)new(), (options, pair) => pair switch
    {
        _ when options is null => null,
        ["--data", var folder] => options with { DataFolder = folder },
        ["--port", var text] when ushort.TryParse(text, out var port) => options with { Port = port },
        ["--file-port", var text] when ushort.TryParse(text, out var port) => options with { FilePort = port },
        ["--address", var text] when IPAddress.TryParse(text, out var address) => options with { Address = address },
        ["--seed", var text] when int.TryParse(text, out var seed) => options with { Seed = seed },
        ["--moderators", var names] => options with { Moderators = names.Split(',') },
        ["--pace", var text] when int.TryParse(text, out var pace) && pace > 0 => options with { Pace = pace },
        _ => null,
    });

    static string Explain(Exception failure) =>
        new LocalizationService(new(), new Log(new Clock()).For("Words")).Explain(failure);

    static int Fail(string sentence)
    {
        Console.Error.WriteLine(sentence);
        return 1;
    }
}
