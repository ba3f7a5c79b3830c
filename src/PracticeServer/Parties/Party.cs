using Status = Hollowmere.Protocol.PartyMemberInviteStatus;

namespace Hollowmere.PracticeServer;

/// <summary>Players who want to go into a lobby together. Whether somebody may do a thing is checked by <see cref="Parties"/>.</summary>
sealed class Party(int id, Account founder, GameMode mode)
{
    readonly List<Account> inviters = [];
    readonly Dictionary<Account, Account> invitedBy = [];

    public int Id => id;
    public Account Host { get; private set; } = founder;

    /// <summary>The game mode to which the town agreed last.</summary>
    public GameMode Mode { get; private set; } = mode;
    public List<Account> Members { get; } = [founder];

    /// <summary>Those who have not answered yet.</summary>
    public ICollection<Account> Invited => invitedBy.Keys;

    /// <summary>The members who are not bots.</summary>
    public IEnumerable<Account> Players => Members.Where(member => member.RegularName is null);

    public bool MayInvite(Account member) => member == Host || inviters.Contains(member);

    public Account? MemberNamed(string name) => Members.Find(member => UserName.Same(member.Name, name));

    public void Tell(Server.BaseMessage message) => Members.ForEach(member => member.Send(message));

    public void Play(GameMode mode)
    {
        Mode = mode;
        Tell(Config(mode));
    }

    public void Invite(Account guest, Account inviter)
    {
        invitedBy[guest] = inviter;
        guest.Send(new Server.PartyInviteNotificationMessage { PartyInvite = new(Id, Host.Name) });
        Tell(News(guest, Status.Pending));
    }

    public void DropInvitation(Account guest, Status why)
    {
        if (invitedBy.Remove(guest)) Tell(News(guest, why));
    }

    /// <summary>A guest comes in twice: Loading while their party view opens, and Accepted when it is ready to hear who is here.</summary>
    public void Admit(Account guest, Status status)
    {
        if (invitedBy.Remove(guest)) Members.Add(guest);
        guest.Send(new Server.AcceptedPartyInviteMessage { Status = status });
        if (status == Status.Accepted) Introduce(guest);
        Tell(News(guest, status));
    }

    public void Remove(Account member, Server.BaseMessage news)
    {
        Members.Remove(member);
        inviters.Remove(member);
        Tell(news);
        foreach (var guest in Invited.Where(guest => invitedBy[guest] == member).ToList()) DropInvitation(guest, Status.Canceled);
        if (member == Host && Members.Count > 0) MakeHost(Members[0]);
    }

    public void MakeHost(Account member)
    {
        var before = Host;
        Host = member;
        inviters.Remove(member);
        // The order counts: whoever is host when the first arrives stops being so, and may no longer invite.
        Tell(new Server.NewPartyHostNotificationMessage { Username = member.Name });
        member.Send(new Server.YouArePartyHostMessage());
        if (inviters.Remove(before)) LetInvite(before);
        // The old host's client may still show a choice of game that the town refused: this corrects it.
        Tell(Config(Mode));
    }

    /// <summary>A host who is let invite keeps that right when another becomes host.</summary>
    public void LetInvite(Account member)
    {
        if (inviters.Contains(member)) return;
        inviters.Add(member);
        Tell(new Server.PartyInvitePowerNotificationMessage { Username = member.Name });
        member.Send(new Server.YouHavePartyInvitePowerMessage());
    }

    /// <summary>No message tells of a new name: the old one leaves, and the new one comes with the same rights.</summary>
    public void Rename(Account account, string oldName)
    {
        if (Invited.Contains(account))
        {
            Tell(new Server.PendingPartyInviteStatusMessage { Username = oldName, Status = Status.Canceled });
            Tell(News(account, Status.Pending));
        }
        if (!Members.Contains(account)) return;
        Tell(new Server.PartyMemberLeftMessage { Username = oldName });
        Tell(News(account, Status.Accepted));
        if (account == Host) MakeHost(account);
        else if (inviters.Remove(account)) LetInvite(account);
    }

    void Introduce(Account guest)
    {
        foreach (var member in Members.Where(member => member != guest)) guest.Send(News(member, Status.Accepted));
        if (Host != guest) guest.Send(new Server.NewPartyHostNotificationMessage { Username = Host.Name });
        foreach (var inviter in inviters) guest.Send(new Server.PartyInvitePowerNotificationMessage { Username = inviter.Name });
        guest.Send(Config(Mode));
    }

    static Server.HostSetPartyConfigsMessage Config(GameMode mode) => new() { Brand = (int)mode.PermissionLevel, GameMode = mode.Id };

    public static Server.PendingPartyInviteStatusMessage News(Account guest, Status status) =>
        new() { Username = guest.Name, Status = status };
}
