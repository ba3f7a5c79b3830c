namespace Hollowmere.Protocol.Client;

public sealed class RequestNameMessage(string name) : BaseMessage
{
    public string Name = name;

    public override MessageType MessageId => MessageType.RequestName;

    protected override void Fields(ref Wire wire) => wire.Text(ref Name);
}

public sealed class PrivateMessage(int toPosition, string message) : BaseMessage
{
    public int ToPosition = toPosition;
    public string Message = message;

    public override MessageType MessageId => MessageType.PrivateMessage;

    protected override void Fields(ref Wire wire)
    {
        wire.PlusOne(ref ToPosition);
        wire.Text(ref Message);
    }
}

public sealed class TauntTargetMessage(int position, int subTarget, int tauntId) : BaseMessage
{
    public int Position = position;
    public int SubTarget = subTarget;
    public int TauntId = tauntId;

    public override MessageType MessageId => MessageType.TauntTarget;

    protected override void Fields(ref Wire wire)
    {
        wire.PlusOne(ref Position);
        wire.PlusOne(ref SubTarget);
        wire.PlusOne(ref TauntId);
    }
}

public sealed class SendReportMessage(int position, int reason, string description) : BaseMessage
{
    public int Position = position;
    public int Reason = reason;
    public string Description = description;

    public override MessageType MessageId => MessageType.SendReport;

    protected override void Fields(ref Wire wire)
    {
        wire.PlusOne(ref Position);
        Reason = wire.Byte(Reason + 2) - 2;
        wire.Text(ref Description);
    }
}

/// <summary>Leaves the screen after the match. A running match is left with a ReturnHomeMessage.</summary>
public sealed class LeaveGameMessage : BaseMessage
{
    public override MessageType MessageId => MessageType.LeaveGame;
}
