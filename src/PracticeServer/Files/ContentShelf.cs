using System.Collections.Concurrent;
using System.Net;
using System.Text;
using Microsoft.AspNetCore.Hosting.Server;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Http.Features;
using Microsoft.AspNetCore.Server.Kestrel.Core;
using Microsoft.AspNetCore.Server.Kestrel.Transport.Sockets;
using Microsoft.Extensions.Logging.Abstractions;
using Microsoft.Extensions.Options;

namespace Hollowmere.PracticeServer;

/// <summary>What can go wrong with a download.</summary>
public enum Mishap { None, NotFound, CutShort, Rubbish, Empty }

/// <summary>The practice server's HTTP side: hands the content out, to this machine only. It answers on threads of its own.</summary>
public sealed class ContentShelf : IDisposable
{
    readonly ContentFolder content;
    readonly KestrelServer server;
    readonly string versionFolder = $"/assets.{VersionInfo.ReadShipped().Number}/";
    readonly ConcurrentDictionary<string, Mishap> mishaps = [];
    readonly ConcurrentDictionary<string, Func<IQueryCollection, string>> pages = [];

    /// <summary>Listens at once; port 0 takes a free one.</summary>
    public ContentShelf(ContentFolder? content = null, int port = 0)
    {
        this.content = content ?? ContentFolder.Find();
        // Kestrel without a host around it: no configuration, container or signal handlers, and a much quicker start.
        var options = new KestrelServerOptions();
        ListenOptions? listening = null;
        options.Listen(IPAddress.Loopback, port, endPoint => (listening = endPoint).Protocols = HttpProtocols.Http1);
        var sockets = new SocketTransportFactory(Options.Create(new SocketTransportOptions()), NullLoggerFactory.Instance);
        server = new(Options.Create(options), sockets, NullLoggerFactory.Instance);
        Task.Run(() => server.StartAsync(new Application(Answer), CancellationToken.None)).GetAwaiter().GetResult();
        Url = $"http://{listening!.IPEndPoint}";
    }

    /// <summary>"http://127.0.0.1:port"</summary>
    public string Url { get; }

    /// <summary>What a profile's <see cref="SharedInfoProfile.AssetURL"/> must be.</summary>
    public string AssetURL => $"{Url}/assets/";

    /// <summary>The names of the files that have been asked for.</summary>
    public ConcurrentQueue<string> Requests { get; } = [];

    /// <summary>Asked first for every file, on the shelf's own threads: what it gives is served in the file's place.</summary>
    public Func<string, byte[]?>? StandIn { get; set; }

    /// <summary>Lets every download of this file go wrong, until it is set to <see cref="Mishap.None"/>.</summary>
    public void Spoil(string filename, Mishap mishap) => mishaps[filename] = mishap;

    /// <summary>Answers a path such as "/leaderboard" with a text made from the query.</summary>
    public void AddPage(string path, Func<IQueryCollection, string> write) => pages[path] = write;

    public void Dispose() => Task.Run(server.Dispose).Wait();

    async Task Answer(HttpContext http)
    {
        var path = http.Request.Path.Value ?? "";
        var name = path.StartsWith(versionFolder, StringComparison.Ordinal) ? path[versionFolder.Length..] : null;
        if (name is not null) Requests.Enqueue(name);
        var mishap = mishaps.GetValueOrDefault(name ?? path);
        var body = mishap switch
        {
            Mishap.NotFound => null,
            Mishap.Rubbish => "<html><body>Please log in to use this network.</body></html>"u8.ToArray(),
            Mishap.Empty => [],
            _ when pages.TryGetValue(path, out var write) => Encoding.UTF8.GetBytes(write(http.Request.Query)),
            _ => name is null ? null : Read(name),
        };
        http.Response.StatusCode = body is null ? StatusCodes.Status404NotFound : StatusCodes.Status200OK;
        body ??= "Not on this shelf."u8.ToArray();
        http.Response.ContentLength = body.Length;
        await http.Response.Body.WriteAsync(mishap == Mishap.CutShort ? body.AsMemory(0, body.Length / 2) : body);
    }

    byte[]? Read(string name) => name switch
    {
        Manifest.InfoFile => Manifest.WriteInfo(ContentFolder.Digest(Manifest.Write(content.List()))),
        Manifest.DataFile => Manifest.Write(content.List()),
        _ when name == "" || Path.IsPathRooted(name) => null,
        _ => StandIn?.Invoke(name) ?? content.Read(name),
    };

    sealed class Application(Func<HttpContext, Task> answer) : IHttpApplication<HttpContext>
    {
        public HttpContext CreateContext(IFeatureCollection features) => new DefaultHttpContext(features);

        public Task ProcessRequestAsync(HttpContext context) => answer(context);

        // The client only sees status 500; whoever broke a file of words wants to know which.
        public void DisposeContext(HttpContext context, Exception? exception)
        {
            if (exception is InvalidDataException) Console.Error.WriteLine(exception.Message);
        }
    }
}
