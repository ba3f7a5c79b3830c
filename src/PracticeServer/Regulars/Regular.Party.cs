using static Hollowmere.Protocol.PartyMemberInviteStatus;

namespace Hollowmere.PracticeServer;

// What a regular does at a party's table, as a guest or as its host. A host does what the players ask for in plain words.
public sealed partial class Regular
{
    const int SecondsForAnAnswer = 180;

    // The friends whom it has invited. It invites none of them again unless asked to, or if the first time they came too late.
    readonly HashSet<Account> askedOut = [];
    int? lastTable;

    Party? Party => themes.Parties.PartyOf(Account);

    void LearnParties()
    {
        On<Server.PartyInviteNotificationMessage>(news => Consider(news.PartyInvite));
        On<Server.PendingPartyInviteStatusMessage>(news => Notice(news.Username, news.Status));
        On<Server.PartyChatMessage>(line =>
        {
            if (Party is { } party && party.MemberNamed(line.From) is { RegularName: null } player
                && Addressee(party, line.Message) == Account)
                Answer(party, player, line.Message);
        });
        On<Server.YouArePartyHostMessage>(_ => Say("party.hosting"));
        On<Server.YouHavePartyInvitePowerMessage>(_ => BringAnother());
        On<Server.PartyMemberLeftMessage>(_ => LeaveIfLonely());
        On<Server.PartyMemberKickedMessage>(_ => LeaveIfLonely());
        themes.Parties.OnMissed.Listen(missed =>
        {
            if (missed.PartyId == lastTable) Soon(() => AskAgain(missed.Guest));
        }, town.Lifetime);
    }

    void Consider(PartyInvite invite)
    {
        PartyResponse[] answers = !IsFree || Shuns(town.Accounts.Find(invite.HostUsername))
            ? [PartyResponse.Deny] : [PartyResponse.Loading, PartyResponse.Accept];
        foreach (var answer in answers) Send(new Client.PartyResponseMessage(answer, invite.PartyId));
        if (answers.Length > 1) Soon(() => Say("party.hello"));
    }

    void Notice(string name, PartyMemberInviteStatus status)
    {
        if (Party is not { } party || party.Host != Account) return;
        if (status is Denied or Failed) LeaveIfLonely();
        if (status != Accepted || party.MemberNamed(name) is not { RegularName: null }) return;
        Send(new Client.HostSetPartyConfig((int)party.Mode.PermissionLevel, party.Mode.Id));
        Say("party.hosting");
        if (party.Members.Count == 2) BringAnother();
    }

    /// <summary>One regular answers: the one who is named, or else the host, or else the first at the table.</summary>
    static Account? Addressee(Party party, string line) => party.Members.Except(party.Players)
        .OrderByDescending(regular => (Phrases.Says(line, [regular.Name]), regular == party.Host)).FirstOrDefault();

    void Answer(Party party, Account player, string line)
    {
        var (lines, isHost) = (BotLines.For(player), party.Host == Account);
        var orders = new PartyOrders(line, lines);
        if (orders.ToLeave) Reply("party.bye", new Client.PartyLeave());
        else if (!isHost) Say(orders.ToStart ? "party.ready" : AnswerTo(line, lines), player);
        else if (Phrases.Says(line, lines["rude"]) || orders.Say("hear.party.kick"))
            Reply("party.kick", new Client.PartyKickMessage(player.Name));
        else if (orders.Say("hear.party.crown")) Reply("party.crown", new Client.PartyChangeHostMessage(player.Name));
        else if (orders.Say("hear.party.invite")) Reply("party.invite", new Client.PartyGiveInvitePrivilegesMessage(player.Name));
        else if (orders.Say("hear.party.mode")) Reply("party.mode",
            new Client.HostSetPartyConfig((int)PermissionLevel.Classic, NextMode(party)));
        else if (orders.ToStart) Reply("party.start", new Client.PartyStartMessage(party.Mode.Id));
        else Say(AnswerTo(line, lines), player);

        // The bot speaks before it acts, so that there is time to read why.
        void Reply(string topic, Client.BaseMessage deed)
        {
            Say(topic, player);
            Soon(() => Send(deed));
        }
    }

    int NextMode(Party party)
    {
        var modes = town.Rules.GameModes.Values
            .Where(mode => mode is { PermissionLevel: PermissionLevel.Classic, LobbyType: LobbyType.Classic }).ToList();
        return modes[(modes.FindIndex(mode => mode.Id == party.Mode.Id) + 1) % modes.Count].Id;
    }

    void Say(string topic, Account? to = null)
    {
        if ((to ?? Party?.Players.FirstOrDefault()) is { } player) Send(new Client.PartyMessage(LineFor(player, topic)));
    }

    /// <summary>Invites another regular who is free and does not shun the host.</summary>
    void BringAnother()
    {
        if (random.OneOf(regulars.Where(regular => regular.IsFree && !regular.Shuns(Party?.Host))) is { } other)
            Send(new Client.PartyInviteMessage(other.Account.Name));
    }

    bool CanAskOut(Account friend) => IsFree && themes.Activities.IsAtHome(friend) && themes.Parties.PartyOf(friend) is null;

    Account? FriendToAskOut() => random.Chance(0.15)
        ? Account.Knows.Friends.Select(town.Accounts.Find).OfType<Account>().Except(askedOut).FirstOrDefault(CanAskOut)
        : null;

    void AskOut(Account friend)
    {
        askedOut.Add(friend);
        StayFor(SecondsForAnAnswer);
        Write(friend.Id, _ => "friend.party");
        Send(new Client.PartyCreateMessage((int)PermissionLevel.Classic));
        lastTable = Party?.Id;
        Send(new Client.PartyInviteMessage(friend.Name));
    }

    void AskAgain(Account latecomer)
    {
        if (CanAskOut(latecomer)) AskOut(latecomer);
        else askedOut.Remove(latecomer);
    }

    void LeaveIfLonely()
    {
        if (Party?.Players.Any() == false) Send(new Client.PartyLeave());
    }
}
