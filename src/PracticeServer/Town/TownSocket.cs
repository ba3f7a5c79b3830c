using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;

namespace Hollowmere.PracticeServer;

/// <summary>The town's socket: lets visitors in, reads what they say, and notices when they have gone.</summary>
public sealed class TownSocket : IDisposable
{
    const int MostConnections = 200, LongestFrame = 16_384, SecondsForAFirstWord = 10;

    readonly TownBase town;
    readonly Socket listener;
    readonly RSA key;
    readonly List<Visitor> connections = [];

    internal TownSocket(TownBase town, RSA key)
    {
        var options = town.Options;
        (this.town, this.key) = (town, key);
        listener = new(options.Address.AddressFamily, SocketType.Stream, ProtocolType.Tcp) { Blocking = false };
        try { listener.Bind(new IPEndPoint(options.Address, options.Port)); }
        catch (SocketException failure)
        {
            listener.Dispose();
            throw failure.SocketErrorCode == SocketError.AddressNotAvailable
                ? new StartException("GUI_START_NO_ADDRESS", $"{options.Address}", failure)
                : CannotListen(options.Port, failure);
        }
        listener.Listen();
        Host = $"{(options.Address.Equals(IPAddress.Any) ? IPAddress.Loopback : options.Address)}";
        Port = ((IPEndPoint)listener.LocalEndPoint!).Port;
    }

    public string Host { get; }
    public int Port { get; }
    public string PublicKey => Convert.ToBase64String(key.ExportSubjectPublicKeyInfo());

    /// <summary>Logged in or not.</summary>
    public IReadOnlyList<Visitor> Connections => connections;

    /// <summary>Rests until somebody knocks or speaks, but no longer than this.</summary>
    public void WaitForNews(TimeSpan longest)
    {
        List<Socket> sockets = [listener, .. connections.Where(visitor => visitor.IsHeard).Select(visitor => visitor.Line.Socket)];
        Socket.Select(sockets, null, null, longest);
    }

    public void Dispose()
    {
        listener.Dispose();
        connections.ForEach(visitor => visitor.Close());
    }

    internal static StartException CannotListen(int port, Exception failure) => new("GUI_START_PORT_TAKEN", $"{port}", failure);

    internal void Poll()
    {
        for (var count = 0; count < MostConnections && listener.Poll(0, SelectMode.SelectRead); count++) Admit();
        // A copy, because a login sees the same account's earlier connection off.
        foreach (var visitor in connections.ToArray()) Listen(visitor);
        while (connections.Find(visitor => visitor.IsGone) is { } gone) SeeOff(gone);
    }

    /// <summary>Closes a connection and tells the town at once.</summary>
    internal void SeeOff(Visitor visitor)
    {
        visitor.Close();
        if (!connections.Remove(visitor) || !visitor.HasAccount) return;
        visitor.Account.Visitor = null;
        town.Logger.Log($"{visitor.Name} has left.");
        town.OnLeft.Raise(visitor);
    }

    void Admit()
    {
        Socket? socket = null;
        try
        {
            socket = listener.Accept();
            // Those who have not logged in cannot keep the gate shut: the one who has stood there longest makes room.
            if (connections.Count >= MostConnections && connections.Find(visitor => !visitor.HasAccount) is { } idler) SeeOff(idler);
            if (connections.Count < MostConnections)
                connections.Add(new Visitor(new Line(socket, LongestFrame), town.Backstage.Swallows, new RateLimit(town.Clock)));
            else socket.Dispose();
        }
        catch (SocketException) { socket?.Dispose(); }
    }

    void Listen(Visitor visitor)
    {
        try
        {
            if (visitor.IsHeard) visitor.Line.Receive();
            while (visitor.IsHeard && visitor.Line.NextFrame() is { } frame)
            {
                if (!visitor.RateLimit.Spend()) throw new InvalidDataException("It talks too fast.");
                if (Client.BaseMessage.Parse(frame, key) is not { } message) continue;
                town.Backstage.PassOn(visitor, message);
                // An envelope takes a millisecond to open: the others' turn comes before the next.
                if (message.IsEncrypted) break;
            }
            if (visitor.RateLimit.SecondsUntouched > SecondsForAFirstWord) visitor.Close();
        }
        catch (Exception failure) when (failure is SocketException or InvalidDataException or NetworkMessageParseException)
        {
            if (failure is not SocketException) town.Logger.LogWarning($"A visitor is sent away: {failure.Message}");
            visitor.Close();
        }
    }

    internal static RSA OwnKey(string? folder)
    {
        // RSA makes a key at its first use, and none if one has been read by then.
        var key = RSA.Create(2048);
        if (folder is null) return key;
        var path = Path.Combine(folder, "private-key.pem");
        try { key.ImportFromPem(File.ReadAllText(path)); }
        catch (Exception failure) when (failure is IOException or ArgumentException or CryptographicException)
        {
            // Nothing that is stored depends on the key, so a lost one is simply replaced.
            PrivateFile.Write(path, key.ExportPkcs8PrivateKeyPem());
        }
        return key;
    }
}
