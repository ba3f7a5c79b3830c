using System.Diagnostics;
using System.Net.Sockets;
using System.Text.Json;

namespace Hollowmere.PracticeServer;

/// <summary>
/// Runs a town in real time on a thread of its own. If another program already runs the town of the same data folder, this one opens
/// none and leads there instead, so that two windows on one machine meet. When that program ends, another opens the town, one that had
/// joined it or one that comes just then. It does so at the same address, so the way that was told of stays good.
/// </summary>
public sealed class EmbeddedTown : IDisposable
{
    static readonly TimeSpan Beat = TimeSpan.FromMilliseconds(50), Patience = TimeSpan.FromSeconds(15);
    static readonly TimeSpan LongestFarewell = TimeSpan.FromSeconds(2);

    readonly TaskCompletionSource<SharedInfoProfile> opened = new(TaskCreationOptions.RunContinuationsAsynchronously);
    readonly CancellationTokenSource closing = new();
    readonly TownOptions options;
    readonly Action<LogLine> writeLog;
    readonly Thread thread;

    /// <summary>Returns at once. The log's lines arrive on the town's thread.</summary>
    public EmbeddedTown(TownOptions options, Action<LogLine> writeLog)
    {
        (this.options, this.writeLog) = (options, writeLog);
        thread = new(Live) { Name = "Practice town", IsBackground = true };
        thread.Start();
    }

    /// <summary>How to reach the town, once it is open. If it cannot open, an exception whose message says what to do.</summary>
    public Task<SharedInfoProfile> Profile => opened.Task;

    /// <summary>Whether the town is another program's. That is known once <see cref="Profile"/> has ended.</summary>
    public bool HasJoinedAnother { get; private set; }

    /// <summary>It has failed, or been stopped.</summary>
    public bool HasEnded => !thread.IsAlive;

    string? NotePath => options.DataFolder is null ? null : Path.Combine(options.DataFolder, "running-town.json");

    /// <summary>Waits until the accounts are saved.</summary>
    public void Dispose()
    {
        closing.Cancel();
        thread.Join();
    }

    void Live()
    {
        try
        {
            using var claim = ClaimOrJoin();
            if (HasJoinedAnother) Inherit();
            else Run(claim, ReadNote());
        }
        catch (Exception failure)
        {
            if (!opened.TrySetException(failure)) writeLog(new(LogLevel.Exception, failure.ToString()));
        }
    }

    void Inherit()
    {
        while (!closing.Token.WaitHandle.WaitOne(2 * Beat))
        {
            using var claim = Claim();
            if (claim is null) continue;
            HasJoinedAnother = false;
            Run(claim, Profile.Result);
            return;
        }
    }

    /// <param name="last">The town that stood here before.</param>
    void Run(FileStream? claim, SharedInfoProfile? last)
    {
        var options = claim is null ? this.options : this.options with { HoldsDataFolder = () => PrivateFile.IsInPlace(claim) };
        var clock = new Clock();
        var log = new Log(clock);
        log.OnLine.Listen(writeLog);
        // Until this town is open, the last one's note would lead the next window astray, or a copied folder's to the original.
        if (NotePath is not null) File.Delete(NotePath);
        using var town = Open(clock, log, options, last);
        opened.TrySetResult(town.Profile with { });
        clock.Run(TellOtherPrograms(town.Profile), town.Lifetime);
        for (var watch = Stopwatch.StartNew(); !closing.IsCancellationRequested && !town.Lifetime.IsCancellationRequested;)
        {
            town.Socket.WaitForNews(town.Socket.Connections.Any() ? Beat : 5 * Beat);
            clock.Step(watch.Elapsed.TotalSeconds - clock.Time);
        }
        if (!town.Lifetime.IsCancellationRequested) town.Matches.PlayOut(LongestFarewell);
    }

    PracticeTown Open(Clock clock, Log log, TownOptions options, SharedInfoProfile? last)
    {
        if (last is null || options.Port != 0) return new(clock, log, options);
        try { return new(clock, log, options.At(last)); }
        // Something else has taken that address. Any other will do, unless this window has already been told that one.
        catch when (!opened.Task.IsCompleted) { return new(clock, log, options); }
    }

    /// <summary>Writes the note by which a second window finds the town. On a full disk it tries until there is room.</summary>
    IEnumerable<Wait> TellOtherPrograms(SharedInfoProfile profile)
    {
        while (NotePath is not null && !TryWriteNote(profile)) yield return Wait.Seconds(1);
    }

    bool TryWriteNote(SharedInfoProfile profile)
    {
        try
        {
            PrivateFile.Write(NotePath!, JsonSerializer.Serialize(profile, ProfileJson.Default.SharedInfoProfile));
            return true;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException) { return false; }
    }

    FileStream? ClaimOrJoin()
    {
        if (options.DataFolder is not { } folder) return null;
        Directory.CreateDirectory(folder);
        // Another town may be still opening, or just closing.
        for (var waited = Stopwatch.StartNew(); waited.Elapsed < Patience && !closing.IsCancellationRequested; Thread.Sleep(Beat))
        {
            if (Claim() is { } claim) return claim;
            if (RunningTown() is not { } profile) continue;
            HasJoinedAnother = true;
            opened.SetResult(profile);
            return null;
        }
        throw new StartException("GUI_START_TOWN_HELD", folder);
    }

    /// <summary>The system lets go of the claim when its program ends, even in a crash, so a stale note misleads nobody.</summary>
    FileStream? Claim() => PrivateFile.Claim(Path.Combine(options.DataFolder!, "running-town.lock"));

    SharedInfoProfile? RunningTown()
    {
        if (ReadNote() is not { } profile) return null;
        try
        {
            using var knock = new TcpClient(profile.Host, profile.TCPPort);
            return profile;
        }
        catch (SocketException) { return null; }
    }

    /// <summary>How to reach the town that is open, or that was the last to be.</summary>
    SharedInfoProfile? ReadNote()
    {
        if (!File.Exists(NotePath)) return null;
        try { return JsonSerializer.Deserialize(File.ReadAllText(NotePath), ProfileJson.Default.SharedInfoProfile); }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException or JsonException) { return null; }
    }
}
