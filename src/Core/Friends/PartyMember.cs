namespace Hollowmere.Core;

public sealed class PartyMember(string username, bool hasInvitePowers, bool isHost)
{
    public string Username { get; } = username;
    public bool HasInvitePowers { get; set; } = hasInvitePowers;
    public bool IsHost { get; set; } = isHost;
}

/// <summary>An invitation that the party has sent, and what became of it.</summary>
public sealed class PartyMemberInvite
{
    public string Username { get; init; } = "";
    public PartyMemberInviteStatus Status { get; set; }
}

/// <summary>One line of the party's chat, with the local time at which it came.</summary>
public sealed record PartyChatMessageData(string From, string Message, DateTime At);
