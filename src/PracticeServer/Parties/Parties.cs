using static Hollowmere.Protocol.Server.HostSetPartyConfigsMessage;
using Status = Hollowmere.Protocol.PartyMemberInviteStatus;

namespace Hollowmere.PracticeServer;

/// <summary>All parties of the town. A party ends when its last member leaves, or when it goes into a lobby.</summary>
public sealed class Parties
{
    readonly TownBase town;
    readonly GameCalendar calendar;
    readonly ActivityStatuses activities;
    readonly Lobbies lobbies;
    readonly RankedQueue rankedQueue;
    readonly List<Party> parties = [];

    /// <summary>Whoever founds a party again gives it the same number, so that a new invitation takes the place of a stale one.</summary>
    readonly Dictionary<Account, int> idsByFounder = [];
    int lastId;

    internal Parties(
        TownBase town, Logins logins, GameCalendar calendar, ActivityStatuses activities, Lobbies lobbies, RankedQueue rankedQueue)
    {
        (this.town, this.calendar, this.activities, this.lobbies, this.rankedQueue) = (town, calendar, activities, lobbies, rankedQueue);
        OnMissed = new(town.Clock.Guard);
        town.On<Client.PartyCreateMessage>((visitor, wish) => Found(visitor.Account, wish.GameBrand));
        town.On<Client.PartyResponseMessage>((visitor, answer) => Answer(visitor.Account, answer.PartyId, answer.Response));
        town.On<Client.PartyLeave>((visitor, _) =>
        {
            Leave(visitor.Account);
            visitor.Send(new Server.LeavePartyMessage());
        });
        town.OnLeft.Listen(visitor =>
        {
            Leave(visitor.Account);
            parties.ForEach(party => party.DropInvitation(visitor.Account, Status.Failed));
        });
        lobbies.OnJoinedAlone.Listen(Leave);
        rankedQueue.OnRequested.Listen(Leave);
        // This waits until the renamed player has been told, so that their client knows itself under the new name.
        logins.OnRenamed.Listen((account, oldName) =>
            town.Clock.After(Wait.Frame, () => parties.ForEach(party => party.Rename(account, oldName)), town.Lifetime));
        FromMember<Client.PartyInviteMessage>((party, member, wish) => Invite(party, member, wish.Username));
        FromMember<Client.PartyMessage>((party, member, line) =>
        {
            if (Checked.Speech(line.Message) is { Length: > 0 } text)
                party.Tell(new Server.PartyChatMessage { From = member.Name, Message = text });
        });
        FromHost<Client.HostSetPartyConfig>((party, wish) => Configure(party, wish.Brand, wish.GameMode));
        FromHost<Client.PartyStartMessage>((party, wish) => Start(party, wish.GameMode));
        AboutGuest<Client.PartyChangeHostMessage>(wish => wish.Username, (party, guest) => party.MakeHost(guest));
        FromHost<Client.PartyGiveInvitePrivilegesMessage>((party, wish) =>
        {
            if (party.MemberNamed(wish.Username) is { } member) party.LetInvite(member);
        });
        AboutGuest<Client.PartyKickMessage>(wish => wish.Username, (party, guest) =>
        {
            party.Remove(guest, new Server.PartyMemberKickedMessage { Username = guest.Name });
            guest.Send(new Server.KickedFromPartyMessage());
        });
    }

    /// <summary>Somebody has accepted an invitation to this party too late.</summary>
    internal Signal<(Account Guest, int PartyId)> OnMissed { get; }

    /// <summary>Takes the member out of the party, and tells only those who stay.</summary>
    internal void Leave(Account member)
    {
        if (PartyOf(member) is not { } party) return;
        party.Remove(member, new Server.PartyMemberLeftMessage { Username = member.Name });
        if (party.Members.Count == 0) parties.Remove(party);
    }

    internal Party? PartyOf(Account member) => parties.Find(party => party.Members.Contains(member));

    void FromMember<T>(Action<Party, Account, T> handle) where T : Client.BaseMessage => town.On<T>((visitor, message) =>
    {
        if (PartyOf(visitor.Account) is { } party) handle(party, visitor.Account, message);
    });

    void FromHost<T>(Action<Party, T> handle) where T : Client.BaseMessage => FromMember<T>((party, member, message) =>
    {
        if (member == party.Host) handle(party, message);
    });

    void AboutGuest<T>(Func<T, string> name, Action<Party, Account> handle) where T : Client.BaseMessage => FromHost<T>((party, message) =>
    {
        if (party.MemberNamed(name(message)) is { } guest && guest != party.Host) handle(party, guest);
    });

    void Found(Account founder, int brand)
    {
        if (!activities.IsAtHome(founder)) return;
        Leave(founder);
        rankedQueue.Leave(founder);
        var mode = town.ClassicOf((PermissionLevel)brand);
        var isKnown = idsByFounder.TryGetValue(founder, out var id);
        if (!isKnown || parties.Exists(party => party.Id == id)) idsByFounder[founder] = id = ++lastId;
        parties.Add(new(id, founder, mode));
        founder.Send(new Server.CreatePartyLobbyMessage { lobbyType = (int)mode.PermissionLevel + 1 });
    }

    void Invite(Party party, Account member, string name)
    {
        if (!party.MayInvite(member) || party.MemberNamed(name) is not null) return;
        var guest = town.Accounts.Find(name.Trim());
        if (guest is not null && CanJoin(party, guest) && !Friendships.AreAtOdds(member, guest))
        {
            if (SharesLanguage(party, guest)) party.Invite(guest, member);
            else party.Tell(Party.News(guest, Status.Locale));
        }
        else
        {
            // If the guest cannot come at all, an earlier invitation fails too. Else it stands: they may only have blocked this member.
            if (guest is not null && !CanJoin(party, guest)) party.DropInvitation(guest, Status.Failed);
            if (Checked.NameInMatch(name) is { Length: > 0 } shown) member.Send(new Server.PartyInviteFailedMessage { Username = shown });
        }
    }

    /// <summary>Bots with accounts answer in any language, so a party can always invite them.</summary>
    static bool SharesLanguage(Party party, Account guest) =>
        guest.RegularName is not null || party.Players.All(player => player.TownLanguage == guest.TownLanguage);

    bool CanJoin(Party party, Account guest) =>
        activities.IsAtHome(guest) && PartyOf(guest) is null && party.Members.Count < GameState.MostSeats;

    void Answer(Account guest, int partyId, PartyResponse response)
    {
        var party = parties.Find(party => party.Id == partyId);
        if (response == PartyResponse.Deny)
        {
            party?.DropInvitation(guest, Status.Denied);
        }
        else if (party is not null && (party.Members.Contains(guest) || (party.Invited.Contains(guest) && CanJoin(party, guest))))
        {
            rankedQueue.Leave(guest);
            party.Admit(guest, response == PartyResponse.Accept ? Status.Accepted : Status.Loading);
        }
        else
        {
            party?.DropInvitation(guest, Status.Failed);
            guest.Send(new Server.AcceptedPartyInviteMessage { Status = Status.Failed });
            OnMissed.Raise((guest, partyId));
        }
    }

    void Configure(Party party, int brand, int modeId)
    {
        var result = Judge(party, modeId);
        if (result == Agreed) party.Play(town.Rules.GameModes[modeId]);
        else
        {
            // The highest number that a wish can hold does not fit into the answer.
            var told = Math.Min(modeId, byte.MaxValue - 1);
            party.Host.Send(new Server.HostSetPartyConfigsMessage { Brand = brand, GameMode = told, Result = result });
        }
    }

    void Start(Party party, int modeId)
    {
        List<Account> players = [.. party.Players.OrderBy(player => player != party.Host)];
        if (Judge(party, modeId) != Agreed) Configure(party, (int)party.Mode.PermissionLevel, modeId);
        else if (players.Count > 0 && lobbies.Join(players, town.Rules.GameModes[modeId], [.. party.Members.Except(players)]))
            parties.Remove(party);
    }

    int Judge(Party party, int modeId) =>
        calendar.OpenMode(modeId) is not { } mode || mode.Flags.Contains(GameMode.RESTRICTION_NoParty) ? ModeRefused
        : party.Members.All(member => member.MayPlay(mode)) ? Agreed : BrandRefused;
}
