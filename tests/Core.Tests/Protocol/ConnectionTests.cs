using System.Net;
using System.Net.Sockets;
using System.Runtime.InteropServices;
using static Hollowmere.Core.Tests.Frames;

namespace Hollowmere.Core.Tests;

/// <summary>The network service alone, against a bare socket on which the test plays the server.</summary>
public sealed class ConnectionTests : IDisposable
{
    readonly Clock clock = new(ServiceRig.Start);
    readonly TcpListener listener = new(IPAddress.Loopback, 0);
    readonly VYXNetworkService network;
    readonly List<string> events = [];
    readonly List<LogLine> lines = [];
    Socket? server;

    public ConnectionTests()
    {
        listener.Start();
        var log = new Log(clock);
        log.OnLine.Listen(lines.Add);
        var port = ((IPEndPoint)listener.LocalEndpoint).Port;
        network = new(new() { Host = "127.0.0.1", TCPPort = port, PublicKey = TestKey.Public, RuntimeConfigurable = true }, clock,
            log.For("Network"));
        network.OnConnected.Listen(() => events.Add("connected"));
        network.OnConnectionFailed.Listen(error => events.Add(error.Split(':')[0]));
        network.OnDisconnected.Listen(lost => events.Add($"{lost.Reason}"));
        network.OnClientConnectionLost.Listen(() => events.Add("lost"));
        network.OnAnyMessage.Listen(message => events.Add($"{message.MessageType}"));
        clock.OnPoll.Listen(network.Poll);
    }

    public void Dispose()
    {
        network.Disconnect();
        server?.Dispose();
        listener.Dispose();
    }

    [Fact]
    public void Frames_reach_their_callbacks_in_order_and_retired_ids_are_passed_over()
    {
        network.RegisterCallback<Server.StartVotingMessage>(message => events.Add($"first {message.TimeRemainingSeconds}"));
        network.RegisterCallback<Server.StartVotingMessage>(_ => events.Add("second"));
        Connect();

        Say("93 0 39 7 0 97");
        Assert.Equal(["StartNight"], events);
        Say("30 0");
        Assert.Equal(["StartNight", "first 30", "second", "StartVoting"], events);
    }

    [Theory]
    [InlineData(false, false, "NetworkError")]
    [InlineData(true, false, "NetworkError")]
    [InlineData(true, true, "UnexpectedError")]
    public void A_peer_that_is_gone_is_noticed_once_after_its_last_words(bool resets, bool reportsResets, string reason)
    {
        network.EnableReportingHostDisconnects = reportsResets;
        Connect();
        server!.Send(Bytes("226 4 0"));
        server.LingerState = new(resets, 0);
        server.Dispose();
        clock.Pass(1);

        Assert.Equal(["Disconnected", reason], events);
        Assert.False(network.VerifySocketConnection());
        Assert.Equal("lost", events[^1]);
    }

    [Theory]
    [InlineData("189 0 93 0")]
    [InlineData("94 0 93 0")]
    public void A_malformed_frame_or_a_failing_callback_ends_the_connection(string bytes)
    {
        network.RegisterCallback<Server.StartDayMessage>(_ => throw new InvalidOperationException());
        Connect();
        Say(bytes);

        Assert.Equal(["UnexpectedError"], events);
        Assert.Single(lines, line => line.Level == LogLevel.Exception);
    }

    [Fact]
    public void A_frame_without_end_ends_the_connection()
    {
        Connect();
        var chunk = Enumerable.Repeat((byte)'a', ISocketService.RECEIVE_BUFFER_MAX_SIZE).ToArray();
        for (var sent = 0; sent < ISocketService.MESSAGE_BUFFER_MAX_SIZE; sent += server!.Send(chunk)) clock.Turn();
        clock.PassUntil(() => !network.IsConnected);

        Assert.Equal(["UnexpectedError"], events);
    }

    [Fact]
    public void A_callback_that_reconnects_leaves_the_old_chunk_behind()
    {
        network.RegisterCallback<Server.StartNightMessage>(_ =>
        {
            network.Disconnect(muteNotification: true);
            network.Connect();
        });
        Connect();
        Say("93 0 94 0 97");
        using var earlier = server;
        server = listener.AcceptSocket();
        Say("96 0");

        Assert.Equal(["StartNight", "connected", "StartDiscussion"], events);
        Assert.False(network.IsDisconnectNotificationMuted);
    }

    [Fact]
    public void A_server_that_stops_reading_never_holds_the_frame_up()
    {
        Connect();
        var page = new Client.SendLastWillMessage(new('a', 100_000));
        for (var count = 0; count < 1000 && network.IsConnected; count++) network.SendMessage(page);

        Assert.Equal(["NetworkError"], events);
    }

    [Fact]
    public void A_peer_that_vanishes_is_noticed_although_something_was_sent()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "Only Linux lets a socket drop all packets.");
        using var client = new TcpClient("127.0.0.1", network.Profile.TCPPort);
        using var line = new Line(client.Client, frameLimit: 100, patienceSeconds: 1);
        DropAllPackets(server = listener.AcceptSocket());

        line.Send("vote"u8);

        Assert.True(line.Socket.Poll(TimeSpan.FromSeconds(30), SelectMode.SelectRead));
        Assert.Throws<SocketException>(line.Receive);

        static void DropAllPackets(Socket socket)
        {
            const int SocketLevel = 1, AttachFilter = 26;
            var returnZero = GC.AllocateArray<long>(1, pinned: true);
            returnZero[0] = 0x06;
            long[] program = [1, Marshal.UnsafeAddrOfPinnedArrayElement(returnZero, 0)];
            socket.SetRawSocketOption(SocketLevel, AttachFilter, MemoryMarshal.AsBytes(program.AsSpan()));
            GC.KeepAlive(returnZero);
        }
    }

    [Fact]
    public void Failures_to_connect_are_told_and_an_abandoned_attempt_is_not()
    {
        network.Ping();
        network.Connect();
        network.Ping();
        network.Disconnect();
        clock.Pass(0.1);
        listener.Stop();
        network.Connect();
        clock.Pass(0.1);
        network.SetHost(new('x', 300));
        network.Connect();
        clock.Pass(0.1);

        Assert.Equal(["Attempted to send message to disconnected socket.", "Connection Failed", "Connection Failed"], events);
    }

    [Fact]
    public void A_poll_without_data_allocates_nothing()
    {
        Connect();

        // The least of many: the runtime allocates a little by itself while it warms up.
        Assert.Equal(0, Enumerable.Range(0, 100).Min(_ =>
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            network.Poll();
            return GC.GetAllocatedBytesForCurrentThread() - before;
        }));
    }

    [Fact]
    public void Even_the_most_talkative_log_holds_no_secret()
    {
        network.Profile.NetworkLogLevel = 2;
        Connect();
        network.SendMessage(TownRig.Login("Ann", "SECRET"));
        network.SendMessage(new Client.RedeemCodeMessage("SECRET"));
        network.SendMessage(new Client.SystemCommandMessage(Client.SystemCommandId.DevLogin, "SECRET"));
        network.SendMessage(new Client.ChatMessage("hi"));
        Say("233 'SECRET,' 1 0 176 'SECRET' 0 233 'SECRET,long' 0");

        var log = string.Join('\n', lines).Replace(" 0x", "");
        Assert.Contains("Bytes:03686900", log);
        Assert.Contains("Message 233: Unable to parse", log);
        Assert.DoesNotMatch($"SECRET|{Convert.ToHexString("SECRET"u8)}|{Convert.ToHexString("key"u8)}", log);
    }

    void Connect()
    {
        network.Connect();
        Assert.Empty(events);
        clock.PassUntil(() => events.Remove("connected"));
        server = listener.AcceptSocket();
        server.NoDelay = true;
    }

    void Say(string bytes)
    {
        server!.Send(Bytes(bytes));
        clock.Pass(0.1);
    }
}
