namespace Hollowmere.Protocol.Client;

public sealed class RequestRankedGameMessage(int gameMode) : BaseMessage
{
    public int GameMode = gameMode;

    public override MessageType MessageId => MessageType.RequestRankedGame;

    protected override void Fields(ref Wire wire) => wire.Raw(ref GameMode);
}

public sealed class RankedQueueLeaveMessage : BaseMessage
{
    public override MessageType MessageId => MessageType.RankedQueueLeave;
}

public sealed class RankedQueueAcceptMessage : BaseMessage
{
    public override MessageType MessageId => MessageType.RankedQueueAccept;
}
