namespace Hollowmere.Core;

// Party invitations: those that the player gets, and those that the party sends.
public sealed partial class FriendService
{
    // A failed join is told once, and not accepted after all by a party view that opens late.
    bool didJoinFail;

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
        if (response == PartyResponse.Accept && didJoinFail) return;
        PendingPartyInvite = response == PartyResponse.Loading ? invite : null;
        network.SendMessage(new Client.PartyResponseMessage(response, invite.PartyId));
        if (response == PartyResponse.Loading)
        {
            didJoinFail = false;
            OnPartyStatusChanged.Raise(true);
        }
        else
        {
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
        var isIn = status == PartyMemberInviteStatus.Loading || (status == PartyMemberInviteStatus.Accepted && !didJoinFail);
        logger.Log(isIn
            ? $"Received Accepted Party Invite ({status.ToString().ToUpperInvariant()}). Calling RaiseOnPartyStatusChange."
            : $"Received Accepted Party Invite ({status}). Calling RaiseOnPartyJoinFailed.");
        if (isIn)
        {
            InParty = true;
            OnPartyStatusChanged.Raise(true);
        }
        else if (!didJoinFail)
        {
            if (!InParty) ResetParty();
            OnPartyJoinFailed.Raise();
            didJoinFail = !InParty;
        }
        OnPartyMemberInvitesChanged.Raise();
    }

    void TakeAnswer(string name, PartyMemberInviteStatus status)
    {
        logger.Log($"Receive party response from {name} | status: {status}");
        var invite = SetStatus(name, status);
        if (status is PartyMemberInviteStatus.Loading or PartyMemberInviteStatus.Accepted)
        {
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
        if (invite is null) PartyMemberInvites.Add(invite = new() { Username = name });
        invite.Status = status;
        return invite;
    }

    void Announce(PartyMemberInvite invite)
    {
        OnPartyMemberInviteUpdated.Raise(invite);
        OnPartyMemberInvitesChanged.Raise();
    }
}
