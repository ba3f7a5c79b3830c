namespace Hollowmere.Protocol;

/// <summary>No real connection, for tests and the gallery: it takes whatever is sent, and answers a connect at the next poll.</summary>
public sealed class DummySocketService : ISocketService
{
    bool isConnecting;

    public DummySocketService() { }

    /// <summary>One that sends the player to the home page once a second, in place of a login.</summary>
    public DummySocketService(Clock clock) => clock.Run(CallHome());

    public override bool IsConnected => true;

    public override void Connect(string host, int port, bool enableReportingHostDisconnects) => isConnecting = true;

    public override void Disconnect() => isConnecting = false;

    public override void Send(byte[] data) { }

    public override bool Ping(byte[] data) => true;

    public override void Poll()
    {
        if (!isConnecting) return;
        isConnecting = false;
        OnConnected.Raise();
    }

    IEnumerable<Wait> CallHome()
    {
        while (true)
        {
            yield return Wait.Seconds(1);
            OnMessageReceived.Raise([1]);
        }
    }
}
