/*
 * Carries the list of blocked users and the answers to blocking or unblocking one. BlockedUser
 * maps its own fields, so the list and the single answers share one format for a user.
 */
namespace Hollowmere.Protocol.Server;

public sealed class BlockedUserListMessage() : BaseMessage(MessageType.BlockedUserList)
{
    public List<BlockedUser> blockedUsers = [];

    protected override void Fields(ref Wire wire) =>
        wire.NoneOrEach('*', blockedUsers, (ref entries, ref user) => user.Fields(ref entries));
}

/// <summary>Names no user if the server refused.</summary>
public abstract class BlockedUserMessage(MessageType messageType) : BaseMessage(messageType)
{
    public BlockedUser? blockedUser;

    protected override void Fields(ref Wire wire)
    {
        // A null user writes an empty payload, and an empty payload leaves null, so receivers must
        // check for it. The user is created only once there is something to read.
        if (wire.Has(blockedUser is not null)) (blockedUser ??= new()).Fields(ref wire);
    }
}

public sealed class BlockedUserAddedMessage() : BlockedUserMessage(MessageType.BlockedUserAdded);

public sealed class BlockedUserRemovedMessage() : BlockedUserMessage(MessageType.BlockedUserRemoved);
