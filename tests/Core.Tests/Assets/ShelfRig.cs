/*
 * Serves a private copy of the game's content to clients that start one after another as the same
 * player. The constructor copies the files and opens the shelf. The clients share one
 * PlatformConfig, so what one leaves on disk is there for the next. NewClient only builds a
 * client, while Start also drives its preload to the end and records its events in order. Write
 * can change a served file between two starts.
 */
using System.Collections.Concurrent;

namespace Hollowmere.Core.Tests;

/// <summary>
/// A shelf with its own copy of the catalogues and words, and one player's disk, on which clients start one after another.
/// </summary>
sealed class ShelfRig : IDisposable
{
    readonly TemporaryFolder folder = new();
    readonly List<ServiceRig> clients = [];

    public ShelfRig()
    {
        var content = ContentFolder.Find().Root;
        // Each file keeps its path below the content root, so data/XMLData/x.xml lands in
        // content/data/XMLData/x.xml of the temporary folder.
        foreach (var part in (string[])["data/XMLData", "baked/XMLData", "words"])
            foreach (var file in Directory.GetFiles(Path.Combine(content, part), "*", SearchOption.AllDirectories))
                Write(Path.Combine("content", Path.GetRelativePath(content, file)), File.ReadAllText(file));
        Shelf = new(new(folder["content"])) { OnAsked = Requests.Enqueue };
        Config = new() { DataDirectory = folder["player"] };
    }

    public ContentShelf Shelf { get; }

    /// <summary>The files that the latest client has asked for.</summary>
    public ConcurrentQueue<string> Requests { get; } = [];

    public PlatformConfig Config { get; set; }

    public string PathOf(string name) => folder[name];

    public string Cached(string name) => Path.Combine(Config.AssetCacheDirectory, name);

    public void Write(string name, string text)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(folder[name])!);
        File.WriteAllText(folder[name], text);
    }

    public ServiceRig NewClient(bool useCache = true)
    {
        // Emptied before the client exists, so that its own first request is kept and those of the
        // clients before it are gone.
        Requests.Clear();
        clients.Add(new(new() { AssetURL = Shelf.AssetURL, AssetCacheEnabled = useCache }, config: Config));
        return clients[^1];
    }

    /// <summary>Runs a new client's preload to its end, good or bad.</summary>
    public Started Start()
    {
        var client = NewClient();
        var started = new Started(client, new(client.Services, client.Around), []);
        // The listeners must be in place before InitializeServices runs, or the first events would
        // be missing from the list.
        started.Preload.OnPreloadStarted.Listen(total => started.Events.Add($"of {total}"));
        started.Preload.OnPreloadProgress.Listen((name, step) => started.Events.Add($"{step} {name}"));
        started.Preload.OnPreloadCompleted.Listen(() => started.Events.Add("completed"));
        started.Preload.OnFailed.Listen(failure => started.Events.Add($"failed: {failure.Message}"));
        client.Services.ApplicationService.OnServicesInitialized.Listen(() => started.Events.Add("ready"));
        var preload = client.Clock.Run(started.Preload.InitializeServices());
        client.Clock.PassUntil(() => !preload.IsRunning);
        // One turn more after the preload has stopped, so that what it left for the next turn can
        // still reach the events.
        client.Clock.Turn();
        return started;
    }

    public void Dispose()
    {
        // Clients go before the shelf they ask and the folder they write to.
        clients.ForEach(client => client.Clock.Turn());
        clients.ForEach(client => client.Dispose());
        Shelf.Dispose();
        folder.Dispose();
    }

    public sealed record Started(ServiceRig Client, Preload Preload, List<string> Events);
}
