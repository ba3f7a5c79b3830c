using System.Net;
using System.Net.Sockets;
using System.Runtime.InteropServices;

namespace Hollowmere.Protocol;

/// <summary>One end of an open connection, the client's or the server's. Nothing here ever waits.</summary>
public sealed class Line : IDisposable
{
    const int MostUnsentBytes = 1 << 20;

    readonly Socket socket;
    readonly FrameCutter cutter;
    readonly byte[] chunk = new byte[ISocketService.RECEIVE_BUFFER_MAX_SIZE];
    readonly List<byte> unsent = [];

    /// <param name="patienceSeconds">A peer that acknowledges nothing for about so long is gone.</param>
    public Line(Socket socket, int frameLimit, int patienceSeconds = 20)
    {
        (this.socket, cutter) = (socket, new(frameLimit));
        LocalEndPoint = socket.LocalEndPoint as IPEndPoint;
        var peer = (socket.RemoteEndPoint as IPEndPoint)?.Address;
        OtherMachine = Equals(peer, LocalEndPoint?.Address) ? null : peer;
        socket.Blocking = false;
        socket.NoDelay = true;
        GiveUpAfter(patienceSeconds);
    }

    public Socket Socket => socket;

    public IPEndPoint? LocalEndPoint { get; }

    /// <summary>The machine at the other end; null if both ends are on this one.</summary>
    public IPAddress? OtherMachine { get; }

    /// <summary>What the system cannot take now is kept for the next <see cref="Receive"/>.</summary>
    /// <exception cref="SocketException">The peer is gone, or has stopped reading.</exception>
    public void Send(ReadOnlySpan<byte> bytes)
    {
        unsent.AddRange(bytes);
        Flush();
        if (unsent.Count > MostUnsentBytes) throw new SocketException((int)SocketError.TimedOut, "The other side has stopped reading.");
    }

    /// <summary>Reads at most one chunk. <see cref="NextFrame"/> then gives the frames that it completed.</summary>
    /// <exception cref="SocketException">The peer is gone, in good order or not.</exception>
    /// <exception cref="InvalidDataException">A frame is too long.</exception>
    public void Receive()
    {
        Flush();
        var count = socket.Receive(chunk, SocketFlags.None, out var error);
        if (error == SocketError.WouldBlock) return;
        if (error != SocketError.Success) throw new SocketException((int)error);
        if (count == 0) throw new SocketException((int)SocketError.Disconnecting, "The other side closed the connection.");
        cutter.Add(chunk.AsSpan(0, count));
    }

    public byte[]? NextFrame() => cutter.Next();

    public void Dispose() => socket.Dispose();

    /// <summary>
    /// Sets when a silent peer counts as gone. Keep-alive watches only an idle line; for sent bytes that nobody acknowledges, each system
    /// has an option of its own.
    /// </summary>
    void GiveUpAfter(int seconds)
    {
        const int LinuxUserTimeout = 18, WindowsMaxRetransmission = 5, MacRetransmissionDropTime = 0x80;
        socket.SetSocketOption(SocketOptionLevel.Socket, SocketOptionName.KeepAlive, true);
        socket.SetSocketOption(SocketOptionLevel.Tcp, SocketOptionName.TcpKeepAliveTime, Math.Max(1, seconds / 2));
        socket.SetSocketOption(SocketOptionLevel.Tcp, SocketOptionName.TcpKeepAliveInterval, Math.Max(1, seconds / 10));
        var (option, value) = OperatingSystem.IsWindows() ? (WindowsMaxRetransmission, seconds)
            : OperatingSystem.IsMacOS() ? (MacRetransmissionDropTime, seconds) : (LinuxUserTimeout, seconds * 1000);
        try
        {
            socket.SetRawSocketOption((int)ProtocolType.Tcp, option, BitConverter.GetBytes(value));
            socket.SetSocketOption(SocketOptionLevel.Tcp, SocketOptionName.TcpKeepAliveRetryCount, 5);
        }
        catch (SocketException) { /* A system without them finds out later, but does. */ }
    }

    void Flush()
    {
        if (unsent.Count == 0) return;
        var count = socket.Send(CollectionsMarshal.AsSpan(unsent), SocketFlags.None, out var error);
        if (error is not (SocketError.Success or SocketError.WouldBlock)) throw new SocketException((int)error);
        unsent.RemoveRange(0, Math.Max(count, 0));
    }
}
