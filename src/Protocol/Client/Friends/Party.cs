namespace Hollowmere.Protocol.Client;

public sealed class PartyCreateMessage(int gameBrand) : BaseMessage
{
    public int GameBrand = gameBrand;

    public override MessageType MessageId => MessageType.PartyCreate;

    protected override void Fields(ref Wire wire) => wire.PlusOne(ref GameBrand);
}

public sealed class PartyInviteMessage(string username) : BaseMessage
{
    public string Username = username;

    public override MessageType MessageId => MessageType.PartyInvite;

    protected override void Fields(ref Wire wire) => wire.Text(ref Username);
}

public sealed class PartyResponseMessage(PartyResponse response, int partyId) : BaseMessage
{
    public PartyResponse Response = response;
    public int PartyId = partyId;

    public override MessageType MessageId => MessageType.PartyResponse;

    protected override void Fields(ref Wire wire)
    {
        wire.Raw(ref Response);
        wire.Number(ref PartyId);
    }
}

public sealed class PartyLeave : BaseMessage
{
    public override MessageType MessageId => MessageType.PartyLeave;
}

public sealed class PartyMessage(string message) : BaseMessage
{
    public string Message = message;

    public override MessageType MessageId => MessageType.PartyMessage;

    protected override void Fields(ref Wire wire) => wire.Text(ref Message);
}
