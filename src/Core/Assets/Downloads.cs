using System.Net;

namespace Hollowmere.Core;

/// <summary>HTTP, with failures that say which address failed.</summary>
static class Downloads
{
    static readonly HttpClient Direct = Create(useProxy: false);

    // Finding the system's proxy takes time, and a proxy cannot reach this machine's own servers anyway.
    static readonly Lazy<HttpClient> ThroughProxy = new(() => Create(useProxy: true));

    public static async Task<byte[]> Get(string url) =>
        OnlyIfOk(url, await Send(url, (_, reason) => $"Network Error: \"{reason}\" while trying to download {url}."));

    public static async Task<byte[]> GetManifest(string url) => OnlyIfOk(url, await Send(url, LoadFailure));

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
        try
        {
            var uri = new Uri(url);
            using var response = await (uri.IsLoopback ? Direct : ThroughProxy.Value).GetAsync(uri);
            return (response.StatusCode, await response.Content.ReadAsByteArrayAsync());
        }
        catch (Exception failure)
            when (failure is HttpRequestException or TaskCanceledException or UriFormatException or NotSupportedException)
        {
            throw new IOException(describeFailure(url, failure.Message), failure);
        }
    }

    static HttpClient Create(bool useProxy) => new(new SocketsHttpHandler
    {
        UseProxy = useProxy, ConnectTimeout = TimeSpan.FromSeconds(15), MaxConnectionsPerServer = 16, ActivityHeadersPropagator = null,
    });
}
