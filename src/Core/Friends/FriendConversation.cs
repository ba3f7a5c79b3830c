namespace Hollowmere.Core;

/// <summary>One line between the player and a friend. The text is as it was typed, markup and all.</summary>
public sealed record FriendChatMessage(string Message, FriendChatMessage.Sender From, DateTime At)
{
    public enum Sender { Me, Them }
}

public sealed class FriendConversation
{
    readonly List<FriendChatMessage> messages = [];

    /// <summary>The player's own lines count too, until a screen has shown them.</summary>
    public int NumUnreadMessages { get; private set; }

    public IReadOnlyList<FriendChatMessage> GetMessages() => messages;

    public void AddMessage(FriendChatMessage message)
    {
        messages.Add(message);
        NumUnreadMessages++;
    }

    public void MarkAsRead() => NumUnreadMessages = 0;
}
