using System.Net;

namespace Hollowmere.Core;

/// <summary>HTTP, with failures that say which address failed.</summary>
static class Downloads
{
    static readonly HttpClient Direct = Create(useProxy: false);

    // Finding the system's proxy takes time, and a proxy cannot reach this machine's own servers anyway.
    static readonly Lazy<HttpClient> ThroughProxy = new(() => Create(useProxy: true));

    /// <summary>Any status but 200 is a failure: an error page must never be taken for the file.</summary>
    public static async Task<byte[]> Get(string url)
    {
        var (status, body) = await Send(url);
        return status == HttpStatusCode.OK
            ? body
            : throw new IOException($"[Download <color=red>Failed</color>] <b>{url}</b> (Code <b>{(int)status}</b>)");
    }

    public static async Task<byte[]> GetWhatever(string url) =>
        new Uri(url) is { IsFile: true } file ? await File.ReadAllBytesAsync(file.LocalPath) : (await Send(url)).Body;

    static async Task<(HttpStatusCode Status, byte[] Body)> Send(string url)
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
            throw new IOException($"Network Error: \"{failure.Message}\" while trying to download {url}.", failure);
        }
    }

    static HttpClient Create(bool useProxy) =>
        new(new SocketsHttpHandler { UseProxy = useProxy, ConnectTimeout = TimeSpan.FromSeconds(15), MaxConnectionsPerServer = 16 });
}
