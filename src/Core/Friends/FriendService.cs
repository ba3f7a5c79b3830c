namespace Hollowmere.Core;

public sealed partial class FriendService : IFriendService
{
    readonly INetworkService network;
    readonly IUserService user;
    readonly Clock clock;
    readonly ServiceLogger logger;
    readonly List<FriendRequest> acceptedRequests = [];

    // The server's answers name nobody, but come in the order of the questions.
    readonly Queue<string> askedToBeFriends = [];
    string mostRecentFriendInvitedUserName = "";

    public FriendService(INetworkService network, IUserService user, Clock clock, ServiceLogger logger)
    {
        (this.network, this.user, this.clock, this.logger) = (network, user, clock, logger);
        mutes = new(MutedPartyMembers, OnPartyMemberIgnored, logger, "members", "muted members");
        ListenForFriends();
        ListenForBlocks();
        network.RegisterCallback<Server.FriendMessage>(TakeLine);
        ListenForParty();
        ListenForInvitations();
        ListenForCounts();
    }

    public override void ClearLists()
    {
        System.Collections.IList[] lists =
        [
            Friends, FriendRequests, acceptedRequests, RecentFriendRequests, BlockedUsers,
            PartyInvites, PartyMemberInvites, PartyMembers, MutedPartyMembers, PartyChatMessages, KickedNotifications,
        ];
        foreach (var list in lists) list.Clear();
        conversations.Clear();
        askedToBeFriends.Clear();
        joins.Clear();
    }

    public override int GetNumberOfFriendsOnline() => Friends.Count(friend => friend.Status != ActivityStatus.Offline);

    public override void InviteFriend(string name)
    {
        if (name == "") return;
        mostRecentFriendInvitedUserName = name;
        askedToBeFriends.Enqueue(name);
        network.SendMessage(new Client.FriendAddMessage(name));
    }

    public override string GetMostRecentFriendInvitedUserName() => mostRecentFriendInvitedUserName;

    public override void ClearMostRecentFriendInvitedUserName() => mostRecentFriendInvitedUserName = "";

    public override void AddFriendToRecentlyInvitedList(string username)
    {
        if (username != "") RecentFriendRequests.Add(username.ToLowerInvariant());
    }

    public override void AcceptFriendRequest(FriendRequest request)
    {
        network.SendMessage(new Client.FriendConfirmMessage(request.AccountId, request.UserName));
        FriendRequests.Remove(request);
        acceptedRequests.Add(request);
        OnRemoveFriendRequest.Raise(request);
    }

    public override void DeclineFriendRequest(FriendRequest request)
    {
        network.SendMessage(new Client.FriendDeclineMessage(request.AccountId));
        FriendRequests.Remove(request);
        OnRemoveFriendRequest.Raise(request);
    }

    public override void RemoveFriend(Friend friend) =>
        network.SendMessage(new Client.FriendRemoveMessage(friend.AccountId, friend.UserName));

    public override void ToggleBestFriend(Friend friend, bool isBest)
    {
        friend.BestFriend = isBest;
        // So that lists put the row in its new place.
        OnFriendRemoved.Raise(friend);
        OnFriendAdded.Raise(friend);
        network.SendMessage(new Client.ToggleBestFriendMessage(friend.UserName, isBest));
    }

    void ListenForFriends()
    {
        network.RegisterCallback<Server.FriendListMessage>(message =>
        {
            Friends = [.. message.friends];
            OnFriendsList.Raise(Friends);
        });
        network.RegisterCallback<Server.AddFriendMessage>(message => Add(message.Friend));
        network.RegisterCallback<Server.RemoveFriendMessage>(message => Remove(message.AccountId));
        network.RegisterCallback<Server.FriendUpdateMessage>(message =>
        {
            if (FindFriend(message.AccountID) is not { } friend) return;
            friend.Status = message.Status;
            OnFriendUpdated.Raise(friend);
        });
        network.RegisterCallback<Server.FriendsNewUsernameMessage>(message =>
        {
            if (Friends.Find(friend => UserName.Same(friend.UserName, message.OldUsername)) is not { } renamed) return;
            renamed.UserName = message.NewUsername;
            OnFriendUpdated.Raise(renamed);
        });
        network.RegisterCallback<Server.FriendRequestNotificationMessage>(message =>
        {
            var askers = FriendRequests.Select(request => request.AccountId).ToHashSet();
            var fresh = message.notifications.FindAll(request => askers.Add(request.AccountId));
            if (fresh.Count == 0 && message.notifications.Count > 0) return;
            FriendRequests.AddRange(fresh);
            OnReceivedFriendRequests.Raise(fresh);
            logger.Log($"HandleFriendRequestNotification: you have {FriendRequests.Count} friend requests.");
        });
        network.RegisterCallback<Server.AddFriendRequestMessage>(message =>
        {
            // Who had asked already is a friend by now, and nothing is pending.
            if (askedToBeFriends.TryDequeue(out var name) && message.Success && !Friends.Exists(friend => UserName.Same(friend.UserName, name)))
                AddFriendToRecentlyInvitedList(name);
            OnAddFriendRequest.Raise(message.Success);
        });
        network.RegisterCallback<Server.ConfirmFriendRequestMessage>(Confirm);
        network.RegisterCallback<Server.DeclinedFriendRequestMessage>(_ => logger.Log("HandleDeclinedFriendRequest"));
    }

    void ListenForCounts()
    {
        foreach (var signal in (Signal<Friend>[])[OnFriendAdded, OnFriendRemoved, OnFriendUpdated]) Recount(signal);
        Recount(OnFriendsList);
        Recount(OnReceivedFriendRequests);
        Recount(OnRemoveFriendRequest);
        Recount(OnAddPartyInvite);
        Recount(OnRemovePartyInvite);
        OnFriendChatMessage.Listen((_, _) => OnCountsChanged.Raise());
        foreach (var signal in (Signal[])[OnKickedFromParty, OnRemovedKick, OnPartyJoinFailed]) signal.Listen(OnCountsChanged.Raise);

        void Recount<T>(Signal<T> signal) => signal.Listen(_ => OnCountsChanged.Raise());
    }

    Friend? FindFriend(int accountId) => Friends.Find(friend => friend.AccountId == accountId);

    void Confirm(Server.ConfirmFriendRequestMessage message)
    {
        logger.Log($"HandleConfirmFriendRequest {(message.Success ? "Success" : "Failure")}");
        if (!message.Success || acceptedRequests.Find(request => request.AccountId == message.AccountID) is not { } confirmed) return;
        acceptedRequests.Remove(confirmed);
        Add(new Friend(confirmed.UserName, message.AccountID, message.Status, false));
    }

    void Add(Friend friend)
    {
        if (FindFriend(friend.AccountId) is null) Friends.Add(friend);
        RecentFriendRequests.RemoveAll(name => UserName.Same(name, friend.UserName));
        // The two may have asked each other.
        DropRequestOf(friend.AccountId);
        OnFriendAdded.Raise(friend);
    }

    void DropRequestOf(int accountId)
    {
        if (FriendRequests.Find(request => request.AccountId == accountId) is not { } settled) return;
        FriendRequests.Remove(settled);
        OnRemoveFriendRequest.Raise(settled);
    }

    void Remove(int accountId)
    {
        if (FindFriend(accountId) is not { } friend) return;
        Friends.Remove(friend);
        conversations.Remove(accountId);
        OnFriendRemoved.Raise(friend);
    }
}
