namespace Hollowmere.Protocol.Client;

public sealed class FriendAddMessage(string friendName) : BaseMessage
{
    public string FriendName = friendName;

    public override MessageType MessageId => MessageType.FriendAdd;

    protected override void Fields(ref Wire wire) => wire.Text(ref FriendName);
}

public sealed class FriendConfirmMessage(int accountId, string name) : BaseMessage
{
    public string Name = name;
    public int AccountId = accountId;

    public override MessageType MessageId => MessageType.FriendConfirm;

    protected override void Fields(ref Wire wire)
    {
        var pieces = wire.Split('*');
        pieces.Text(ref Name);
        pieces.Number(ref AccountId);
    }
}

public sealed class FriendRemoveMessage(int accountId, string name) : BaseMessage
{
    public string Name = name;
    public int AccountId = accountId;

    public override MessageType MessageId => MessageType.FriendRemove;

    protected override void Fields(ref Wire wire)
    {
        var pieces = wire.Split('*');
        pieces.Text(ref Name);
        pieces.Number(ref AccountId);
    }
}

public sealed class FriendDeclineMessage(int accountId) : BaseMessage
{
    public int AccountId = accountId;

    public override MessageType MessageId => MessageType.FriendDecline;

    protected override void Fields(ref Wire wire) => wire.Number(ref AccountId);
}

public sealed class FriendMessage(string friendName, string message) : BaseMessage
{
    public string FriendName = friendName;
    public string Message = message;

    public override MessageType MessageId => MessageType.FriendMessage;

    public override bool HoldsSecrets => true;

    protected override void Fields(ref Wire wire)
    {
        var pieces = wire.Split('*');
        pieces.Text(ref FriendName);
        pieces.LastText(ref Message);
    }
}

public sealed class ToggleBestFriendMessage(string friendName, bool state) : BaseMessage
{
    public string FriendName = friendName;
    public bool State = state;

    public override MessageType MessageId => MessageType.ToggleBestFriend;

    protected override void Fields(ref Wire wire)
    {
        wire.TextUntil('*', ref FriendName);
        // False is written as a zero, so the server sees nothing after the star.
        State = wire.Has(true) && wire.Byte(State ? 1 : 0) == 1;
    }
}

public sealed class BlockUserMessage(string userName) : BaseMessage
{
    public string UserName = userName;

    public override MessageType MessageId => MessageType.BlockUser;

    protected override void Fields(ref Wire wire) => wire.Text(ref UserName);
}

public sealed class UnblockUserMessage(string userName) : BaseMessage
{
    public string UserName = userName;

    public override MessageType MessageId => MessageType.UnblockUser;

    protected override void Fields(ref Wire wire) => wire.Text(ref UserName);
}
