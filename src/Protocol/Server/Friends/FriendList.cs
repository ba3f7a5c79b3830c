/*
 * Carries the friend list, later changes to it, and private messages between friends.
 * FriendListMessage gives the full state, and the others add, remove, rename or update one friend.
 * Most find the friend by account id, but a rename gives only the old and new names. Pieces are
 * matched by position, and the separator differs: commas within a friend's entry, stars in the
 * later updates.
 */
namespace Hollowmere.Protocol.Server;

public sealed class FriendListMessage() : BaseMessage(MessageType.FriendList)
{
    public List<Friend> friends = [];

    protected override void Fields(ref Wire wire) => wire.NoneOrEach('*', friends, (ref entries, ref friend) =>
    {
        var pieces = entries.Split(',');
        pieces.Text(ref friend.UserName);
        pieces.Number(ref friend.AccountId);
        pieces.Raw(ref friend.Status);
        // This flag is a digit here and in FriendUpdateMessage but a Flag in AddFriendMessage, so
        // the three mappings can't simply be merged.
        pieces.DigitFlag(ref friend.OwnsVethra);
        // Writing always adds this fifth piece. Reading takes it only if it came, so an entry of
        // four pieces is valid and leaves BestFriend untouched.
        if (pieces.Has(true)) pieces.DigitFlag(ref friend.BestFriend);
    });
}

public sealed class AddFriendMessage() : BaseMessage(MessageType.AddFriend)
{
    public Friend Friend = new();

    protected override void Fields(ref Wire wire)
    {
        var pieces = wire.Split(',');
        pieces.Text(ref Friend.UserName);
        pieces.Number(ref Friend.AccountId);
        pieces.Raw(ref Friend.Status);
        pieces.Flag(ref Friend.OwnsVethra);
    }
}

public sealed class RemoveFriendMessage() : BaseMessage(MessageType.RemoveFriend)
{
    public int AccountId;

    protected override void Fields(ref Wire wire) => wire.Number(ref AccountId);
}

public sealed class FriendUpdateMessage() : BaseMessage(MessageType.FriendUpdate)
{
    public int AccountID;
    public ActivityStatus Status;
    public bool OwnsVethra;

    protected override void Fields(ref Wire wire)
    {
        var pieces = wire.Split('*');
        pieces.LenientNumber(ref AccountID);
        pieces.Raw(ref Status);
        pieces.DigitFlag(ref OwnsVethra);
    }
}

public sealed class FriendsNewUsernameMessage() : BaseMessage(MessageType.FriendsNewUsername)
{
    public string OldUsername = "";
    public string NewUsername = "";

    protected override void Fields(ref Wire wire)
    {
        var pieces = wire.Split('*');
        pieces.Text(ref OldUsername);
        pieces.Text(ref NewUsername);
    }
}

public sealed class FriendMessage() : BaseMessage(MessageType.FriendMessage)
{
    public int AccountId;
    public bool IsSelfMessage;
    public string Message = "";

    /// <summary>
    /// Private talk: ToString then gives just the class name in place of the bytes.
    /// </summary>
    public override bool HoldsSecrets => true;

    protected override void Fields(ref Wire wire)
    {
        var pieces = wire.Split('*');
        pieces.Number(ref AccountId);
        // 1 marks the player's own message, and any other number one from the friend. Writing uses
        // 2 for the latter.
        IsSelfMessage = pieces.Digits(IsSelfMessage ? 1 : 2) == 1;
        // The text stays last because it may itself contain a star, the separator.
        pieces.LastText(ref Message);
    }
}
