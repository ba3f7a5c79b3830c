/*
 * Lets the player block and unblock others. BlockUser and UnblockUser only send a request;
 * BlockedUsers changes when the server's messages reach the handlers that ListenForBlocks
 * registers.
 */
namespace Hollowmere.Core;

public sealed partial class FriendService
{
    public override void BlockUser(string name)
    {
        if (name != "") network.SendMessage(new Client.BlockUserMessage(name));
    }

    public override void UnblockUser(BlockedUser blockedUser) => network.SendMessage(new Client.UnblockUserMessage(blockedUser.UserName));

    void ListenForBlocks()
    {
        // The full list replaces the old one and raises neither signal.
        network.RegisterCallback<Server.BlockedUserListMessage>(message => BlockedUsers = [.. message.blockedUsers]);
        network.RegisterCallback<Server.BlockedUserAddedMessage>(message =>
        {
            if (message.blockedUser is not { } blocked)
            {
                logger.Log("The server named nobody to block.");
                return;
            }
            BlockedUsers.Add(blocked);
            // No message takes the request back, and accepting it would fail.
            DropRequestOf(blocked.AccountId);
            OnBlockedUserAdded.Raise(blocked);
        });
        network.RegisterCallback<Server.BlockedUserRemovedMessage>(message =>
        {
            // Matched by account id, so the signal carries the entry from the player's own list.
            // An unknown account, or a message that names nobody, changes nothing.
            if (BlockedUsers.FindLast(blocked => blocked.AccountId == message.blockedUser?.AccountId) is not { } pardoned) return;
            BlockedUsers.Remove(pardoned);
            OnBlockedUserRemoved.Raise(pardoned);
        });
    }
}
