/*
 * Carries messages between the game and its server over a socket. SendMessage serializes a
 * message, announces it and sends the frame; the socket's signal brings incoming frames to Hear,
 * which parses, logs and stamps them and passes them to Dispatch. Connection state and connection
 * signals are the socket's own, passed straight through. A NetworkLogLevel above 0 logs each
 * message's id, and one above 1 its bytes too, cut to the id where the message holds secrets.
 */
using System.Net;
using System.Net.NetworkInformation;

namespace Hollowmere.Core;

public sealed class VYXNetworkService : INetworkService
{
    readonly Clock clock;
    readonly ServiceLogger logger;
    readonly ISocketService socket;
    /// <summary>
    /// Filled by Hear only while NetworkDebugMessages is on. GetReceivedMessages hands out this
    /// same list, so its caller sees later messages appear in it.
    /// </summary>
    readonly List<Server.BaseMessage> receivedMessages = [];
    /// <summary>
    /// Read at Connect, so a host set while connected counts from the next Connect on.
    /// </summary>
    string host;

    public VYXNetworkService(SharedInfoProfile profile, Clock clock, ServiceLogger logger, ISocketService? socket = null) : base(profile)
    {
        this.clock = clock;
        this.logger = logger;
        host = profile.Host;
        logger.Log("Constructing VYXNetworkService...");
        this.socket = socket ?? new TCPSocketService(clock, logger);
        this.socket.OnMessageReceived.Listen(Hear);
    }

    public override bool IsConnected => socket.IsConnected;
    public override Signal OnConnected => socket.OnConnected;
    public override Signal<string> OnConnectionFailed => socket.OnConnectionFailed;
    public override Signal<Disconnection> OnDisconnected => socket.OnDisconnected;

    // The system says that there is no network when only loopback is up, but a server on this machine needs none.
    bool IsReachable => socket is DummySocketService || host == "localhost"
        || (IPAddress.TryParse(host, out var address) && IPAddress.IsLoopback(address)) || NetworkInterface.GetIsNetworkAvailable();

    public override void Connect()
    {
        // A mute lasts until here, the next attempt to connect.
        IsDisconnectNotificationMuted = false;
        socket.Connect(host, Profile.TCPPort, EnableReportingHostDisconnects);
    }

    public override void Disconnect(bool muteNotification = false)
    {
        // Once muted, a further call cannot unmute: Disconnect(true) followed by Disconnect()
        // stays muted.
        IsDisconnectNotificationMuted |= muteNotification;
        logger.Log("Disconnecting...");
        socket.Disconnect();
    }

    public override void Poll() => socket.Poll();

    public override void SendMessage(Client.BaseMessage message)
    {
        // The frame is built before listeners hear of the message, so nothing they change in it is
        // sent, and a message that fails to serialize is not announced.
        var frame = Serialize(message);
        OnMessageSent.Raise(message);
        socket.Send(frame);
    }

    public override bool VerifySocketConnection()
    {
        // Without a reachable network no ping is built or sent. A ping goes straight to the socket
        // and does not raise OnMessageSent.
        if (IsReachable && socket.Ping(Serialize(new Client.PingMessage()))) return true;
        OnClientConnectionLost.Raise();
        return false;
    }

    public override IReadOnlyList<Server.BaseMessage> GetReceivedMessages()
    {
        if (!Profile.NetworkDebugMessages)
        {
            logger.LogWarning("GetReceivedMessages() requested from the Network Service, however Network Debug Messages in " +
                "SharedInfoProfile is turned off. This will likely be empty.");
        }
        return receivedMessages;
    }

    public override void SetHost(string host)
    {
        if (Profile.RuntimeConfigurable) this.host = host;
    }

    public override void Hear(byte[] frame)
    {
        if (Profile.NetworkLogLevel > 0) logger.Log($"[Received] {(Server.MessageType)frame[0]} (Message {frame[0]})");
        var message = Server.BaseMessage.Parse(frame);
        // An unknown message counts as secret, so only its id is spelled out.
        if (Profile.NetworkLogLevel > 1) logger.Log($"[Received] Bytes: {Spell(frame, message?.HoldsSecrets ?? true)}");
        if (message is null)
        {
            logger.Log($"Message #{frame[0]} is deprecated or not yet implemented.");
            return;
        }
        // A flawed message is reported, but still stamped and dispatched.
        if (message.IsFlawed) logger.LogError(NetworkMessageParseException.Report(frame, message.HoldsSecrets));
        if (Profile.NetworkDebugMessages) receivedMessages.Add(message);
        // Stamped before Dispatch, so that listeners can read the time.
        message.Timestamp = clock.Now;
        Dispatch(message);
    }

    byte[] Serialize(Client.BaseMessage message)
    {
        var frame = message.Serialize(Profile.PublicKey);
        if (Profile.NetworkLogLevel > 0) logger.Log($"[Sending] {message.MessageId} (Message {frame[0]})");
        if (Profile.NetworkLogLevel > 1) logger.Log($"[Sending] {frame.Length} Bytes: {Spell(frame, message.HoldsSecrets)}");
        return frame;
    }

    /// <summary>
    /// Bytes 07 and A1 become "07-A1", then "0x07 0xA1"; with onlyTheId just "0x07".
    /// </summary>
    static string Spell(byte[] frame, bool onlyTheId) =>
        "0x" + BitConverter.ToString(frame, 0, onlyTheId ? 1 : frame.Length).Replace("-", " 0x");
}
