namespace Hollowmere.Protocol;

/// <summary>A line to nowhere, for tests and the gallery: it takes whatever is sent, and answers a connect at the next poll.</summary>
public sealed class DummySocketService : ISocketService
{
    bool isConnecting;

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
}
