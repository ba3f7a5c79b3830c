using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Hollowmere.PracticeServer;

/// <param name="IsCutShort">Promises the whole body and sends half of it.</param>
readonly record struct HttpAnswer(HttpStatusCode Status, byte[] Body, bool IsCutShort = false);

/// <summary>
/// As much HTTP as the shelf needs: one GET a connection, from this machine only. A web framework in its place costs every start
/// 40 ms and every download of the game 35 MB.
/// </summary>
sealed class LoopbackHttp : IDisposable
{
    const int LongestRequest = 8192;

    static readonly TimeSpan Patience = TimeSpan.FromSeconds(30);

    readonly CancellationTokenSource closing = new();
    readonly TcpListener listener;
    readonly Func<Uri, HttpAnswer> answer;

    /// <exception cref="SocketException">The port is taken.</exception>
    public LoopbackHttp(int port, Func<Uri, HttpAnswer> answer)
    {
        (listener, this.answer) = (new(IPAddress.Loopback, port), answer);
        listener.Start();
        Url = $"http://{listener.LocalEndpoint}";
        Task.Run(Admit);
    }

    public string Url { get; }

    public void Dispose()
    {
        closing.Cancel();
        listener.Dispose();
    }

    async Task Admit()
    {
        while (!closing.IsCancellationRequested)
        {
            try
            {
                var customer = await listener.AcceptSocketAsync(closing.Token);
                _ = Task.Run(() => Serve(customer));
            }
            catch (Exception failure) when (failure is SocketException || closing.IsCancellationRequested) { /* One of us has gone. */ }
        }
    }

    async Task Serve(Socket customer)
    {
        using var line = new NetworkStream(customer, ownsSocket: true);
        using var patience = CancellationTokenSource.CreateLinkedTokenSource(closing.Token);
        patience.CancelAfter(Patience);
        try
        {
            var (status, body, isCutShort) = await ReadAddress(line, patience.Token) is { } address
                ? answer(address)
                : new(HttpStatusCode.BadRequest, []);
            var head = $"HTTP/1.1 {(int)status} {status}\r\nContent-Length: {body.Length}\r\nConnection: close\r\n\r\n";
            await line.WriteAsync(Encoding.ASCII.GetBytes(head), patience.Token);
            await line.WriteAsync(body.AsMemory(0, isCutShort ? body.Length / 2 : body.Length), patience.Token);
        }
        catch (Exception failure) when (failure is IOException or OperationCanceledException) { /* Hung up, or dawdled. */ }
    }

    /// <summary>Null for all that is not a whole GET of a path.</summary>
    async Task<Uri?> ReadAddress(Stream line, CancellationToken patience)
    {
        var (request, length) = (new byte[LongestRequest], 0);
        while (request.AsSpan(0, length).IndexOf("\r\n\r\n"u8) < 0)
        {
            var read = length < request.Length ? await line.ReadAsync(request.AsMemory(length), patience) : 0;
            if (read == 0) return null;
            length += read;
        }
        return Encoding.ASCII.GetString(request, 0, length).Split(' ', 3) is ["GET", ['/', ..] path, _]
            && Uri.TryCreate(Url + path, UriKind.Absolute, out var address) ? address : null;
    }
}
