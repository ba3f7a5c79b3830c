/*
 * Files each friend message under the friend's account id and then announces it, once Follow has
 * registered the handler.
 */
namespace Hollowmere.Core;

/// <summary>What the player and each friend say to one another.</summary>
sealed class Conversations(IFriendService friends, INetworkService network, Clock clock)
{
    public void Follow() => network.RegisterCallback<Server.FriendMessage>(message =>
    {
        // Blank text, or an account that is not among the friends, is dropped silently.
        if (message.Message.Trim() is not { Length: > 0 } text || friends.State.FriendWith(message.AccountId) is not { } friend) return;
        var sender = message.IsSelfMessage ? FriendChatMessage.Sender.Me : FriendChatMessage.Sender.Them;
        var line = new FriendChatMessage(text, sender, clock.Now);
        friends.State.Conversations.TryAdd(friend.AccountId, new());
        friends.State.Conversations[friend.AccountId].AddMessage(line);
        // Raised after the line is stored, so listeners find the unread count already raised.
        friends.OnFriendChatMessage.Raise(friend, line);
    });
}
