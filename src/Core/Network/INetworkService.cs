namespace Hollowmere.Core;

/// <summary>What the last check of the way to the internet found.</summary>
public enum ReachabilityStatus { Offline, PendingVerification, Error, Mismatch, NetVerified }

/// <summary>The one way to the server: sends the client's messages, and hands the server's to those who registered for them.</summary>
public abstract class INetworkService(SharedInfoProfile profile)
{
    readonly Dictionary<Type, Signal<Server.BaseMessage>> callbacks = [];

    public SharedInfoProfile Profile { get; } = profile;

    public abstract bool IsConnected { get; }

    /// <summary>The last <see cref="Disconnect"/> asked that the player be told nothing. <see cref="Connect"/> clears it.</summary>
    public bool IsDisconnectNotificationMuted { get; protected set; }

    public ReachabilityStatus NetworkStatus { get; set; }

    /// <summary>Whether a reset of the next connection counts as an unexpected error, which is reported as a bug.</summary>
    public bool EnableReportingHostDisconnects { get; set; }

    public abstract Signal OnConnected { get; }

    /// <summary>A connect failed, or a message was sent without a connection.</summary>
    public abstract Signal<string> OnConnectionFailed { get; }

    /// <summary>The connection was lost.</summary>
    public abstract Signal<Disconnection> OnDisconnected { get; }

    /// <summary><see cref="VerifySocketConnection"/> found the connection unusable.</summary>
    public Signal OnClientConnectionLost { get; } = new();

    /// <summary>Every message from the server, after its own callbacks.</summary>
    public Signal<Server.BaseMessage> OnAnyMessage { get; } = new();

    /// <summary>Every message to the server, just before it is written.</summary>
    public Signal<Client.BaseMessage> OnMessageSent { get; } = new();

    /// <summary>Callbacks run inside <see cref="Poll"/>, in the order of their registration. One that throws ends the connection.</summary>
    public void RegisterCallback<T>(Action<T> callback, CancellationToken lifetime = default) where T : Server.BaseMessage, new()
    {
        if (!callbacks.TryGetValue(typeof(T), out var signal)) callbacks[typeof(T)] = signal = new();
        signal.Listen(message => callback((T)message), lifetime);
    }

    public abstract void SendMessage(Client.BaseMessage message);

    /// <summary>Returns at once; <see cref="OnConnected"/> or <see cref="OnConnectionFailed"/> answers in a later frame.</summary>
    public abstract void Connect();

    /// <summary>Raises nothing.</summary>
    public abstract void Disconnect(bool muteNotification = false);

    /// <summary>Delivers what has arrived. The program's root calls it once a frame.</summary>
    public abstract void Poll();

    public void Ping() => SendMessage(new Client.PingMessage());

    /// <summary>Whether the server can still be written to; raises <see cref="OnClientConnectionLost"/> if not.</summary>
    public abstract bool VerifySocketConnection();

    /// <summary>All messages so far, if the profile's NetworkDebugMessages is on.</summary>
    public abstract IReadOnlyList<Server.BaseMessage> GetReceivedMessages();

    /// <summary>Has no effect unless the profile is RuntimeConfigurable.</summary>
    public abstract void SetHost(string host);

    /// <summary>Delivers a frame, without its closing zero, as if it had just arrived. A failure reaches the caller.</summary>
    public abstract void Hear(byte[] frame);

    /// <summary>Delivers a message as if it had just arrived: written to bytes and read again.</summary>
    public void Hear(Server.BaseMessage message) => Hear(message.Serialize()[..^1]);

    protected void Dispatch(Server.BaseMessage message)
    {
        callbacks.GetValueOrDefault(message.GetType())?.Raise(message);
        OnAnyMessage.Raise(message);
    }
}
