namespace Hollowmere.Protocol.Client;

/// <summary>Voting for the same seat again takes the vote back.</summary>
public sealed class VoteTargetMessage(int targetPosition) : BaseMessage
{
    public int TargetPosition = targetPosition;

    public override MessageType MessageId => MessageType.VoteTarget;

    protected override void Fields(ref Wire wire) => wire.PlusOne(ref TargetPosition);
}

public sealed class VoteGuiltyMessage : BaseMessage
{
    public override MessageType MessageId => MessageType.VoteGuilty;
}

public sealed class VoteInnocentMessage : BaseMessage
{
    public override MessageType MessageId => MessageType.VoteInnocent;
}
