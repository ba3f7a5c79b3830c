namespace Hollowmere.Core;

/// <summary>Friends, conversations, blocked players and the party. Most operations only ask; the server decides.</summary>
public abstract class IFriendService
{
    internal FriendsState State { get; private set; } = new();

    // Friends.

    public List<Friend> Friends => State.Friends;

    /// <summary>Received and not yet answered.</summary>
    public List<FriendRequest> FriendRequests => State.FriendRequests;

    /// <summary>The lower-case names of those whom the player has asked and who are not friends yet.</summary>
    public List<string> RecentFriendRequests => State.RecentFriendRequests;
    public List<BlockedUser> BlockedUsers => State.BlockedUsers;

    public Signal<List<Friend>> OnFriendsList { get; } = new();
    public Signal<Friend> OnFriendUpdated { get; } = new();
    public Signal<Friend> OnFriendAdded { get; } = new();
    public Signal<Friend> OnFriendRemoved { get; } = new();

    /// <summary>Whether the server passed the player's request on.</summary>
    public Signal<bool> OnAddFriendRequest { get; } = new();

    /// <summary>
    /// Whom the last answer to a request is about, if they are a friend already: they had asked the player too, and no request is pending.
    /// </summary>
    public Friend? AskedEachOther => Friends.Find(friend => UserName.Same(friend.UserName, State.LastAnsweredFor));

    /// <summary>With the new ones only.</summary>
    public Signal<IReadOnlyList<FriendRequest>> OnReceivedFriendRequests { get; } = new();
    public Signal<FriendRequest> OnRemoveFriendRequest { get; } = new();

    public Signal<List<BlockedUser>> OnBlockedUsersList { get; } = new();
    public Signal<BlockedUser> OnBlockedUserAdded { get; } = new();
    public Signal<BlockedUser> OnBlockedUserRemoved { get; } = new();

    /// <summary>Forgets friends and party before somebody else logs in. Raises nothing.</summary>
    public void ClearLists() => State = new();
    public abstract int GetNumberOfFriendsOnline();
    public abstract void InviteFriend(string name);

    /// <summary>The last name asked for. No screen needs it, since the service itself knows which request an answer is about.</summary>
    public abstract string GetMostRecentFriendInvitedUserName();
    public abstract void ClearMostRecentFriendInvitedUserName();
    public abstract void AddFriendToRecentlyInvitedList(string username);
    public abstract void AcceptFriendRequest(FriendRequest request);
    public abstract void DeclineFriendRequest(FriendRequest request);
    public abstract void RemoveFriend(Friend friend);
    public abstract void ToggleBestFriend(Friend friend, bool isBest);
    public abstract void BlockUser(string name);
    public abstract void UnblockUser(BlockedUser blockedUser);

    // Conversations.

    public Signal<Friend, FriendChatMessage> OnFriendChatMessage { get; } = new();

    /// <summary>The line joins the conversation when the server echoes it.</summary>
    public abstract void SendFriendMessage(Friend friend, string message);
    public abstract FriendConversation? GetFriendConversation(Friend? friend);
    public abstract int GetTotalNumberOfUnreadMessages();
    public abstract int GetNumberOfUnreadMessages(Friend? friend);
    public abstract void MarkFriendConversationAsRead(Friend? friend);
    public abstract bool IsFriendConversationRead(int accountId);

    public bool IsFriendConversationRead(Friend? friend) => friend is null || IsFriendConversationRead(friend.AccountId);

    // Badges.

    /// <summary>Friend requests, party invitations and the notice of a kick.</summary>
    public int NumberOfNotifications => FriendRequests.Count + PartyInvites.Count + KickedNotifications.Count;

    /// <summary>The number of notifications, of unread lines or of friends online may have changed.</summary>
    public Signal OnCountsChanged { get; } = new();

    // One screen asks the home screen to open another.

    public Signal OnRequestShowNotifications { get; } = new();
    public Signal<int> OnRequestShowChat { get; } = new();
    public Signal<string> OnRequestShowAddFriend { get; } = new();

    public void RequestShowNotifications() => OnRequestShowNotifications.Raise();

    public void RequestShowChat(int friendId) => OnRequestShowChat.Raise(friendId);

    public void RequestShowAddFriend(string name) => OnRequestShowAddFriend.Raise(name);

    // The party.

    public bool InParty => State.Party.InParty;
    public bool IAmPartyHost => State.Party.IAmHost;
    public bool IHavePartyInvitePower => State.Party.IHaveInvitePower;

    /// <summary>The game that the party wants to play, or the last that was chosen alone.</summary>
    public GameMode? GameMode { get => State.GameMode; set => State.GameMode = value; }

    /// <summary>The player included.</summary>
    public List<PartyMember> PartyMembers => State.Party.Members;
    public List<PartyChatMessageData> PartyChatMessages => State.Party.ChatMessages;

    /// <summary>In lower case.</summary>
    public List<string> MutedPartyMembers => State.Party.Muted;

    /// <summary>One at most.</summary>
    public List<KickedFromPartyNotificationListData> KickedNotifications => State.KickedNotifications;

    /// <summary>Also raised, with true, as soon as the player answers an invitation with Loading.</summary>
    public Signal<bool> OnPartyStatusChanged { get; } = new();

    /// <summary>With the new party's brand.</summary>
    public Signal<int> OnPartyLobbyTypeChanged { get; } = new();

    public Signal<Server.HostSetPartyConfigsMessage> OnHostSetPartyConfigs { get; } = new();
    public Signal<PartyChatMessageData> OnPartyChatMessage { get; } = new();
    public Signal<List<PartyMember>> OnReceivedPartyMembers { get; } = new();
    public Signal OnPartyMembersChanged { get; } = new();
    public Signal<PartyMember> OnAddPartyMember { get; } = new();
    public Signal<PartyMember> OnUpdatePartyMember { get; } = new();
    public Signal<PartyMember> OnPartyMemberLeft { get; } = new();
    public Signal<PartyMember> OnPartyMemberKicked { get; } = new();
    public Signal<PartyMember> OnPartyMemberHasInvitePower { get; } = new();

    /// <summary>Raised for each member whose office changes: the new host and the old one.</summary>
    public Signal<PartyMember> OnNewPartyHost { get; } = new();
    public Signal<bool> OnUpdateYouArePartyHost { get; } = new();
    public Signal<bool> OnUpdateYouHavePartyInvite { get; } = new();
    public Signal<string, bool> OnPartyMemberIgnored { get; } = new();
    public Signal OnKickedFromParty { get; } = new();
    public Signal OnRemovedKick { get; } = new();
    public Signal OnUserRejoinedLobbyTooQuickly { get; } = new();

    public abstract void CreateParty();
    public abstract void LeaveParty();

    /// <summary>Forgets the party at once, and tells the server nothing.</summary>
    public abstract void ResetParty();
    public abstract void HostSetPartyConfig(int brand, int gameMode);
    public abstract void StartPartyGame(int gameMode);
    public abstract void GiveHost(PartyMember member);
    public abstract void GiveInvitePermissions(PartyMember member);
    public abstract void Kick(PartyMember member);
    public abstract void RemoveKick();
    public abstract bool IsMuted(string username);
    public abstract void ToggleMutedPartyMember(string username);
    public abstract void MutePartyMember(string username);
    public abstract void UnmutePartyMember(string username);

    // Party invitations.

    /// <summary>Sent by the party, one for each name.</summary>
    public List<PartyMemberInvite> PartyMemberInvites => State.Party.MemberInvites;

    /// <summary>Received by the player and not yet answered.</summary>
    public List<PartyInvite> PartyInvites => State.PartyInvites;

    /// <summary>Answered with Loading, and waiting for the party view to answer Accept.</summary>
    public PartyInvite? PendingPartyInvite { get => State.Party.PendingInvite; set => State.Party.PendingInvite = value; }

    public Signal<List<PartyMemberInvite>> OnReceivedPartyMemberInvites { get; } = new();
    public Signal<PartyMemberInvite> OnPartyMemberInviteUpdated { get; } = new();
    public Signal OnPartyMemberInvitesChanged { get; } = new();
    public Signal<PartyInvite> OnAddPartyInvite { get; } = new();
    public Signal<PartyInvite> OnRemovePartyInvite { get; } = new();
    public Signal<PartyResponse> OnPartyResponseSent { get; } = new();
    public Signal OnPartyJoinFailed { get; } = new();

    public abstract void InvitePlayerToParty(string username);

    /// <summary>Joining takes two answers: Loading, on which the party view opens, and Accept once it is ready.</summary>
    public abstract void SendPartyInviteResponse(PartyInvite? invite, PartyResponse response);
}
