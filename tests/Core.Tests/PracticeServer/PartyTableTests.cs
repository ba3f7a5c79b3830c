using static Hollowmere.Protocol.PartyMemberInviteStatus;

namespace Hollowmere.Core.Tests;

/// <summary>Regulars who host, and the rarer things that happen to a party.</summary>
public sealed class PartyTableTests : IDisposable
{
    readonly TownRig rig = new(TownRig.Quick with { HasRegulars = true });

    public void Dispose() => rig.Dispose();

    void Until(Func<bool> condition) => rig.Clock.PassUntil(condition, 60, frameSeconds: 0.25);

    void Join(IFriendService guest)
    {
        Until(() => guest.PartyInvites.Count > 0);
        guest.SendPartyInviteResponse(guest.PartyInvites[0], PartyResponse.Loading);
        guest.SendPartyInviteResponse(guest.PendingPartyInvite, PartyResponse.Accept);
        Until(() => guest.PartyMembers.Count > 1);
    }

    [Theory]
    [InlineData(1, "A party?", "Please don't leave, start when Ben is here", "May I invite?", "The crown!", "Go home, Marzipan", "Kick me")]
    [InlineData(2, "Eine Gruppe?", "Geh nicht, ich bin noch nicht bereit", "Darf ich einladen?", "Die Krone!", "Geh heim, Marzipan",
        "Wirf mich raus")]
    public void A_regular_invites_hosts_and_does_what_it_is_asked(
        int languageId, string party, string wait, string invite, string crown, string leave, string kick)
    {
        var client = rig.LogIn("Ann").Services;
        var ann = client.FriendService;
        rig.AccountOf("Ann").Settings.UILanguage = languageId;
        ann.InviteFriend("Marzipan");
        Until(() => ann.Friends.Count == 1);
        ann.SendFriendMessage(ann.Friends[0], party);
        Join(ann);
        Ask(kick, () => !ann.InParty);
        Until(() => rig.Town.Regulars.All[0].IsFree);

        ann.SendFriendMessage(ann.Friends[0], party);
        Join(ann);
        client.ChatService.SendPartyMessage(wait);
        rig.Clock.Pass(10, frameSeconds: 0.25);
        Assert.Contains(ann.PartyMembers, member => member.Username == "Marzipan");
        Ask(invite, () => ann.IHavePartyInvitePower);
        Ask(crown, () => ann.IAmPartyHost);
        Ask(leave, () => ann.PartyMembers.TrueForAll(member => member.Username != "Marzipan"));

        void Ask(string line, Func<bool> isDone)
        {
            client.ChatService.SendPartyMessage(line);
            Until(isDone);
        }
    }

    [Theory]
    [InlineData("ok, go", "en")]
    [InlineData("ok, los", "de")]
    public void A_little_word_starts_the_party(string line, string language) =>
        Assert.True(new PartyOrders(line, BotLines.Load(language)).ToStart);

    [Fact]
    public void Whoever_answers_a_regular_too_late_is_invited_again()
    {
        var ann = rig.LogIn("Ann").Services.FriendService;
        ann.InviteFriend("Marzipan");
        Until(() => ann.Friends.Count == 1);
        ann.SendFriendMessage(ann.Friends[0], "A party?");
        Until(() => ann.PartyInvites.Count == 1);
        rig.Clock.PassUntil(() => rig.Town.Regulars.All[0].IsFree, 400, frameSeconds: 0.25);

        var stale = ann.PartyInvites[0];
        ann.SendPartyInviteResponse(stale, PartyResponse.Loading);
        Until(() => ann.PartyInvites is [var fresh] && fresh != stale);
        Join(ann);
    }

    [Fact]
    public void Invitations_fail_by_language_and_go_with_their_sender_and_a_new_name_keeps_its_place()
    {
        var (ann, bob) = (rig.LogIn("Ann").Services.FriendService, rig.LogIn("Bob").Services);
        rig.LogIn("Cat");
        rig.LogIn("Dirk");
        rig.AccountOf("Dirk").Settings.QueueLanguage = 2;
        ann.CreateParty();
        ann.InvitePlayerToParty("Dirk");
        ann.InvitePlayerToParty("Bob");
        Join(bob.FriendService);
        ann.GiveInvitePermissions(ann.PartyMembers[1]);
        Until(() => bob.FriendService.IHavePartyInvitePower);

        bob.FriendService.InvitePlayerToParty("Cat");
        rig.AccountOf("Bob").MustChangeName = true;
        bob.NetworkService.SendMessage(new Client.NameChangeMessage("Robert"));
        Until(() => ann.PartyMembers is [_, { Username: "Robert", HasInvitePowers: true }]);
        ann.Kick(ann.PartyMembers[1]);
        Until(() => !bob.FriendService.InParty);
        Assert.Equal([Locale, Left, Canceled, Kicked], ann.PartyMemberInvites.Select(invite => invite.Status));
    }

    [Fact]
    public void A_guest_is_told_the_game_and_a_host_can_keep_the_right_to_invite()
    {
        var (first, bob) = (rig.LogIn("Ann").Services, rig.LogIn("Bob").Services.FriendService);
        var (ann, told) = (first.FriendService, 0);
        bob.OnHostSetPartyConfigs.Listen(answer => told = answer.GameMode);
        first.UserService.CurrentBrand = PermissionLevel.Vethra;
        ann.CreateParty();
        ann.InvitePlayerToParty("Bob");
        Join(bob);
        Until(() => told == GameModeIds.VethraClassic);

        first.NetworkService.SendMessage(new Client.PartyStartMessage(255));
        ann.GiveInvitePermissions(ann.PartyMembers[0]);
        ann.GiveHost(ann.PartyMembers[1]);
        Until(() => bob.IAmPartyHost && ann is { IAmPartyHost: false, IHavePartyInvitePower: true });
    }
}
