using System.Xml.Linq;

namespace Hollowmere.Core;

/// <summary>
/// Fetches files by name ("XMLData/Shop.xml") from the asset server, or from the disk while the server's manifest says that they have
/// not changed. Tasks end on the main thread.
/// </summary>
public abstract class IAssetService
{
    /// <summary>Whether the start has ended. Before, a file that cannot be saved fails to load; afterwards it is just not kept.</summary>
    public bool isReady { get; set; }

    /// <summary>Asks the server what has changed. Nothing comes from the disk before this has ended.</summary>
    public abstract Task Initialize();

    /// <summary>Forgets the manifest and all that is in memory.</summary>
    public abstract void Reset();

    /// <summary>Goes on with another address; manifest and caches stay.</summary>
    public abstract void UpdateProfileRuntime(SharedInfoProfile profile);

    /// <summary>
    /// The file as <paramref name="decode"/> makes it, which runs on another thread. Callers of one name and type share one transfer and
    /// one result, for as long as any of them holds it. A file on which <paramref name="decode"/> throws is not kept.
    /// </summary>
    public abstract Task<T> Get<T>(string filename, Func<byte[], T> decode) where T : class;

    /// <summary>Like <see cref="Get"/>, but the result is the caller's alone, to change or dispose of.</summary>
    public abstract Task<T> GetOwn<T>(string filename, Func<byte[], T> decode);

    public Task<byte[]> GetBytes(string filename) =>
        Explained(Get(filename, bytes => bytes), $"GetBytes(): Failed to load {filename}");

    /// <summary>A picture, the caller's own. Its file is fetched once for all who ask, while any of them holds it.</summary>
    public abstract Task<T> GetTexture2D<T>(string filename, Func<byte[], T> decode);

    /// <summary>The picture's compressed twin, where the platform has such; else the picture itself.</summary>
    public abstract Task<T> GetNativeTexture2D<T>(string filename, Func<byte[], T> decode);

    /// <summary>A movie, whose name comes without an ending. Callers share it.</summary>
    public Task<T> GetLWFData<T>(string lwfname, Func<byte[], T> decode) where T : class =>
        Explained(Get(lwfname + ".json", decode), $"File not found: {lwfname}.json");

    public Task<string> GetText(string filename) => GetOwn(filename, ReadText);

    /// <summary>
    /// The file as XML. If its <paramref name="root"/> is given, a page that only happens to be XML is refused. The file's name is noted on
    /// the document, for whoever finds a fault in it later and has to <see cref="Discard"/> it.
    /// </summary>
    public Task<XDocument> GetXml(string filename, string? root = null) => GetOwn(filename, bytes =>
    {
        var document = ServedXml.Load(bytes);
        document.AddAnnotation(filename);
        return root is null ? document : document.RootNamed(root).Document!;
    });

    /// <summary>The bytes of a sound, whose name comes without an ending.</summary>
    public abstract Task<byte[]> GetAudioClip(string filename);

    /// <summary>The text at a full address (http, https or file), whatever the status, past all caches.</summary>
    public abstract Task<string> LoadTextFile(string fileUrl);

    /// <summary>Drops a file that the caller has found unusable, so that the next request downloads it again.</summary>
    public abstract void Discard(string filename);

    /// <summary>Later requests no longer share what was decoded so far.</summary>
    public abstract void PurgeTextureCache();

    /// <summary>Without the byte-order mark that some editors write.</summary>
    protected static string ReadText(byte[] bytes) => new StreamReader(new MemoryStream(bytes)).ReadToEnd();

    /// <summary>Puts what was wanted before the reason why it did not come.</summary>
    protected static Task<T> Explained<T>(Task<T> loading, string failed) => loading.ContinueWith(
        _ => loading.Exception?.InnerException is IOException reason
            ? throw new IOException($"{failed} ({reason.Message})", reason)
            : loading.GetAwaiter().GetResult(),
        CancellationToken.None, TaskContinuationOptions.ExecuteSynchronously, TaskScheduler.Default);
}
