/*
 * Turns the server's messages about party invitations into changes of the friends state, and then
 * into signals for the screens. Follow hooks up the four messages, and nothing is heard before it
 * is called. Invitations to the player are kept in friends.PartyInvites, while those that the
 * party sent are kept in the party's MemberInvites, with a status each.
 */
using Status = Hollowmere.Protocol.PartyMemberInviteStatus;

namespace Hollowmere.Core;

/// <summary>Follows the invitations that the player gets, and those that the party sends.</summary>
sealed class PartyInvitations(IFriendService friends, INetworkService network, ServiceLogger logger)
{
    PartyState Party => friends.State.Party;

    /// <summary>
    /// A party may invite through several hosts, so both the id and the host's name must match.
    /// </summary>
    public static bool AreSame(PartyInvite one, PartyInvite other) =>
        one.PartyId == other.PartyId && UserName.Same(one.HostUsername, other.HostUsername);

    public void Follow()
    {
        network.RegisterCallback<Server.PartyInviteNotificationMessage>(message => TakeInvite(message.PartyInvite));
        network.RegisterCallback<Server.AcceptedPartyInviteMessage>(message => TakeVerdict(message.Status));
        network.RegisterCallback<Server.PartyInviteFailedMessage>(message => Announce(SetStatus(message.Username, message.Status)));
        network.RegisterCallback<Server.PendingPartyInviteStatusMessage>(message => TakeAnswer(message.Username, message.Status));
    }

    void TakeInvite(PartyInvite invite)
    {
        if (!invite.IsValid) return;
        // A repeated invitation replaces the older one, and the removal is raised first, so that a
        // list which follows the signals does not show both.
        if (friends.PartyInvites.Find(open => AreSame(open, invite)) is { } older)
        {
            friends.PartyInvites.Remove(older);
            friends.OnRemovePartyInvite.Raise(older);
        }
        friends.PartyInvites.Add(invite);
        friends.OnAddPartyInvite.Raise(invite);
    }

    void TakeVerdict(Status status)
    {
        // Verdicts are matched to joins in the order of the queue; with none waiting, the verdict
        // counts for the last join.
        if (!friends.State.Joins.TryDequeue(out var join)) join = friends.State.LastJoin;
        // Loading gets the player in at once, but Accepted does not if the join has already
        // failed.
        var isIn = status == Status.Loading || (status == Status.Accepted && !join.HasFailed);
        logger.Log(isIn
            ? $"Received Accepted Party Invite ({status.ToString().ToUpperInvariant()}). Calling RaiseOnPartyStatusChange."
            : $"Received Accepted Party Invite ({status}). Calling RaiseOnPartyJoinFailed.");
        if (isIn)
        {
            Party.InParty = true;
            friends.OnPartyStatusChanged.Raise(true);
        }
        else if (!join.HasFailed)
        {
            // Marked so that a further refusal of the same join raises no second failure.
            join.HasFailed = true;
            // A player who is already in a party keeps it when another join fails.
            if (!Party.InParty) friends.ResetParty();
            friends.OnPartyJoinFailed.Raise();
        }
        friends.OnPartyMemberInvitesChanged.Raise();
    }

    void TakeAnswer(string name, Status status)
    {
        logger.Log($"Receive party response from {name} | status: {status}");
        var invite = SetStatus(name, status);
        if (status is Status.Loading or Status.Accepted)
        {
            // Loading and then Accepted may both come for one name, so the member is added only if
            // it is missing.
            if (Party.MemberNamed(name) is null)
            {
                Party.Members.Add(new(name, hasInvitePowers: false, isHost: false));
                friends.OnAddPartyMember.Raise(Party.Members[^1]);
            }
            friends.OnPartyMembersChanged.Raise();
        }
        Announce(invite);
    }

    PartyMemberInvite SetStatus(string name, Status status)
    {
        var invite = Party.InviteTo(name);
        // An answer for a name without an invitation gets a new entry, so callers always have one
        // to announce.
        if (invite is null) Party.MemberInvites.Add(invite = new() { Username = name });
        invite.Status = status;
        return invite;
    }

    void Announce(PartyMemberInvite invite)
    {
        friends.OnPartyMemberInviteUpdated.Raise(invite);
        friends.OnPartyMemberInvitesChanged.Raise();
    }
}
