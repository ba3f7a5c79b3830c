namespace Hollowmere.Protocol;

public enum DisconnectReason { NetworkError, UnexpectedError, None }

/// <param name="Trace">The stack traces, for whoever looks for the fault.</param>
public sealed record Disconnection(DisconnectReason Reason, string Description, string Trace);

/// <summary>The client's one connection. It carries frames, and knows nothing of what they mean.</summary>
public abstract class ISocketService
{
    public const int MESSAGE_BUFFER_MAX_SIZE = 524_800;
    public const int RECEIVE_BUFFER_MAX_SIZE = 4096;

    public Signal<byte[]> OnMessageReceived { get; } = new();
    public Signal OnConnected { get; } = new();
    public Signal<string> OnConnectionFailed { get; } = new();

    /// <summary>Raised once for a connection that was lost.</summary>
    public Signal<Disconnection> OnDisconnected { get; } = new();

    public abstract bool IsConnected { get; }

    /// <summary>Returns at once; <see cref="OnConnected"/> or <see cref="OnConnectionFailed"/> answers in a later frame.</summary>
    public abstract void Connect(string host, int port, bool enableReportingHostDisconnects);

    /// <summary>Closes the connection, or gives up the attempt. Raises nothing.</summary>
    public abstract void Disconnect();

    public abstract void Send(byte[] data);

    /// <summary>Like <see cref="Send"/>, but answers whether it worked instead of raising anything.</summary>
    public abstract bool Ping(byte[] data);

    /// <summary>Reads at most one chunk, and raises <see cref="OnMessageReceived"/> for each frame that is now whole.</summary>
    public abstract void Poll();
}
