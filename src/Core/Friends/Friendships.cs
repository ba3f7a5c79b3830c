/*
 * Applies the server's messages about friends, friend requests and blocked players to the shared
 * State, then raises the service's signals. Follow registers the callbacks and has to run before
 * messages can be handled. New friends arrive through Add, whether the server names them itself or
 * Confirm matches an accepted request. Add and Block both end an open request of the same account
 * through DropRequestOf. Accounts are matched by ID, except where a message or an answer offers
 * only a name.
 */
namespace Hollowmere.Core;

/// <summary>Who is a friend, who would like to be, and who is blocked.</summary>
sealed class Friendships(IFriendService friends, INetworkService network, ServiceLogger logger)
{
    /// <summary>
    /// Read from the service on each use, because ClearLists swaps in a new object. A stored
    /// reference would keep writing to the previous account's state.
    /// </summary>
    FriendsState State => friends.State;

    public void Follow()
    {
        network.RegisterCallback<Server.FriendListMessage>(message =>
        {
            // The new list replaces the old one whole, and copying keeps later additions and
            // removals out of the message's own list.
            State.Friends = [.. message.friends];
            friends.OnFriendsList.Raise(State.Friends);
        });
        network.RegisterCallback<Server.AddFriendMessage>(message => Add(message.Friend));
        network.RegisterCallback<Server.RemoveFriendMessage>(message => Remove(message.AccountId));
        network.RegisterCallback<Server.FriendUpdateMessage>(message =>
        {
            if (State.FriendWith(message.AccountID) is not { } friend) return;
            friend.Status = message.Status;
            friends.OnFriendUpdated.Raise(friend);
        });
        network.RegisterCallback<Server.FriendsNewUsernameMessage>(message => Rename(message.OldUsername, message.NewUsername));
        network.RegisterCallback<Server.FriendRequestNotificationMessage>(message => TakeRequests(message.notifications));
        network.RegisterCallback<Server.AddFriendRequestMessage>(message => TakeAnswer(message.Success));
        network.RegisterCallback<Server.ConfirmFriendRequestMessage>(Confirm);
        network.RegisterCallback<Server.DeclinedFriendRequestMessage>(_ => logger.Log("HandleDeclinedFriendRequest"));
        network.RegisterCallback<Server.BlockedUserListMessage>(message =>
        {
            State.BlockedUsers = [.. message.blockedUsers];
            friends.OnBlockedUsersList.Raise(State.BlockedUsers);
        });
        network.RegisterCallback<Server.BlockedUserAddedMessage>(message => Block(message.blockedUser));
        network.RegisterCallback<Server.BlockedUserRemovedMessage>(message =>
        {
            // Takes the newest entry for the account. If the message names nobody, the comparison
            // is with null, nothing matches and the callback ends. Listeners get the listed
            // object, not the one in the message.
            if (State.BlockedUsers.FindLast(blocked => blocked.AccountId == message.blockedUser?.AccountId) is not { } pardoned) return;
            State.BlockedUsers.Remove(pardoned);
            friends.OnBlockedUserRemoved.Raise(pardoned);
        });
    }

    /// <summary>Changes the name in every list, as whatever the player asks about somebody is sent with the name that is listed.</summary>
    void Rename(string oldName, string newName)
    {
        if (State.Friends.Find(friend => UserName.Same(friend.UserName, oldName)) is { } friend)
        {
            friend.UserName = newName;
            friends.OnFriendUpdated.Raise(friend);
        }
        // Confirm builds the friend from this name, so a change between acceptance and
        // confirmation has to be recorded here.
        if (State.AcceptedRequests.Find(request => UserName.Same(request.UserName, oldName)) is { } accepted) accepted.UserName = newName;
        // FindIndex gives -1 when nobody matches, which fails the pattern. The index is needed to
        // put the replacement in the same place.
        if (State.FriendRequests.FindIndex(request => UserName.Same(request.UserName, oldName)) is >= 0 and var place)
        {
            // A new object, because the notifications keep one row for each object.
            State.FriendRequests[place] = new(newName, State.FriendRequests[place].AccountId);
            friends.OnCountsChanged.Raise();
        }
        if (State.BlockedUsers.Find(blocked => UserName.Same(blocked.UserName, oldName)) is { } foe)
        {
            foe.UserName = newName;
            friends.OnBlockedUsersList.Raise(State.BlockedUsers);
        }
    }

    void TakeRequests(List<FriendRequest> requests)
    {
        var askers = State.FriendRequests.Select(request => request.AccountId).ToHashSet();
        // Add returns false for an account already in the set, which drops both listed requests
        // and repeats within the message. With 7 listed, an incoming 7, 9, 9 leaves a single 9.
        var fresh = requests.FindAll(request => askers.Add(request.AccountId));
        // Stops when everything received was known already. An empty message goes on, and
        // listeners are told with an empty list.
        if (fresh.Count == 0 && requests.Count > 0) return;
        State.FriendRequests.AddRange(fresh);
        friends.OnReceivedFriendRequests.Raise(fresh);
        logger.Log($"HandleFriendRequestNotification: you have {State.FriendRequests.Count} friend requests.");
    }

    void TakeAnswer(bool wasPassedOn)
    {
        // Must come before the check and the signal below, since AskedEachOther looks for a friend
        // with this name. The name is taken off the queue for a refusal too, which keeps later
        // answers in step.
        State.LastAnsweredFor = State.AskedToBeFriends.TryDequeue(out var name) ? name : "";
        // Whoever had asked the player already is a friend by now, and no request is pending.
        if (wasPassedOn && friends.AskedEachOther is null) friends.AddFriendToRecentlyInvitedList(State.LastAnsweredFor);
        friends.OnAddFriendRequest.Raise(wasPassedOn);
    }

    void Confirm(Server.ConfirmFriendRequestMessage message)
    {
        logger.Log($"HandleConfirmFriendRequest {(message.Success ? "Success" : "Failure")}");
        // A failure, or a confirmation for an account that is not among the accepted requests,
        // adds nobody. After a failure the request stays there until the player accepts one from
        // the same account again.
        if (!message.Success || State.AcceptedRequests.Find(request => request.AccountId == message.AccountID) is not { } confirmed) return;
        State.AcceptedRequests.Remove(confirmed);
        Add(new Friend(confirmed.UserName, message.AccountID, message.Status, false));
    }

    void Add(Friend friend)
    {
        // The same account is not listed twice, but the steps below run and the signal is raised
        // either way.
        if (State.FriendWith(friend.AccountId) is null) State.Friends.Add(friend);
        State.RecentFriendRequests.RemoveAll(name => UserName.Same(name, friend.UserName));
        // The two may have asked each other.
        DropRequestOf(friend.AccountId);
        friends.OnFriendAdded.Raise(friend);
    }

    void Remove(int accountId)
    {
        if (State.FriendWith(accountId) is not { } friend) return;
        State.Friends.Remove(friend);
        // The conversation goes too, as its unread lines would otherwise still count in
        // GetTotalNumberOfUnreadMessages.
        State.Conversations.Remove(accountId);
        friends.OnFriendRemoved.Raise(friend);
    }

    void Block(BlockedUser? blocked)
    {
        if (blocked is null)
        {
            logger.Log("The server named nobody to block.");
            return;
        }
        State.BlockedUsers.Add(blocked);
        // No message takes the request back, and accepting it would fail.
        DropRequestOf(blocked.AccountId);
        friends.OnBlockedUserAdded.Raise(blocked);
    }

    void DropRequestOf(int accountId)
    {
        // Callers need not check first: without an open request from the account, nothing changes
        // and no signal is raised.
        if (State.FriendRequests.Find(request => request.AccountId == accountId) is not { } settled) return;
        State.FriendRequests.Remove(settled);
        friends.OnRemoveFriendRequest.Raise(settled);
    }
}
