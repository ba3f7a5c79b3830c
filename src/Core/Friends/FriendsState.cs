namespace Hollowmere.Core;

/// <summary>What the server has told an account of friends and parties. The next account begins with a new one.</summary>
sealed class FriendsState
{
    public List<Friend> Friends { get; set; } = [];
    public List<BlockedUser> BlockedUsers { get; set; } = [];

    /// <summary>By account.</summary>
    public Dictionary<int, FriendConversation> Conversations { get; } = [];

    public List<FriendRequest> FriendRequests { get; } = [];

    /// <summary>Accepted by the player, and not yet confirmed by the server.</summary>
    public List<FriendRequest> AcceptedRequests { get; } = [];

    /// <summary>Names to which the server has yet to pass on a request. Its answers name nobody, but come in this order.</summary>
    public Queue<string> AskedToBeFriends { get; } = [];

    public string LastAskedToBeFriend { get; set; } = "";

    /// <summary>Whom the server's last answer to a request was about.</summary>
    public string LastAnsweredFor { get; set; } = "";

    public List<string> RecentFriendRequests { get; } = [];

    public List<PartyInvite> PartyInvites { get; } = [];
    public List<KickedFromPartyNotificationListData> KickedNotifications { get; } = [];

    /// <summary>One entry for each answer to an invitation (Loading, then Accept). The server's verdicts come in this order.</summary>
    public Queue<PartyJoin> Joins { get; } = [];
    public PartyJoin LastJoin { get; set; } = new();

    public PartyState Party { get; set; } = new();

    /// <summary>The game that was chosen for the party. It stays chosen when the player leaves.</summary>
    public GameMode? GameMode { get; set; }

    public Friend? FriendWith(int accountId) => Friends.Find(friend => friend.AccountId == accountId);
}

/// <summary>The party that the player is in, if any. Whoever leaves it begins with a new one.</summary>
sealed class PartyState
{
    public bool InParty { get; set; }
    public bool IAmHost { get; set; }
    public bool IHaveInvitePower { get; set; }
    public PartyInvite? PendingInvite { get; set; }
    public List<PartyMember> Members { get; } = [];
    public List<PartyMemberInvite> MemberInvites { get; } = [];
    public List<PartyChatMessageData> ChatMessages { get; } = [];
    public List<string> Muted { get; } = [];

    public PartyMember? MemberNamed(string name) => Members.Find(member => UserName.Same(member.Username, name));

    public PartyMemberInvite? InviteTo(string name) => MemberInvites.Find(invite => UserName.Same(invite.Username, name));
}

sealed class PartyJoin
{
    /// <summary>Whether the failure has been told. A party view that opens later must not take this join for a success.</summary>
    public bool HasFailed { get; set; }
}
