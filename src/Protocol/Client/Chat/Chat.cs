namespace Hollowmere.Protocol.Client;

public sealed class ChatMessage(string message) : BaseMessage
{
    public string Message = message;

    public override MessageType MessageId => MessageType.ChatMessage;

    protected override void Fields(ref Wire wire) => wire.Text(ref Message);
}

public sealed class AFKMessage(AFKStatus status) : BaseMessage
{
    public AFKStatus Status = status;

    public override MessageType MessageId => MessageType.AwayFromKeyboard;

    protected override void Fields(ref Wire wire) => wire.Raw(ref Status);
}

public sealed class PingMessage : BaseMessage
{
    public override MessageType MessageId => MessageType.Ping;
}
