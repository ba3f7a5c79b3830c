namespace Hollowmere.Core;

/// <summary>The files on the player's disk, and which version of each the server has. Safe to use from any thread.</summary>
sealed class AssetCache(string folder)
{
    readonly Lock turn = new();
    OrderedDictionary<string, string> onDisk = [];
    volatile Dictionary<string, string> onServer = [];
    int unsavedChanges;

    public string PathOf(string filename) => Inside.Folder(folder, filename);

    public bool IsCurrent(string filename)
    {
        lock (turn) return onDisk.TryGetValue(filename, out var hash) && hash == onServer.GetValueOrDefault(filename);
    }

    /// <summary>Fetches the server's stamp, and its manifest only if that has changed.</summary>
    /// <returns>Whether it had.</returns>
    public async Task<bool> Refresh(string versionFolder, Action<string> log)
    {
        var (infoUrl, manifestUrl) = (versionFolder + Manifest.InfoFile, versionFolder + Manifest.DataFile);
        var ownStamp = ReadOwn(Manifest.InfoFile, Manifest.ReadInfo);
        log(ownStamp is null
            ? $"Initialize(): Local {Manifest.InfoFile} does not exist."
            : $"Initialize(): Local {Manifest.InfoFile} loaded from {PathOf(Manifest.InfoFile)}. Hash = {ownStamp} .");
        var info = await Downloads.GetManifest(infoUrl);
        var stamp = Manifest.ReadInfo(info);
        log($"Initialize(): Remote {Manifest.InfoFile} loaded from {infoUrl}. Hash = {stamp}.");

        var known = stamp != "" && stamp == ownStamp ? ReadOwn(Manifest.DataFile, Manifest.Read) : null;
        log(known is null
            ? $"Initialize(): Manifest download required. Downloading from {manifestUrl}"
            : "Initialize(): Local Manifest info matched Remote Manifest info. No manifest data refresh required.");
        onServer = known ?? await DownloadManifest(manifestUrl, info);
        if (known is null) log("Initialize(): Manifest download complete.");
        log($"Initialize(): Loaded AssetManifest from {PathOf(Manifest.DataFile)}");

        var held = ReadOwn(Manifest.CacheFile, Manifest.Read);
        log(held is null
            ? $"Initialize(): No local {Manifest.CacheFile} file found in {PathOf(Manifest.CacheFile)}. Starting fresh."
            : $"Initialize(): Loaded AssetCache data from {PathOf(Manifest.CacheFile)}");
        lock (turn) onDisk = new(held ?? []);
        return known is null;
    }

    /// <summary>Keeps the file, if the manifest lists it.</summary>
    public void Store(string filename, byte[] bytes)
    {
        if (!onServer.TryGetValue(filename, out var hash)) return;
        Save(filename, bytes);
        lock (turn) onDisk[filename] = hash;
        SaveList();
    }

    public void Drop(string filename)
    {
        try
        {
            lock (turn)
                if (!onDisk.Remove(filename)) return;
            // Deleting works on a full disk too, and a listed file that is gone is downloaded again.
            File.Delete(PathOf(filename));
            SaveList();
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException) { }
    }

    async Task<Dictionary<string, string>> DownloadManifest(string url, byte[] info)
    {
        var manifest = await Downloads.GetManifest(url);
        var hashes = Manifest.Read(manifest);
        Save(Manifest.DataFile, manifest);
        // The stamp is saved last: beside an older manifest, it would keep that one in use until the server's next change.
        Save(Manifest.InfoFile, info);
        return hashes;
    }

    /// <summary>Saves the list of files. They arrive by the dozen: whoever finds it being saved leaves the change to that caller.</summary>
    void SaveList()
    {
        if (Interlocked.Increment(ref unsavedChanges) > 1) return;
        try
        {
            var changes = 1;
            do
            {
                Save(Manifest.CacheFile, ListOfFiles());
                // Changes that have come since need another round.
                changes = Interlocked.Add(ref unsavedChanges, -changes);
            }
            while (changes > 0);
        }
        catch
        {
            unsavedChanges = 0;
            throw;
        }
    }

    byte[] ListOfFiles()
    {
        lock (turn) return Manifest.Write(onDisk);
    }

    void Save(string filename, byte[] bytes) => PrivateFile.Write(PathOf(filename), bytes, survivesPowerCuts: false);

    /// <summary>A list of ours that cannot be read counts as absent.</summary>
    T? ReadOwn<T>(string filename, Func<byte[], T> read) where T : class
    {
        try { return File.Exists(PathOf(filename)) ? read(File.ReadAllBytes(PathOf(filename))) : null; }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException) { return null; }
    }
}
