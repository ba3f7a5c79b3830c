/*
 * Keeps at most one TCP connection for the client and turns what happens to it into signals.
 * Connect dials in the background and Finish takes up the result through the clock; the fields
 * line and attempt tell whether the client is connected, dialling or neither. Poll has to be
 * called again and again, since it does the reading and, through Line, also sends what an earlier
 * Send left over. A failure in Send or Poll ends in Lose, which closes the line before it raises
 * OnDisconnected, while Ping just closes it and answers false.
 */
using System.Net;
using System.Net.Sockets;

namespace Hollowmere.Protocol;

public sealed class TCPSocketService(Clock clock, ServiceLogger logger) : ISocketService
{
    static readonly TimeSpan PatiencePerAddress = TimeSpan.FromSeconds(5);

    Line? line;
    /// <summary>
    /// The dial whose result is still wanted. Replacing or clearing it is what gives up an attempt,
    /// because Finish compares its own task with this one.
    /// </summary>
    Task<Socket>? attempt;
    bool reportsHostDisconnects;

    public override bool IsConnected => line is not null;

    public override void Connect(string host, int port, bool enableReportingHostDisconnects)
    {
        Disconnect();
        reportsHostDisconnects = enableReportingHostDisconnects;
        logger.Log($"Connecting to {host}:{port}");
        var thisAttempt = attempt = clock.InBackground(() => Dial(host, port));
        // The callback holds its own task, since attempt may already name a later dial when Finish
        // runs.
        clock.After(Wait.For(thisAttempt), () => Finish(thisAttempt));
    }

    public override void Disconnect()
    {
        line?.Dispose();
        (line, attempt) = (null, null);
    }

    public override void Send(byte[] data)
    {
        if (line is null)
        {
            const string Refusal = "Attempted to send message to disconnected socket.";
            logger.LogWarning(Refusal);
            LogInternalIP("Disconnect");
            // A line that is still being dialled has not failed, and gives its own answer.
            if (attempt is null) OnConnectionFailed.Raise(Refusal);
            return;
        }
        try { line.Send(data); }
        catch (SocketException failure) { Lose("Send()", failure); }
    }

    public override bool Ping(byte[] data)
    {
        try
        {
            if (line is null) logger.LogWarning("Socket is not connected.");
            line?.Send(data);
        }
        catch (SocketException failure)
        {
            LogClosed(failure);
            Disconnect();
        }
        // False if there was no line to begin with, or if the send failed and Disconnect has just
        // cleared it.
        return IsConnected;
    }

    public override void Poll()
    {
        if (line is not { } polled) return;
        try
        {
            polled.Receive();
            // A listener may disconnect, and even connect anew: the rest of this chunk is then nobody's.
            while (line == polled && polled.NextFrame() is { } frame) OnMessageReceived.Raise(frame);
        }
        catch (Exception failure)
        {
            // If a listener has closed or replaced the line, the failure must not bring down the
            // new one, so it is only logged.
            if (line == polled) Lose("Poll()", failure);
            else logger.LogException(failure);
        }
    }

    static async Task<Socket> Dial(string host, int port)
    {
        // Thrown as it stands if the lookup gives no address at all.
        var lastFailure = new SocketException((int)SocketError.NotConnected);
        foreach (var address in await Dns.GetHostAddressesAsync(host))
        {
            Socket? socket = null;
            // Each address gets its own five seconds, so three that never answer take about
            // fifteen before the dial fails.
            using var patience = new CancellationTokenSource(PatiencePerAddress);
            try
            {
                socket = new Socket(address.AddressFamily, SocketType.Stream, ProtocolType.Tcp);
                await socket.ConnectAsync(address, port, patience.Token);
                return socket;
            }
            catch (Exception failure) when (failure is SocketException or OperationCanceledException)
            {
                socket?.Dispose();
                // A timeout arrives as a cancellation; it becomes a SocketException here so that
                // the filter in Finish catches it.
                lastFailure = failure as SocketException ?? new((int)SocketError.TimedOut);
            }
        }
        throw lastFailure;
    }

    void Finish(Task<Socket> finished)
    {
        if (finished != attempt)
        {
            // Nobody else holds the socket of a dial that was given up, so it is closed here.
            if (finished.IsCompletedSuccessfully) finished.Result.Dispose();
            return;
        }
        // Cleared before any signal is raised: a listener may call Connect again, and clearing
        // later would disown that new dial.
        attempt = null;
        // GetResult rethrows the dial's own exception, where Result would wrap it in an
        // AggregateException that the filter below misses. An ArgumentException comes, for
        // example, from a port out of range.
        try { line = new(finished.GetAwaiter().GetResult(), MESSAGE_BUFFER_MAX_SIZE); }
        catch (Exception failure) when (failure is SocketException or ArgumentException)
        {
            var error = $"Connection Failed: {failure.Message}";
            logger.LogWarning(error);
            OnConnectionFailed.Raise(error);
            return;
        }
        logger.Log("Connected");
        LogInternalIP("Connection");
        OnConnected.Raise();
    }

    void Lose(string operation, Exception failure)
    {
        // The order of the arms matters: a reset counts as UnexpectedError only if the caller of
        // Connect asked for such reports, and otherwise falls through to NetworkError.
        var (reason, kind) = failure switch
        {
            SocketException { SocketErrorCode: SocketError.ConnectionReset } when reportsHostDisconnects =>
                (DisconnectReason.UnexpectedError, "Socket Exception"),
            SocketException => (DisconnectReason.NetworkError, "Socket Exception"),
            ObjectDisposedException => (DisconnectReason.UnexpectedError, "ODE Exception"),
            { InnerException: not null } => (DisconnectReason.UnexpectedError, "Exception with Inner Exception"),
            _ => (DisconnectReason.UnexpectedError, "Exception"),
        };
        // Connections get lost; that takes one line in the log. Any other exception is a fault of ours, and is logged whole.
        if (failure is SocketException closed) LogClosed(closed);
        else logger.LogException(failure);
        // Has to come before Disconnect, because it reads the address from the line.
        LogInternalIP("Disconnect");
        // Closed before the signal, so that a listener can connect anew without having its new
        // attempt torn down here.
        Disconnect();
        var cause = failure.InnerException ?? failure;
        var trace = string.Join("\n        =================\n", Environment.StackTrace, cause.StackTrace, failure);
        OnDisconnected.Raise(new(reason, cause.Message, $"{operation} {kind} - {trace}"));
    }

    void LogClosed(SocketException failure) =>
        logger.LogWarning($"Connection Closed ({(int)failure.SocketErrorCode}/{failure.SocketErrorCode}): {failure.Message}");

    void LogInternalIP(string action) => logger.Log(line?.LocalEndPoint is { } local
        ? $"Client Internal IP Address on {action}: {local.Address}\nAddress Family: {local.AddressFamily}\nPort: {local.Port}"
        : $"Unable to retrieve Client Internal IP Address on {action}. Socket is null.");
}
