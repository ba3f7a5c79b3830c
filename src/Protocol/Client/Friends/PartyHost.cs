namespace Hollowmere.Protocol.Client;

public sealed class PartyStartMessage(int gameMode) : BaseMessage
{
    public int GameMode = gameMode;

    public override MessageType MessageId => MessageType.PartyStart;

    protected override void Fields(ref Wire wire) => wire.Raw(ref GameMode);
}

public sealed class PartyChangeHostMessage(string username) : BaseMessage
{
    public string Username = username;

    public override MessageType MessageId => MessageType.PartyChangeHost;

    protected override void Fields(ref Wire wire) => wire.Text(ref Username);
}

public sealed class PartyKickMessage(string username) : BaseMessage
{
    public string Username = username;

    public override MessageType MessageId => MessageType.PartyKick;

    protected override void Fields(ref Wire wire) => wire.Text(ref Username);
}

public sealed class PartyGiveInvitePrivilegesMessage(string username) : BaseMessage
{
    public string Username = username;

    public override MessageType MessageId => MessageType.PartyGiveInvitePrivileges;

    protected override void Fields(ref Wire wire) => wire.Text(ref Username);
}

public sealed class HostSetPartyConfig(int brand, int gameMode) : BaseMessage
{
    public int Brand = brand;
    public int GameMode = gameMode;

    public override MessageType MessageId => MessageType.HostSetPartyConfig;

    protected override void Fields(ref Wire wire)
    {
        wire.PlusOne(ref Brand);
        wire.PlusOne(ref GameMode);
    }
}
