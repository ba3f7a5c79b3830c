/*
 * Keeps the party's members, host, rights, chat and chosen game in step with the server. Follow
 * registers a handler for each message and must run before the messages come; the handlers change
 * friends.State.Party and then raise signals on friends. Entering as host builds a new party
 * state, while leaving and being kicked go through ResetParty. The chosen game is set in Play,
 * which also takes over its brand.
 */
using static Hollowmere.Protocol.Server.HostSetPartyConfigsMessage;
using Status = Hollowmere.Protocol.PartyMemberInviteStatus;

namespace Hollowmere.Core;

/// <summary>Who is in the player's party, with which rights, and what is said there.</summary>
sealed class PartyMembership(IFriendService friends, INetworkService network, IUserService user, Clock clock, ServiceLogger logger)
{
    /// <summary>
    /// Read anew at each use, because EnterAsHost puts another PartyState in its place.
    /// </summary>
    PartyState Party => friends.State.Party;

    public void Follow()
    {
        // This listens before any screen, so that all of them find a game chosen. A guest is told the host's game a little later.
        friends.OnPartyStatusChanged.Listen(inParty =>
        {
            // A game that is already chosen stays. Mode 0 makes Play look up the usual one.
            if (inParty && friends.GameMode is null) Play((int)PermissionLevel.Classic, modeId: 0);
        });
        // The lobby type is one above the brand, so type 1 gives brand 0.
        network.RegisterCallback<Server.CreatePartyLobbyMessage>(message => EnterAsHost(brand: message.lobbyType - 1));
        network.RegisterCallback<Server.LeavePartyMessage>(_ => friends.ResetParty());
        network.RegisterCallback<Server.KickedFromPartyMessage>(_ =>
        {
            friends.ResetParty();
            // One row is enough however often the player is kicked before it is cleared. It is
            // added before the signal, so listeners find it.
            if (friends.KickedNotifications.Count == 0) friends.KickedNotifications.Add(new());
            friends.OnKickedFromParty.Raise();
        });
        network.RegisterCallback<Server.PartyMemberLeftMessage>(
            message => Remove(message.Username, Status.Left, friends.OnPartyMemberLeft));
        network.RegisterCallback<Server.PartyMemberKickedMessage>(
            message => Remove(message.Username, Status.Kicked, friends.OnPartyMemberKicked));
        network.RegisterCallback<Server.NewPartyHostNotificationMessage>(message => ChangeHost(message.Username));
        network.RegisterCallback<Server.YouArePartyHostMessage>(_ =>
        {
            // A repeated message stops here, so the signal tells only of a real change.
            if (Party.IAmHost) return;
            Party.IAmHost = true;
            friends.OnUpdateYouArePartyHost.Raise(true);
        });
        network.RegisterCallback<Server.PartyInvitePowerNotificationMessage>(message => Empower(message.Username));
        network.RegisterCallback<Server.YouHavePartyInvitePowerMessage>(_ =>
        {
            if (Party.IHaveInvitePower) return;
            Party.IHaveInvitePower = true;
            friends.OnUpdateYouHavePartyInvite.Raise(true);
        });
        network.RegisterCallback<Server.PartyChatMessage>(message =>
        {
            // The line is stamped with the time on this machine when it arrives, and the signal
            // hands on the entry just stored.
            Party.ChatMessages.Add(new(message.From, message.Message, clock.Now));
            friends.OnPartyChatMessage.Raise(Party.ChatMessages[^1]);
        });
        network.RegisterCallback<Server.HostSetPartyConfigsMessage>(message =>
        {
            // No chosen game counts as mode 0, so a message with mode 0 then changes nothing. If a
            // game is chosen, mode 0 differs from its id and Play goes back to the brand's usual
            // game. The signal below goes out whatever the result was.
            if (message.Result == Agreed && message.GameMode != (friends.GameMode?.Id ?? 0)) Play(message.Brand, message.GameMode);
            friends.OnHostSetPartyConfigs.Raise(message);
        });
        network.RegisterCallback<Server.UserJoinTooFastMessage>(_ => friends.OnUserRejoinedLobbyTooQuickly.Raise());
    }

    void EnterAsHost(int brand)
    {
        var me = new PartyMember(user.UserInfo.Username, hasInvitePowers: true, isHost: true);
        // A new state drops what the last party left behind. The lines below write to the new one
        // through Party.
        friends.State.Party = new() { IAmHost = true };
        TakeBrand(brand);
        friends.OnPartyLobbyTypeChanged.Raise(brand);
        // The flags and the member list are filled before OnPartyStatusChanged is raised, so its
        // listeners find the party complete.
        Party.InParty = Party.IHaveInvitePower = true;
        Party.Members.Add(me);
        friends.OnReceivedPartyMembers.Raise(Party.Members);
        friends.OnReceivedPartyMemberInvites.Raise(Party.MemberInvites);
        // This also runs the listener from Follow, which picks a game if there is none yet.
        friends.OnPartyStatusChanged.Raise(true);
        friends.OnPartyMembersChanged.Raise();
        friends.OnPartyMemberInvitesChanged.Raise();
    }

    /// <param name="modeId">0 is the brand's usual game.</param>
    void Play(int brand, int modeId)
    {
        var rules = user.ActiveGameRules;
        var mode = modeId == 0 ? rules.UsualModeOf((PermissionLevel)brand) : rules.GameModes.GetValueOrDefault(modeId);
        // Brand and game change together or not at all. An unknown mode id other than 0 leaves
        // both as they were, without a warning.
        if (mode is not null)
        {
            TakeBrand(brand);
            friends.GameMode = mode;
        }
        else if (modeId == 0)
            logger.LogWarning($"No default game mode was found for brand {brand}. "
                + "Check GameRules.xml to ensure at least one mode is marked with DefaultForBrand with this brand id.");
    }

    /// <summary>Shows the brand that the party plays. A brand that does not exist changes nothing.</summary>
    void TakeBrand(int brand)
    {
        // A cast from int to an enum accepts any number, so this test is what keeps unknown brands
        // out.
        if ((PermissionLevel)brand is PermissionLevel.Classic or PermissionLevel.Vethra) user.CurrentBrand = (PermissionLevel)brand;
    }

    /// <summary>
    /// Serves both leaving and being kicked; the caller gives the status and the signal that fit.
    /// The invitation and the member are looked up separately, since either may be missing.
    /// </summary>
    void Remove(string name, Status why, Signal<PartyMember> onRemoved)
    {
        if (Party.InviteTo(name) is { } invite)
        {
            invite.Status = why;
            friends.OnPartyMemberInviteUpdated.Raise(invite);
        }
        if (Party.MemberNamed(name) is { } member)
        {
            // Taken out before the signal, so listeners see the list without the member but still
            // get the member itself.
            Party.Members.Remove(member);
            onRemoved.Raise(member);
        }
        friends.OnPartyMemberInvitesChanged.Raise();
    }

    void ChangeHost(string name)
    {
        // Remembered here because the flag is cleared below, while the loop still needs to know
        // it.
        var wasHost = Party.IAmHost;
        if (wasHost)
        {
            Party.IAmHost = Party.IHaveInvitePower = false;
            friends.OnUpdateYouArePartyHost.Raise(false);
        }
        // The loop runs over a copy, so a listener that changes the member list does not break it.
        foreach (var member in Party.Members.ToList())
        {
            var isHost = UserName.Same(member.Username, name);
            // Only members whose flag flips go on. If the player A was host and B is named, A
            // loses the flag and the right to invite, then B gains the flag, and the signals go
            // out for both.
            if (member.IsHost == isHost) continue;
            member.IsHost = isHost;
            // A host needs no right to invite, and the player who was host loses it with the office, unless the server grants it anew.
            if (isHost || (wasHost && UserName.Same(member.Username, user.UserInfo.Username))) member.HasInvitePowers = false;
            friends.OnUpdatePartyMember.Raise(member);
            friends.OnNewPartyHost.Raise(member);
        }
        friends.OnPartyMembersChanged.Raise();
    }

    void Empower(string name)
    {
        // Stops for an unknown name and for a member who already has the right, so no signal is
        // repeated.
        if (Party.MemberNamed(name) is not { HasInvitePowers: false } member) return;
        member.HasInvitePowers = true;
        friends.OnUpdatePartyMember.Raise(member);
        friends.OnPartyMemberHasInvitePower.Raise(member);
        friends.OnPartyMembersChanged.Raise();
    }
}
