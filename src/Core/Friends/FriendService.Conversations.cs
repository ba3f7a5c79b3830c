/*
 * Keeps the player's conversations in memory, one per friend, keyed by account ID.
 * SendFriendMessage only sends; a line enters a conversation when TakeLine handles a
 * Server.FriendMessage, which may carry the player's own words or the friend's. The unread counts
 * are read from the same dictionary.
 */
namespace Hollowmere.Core;

public sealed partial class FriendService
{
    readonly Dictionary<int, FriendConversation> conversations = [];

    public override void SendFriendMessage(Friend friend, string message)
    {
        if (message.Trim() is { Length: > 0 } text) network.SendMessage(new Client.FriendMessage(friend.UserName, text));
    }

    public override FriendConversation? GetFriendConversation(Friend? friend) =>
        friend is null ? null : conversations.GetValueOrDefault(friend.AccountId);

    public override int GetTotalNumberOfUnreadMessages() => conversations.Values.Sum(conversation => conversation.NumUnreadMessages);

    public override int GetNumberOfUnreadMessages(Friend? friend) => GetFriendConversation(friend)?.NumUnreadMessages ?? 0;

    public override void MarkFriendConversationAsRead(Friend? friend)
    {
        GetFriendConversation(friend)?.MarkAsRead();
        OnCountsChanged.Raise();
    }

    /// <summary>
    /// An account without a conversation yields null, which fails the pattern, so it counts as
    /// read.
    /// </summary>
    public override bool IsFriendConversationRead(int accountId) =>
        conversations.GetValueOrDefault(accountId) is not { NumUnreadMessages: > 0 };

    void TakeLine(Server.FriendMessage message)
    {
        // Both checks come before TryAdd, so blank text or a stranger's account leaves no empty
        // conversation behind.
        if (message.Message.Trim() is not { Length: > 0 } text || FindFriend(message.AccountId) is not { } friend) return;
        var sender = message.IsSelfMessage ? FriendChatMessage.Sender.Me : FriendChatMessage.Sender.Them;
        var line = new FriendChatMessage(text, sender, clock.Now);
        // Does nothing if the conversation exists, and guarantees that the next lookup succeeds.
        conversations.TryAdd(friend.AccountId, new());
        conversations[friend.AccountId].AddMessage(line);
        OnFriendChatMessage.Raise(friend, line);
    }
}
