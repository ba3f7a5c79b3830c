namespace Hollowmere.Protocol.Client;

public sealed class JoinGameMessage(int gameMode) : BaseMessage
{
    public int GameMode = gameMode;

    public override MessageType MessageId => MessageType.JoinGame;

    protected override void Fields(ref Wire wire) => wire.Raw(ref GameMode);
}

public sealed class AddRoleMessage(int roleIndex) : BaseMessage
{
    public int RoleIndex = roleIndex;

    public override MessageType MessageId => MessageType.AddRole;

    protected override void Fields(ref Wire wire) => wire.PlusOne(ref RoleIndex);
}

public sealed class RemoveRoleMessage(int roleIndex) : BaseMessage
{
    public int RoleIndex = roleIndex;

    public override MessageType MessageId => MessageType.RemoveRole;

    protected override void Fields(ref Wire wire) => wire.PlusOne(ref RoleIndex);
}

public sealed class SendAlternateRulesMessage(GameOptionEnum setting, bool flag) : BaseMessage
{
    public GameOptionEnum Setting = setting;
    public bool Flag = flag;

    public override MessageType MessageId => MessageType.SendAlternateRules;

    protected override void Fields(ref Wire wire)
    {
        wire.PlusOne(ref Setting);
        wire.Flag(ref Flag);
    }
}

public sealed class StartGameMessage : BaseMessage
{
    public override MessageType MessageId => MessageType.LobbyStartGame;
}

public sealed class RepickMessage : BaseMessage
{
    public override MessageType MessageId => MessageType.Repick;
}

public sealed class ReturnHomeMessage : BaseMessage
{
    public override MessageType MessageId => MessageType.ReturnHome;
}
