/*
 * Delivers assets decoded by the caller, from memory, the disk cache, a local folder or the
 * server. Get looks in memory, then joins a running transfer, then falls back on GetOwn, which
 * reads a current disk copy or downloads the file and stores it. Pictures take their own path,
 * which remembers the file's bytes instead of the decoded result. Initialize must finish before
 * the disk cache can serve anything, as it loads the lists that the cache goes by. The
 * dictionaries have no lock, so public calls and the follow-ups given to Afterwards must run on
 * one thread.
 */
using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;

namespace Hollowmere.Core;

public sealed class AssetService : IAssetService
{
    readonly PlatformConfig config;
    readonly Clock clock;
    readonly ServiceLogger logger;
    /// <summary>
    /// Weak references, so that remembering an asset does not keep it alive. The type is part of
    /// the key because one file can be decoded into several kinds.
    /// </summary>
    readonly Dictionary<(string Name, Type Kind), WeakReference> memory = [];
    readonly Dictionary<(string Name, Type Kind), Task> transfers = [];
    readonly Dictionary<string, Lazy<Task<byte[]>>> downloads = [];
    /// <summary>
    /// Ties a file's bytes to the picture decoded from them: while the picture lives, so do the
    /// bytes, and the weak reference in memory still finds them.
    /// </summary>
    readonly ConditionalWeakTable<object, byte[]> filesOfPictures = [];
    SharedInfoProfile profile;
    AssetCache cache;

    public AssetService(SharedInfoProfile profile, PlatformConfig config, Clock clock, ServiceLogger logger)
    {
        (this.profile, this.config, this.clock, this.logger) = (profile, config, clock, logger);
        logger.Log("Constructing AssetService...");
        logger.IsEnabled = profile.AssetDebugEnabled;
        cache = new(config.AssetCacheDirectory);
    }

    /// <summary>
    /// Worked out on first use and then kept. Setting null, which AllowNull permits, makes the next
    /// read work it out again.
    /// </summary>
    [AllowNull]
    string VersionFolder { get => field ??= VersionFolderOf(profile); set; }

    /// <summary>"http://host/assets/" becomes "http://host/assets.1.0.0/".</summary>
    public static string VersionFolderOf(SharedInfoProfile profile) =>
        $"{profile.AssetURL.TrimEnd('/')}.{VersionInfo.ReadShipped().Number}/";

    public override Task Initialize()
    {
        if (config.Platform == Client.Platform.WEB)
            logger.Log("Initialize(): WebGL platform. Skipping initial manifest initialization steps.");
        // Without a refresh the cache's lists stay empty, so IsCurrent answers false and Store
        // keeps nothing.
        if (config.LocalAssetsOnly || config.Platform is Client.Platform.WEB or Client.Platform.STEAM) return Task.CompletedTask;

        // The log belongs to the main thread, so the lines wait for it.
        var (folder, disk, lines) = (VersionFolder, cache, new List<string>());
        logger.Log($"remoteManifestInfoURL: {folder}{Manifest.InfoFile} | remoteManifestDataURL: {folder}{Manifest.DataFile} | "
            + $"localCacheFile: {config.AssetCacheDirectory}");
        var refreshing = clock.InBackground(() => disk.Refresh(folder, lines.Add));
        Afterwards(refreshing, () => lines.ForEach(logger.Log));
        return refreshing;
    }

    public override void Reset()
    {
        // The new cache knows no files until Initialize runs again. Loads already under way go on
        // with the cache they captured.
        cache = new(config.AssetCacheDirectory);
        memory.Clear();
        transfers.Clear();
        downloads.Clear();
    }

    public override void UpdateProfileRuntime(SharedInfoProfile profile)
    {
        this.profile = profile;
        // The new profile may have another address, from which the folder is made anew.
        VersionFolder = null;
        // Switched on for one line, so that the change is logged even when the profile turns
        // logging off.
        logger.IsEnabled = true;
        logger.Log("Updating AssetService profile...");
        logger.IsEnabled = profile.AssetDebugEnabled;
    }

    public override Task<T> Get<T>(string filename, Func<byte[], T> decode)
    {
        var key = (filename, typeof(T));
        if (memory.GetValueOrDefault(key)?.Target is T held)
        {
            logger.Log($"GetBytes(): Cache hit! {filename}");
            return Task.FromResult(held);
        }
        // Joins the running transfer, so this caller's decode is not used. Callers asking for the
        // same name and type must therefore pass equivalent decoders.
        if (transfers.GetValueOrDefault(key) is Task<T> running) return running;
        var transfer = GetOwn(filename, decode);
        if (transfer.IsCompleted) return transfer;
        // Listed before the follow-up is attached: that may run at once, and an entry added after
        // its removal would stay for good.
        transfers[key] = transfer;
        Afterwards(transfer, () =>
        {
            transfers.Remove(key);
            if (transfer.IsCompletedSuccessfully) memory[key] = new(transfer.Result);
        });
        return transfer;
    }

    public override Task<T> GetOwn<T>(string filename, Func<byte[], T> decode)
    {
        if (string.IsNullOrEmpty(filename))
            return Task.FromException<T>(new ArgumentException("Filename cannot be empty", nameof(filename)));
        if (config.LocalAssetsOnly) return GetLocal(filename, decode);

        // Each part is escaped by itself to keep the slashes: "icons/a b.png" becomes
        // "icons/a%20b.png".
        var url = VersionFolder + string.Join('/', filename.Split('/').Select(Uri.EscapeDataString));
        var disk = cache;
        var isCached = profile.AssetCacheEnabled && disk.IsCurrent(filename);
        var kept = Path.Combine(config.AssetCacheDirectory, filename);
        logger.Log(isCached ? $"[Cache] absoluteURL: file://{kept} | absolutePath: {kept}" : $"[Web]{url} (Caching as {kept})");
        // Whoever asks for the same file meanwhile shares the first one's download, which begins only when somebody needs it.
        var isFirst = downloads.TryAdd(filename, new(() => Downloads.Get(url)));
        var download = downloads[filename];
        // While the service is not ready, a failure to store the file fails the request;
        // afterwards the caller gets the asset all the same.
        var mustKeep = !isReady;
        var loading = clock.InBackground(async () =>
        {
            var path = disk.PathOf(filename);
            try
            {
                if (isCached) return decode(File.ReadAllBytes(path));
            }
            catch (Exception)
            {
                // The file is gone or spoilt (decoders throw exceptions of all kinds), and the server has a sound one.
                disk.Drop(filename);
            }
            var bytes = await download.Value;
            // Decoding comes before storing, so that a file which cannot be decoded does not enter
            // the disk cache.
            var result = Decode(filename, bytes, decode);
            try
            {
                if (isFirst) disk.Store(filename, bytes);
            }
            catch (Exception failure) when (!mustKeep && failure is IOException or UnauthorizedAccessException) { }
            return result;
        });
        if (isFirst) Afterwards(loading, () => downloads.Remove(filename));
        return loading;
    }

    public override Task<T> GetTexture2D<T>(string filename, Func<byte[], T> decode) =>
        Explained(GetPicture(filename, decode, "GetTexture2D()"), $"GetTexture2D(): Failed to load texture {filename}");

    public override Task<T> GetNativeTexture2D<T>(string filename, Func<byte[], T> decode)
    {
        if (config.NativeTextureExtension == "") return GetTexture2D(filename, decode);
        // With the extension ".abc", "a/b.png" becomes "a/b.abc"; a name without an extension is
        // left as it is.
        if (Path.HasExtension(filename)) filename = Path.ChangeExtension(filename, config.NativeTextureExtension);
        return Explained(GetPicture(filename, decode, "GetNativeTexture2D()"),
            $"GetNativeTexture2D(): Failed to load native texture {filename}");
    }

    /// <summary>
    /// Checks only the opening bytes and returns the file undecoded. FF FB passes as an MP3 frame,
    /// while FF D8 fails because D8 is below E0. The exception reaches the caller as an
    /// UnreadableAssetException if the bytes came from the server.
    /// </summary>
    public override Task<byte[]> GetAudioClip(string filename) => Get(filename + config.AudioType, bytes =>
        bytes is [0xFF, >= 0xE0, ..] || bytes.AsSpan().StartsWith("ID3"u8) || bytes.AsSpan().StartsWith("RIFF"u8)
            ? bytes
            : throw new InvalidDataException("The file is neither MP3 nor WAV."));

    /// <summary>
    /// The HTTP status is not checked, so the text of an error page is returned like any other.
    /// Reachability needs this to recognise a wrong answer.
    /// </summary>
    public override Task<string> LoadTextFile(string fileUrl)
    {
        var loading = clock.InBackground(async () => ReadText(await Downloads.GetWhatever(fileUrl)));
        Afterwards(loading, () =>
        {
            if (loading.Exception?.InnerException is { } failure) logger.LogWarning($"LoadFile(): {failure.Message}");
        });
        return loading;
    }

    public override void Discard(string filename)
    {
        cache.Drop(filename);
        // Removes the name under each type it was decoded into. The keys are copied first, as the
        // loop changes the dictionary.
        foreach (var key in memory.Keys.Where(key => key.Name == filename).ToList()) memory.Remove(key);
    }

    public override void PurgeTextureCache() => memory.Clear();

    Task<T> GetPicture<T>(string filename, Func<byte[], T> decode, string operation)
    {
        var key = (filename, typeof(byte[]));
        // A hit saves the reading, not the decoding: each call decodes a new picture from the
        // remembered bytes.
        var file = memory.GetValueOrDefault(key)?.Target as byte[];
        if (file is not null) logger.Log($"{operation}: Cache hit! {filename}");
        var loading = file is null
            ? GetOwn(filename, bytes => decode(file = bytes))
            : clock.InBackground(() => Decode(filename, file, decode));
        Afterwards(loading, () =>
        {
            if (loading is not { IsCompletedSuccessfully: true, Result: { } picture }) return;
            filesOfPictures.AddOrUpdate(picture, file!);
            memory[key] = new(file);
        });
        return loading;
    }

    Task<T> GetLocal<T>(string filename, Func<byte[], T> decode)
    {
        var folder = Path.Combine(config.LocalAssetDirectory, "WebAssets");
        logger.Log($"[StreamingAsset] file://{folder}/{filename}");
        return clock.InBackground(() => Decode(filename, Downloads.ReadLocal(Inside.Folder(folder, filename)), decode));
    }

    /// <summary>
    /// Runs the action after failure and cancellation too, so an action that needs the result must
    /// check for success. Nobody observes the continuation, so an exception thrown in the action
    /// goes unnoticed.
    /// </summary>
    static void Afterwards(Task task, Action action) =>
        task.ContinueWith(_ => action(), CancellationToken.None, TaskContinuationOptions.ExecuteSynchronously, TaskScheduler.Default);

    /// <summary>
    /// Wraps whatever a decoder throws in an IOException type, so callers can treat an unreadable
    /// file like a failed download.
    /// </summary>
    static T Decode<T>(string filename, byte[] bytes, Func<byte[], T> decode)
    {
        try { return decode(bytes); }
        catch (Exception failure) { throw new UnreadableAssetException(filename, failure); }
    }
}

/// <summary>The server sent something under this name, but not what the name promises.</summary>
public sealed class UnreadableAssetException(string filename, Exception reason)
    : IOException($"{filename} cannot be read: {reason.Message}", reason);
