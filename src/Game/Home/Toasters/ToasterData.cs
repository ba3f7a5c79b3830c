namespace Hollowmere.Game;

/// <summary>What one toaster says. The id is an account's or a party's.</summary>
public sealed record ToasterData(ToasterData.ToasterDataType ToasterType, int Id, string Name, string Title, string Content)
{
    public enum ToasterDataType { FriendRequest, FriendChatMessage, PartyInvite, PartyKicked }
}
