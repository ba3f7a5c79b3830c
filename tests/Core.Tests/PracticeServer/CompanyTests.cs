namespace Hollowmere.Core.Tests;

/// <summary>Real clients, through their services alone, among each other on one practice town.</summary>
public sealed class CompanyTests : IDisposable
{
    readonly TownRig rig = new();

    public void Dispose() => rig.Dispose();

    void Do(Action action)
    {
        action();
        rig.Settle();
    }

    IServiceLocator Register(string name)
    {
        var client = rig.NewClient().Services;
        var status = RegistrationStatus.Failed;
        client.UserService.OnRegistrationStatus.Listen(answer => status = answer);
        client.UserService.RegisterStandardUser(name, TownRig.Password, $"{name}@example.org", "");
        rig.Clock.PassUntil(() => status == RegistrationStatus.Success);
        client.UserService.Login(name, TownRig.Password, Client.LoginType.Mobile, 1, "", "");
        rig.Clock.PassUntil(() => client.UserService.IsLoggedIn);
        return client;
    }

    void Join(IFriendService host, IFriendService guest, string guestName)
    {
        Do(() => host.InvitePlayerToParty(guestName));
        Do(() => guest.SendPartyInviteResponse(guest.PartyInvites.Single(), PartyResponse.Loading));
        Do(() => guest.SendPartyInviteResponse(guest.PendingPartyInvite, PartyResponse.Accept));
    }

    static string Roster(IFriendService party) =>
        string.Join(" ", party.PartyMembers.Select(member => member.Username + (member.IsHost ? "*" : "")).Order());

    [Fact]
    public void Two_strangers_become_friends_form_a_party_and_start_a_match()
    {
        var (annsClient, bobsClient) = (Register("Ann"), Register("Bob"));
        var (ann, bob) = (annsClient.FriendService, bobsClient.FriendService);

        Do(() => ann.InviteFriend("bob"));
        Do(() => bob.AcceptFriendRequest(bob.FriendRequests.Single()));
        Do(() => ann.SendFriendMessage(ann.Friends.Single(), " 2*3 "));
        Do(() => bob.SendFriendMessage(bob.Friends.Single(), "six"));
        Assert.Equal([("2*3", FriendChatMessage.Sender.Them), ("six", FriendChatMessage.Sender.Me)],
            bob.GetFriendConversation(bob.Friends[0])!.GetMessages().Select(line => (line.Message, line.From)));

        Do(ann.CreateParty);
        Join(ann, bob, "Bob");
        Do(() => bobsClient.ChatService.SendPartyMessage("Hello"));
        Assert.Equal(("Ann* Bob", "Ann* Bob", "Hello"), (Roster(ann), Roster(bob), ann.PartyChatMessages.Single().Message));

        Do(() => ann.GiveHost(ann.PartyMembers[1]));
        Assert.Equal("Ann Bob*", Roster(ann));
        Assert.False(ann.IAmPartyHost);
        Assert.True(bob.IAmPartyHost);

        Do(() => bob.Kick(bob.PartyMembers.Single(member => !member.IsHost)));
        Assert.Equal("Bob*", Roster(bob));
        Assert.False(ann.InParty);
        Assert.Single(ann.KickedNotifications);

        Join(bob, ann, "Ann");
        Do(() => bob.StartPartyGame(GameModeIds.Classic));
        List<string> heard = [];
        var lobby = bobsClient.LobbyService.CurrentLobby!;
        bobsClient.ChatService.OnMessageReceived.Listen(line => heard.Add($"{lobby.Users[line.Position].Username}: {line.Text}"));
        Do(() => annsClient.ChatService.SendMessage("<b>Ready?"));
        Assert.Contains("Ann: «b>Ready?", heard);
        Assert.Equal(ActivityStatus.InLobby, ann.Friends[0].Status);

        rig.Clock.PassUntil(
            () => annsClient.GameService.ActiveGameState.Players.Count == 15 && ann.Friends[0].Status == ActivityStatus.InGame);
        Assert.Equal(15, lobby.Users.DistinctBy(user => user.Username).Count());
        Assert.Same(rig.Town.Matches.Of(rig.AccountOf("Ann")), rig.Town.Matches.Of(rig.AccountOf("Bob")));
    }

    [Fact]
    public void Only_the_host_rules_a_party_and_it_passes_on_when_their_line_is_cut()
    {
        var (ann, bob, cat) = (Register("Ann").FriendService, Register("Bob").FriendService, Register("Cat").FriendService);
        Do(ann.CreateParty);
        Join(ann, bob, "Bob");

        Do(() => bob.Kick(bob.PartyMembers[0]));
        Do(() => bob.StartPartyGame(GameModeIds.Classic));
        Do(() => bob.InvitePlayerToParty("Cat"));
        Assert.Equal("Ann* Bob", Roster(ann));
        Assert.Empty(cat.PartyInvites);

        Do(() => ann.GiveInvitePermissions(ann.PartyMembers[1]));
        Join(bob, cat, "Cat");
        Do(() => rig.Town.Backstage.CutLine(rig.AccountOf("Ann")));
        Assert.Equal("Bob* Cat", Roster(cat));
        Assert.True(bob.IAmPartyHost);
    }

    [Fact]
    public void An_invitation_to_a_party_that_has_ended_fails()
    {
        var (ann, bob) = (Register("Ann").FriendService, Register("Bob").FriendService);
        var failures = 0;
        bob.OnPartyJoinFailed.Listen(() => failures++);
        Do(ann.CreateParty);
        Do(() => ann.InvitePlayerToParty("Bob"));
        Do(() => ann.InvitePlayerToParty("Nobody"));
        Assert.Equal([PartyMemberInviteStatus.Pending, PartyMemberInviteStatus.Failed], ann.PartyMemberInvites.Select(sent => sent.Status));

        Do(ann.LeaveParty);
        Do(() => bob.SendPartyInviteResponse(bob.PartyInvites.Single(), PartyResponse.Loading));

        Assert.Equal(1, failures);
        Assert.False(ann.InParty);
        Assert.False(bob.InParty);
    }

    [Fact]
    public void An_invitation_that_has_failed_does_not_hold_later()
    {
        var (ann, bob) = (Register("Ann").FriendService, Register("Bob").FriendService);
        Do(ann.CreateParty);
        Do(() => ann.InvitePlayerToParty("Bob"));
        Do(bob.CreateParty);
        Do(() => ann.InvitePlayerToParty("Bob"));
        Assert.Equal(PartyMemberInviteStatus.Failed, ann.PartyMemberInvites.Single().Status);

        Do(bob.LeaveParty);
        Do(() => bob.SendPartyInviteResponse(bob.PartyInvites.Single(), PartyResponse.Loading));
        Assert.Equal("Ann*", Roster(ann));
    }

    [Fact]
    public void A_block_ends_the_friendship_and_keeps_requests_and_invitations_away()
    {
        var (ann, bob) = (Register("Ann").FriendService, Register("Bob").FriendService);
        Do(() => bob.InviteFriend("Ann"));
        Do(() => ann.AcceptFriendRequest(ann.FriendRequests.Single()));

        Do(() => ann.BlockUser("Bob"));
        Do(() => bob.InviteFriend("Ann"));
        Do(bob.CreateParty);
        Do(() => bob.InvitePlayerToParty("Ann"));
        Assert.Empty(ann.Friends);
        Assert.Empty(bob.Friends);
        Assert.Empty(ann.FriendRequests);
        Assert.Empty(ann.PartyInvites);

        Do(() => ann.UnblockUser(ann.BlockedUsers.Single()));
        Do(() => bob.InviteFriend("Ann"));
        Assert.Single(ann.FriendRequests);
    }

    [Fact]
    public void Two_who_ask_each_other_are_friends_and_a_line_waits_for_one_who_is_away()
    {
        var (ann, bob) = (rig.LogIn("Ann").Services.FriendService, rig.LogIn("Bob").Services.FriendService);
        Do(() => ann.InviteFriend("Bob"));
        Do(() => bob.InviteFriend("Ann"));
        Assert.All([ann, bob], one => Assert.Equal((1, 0), (one.Friends.Count, one.NumberOfNotifications)));

        using var firstTry = new CancellationTokenSource();
        rig.AccountOf("Bob").Visitor!.Close();
        Do(() => ann.SendFriendMessage(ann.Friends[0], "Gone already?"));
        rig.Town.OnArrived.Listen(visitor => visitor.Close(), firstTry.Token);
        rig.Connect().Network.SendMessage(TownRig.Login("Bob"));
        rig.Settle();
        firstTry.Cancel();

        // It is there again if the line breaks before it has been opened, until Bob has had a minute for it in all, or has answered.
        foreach (var (letters, seconds) in new[] { (1, 30), (1, 31), (0, 0) })
        {
            Assert.Equal(letters, BobsLetters());
            rig.Clock.Pass(seconds, frameSeconds: 0.5);
        }
        rig.AccountOf("Bob").Visitor!.Close();
        Do(() => ann.SendFriendMessage(ann.Friends[0], "And now?"));
        Assert.Equal(1, BobsLetters());
        Do(() => bob.SendFriendMessage(bob.Friends[0], "Here I am"));
        Assert.Equal(0, BobsLetters());

        int BobsLetters() => (bob = rig.LogIn("Bob").Services.FriendService).GetTotalNumberOfUnreadMessages();
    }

    [Fact]
    public void A_line_waits_for_whoever_plays_or_has_fallen_asleep()
    {
        var (ann, bob) = (rig.LogIn("Ann").Services.FriendService, rig.LogIn("Bob"));
        Do(() => ann.InviteFriend("Bob"));
        Do(() => bob.Services.FriendService.InviteFriend("Ann"));

        Assert.Equal(0, LettersAgain(20, [], []));
        Assert.Equal(1, LettersAgain(61, [], [new Client.AFKMessage(AFKStatus.AFK), new Client.AFKMessage(AFKStatus.Timeout)]));
        Assert.Equal(2, LettersAgain(10, [new Client.JoinGameMessage(GameModeIds.Classic)], []));
        Assert.Equal(1, LettersAgain(361, [new Client.AFKMessage(AFKStatus.AFK)], [new Client.AFKMessage(AFKStatus.Timeout)]));
        Assert.Equal(1, LettersAgain(61, [new Client.JoinGameMessage(GameModeIds.Classic)], []));

        // How many Bob finds at his next visit, after so many seconds in the square.
        int LettersAgain(double seconds, Client.BaseMessage[] beforeTheLetter, Client.BaseMessage[] afterIt)
        {
            rig.Clock.Pass(seconds, frameSeconds: 0.5);
            Do(() => Array.ForEach(beforeTheLetter, bob.Network.SendMessage));
            Do(() => ann.SendFriendMessage(ann.Friends[0], "Are you there?"));
            Do(() => Array.ForEach(afterIt, bob.Network.SendMessage));
            bob = rig.LogIn("Bob");
            return bob.Services.FriendService.GetTotalNumberOfUnreadMessages();
        }
    }

    [Fact]
    public void Nobody_becomes_a_friend_unasked()
    {
        var (ann, bob) = (Register("Ann").FriendService, Register("Bob").FriendService);

        Do(() => bob.AcceptFriendRequest(new("Ann", rig.AccountOf("Ann").Id)));
        Do(() => bob.SendFriendMessage(new("Ann", 0, ActivityStatus.Online, false), "psst"));

        Assert.Empty(ann.Friends);
        Assert.Empty(bob.Friends);
    }

    [Fact]
    public void Friends_requests_and_blocks_outlast_the_town()
    {
        using var folder = new TemporaryFolder();
        var options = TownRig.Quick with { DataFolder = folder.Path };
        using (var before = new TownRig(options))
        {
            var (ann, bob, cat) = (FriendsOf(before, "Ann"), FriendsOf(before, "Bob"), FriendsOf(before, "Cat"));
            before.LogIn("Eve");
            bob.InviteFriend("Ann");
            cat.InviteFriend("Ann");
            ann.BlockUser("Eve");
            before.Settle();
            ann.AcceptFriendRequest(ann.FriendRequests.Single(request => request.UserName == "Bob"));
            before.Settle();
            ann.ToggleBestFriend(ann.Friends[0], true);
            bob.SendFriendMessage(bob.Friends[0], "Good night!");
            before.Settle();
        }
        using var after = new TownRig(options);
        var again = FriendsOf(after, "Ann");

        // Ann was there when it came.
        Assert.Equal(0, again.GetTotalNumberOfUnreadMessages());

        Assert.Equivalent(new { UserName = "Bob", BestFriend = true, Status = ActivityStatus.Offline }, again.Friends.Single());
        Assert.Equal(("Cat", "Eve"), (again.FriendRequests.Single().UserName, again.BlockedUsers.Single().UserName));

        static IFriendService FriendsOf(TownRig town, string name) => town.LogIn(name).Services.FriendService;
    }

    [Fact]
    public void A_server_that_hangs_up_during_a_login_leaves_the_client_ready_for_the_next_try()
    {
        var client = rig.NewClient();
        var user = client.Services.UserService;
        rig.Town.Backstage.Ignore<Client.LoginMessage>();
        Do(() => user.Login("Ann", TownRig.Password, Client.LoginType.Mobile, 1, "", ""));
        Do(rig.Town.Socket.Connections.Single().Close);
        rig.Town.Backstage.Behave();

        Do(() => user.Login("Bob", TownRig.Password, Client.LoginType.Mobile, 1, "", ""));

        Assert.True(user.IsLoggedIn);
        Assert.Equal("Bob", user.UserInfo.Username);
        Assert.Null(rig.Town.Accounts.Find("Ann"));
    }
}
