namespace Hollowmere.Core;

public sealed class AssetService : IAssetService
{
    readonly PlatformConfig config;
    readonly Clock clock;
    readonly ServiceLogger logger;
    readonly Dictionary<(string Name, Type Kind), WeakReference> memory = [];
    readonly Dictionary<(string Name, Type Kind), Task> transfers = [];
    SharedInfoProfile profile;
    AssetCache cache;
    string? versionFolder;

    public AssetService(SharedInfoProfile profile, PlatformConfig config, Clock clock, ServiceLogger logger)
    {
        (this.profile, this.config, this.clock, this.logger) = (profile, config, clock, logger);
        logger.IsEnabled = profile.AssetDebugEnabled;
        cache = new(config.AssetCacheDirectory);
    }

    string VersionFolder => versionFolder ??= VersionFolderOf(profile);

    /// <summary>"http://host/assets/" becomes "http://host/assets.1.0.0/".</summary>
    public static string VersionFolderOf(SharedInfoProfile profile) =>
        $"{profile.AssetURL.TrimEnd('/')}.{VersionInfo.ReadShipped().Number}/";

    public override void UpdateProfileRuntime(SharedInfoProfile profile)
    {
        (this.profile, versionFolder) = (profile, null);
        logger.IsEnabled = profile.AssetDebugEnabled;
        logger.Log("Updating AssetService profile...");
    }

    public override Task Initialize()
    {
        if (config.LocalAssetsOnly || config.Platform is Client.Platform.WEB or Client.Platform.STEAM) return Task.CompletedTask;
        var (folder, disk) = (VersionFolder, cache);
        logger.Log($"Initialize(): Comparing {config.AssetCacheDirectory} with {folder}");
        return clock.InBackground(() => disk.Refresh(name => Downloads.Get(folder + name)));
    }

    public override void Reset()
    {
        cache = new(config.AssetCacheDirectory);
        memory.Clear();
        transfers.Clear();
    }

    public override Task<T> Get<T>(string filename, Func<byte[], T> decode)
    {
        var key = (filename, typeof(T));
        if (memory.GetValueOrDefault(key)?.Target is T held) return Task.FromResult(held);
        if (transfers.GetValueOrDefault(key) is Task<T> running) return running;
        var transfer = GetOwn(filename, decode);
        if (transfer.IsCompleted) return transfer;
        transfers[key] = transfer;
        transfer.ContinueWith(_ =>
        {
            transfers.Remove(key);
            if (transfer.IsCompletedSuccessfully) memory[key] = new(transfer.Result);
        }, CancellationToken.None, TaskContinuationOptions.ExecuteSynchronously, TaskScheduler.Default);
        return transfer;
    }

    public override Task<T> GetOwn<T>(string filename, Func<byte[], T> decode)
    {
        if (string.IsNullOrEmpty(filename))
            return Task.FromException<T>(new ArgumentException("Filename cannot be empty", nameof(filename)));
        if (config.LocalAssetsOnly)
            return clock.InBackground(() =>
                decode(File.ReadAllBytes(Inside.Folder(Path.Combine(config.LocalAssetDirectory, "WebAssets"), filename))));

        var (url, disk) = (VersionFolder + string.Join('/', filename.Split('/').Select(Uri.EscapeDataString)), cache);
        var isCached = profile.AssetCacheEnabled && disk.IsCurrent(filename);
        logger.Log(isCached ? $"[Cache] {filename}" : $"[Web] {url}");
        return clock.InBackground(async () =>
        {
            var path = disk.PathOf(filename);
            try
            {
                if (isCached) return decode(File.ReadAllBytes(path));
            }
            catch (Exception)
            {
                // Gone or spoilt, in whatever way the decoder says so: the server has a sound one.
                disk.Drop(filename);
            }
            var bytes = await Downloads.Get(url);
            var result = Decode(filename, bytes, decode);
            disk.Store(filename, bytes);
            return result;
        });
    }

    public override string NativeTextureName(string filename) =>
        config.NativeTextureExtension != "" && Path.HasExtension(filename) ? Path.ChangeExtension(filename, config.NativeTextureExtension)
            : filename;

    public override Task<byte[]> GetAudioClip(string filename) => GetBytes(filename + config.AudioType);

    public override Task<string> LoadTextFile(string fileUrl) =>
        clock.InBackground(async () => ReadText(await Downloads.GetWhatever(fileUrl)));

    public override void Discard(string filename)
    {
        cache.Drop(filename);
        foreach (var key in memory.Keys.Where(key => key.Name == filename).ToList()) memory.Remove(key);
    }

    public override void PurgeTextureCache() => memory.Clear();

    static T Decode<T>(string filename, byte[] bytes, Func<byte[], T> decode)
    {
        try { return decode(bytes); }
        catch (Exception failure) { throw new UnreadableAssetException(filename, failure); }
    }
}

/// <summary>The server sent something under this name, but not what the name promises.</summary>
public sealed class UnreadableAssetException(string filename, Exception reason)
    : IOException($"{filename} cannot be read: {reason.Message}", reason);
