namespace Hollowmere.Protocol.Client;

public sealed class ChatMessage(string message) : BaseMessage
{
    public string Message = message;

    public override MessageType MessageId => MessageType.ChatMessage;

    protected override void Fields(ref Wire wire) => wire.Text(ref Message);
}

public sealed class AFKMessage(AFKStatus status) : BaseMessage
{
    /// <summary>After so long without a key or a click, a client says that nobody is there.</summary>
    public const int SecondsUntilIdle = 300;

    public AFKStatus Status = status;

    public override MessageType MessageId => MessageType.AwayFromKeyboard;

    protected override void Fields(ref Wire wire) => wire.Raw(ref Status);
}

public sealed class PingMessage : BaseMessage
{
    public override MessageType MessageId => MessageType.Ping;
}
