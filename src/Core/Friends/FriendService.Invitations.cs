/*
 * Takes a received invitation from its arrival to the server's verdict, and tracks the status of
 * those that the party sent. The player answers with Loading and then Accept; both answers queue
 * the same Join, and TakeVerdict takes one entry out per verdict. A failure noted on that shared
 * object by the first verdict therefore reaches the second. ListenForInvitations ties the server's
 * messages to the handlers.
 */
namespace Hollowmere.Core;

// Party invitations: those that the player gets, and those that the party sends.
public sealed partial class FriendService
{
    // Each way into a party asks twice, and the verdicts come in the order of the questions.
    readonly Queue<Join> joins = [];
    Join lastJoin = new();

    public override void InvitePlayerToParty(string username)
    {
        if (username != "") network.SendMessage(new Client.PartyInviteMessage(username));
    }

    public override void SendPartyInviteResponse(PartyInvite? invite, PartyResponse response)
    {
        if (invite is null || !Enum.IsDefined(response))
        {
            logger.LogWarning(invite is null ? "Party Invite was null in SendPartyInviteResponse." : $"Unrecognized response: {response}");
            return;
        }
        logger.Log($"Sending party invite response message: Party {invite.PartyId} | Host: {invite.HostUsername} | Status {response}");
        // Loading begins a new attempt, while Accept goes on with the same Join. If Loading has
        // already failed, Accept stops here: nothing is sent or queued.
        if (response == PartyResponse.Loading) lastJoin = new();
        else if (response == PartyResponse.Accept && lastJoin.HasFailed) return;
        // Deny is no attempt to join, so it adds no entry that would shift later verdicts onto the
        // wrong Join.
        if (response != PartyResponse.Deny) joins.Enqueue(lastJoin);
        PendingPartyInvite = response == PartyResponse.Loading ? invite : null;
        network.SendMessage(new Client.PartyResponseMessage(response, invite.PartyId));
        if (response == PartyResponse.Loading) OnPartyStatusChanged.Raise(true);
        else
        {
            // The match is by party and host, so the invitation passed in need not be the listed
            // object.
            if (FindInvite(invite) is { } answered) PartyInvites.Remove(answered);
            OnRemovePartyInvite.Raise(invite);
        }
        OnPartyResponseSent.Raise(response);
    }

    void ListenForInvitations()
    {
        network.RegisterCallback<Server.PartyInviteNotificationMessage>(message => TakeInvite(message.PartyInvite));
        network.RegisterCallback<Server.AcceptedPartyInviteMessage>(message => TakeVerdict(message.Status));
        network.RegisterCallback<Server.PartyInviteFailedMessage>(message => Announce(SetStatus(message.Username, message.Status)));
        network.RegisterCallback<Server.PendingPartyInviteStatusMessage>(message => TakeAnswer(message.Username, message.Status));
    }

    PartyInvite? FindInvite(PartyInvite like) =>
        PartyInvites.Find(invite => invite.PartyId == like.PartyId && UserName.Same(invite.HostUsername, like.HostUsername));

    PartyMemberInvite? FindMemberInvite(string name) => PartyMemberInvites.Find(invite => UserName.Same(invite.Username, name));

    void TakeInvite(PartyInvite invite)
    {
        if (!invite.IsValid) return;
        // A repeated invitation to the same party from the same host replaces the older one, and
        // listeners hear of the removal before the addition.
        if (FindInvite(invite) is { } older)
        {
            PartyInvites.Remove(older);
            OnRemovePartyInvite.Raise(older);
        }
        PartyInvites.Add(invite);
        OnAddPartyInvite.Raise(invite);
    }

    void TakeVerdict(PartyMemberInviteStatus status)
    {
        // A verdict that finds the queue empty is counted towards the latest attempt.
        if (!joins.TryDequeue(out var join)) join = lastJoin;
        // Loading always counts as being in, Accepted only if this Join has not failed. If the
        // verdict on Loading was a failure, a later Accepted for the same Join neither enters the
        // party nor reports the failure again.
        var isIn = status == PartyMemberInviteStatus.Loading || (status == PartyMemberInviteStatus.Accepted && !join.HasFailed);
        logger.Log(isIn
            ? $"Received Accepted Party Invite ({status.ToString().ToUpperInvariant()}). Calling RaiseOnPartyStatusChange."
            : $"Received Accepted Party Invite ({status}). Calling RaiseOnPartyJoinFailed.");
        if (isIn)
        {
            InParty = true;
            OnPartyStatusChanged.Raise(true);
        }
        else if (!join.HasFailed)
        {
            join.HasFailed = true;
            // A player who is already in a party keeps it when joining another fails.
            if (!InParty) ResetParty();
            OnPartyJoinFailed.Raise();
        }
        OnPartyMemberInvitesChanged.Raise();
    }

    void TakeAnswer(string name, PartyMemberInviteStatus status)
    {
        logger.Log($"Receive party response from {name} | status: {status}");
        var invite = SetStatus(name, status);
        if (status is PartyMemberInviteStatus.Loading or PartyMemberInviteStatus.Accepted)
        {
            // A guest may be reported with Loading and again with Accepted; the lookup keeps them
            // from being listed twice.
            if (FindMember(name) is null)
            {
                PartyMembers.Add(new(name, hasInvitePowers: false, isHost: false));
                OnAddPartyMember.Raise(PartyMembers[^1]);
            }
            OnPartyMembersChanged.Raise();
        }
        Announce(invite);
    }

    PartyMemberInvite SetStatus(string name, PartyMemberInviteStatus status)
    {
        var invite = FindMemberInvite(name);
        // A name without an entry gets one here, so callers receive an invitation even for a guest
        // whom this client did not list before.
        if (invite is null) PartyMemberInvites.Add(invite = new() { Username = name });
        invite.Status = status;
        return invite;
    }

    void Announce(PartyMemberInvite invite)
    {
        OnPartyMemberInviteUpdated.Raise(invite);
        OnPartyMemberInvitesChanged.Raise();
    }

    sealed class Join
    {
        /// <summary>It is told once, and not accepted after all by a party view that opens late.</summary>
        public bool HasFailed { get; set; }
    }
}
