/*
 * Sends the player's party requests and applies what the server reports to the local party.
 * Requests such as CreateParty, LeaveParty, GiveHost and Kick change nothing here; the callbacks
 * from ListenForParty do that, through EnterAsHost, RemoveMember, ChangeHost, Empower and
 * ResetParty. ResetParty and RemoveKick work on local state alone. Members are matched by name
 * with UserName.Same, and the player's own rights are kept in flags beside the member list.
 */
namespace Hollowmere.Core;

// Founding and leaving a party, its members and their rights.
public sealed partial class FriendService
{
    readonly Mutes mutes;

    public override void CreateParty()
    {
        var brand = (int)user.CurrentBrand;
        // The log uses the numbering of lobbyType, one above the brand: brand 2 is logged as 3,
        // and a lobbyType of 3 is turned back into brand 2 in ListenForParty.
        logger.Log($"Sending party create request to server (CharCode equivalents): 31 & GameBrand: {brand + 1}");
        network.SendMessage(new Client.PartyCreateMessage(brand));
    }

    public override void LeaveParty() => network.SendMessage(new Client.PartyLeave());

    /// <summary>
    /// Empties the lists in place, so whoever holds one of them sees it empty. Received invitations
    /// and the notice of a kick are not touched.
    /// </summary>
    public override void ResetParty()
    {
        logger.Log("Cleaning up Party.");
        InParty = IAmPartyHost = IHavePartyInvitePower = false;
        PendingPartyInvite = null;
        PartyMembers.Clear();
        MutedPartyMembers.Clear();
        PartyChatMessages.Clear();
        PartyMemberInvites.Clear();
        // Comes last, so that listeners find the party already cleared.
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
        // Without a notice there is nothing to remove: RemoveAt(0) would throw on an empty list,
        // and no signal is due.
        if (KickedNotifications.Count == 0) return;
        KickedNotifications.RemoveAt(0);
        OnRemovedKick.Raise();
    }

    public override void ToggleMutedPartyMember(string username) => mutes.Toggle(username);

    public override void MutePartyMember(string username) => mutes.Mute(username, PartyMembers.Select(member => member.Username));

    public override void UnmutePartyMember(string username) => mutes.Unmute(username);

    void ListenForParty()
    {
        network.RegisterCallback<Server.CreatePartyLobbyMessage>(message => EnterAsHost(brand: message.lobbyType - 1));
        network.RegisterCallback<Server.LeavePartyMessage>(_ => ResetParty());
        network.RegisterCallback<Server.KickedFromPartyMessage>(_ =>
        {
            // The reset leaves KickedNotifications alone, so the order does not cost the notice. A
            // second kick before RemoveKick adds no second notice, but is still signalled.
            ResetParty();
            if (KickedNotifications.Count == 0) KickedNotifications.Add(new());
            OnKickedFromParty.Raise();
        });
        network.RegisterCallback<Server.PartyMemberLeftMessage>(
            message => RemoveMember(message.Username, PartyMemberInviteStatus.Left, OnPartyMemberLeft));
        network.RegisterCallback<Server.PartyMemberKickedMessage>(
            message => RemoveMember(message.Username, PartyMemberInviteStatus.Kicked, OnPartyMemberKicked));
        network.RegisterCallback<Server.NewPartyHostNotificationMessage>(message => ChangeHost(message.Username));
        network.RegisterCallback<Server.YouArePartyHostMessage>(_ =>
        {
            // A repeated message raises nothing, for instance after EnterAsHost has already set
            // the flag.
            if (IAmPartyHost) return;
            IAmPartyHost = true;
            OnUpdateYouArePartyHost.Raise(true);
        });
        network.RegisterCallback<Server.PartyInvitePowerNotificationMessage>(message => Empower(message.Username));
        network.RegisterCallback<Server.YouHavePartyInvitePowerMessage>(_ =>
        {
            if (IHavePartyInvitePower) return;
            IHavePartyInvitePower = true;
            OnUpdateYouHavePartyInvite.Raise(true);
        });
        network.RegisterCallback<Server.PartyChatMessage>(message =>
        {
            PartyChatMessages.Add(new(message.From, message.Message, clock.Now));
            OnPartyChatMessage.Raise(PartyChatMessages[^1]);
        });
        network.RegisterCallback<Server.HostSetPartyConfigsMessage>(OnHostSetPartyConfigs.Raise);
        network.RegisterCallback<Server.UserJoinTooFastMessage>(_ => OnUserRejoinedLobbyTooQuickly.Raise());
    }

    PartyMember? FindMember(string name) => PartyMembers.Find(member => UserName.Same(member.Username, name));

    void EnterAsHost(int brand)
    {
        // Left over from a join that a lost line cut short, it would be accepted by the party view as soon as that opens.
        PendingPartyInvite = null;
        // Set before the next signal, whose listeners thus see the player as host while InParty
        // still has its earlier value.
        IAmPartyHost = true;
        OnPartyLobbyTypeChanged.Raise(brand);
        InParty = IHavePartyInvitePower = true;
        MutedPartyMembers.Clear();
        PartyMembers.Clear();
        // The new party starts with the player as its one member, and the lists are filled before
        // OnPartyStatusChanged announces it.
        PartyMembers.Add(new(user.UserInfo.Username, hasInvitePowers: true, isHost: true));
        OnReceivedPartyMembers.Raise(PartyMembers);
        PartyMemberInvites.Clear();
        OnReceivedPartyMemberInvites.Raise(PartyMemberInvites);
        OnPartyStatusChanged.Raise(true);
        OnPartyMembersChanged.Raise();
        OnPartyMemberInvitesChanged.Raise();
    }

    /// <summary>
    /// Serves both leaving and being kicked; the caller supplies the status and the signal. The
    /// invitation and the member are looked up separately, as either may be missing. The invitation
    /// stays listed with its new status, so SetStatus can reuse it if the same name is invited
    /// again.
    /// </summary>
    void RemoveMember(string name, PartyMemberInviteStatus why, Signal<PartyMember> onRemoved)
    {
        if (FindMemberInvite(name) is { } invite)
        {
            invite.Status = why;
            OnPartyMemberInviteUpdated.Raise(invite);
        }
        if (FindMember(name) is { } member)
        {
            PartyMembers.Remove(member);
            onRemoved.Raise(member);
        }
        OnPartyMemberInvitesChanged.Raise();
    }

    void ChangeHost(string name)
    {
        // Remembered because the flag is cleared just below, while the loop still has to know
        // whether the player held the office.
        var wasHost = IAmPartyHost;
        if (wasHost)
        {
            // Only takes the office away. If the player is the one named, YouArePartyHostMessage
            // sets the flag.
            IAmPartyHost = IHavePartyInvitePower = false;
            OnUpdateYouArePartyHost.Raise(false);
        }
        // Loops over a copy, so a listener that changes PartyMembers during a signal does not
        // break the enumeration.
        foreach (var member in PartyMembers.ToList())
        {
            var isHost = UserName.Same(member.Username, name);
            // Only changed offices are reported. With A as host beside B and C, naming B updates A
            // and B and skips C.
            if (member.IsHost == isHost) continue;
            member.IsHost = isHost;
            // A host needs no such right, and loses the host's with the office. Whoever keeps it is named anew by the server.
            if (isHost || (wasHost && UserName.Same(member.Username, user.UserInfo.Username))) member.HasInvitePowers = false;
            OnUpdatePartyMember.Raise(member);
            OnNewPartyHost.Raise(member);
        }
        OnPartyMembersChanged.Raise();
    }

    void Empower(string name)
    {
        // Matches only a listed member without the right, so an unknown name or a repeated message
        // raises no signal.
        if (FindMember(name) is not { HasInvitePowers: false } member) return;
        member.HasInvitePowers = true;
        OnUpdatePartyMember.Raise(member);
        OnPartyMemberHasInvitePower.Raise(member);
        OnPartyMembersChanged.Raise();
    }
}
