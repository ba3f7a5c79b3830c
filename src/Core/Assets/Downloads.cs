/*
 * Fetches whole files into memory, with limits on size, time and number at once. The public
 * methods differ in how they word a failure and whether they insist on status 200; Send waits for
 * a turn and turns the expected exceptions into IOException, and Transfer does the reading. No
 * method tries again: that is left to the caller.
 */
using System.Net;

namespace Hollowmere.Core;

/// <summary>Downloads files over HTTP. Its errors say which address has failed.</summary>
static class Downloads
{
    /// <summary>
    /// 32 &lt;&lt; 20 is 33,554,432 bytes, or 32 MiB.
    /// </summary>
    const int MostBytes = 32 << 20, MostAtOnce = 16;

    /// <summary>
    /// The silence limit starts afresh with each chunk received, while the transfer limit covers
    /// the whole exchange. A server that trickles data is thus still cut off after 100 seconds.
    /// </summary>
    static readonly TimeSpan LongestSilence = TimeSpan.FromSeconds(15), LongestTransfer = TimeSpan.FromSeconds(100);

    // Our own queue, so that waiting for a turn does not count as the server's silence.
    static readonly SemaphoreSlim Turns = new(MostAtOnce);

    static readonly HttpClient Direct = Create(useProxy: false);

    // Finding the system's proxy takes time, and a proxy cannot reach this machine's own servers anyway.
    static readonly Lazy<HttpClient> ThroughProxy = new(() => Create(useProxy: true));

    public static async Task<byte[]> Get(string url) =>
        OnlyIfOk(url, await Send(url, (_, reason) => $"Network Error: \"{reason}\" while trying to download {url}."));

    public static async Task<byte[]> GetManifest(string url) => OnlyIfOk(url, await Send(url, LoadFailure));

    /// <summary>
    /// Reads file addresses from disk, and returns an HTTP body whatever its status.
    /// </summary>
    public static async Task<byte[]> GetWhatever(string url) =>
        Uri.TryCreate(url, UriKind.Absolute, out var uri) && uri.IsFile ? ReadLocal(uri.LocalPath) : (await Send(url, LoadFailure)).Body;

    public static byte[] ReadLocal(string path)
    {
        try { return File.ReadAllBytes(path); }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            throw new IOException(LoadFailure($"file://{path}", failure.Message), failure);
        }
    }

    static string LoadFailure(string url, string reason) => $"{reason.TrimEnd('.')}. Error attempting to download {url}";

    /// <summary>An error page must never be taken for the file.</summary>
    static byte[] OnlyIfOk(string url, (HttpStatusCode Status, byte[] Body) answer) => answer.Status == HttpStatusCode.OK
        ? answer.Body
        : throw new IOException($"[Download <color=red>Failed</color>] <b>{url}</b> (Code <b>{(int)answer.Status}</b>)");

    static async Task<(HttpStatusCode Status, byte[] Body)> Send(string url, Func<string, string, string> describeFailure)
    {
        // Stands outside the try, so that the finally releases only a turn that was really taken.
        await Turns.WaitAsync();
        try { return await Transfer(new Uri(url)); }
        catch (OperationCanceledException failure) { throw new IOException(describeFailure(url, "The server does not answer."), failure); }
        catch (Exception failure) when (failure is HttpRequestException or IOException or UriFormatException or NotSupportedException)
        {
            throw new IOException(describeFailure(url, failure.Message), failure);
        }
        finally { Turns.Release(); }
    }

    static async Task<(HttpStatusCode Status, byte[] Body)> Transfer(Uri uri)
    {
        using var whole = new CancellationTokenSource(LongestTransfer);
        // Linked to the whole transfer's token, so one token reports whichever limit is reached
        // first.
        using var patience = CancellationTokenSource.CreateLinkedTokenSource(whole.Token);
        patience.CancelAfter(LongestSilence);
        using var response = await (uri.IsLoopback ? Direct : ThroughProxy.Value)
            .GetAsync(uri, HttpCompletionOption.ResponseHeadersRead, patience.Token);
        using var stream = await response.Content.ReadAsStreamAsync(patience.Token);
        // An announced length sizes the buffer and rejects a file that is too large before its
        // body is read; without one the buffer starts at 0 and grows.
        var body = new MemoryStream(Allowed(response.Content.Headers.ContentLength ?? 0));
        var chunk = new byte[16_384];
        while (await stream.ReadAsync(chunk, patience.Token) is > 0 and var count)
        {
            patience.CancelAfter(LongestSilence);
            // Checked again for each chunk, because the length may not have been announced.
            Allowed(body.Length + count);
            body.Write(chunk, 0, count);
        }
        // If the announced length was right, the buffer is exactly full and is handed over without
        // copying. Otherwise ToArray cuts off the spare room, which would end up as zeros behind
        // the file.
        return (response.StatusCode, body.Length == body.Capacity ? body.GetBuffer() : body.ToArray());

        static int Allowed(long bytes) => bytes <= MostBytes ? (int)bytes : throw new IOException("The file is too large.");
    }

    /// <summary>
    /// The null propagator keeps tracing headers out of the requests.
    /// </summary>
    static HttpClient Create(bool useProxy) => new(new SocketsHttpHandler { UseProxy = useProxy, ActivityHeadersPropagator = null });
}
