/*
 * Turns what the player does about friends, conversations and parties into messages to the server,
 * and answers questions from the shared State. Requests whose outcome the server decides, such as
 * RemoveFriend, BlockUser or CreateParty, leave State as it is. Others, such as accepting a friend
 * request or answering a party invitation, also note locally what a later reply will need. The
 * constructor starts the followers, which are handed this service; Friendships, for one, updates
 * the same State and raises the service's signals.
 */
namespace Hollowmere.Core;

/// <summary>Sends what the player wants. What the server tells is followed by one small class per theme.</summary>
public sealed class FriendService : IFriendService
{
    readonly INetworkService network;
    readonly IUserService user;
    readonly ServiceLogger logger;
    readonly Mutes mutes;

    public FriendService(INetworkService network, IUserService user, Clock clock, ServiceLogger logger)
    {
        (this.network, this.user, this.logger) = (network, user, logger);
        // Passes a function instead of the list, because ResetParty and ClearLists replace the
        // object that holds it. A list taken here would go stale with the first reset.
        mutes = new(() => MutedPartyMembers, OnPartyMemberIgnored, logger, "members", "muted members");
        // The followers receive this instance while it is still being built, so the fields and
        // mutes are set before them.
        new Friendships(this, network, logger).Follow();
        new Conversations(this, network, clock).Follow();
        new PartyMembership(this, network, user, clock, logger).Follow();
        new PartyInvitations(this, network, logger).Follow();
        new Badges(this).Follow();
    }

    // Friends.

    public override int GetNumberOfFriendsOnline() => Friends.Count(friend => friend.Status != ActivityStatus.Offline);

    public override void InviteFriend(string name)
    {
        if (name == "") return;
        State.LastAskedToBeFriend = name;
        // The server's answer carries no name, so Friendships.TakeAnswer takes the oldest one from
        // this queue. After asking Ann and then Bob, the first answer is about Ann. Each request
        // sent needs exactly one entry, or later answers go to the wrong name.
        State.AskedToBeFriends.Enqueue(name);
        network.SendMessage(new Client.FriendAddMessage(name));
    }

    public override string GetMostRecentFriendInvitedUserName() => State.LastAskedToBeFriend;

    /// <summary>
    /// Leaves the queue of names alone, so answers still under way keep their order.
    /// </summary>
    public override void ClearMostRecentFriendInvitedUserName() => State.LastAskedToBeFriend = "";

    public override void AddFriendToRecentlyInvitedList(string username)
    {
        // Repeated names are kept as separate entries; Friendships.Add removes every match once
        // the person is a friend.
        if (username != "") RecentFriendRequests.Add(username.ToLowerInvariant());
    }

    /// <summary>
    /// Moves the request from the open to the accepted ones. The friend is not added until
    /// Friendships.Confirm finds the account among the latter, and it takes the name from there.
    /// </summary>
    public override void AcceptFriendRequest(FriendRequest request)
    {
        network.SendMessage(new Client.FriendConfirmMessage(request.AccountId, request.UserName));
        FriendRequests.Remove(request);
        // An earlier request of this account stays listed if the server did not confirm it, and may bear a name that has changed since.
        State.AcceptedRequests.RemoveAll(earlier => earlier.AccountId == request.AccountId);
        State.AcceptedRequests.Add(request);
        OnRemoveFriendRequest.Raise(request);
    }

    /// <summary>
    /// The request goes at once; the server's reply is merely logged by Friendships.
    /// </summary>
    public override void DeclineFriendRequest(FriendRequest request)
    {
        network.SendMessage(new Client.FriendDeclineMessage(request.AccountId));
        FriendRequests.Remove(request);
        OnRemoveFriendRequest.Raise(request);
    }

    /// <summary>
    /// The friend stays listed until the server's RemoveFriendMessage arrives.
    /// </summary>
    public override void RemoveFriend(Friend friend) =>
        network.SendMessage(new Client.FriendRemoveMessage(friend.AccountId, friend.UserName));

    public override void ToggleBestFriend(Friend friend, bool isBest)
    {
        // Set before the two signals, so that listeners already see the new value. The Friends
        // list itself is not changed.
        friend.BestFriend = isBest;
        // Removing and adding makes the lists put the row in its new place.
        OnFriendRemoved.Raise(friend);
        OnFriendAdded.Raise(friend);
        network.SendMessage(new Client.ToggleBestFriendMessage(friend.UserName, isBest));
    }

    public override void BlockUser(string name)
    {
        if (name != "") network.SendMessage(new Client.BlockUserMessage(name));
    }

    public override void UnblockUser(BlockedUser blockedUser) => network.SendMessage(new Client.UnblockUserMessage(blockedUser.UserName));

    // Conversations.

    public override void SendFriendMessage(Friend friend, string message)
    {
        if (message.Trim() is { Length: > 0 } text) network.SendMessage(new Client.FriendMessage(friend.UserName, text));
    }

    /// <summary>
    /// Null stands for no friend given as well as for a friend with whom no line has been
    /// exchanged.
    /// </summary>
    public override FriendConversation? GetFriendConversation(Friend? friend) =>
        friend is null ? null : State.Conversations.GetValueOrDefault(friend.AccountId);

    public override int GetTotalNumberOfUnreadMessages() => State.Conversations.Values.Sum(conversation => conversation.NumUnreadMessages);

    public override int GetNumberOfUnreadMessages(Friend? friend) => GetFriendConversation(friend)?.NumUnreadMessages ?? 0;

    public override void MarkFriendConversationAsRead(Friend? friend)
    {
        // Without a conversation nothing is marked, yet the signal below is still raised.
        GetFriendConversation(friend)?.MarkAsRead();
        OnCountsChanged.Raise();
    }

    public override bool IsFriendConversationRead(int accountId) =>
        State.Conversations.GetValueOrDefault(accountId) is not { NumUnreadMessages: > 0 };

    // The party.

    public override void CreateParty()
    {
        var brand = (int)user.CurrentBrand;
        logger.Log($"Sending party create request to server (CharCode equivalents): 31 & GameBrand: {brand + 1}");
        network.SendMessage(new Client.PartyCreateMessage(brand));
    }

    public override void LeaveParty() => network.SendMessage(new Client.PartyLeave());

    public override void ResetParty()
    {
        logger.Log("Cleaning up Party.");
        // One assignment drops members, mutes, chat, sent invitations, rights and the pending
        // invitation. Lists fetched earlier still belong to the old party, so callers should read
        // them anew. Received invitations, the notice of a kick, the queued joins and the chosen
        // game lie outside PartyState and survive.
        State.Party = new();
        OnPartyStatusChanged.Raise(false);
    }

    public override void HostSetPartyConfig(int brand, int gameMode)
    {
        logger.Log($"Sending HostSetPartyConfig message to server: brand({brand}) gameMode({gameMode})");
        network.SendMessage(new Client.HostSetPartyConfig(brand, gameMode));
    }

    public override void StartPartyGame(int gameMode) => network.SendMessage(new Client.PartyStartMessage(gameMode));

    public override void GiveHost(PartyMember member) => network.SendMessage(new Client.PartyChangeHostMessage(member.Username));

    public override void GiveInvitePermissions(PartyMember member) =>
        network.SendMessage(new Client.PartyGiveInvitePrivilegesMessage(member.Username));

    public override void Kick(PartyMember member) => network.SendMessage(new Client.PartyKickMessage(member.Username));

    public override void RemoveKick()
    {
        if (KickedNotifications.Count == 0) return;
        KickedNotifications.RemoveAt(0);
        OnRemovedKick.Raise();
    }

    public override bool IsMuted(string username) => mutes.IsMuted(username);

    public override void ToggleMutedPartyMember(string username) => mutes.Toggle(username);

    /// <summary>
    /// Hands over the names of the current members along with the one to mute.
    /// </summary>
    public override void MutePartyMember(string username) => mutes.Mute(username, PartyMembers.Select(member => member.Username));

    public override void UnmutePartyMember(string username) => mutes.Unmute(username);

    public override void InvitePlayerToParty(string username)
    {
        if (username != "") network.SendMessage(new Client.PartyInviteMessage(username));
    }

    public override void SendPartyInviteResponse(PartyInvite? invite, PartyResponse response)
    {
        // Rejects a missing invitation and any number cast to PartyResponse that has no defined
        // member, before state changes or a message goes out.
        if (invite is null || !Enum.IsDefined(response))
        {
            logger.LogWarning(invite is null ? "Party Invite was null in SendPartyInviteResponse." : $"Unrecognized response: {response}");
            return;
        }
        logger.Log($"Sending party invite response message: Party {invite.PartyId} | Host: {invite.HostUsername} | Status {response}");
        // A guest waits for the party's game, and does not bring along the one that they chose before.
        if (response == PartyResponse.Loading) (State.LastJoin, GameMode) = (new(), null);
        else if (response == PartyResponse.Accept && State.LastJoin.HasFailed) return;
        // Loading and Accept queue the same PartyJoin, so a failure noted for one is seen by the
        // other. Queued before sending, so the entry is there when the verdict comes. Deny queues
        // nothing.
        if (response != PartyResponse.Deny) State.Joins.Enqueue(State.LastJoin);
        // Holds the invitation only between Loading and the next answer; Accept and Deny both
        // clear it.
        PendingPartyInvite = response == PartyResponse.Loading ? invite : null;
        network.SendMessage(new Client.PartyResponseMessage(response, invite.PartyId));
        if (response == PartyResponse.Loading) OnPartyStatusChanged.Raise(true);
        else
        {
            // Loading leaves the invitation listed; Accept or Deny removes it. AreSame decides
            // what matches, so the listed object need not be the one passed in.
            PartyInvites.RemoveAll(open => PartyInvitations.AreSame(open, invite));
            OnRemovePartyInvite.Raise(invite);
        }
        OnPartyResponseSent.Raise(response);
    }
}
