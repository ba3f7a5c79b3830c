namespace Hollowmere.Protocol.Client;

public sealed class SendLastWillMessage(string lastWill) : BaseMessage
{
    public string LastWill = lastWill;

    public override MessageType MessageId => MessageType.SendLastWill;

    protected override void Fields(ref Wire wire) => wire.Text(ref LastWill);
}

public sealed class SendDeathNoteMessage(string deathNode) : BaseMessage
{
    public string DeathNode = deathNode;

    public override MessageType MessageId => MessageType.SendDeathNote;

    protected override void Fields(ref Wire wire) => wire.Text(ref DeathNode);
}

public sealed class SendForgedWillMessage(int roleID, string will) : BaseMessage
{
    public int RoleID = roleID;
    public string Will = will;

    public override MessageType MessageId => MessageType.SendForgedWill;

    protected override void Fields(ref Wire wire)
    {
        wire.PlusOne(ref RoleID);
        wire.Text(ref Will);
    }
}

/// <summary>The note is the number of one of the prepared ones, as text.</summary>
public sealed class SendJailorDeathNoteMessage(string deathNote) : BaseMessage
{
    public string DeathNote = deathNote;

    public override MessageType MessageId => MessageType.JailorDeathNote;

    protected override void Fields(ref Wire wire)
    {
        var choice = wire.IsReading ? 0 : byte.Parse(DeathNote);
        DeathNote = $"{wire.Byte(choice + 1) - 1}";
    }
}
