using System.Collections.Concurrent;
using System.Collections.Specialized;
using System.Net;
using System.Text;
using System.Web;

namespace Hollowmere.PracticeServer;

/// <summary>What can go wrong with a download.</summary>
public enum DownloadFault { None, NotFound, CutShort, Rubbish, Empty }

/// <summary>The practice server's HTTP side: hands the content out, to this machine only. It answers on threads of its own.</summary>
public sealed class ContentShelf : IDisposable
{
    static readonly HttpAnswer NotHere = new(HttpStatusCode.NotFound, "Not on this shelf."u8.ToArray());

    readonly ContentFolder content;
    readonly LoopbackHttp http;
    readonly string versionFolder = $"/assets.{VersionInfo.ReadShipped().Number}/";
    readonly ConcurrentDictionary<string, DownloadFault> faults = [];
    readonly ConcurrentDictionary<string, Func<NameValueCollection, string>> pages = [];

    /// <summary>Listens at once; port 0 takes a free one.</summary>
    public ContentShelf(ContentFolder? content = null, int port = 0)
    {
        this.content = content ?? ContentFolder.Find();
        http = new(port, Answer);
    }

    /// <summary>"http://127.0.0.1:port"</summary>
    public string Url => http.Url;

    /// <summary>What a profile's <see cref="SharedInfoProfile.AssetURL"/> must be.</summary>
    public string AssetURL => $"{Url}/assets/";

    /// <summary>Told the name of every file that is asked for, on the shelf's own threads.</summary>
    public Action<string>? OnAsked { get; set; }

    /// <summary>Asked first for every file, on the shelf's own threads: what it gives is served in the file's place.</summary>
    public Func<string, byte[]?>? StandIn { get; set; }

    /// <summary>Lets every download of this file go wrong, until it is set to <see cref="DownloadFault.None"/>.</summary>
    public void Spoil(string filename, DownloadFault fault) => faults[filename] = fault;

    /// <summary>Answers a path such as "/leaderboard" with a text made from the query.</summary>
    public void AddPage(string path, Func<NameValueCollection, string> write) => pages[path] = write;

    public void Dispose() => http.Dispose();

    HttpAnswer Answer(Uri address)
    {
        var path = Uri.UnescapeDataString(address.AbsolutePath);
        var name = path.StartsWith(versionFolder, StringComparison.Ordinal) ? path[versionFolder.Length..] : null;
        if (name is not null) OnAsked?.Invoke(name);
        var fault = faults.GetValueOrDefault(name ?? path);
        try
        {
            var body = fault switch
            {
                DownloadFault.NotFound => null,
                DownloadFault.Rubbish => "<html><body>Please log in to use this network.</body></html>"u8.ToArray(),
                DownloadFault.Empty => [],
                _ when pages.TryGetValue(path, out var write) => Encoding.UTF8.GetBytes(write(HttpUtility.ParseQueryString(address.Query))),
                _ => name is null ? null : Read(name),
            };
            return body is null ? NotHere : new(HttpStatusCode.OK, body, IsCutShort: fault == DownloadFault.CutShort);
        }
        // No file can have that name, or it leads out of the content.
        catch (ArgumentException) { return NotHere; }
        catch (Exception failure)
        {
            // The client only sees status 500; whoever broke a file of words wants to know which.
            Console.Error.WriteLine($"{path} cannot be served: {failure.Message}");
            return new(HttpStatusCode.InternalServerError, []);
        }
    }

    byte[]? Read(string name) => name switch
    {
        Manifest.InfoFile => Manifest.WriteInfo(ContentFolder.Digest(Manifest.Write(content.List()))),
        Manifest.DataFile => Manifest.Write(content.List()),
        _ when name == "" || Path.IsPathRooted(name) => null,
        _ => StandIn?.Invoke(name) ?? content.Read(name),
    };
}
