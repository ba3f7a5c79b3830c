namespace Hollowmere.Core.Tests;

public sealed class LobbiesTests : IDisposable
{
    readonly TownRig rig = new();

    public void Dispose() => rig.Dispose();

    static ILobbyService Of(ServiceRig client) => client.Services.LobbyService;

    static int Count<T>(ServiceRig client) => client.Heard.OfType<T>().Count();

    ServiceRig Join(string name, int mode)
    {
        var client = rig.LogIn(name);
        Of(client).JoinGame(mode);
        rig.Settle();
        return client;
    }

    void Await<T>(ServiceRig client, int times = 1, double within = 30) =>
        rig.Clock.PassUntil(() => Count<T>(client) >= times, within, frameSeconds: 0.1, what: typeof(T).Name);

    void Choose(ServiceRig host, params int[] roles)
    {
        Array.ForEach(roles, Of(host).AddRole);
        rig.Clock.Pass(3);
    }

    void StartRanked(ServiceRig client)
    {
        Await<Server.AcceptRankedPopupMessage>(client);
        Of(client).AcceptRankedQueue();
        Await<Server.PickNamesMessage>(client);
    }

    [Fact]
    public void Bots_fill_a_lobby_make_room_for_a_player_and_replace_one_who_leaves()
    {
        var ann = Join("Ann", GameModeIds.Classic);
        Await<Server.HostClickedStartMessage>(ann, within: 8);
        Assert.NotEqual(0, Count<Server.ChatBoxMessage>(ann));

        var bob = Join("Bob", GameModeIds.Classic);
        Await<Server.HostClickedStartMessage>(bob);
        Assert.Equivalent(Of(ann).CurrentLobby!.Users, Of(bob).CurrentLobby!.Users, strict: true);

        Of(ann).LeaveLobby();
        Await<Server.PickNamesMessage>(bob);
        Assert.Equal(1, Count<Server.CancelStartMessage>(bob));
        Assert.Equal(15, Of(bob).CurrentLobby!.Users.Count);
        Assert.Null(Of(ann).CurrentLobby);
        Assert.Equal(0, Count<Server.PickNamesMessage>(ann));
    }

    /// <summary>The town language is what is spoken there; what the town says to one player is in their own.</summary>
    [Theory, InlineData(GameModeIds.Classic), InlineData(GameModeIds.Ranked)]
    public void Players_meet_by_town_language_and_the_crier_speaks_to_each_in_their_own(int mode)
    {
        List<ServiceRig> clients = [Enter("Ann", reads: 1, plays: 0), Enter("Bea", reads: 2, plays: 1), Enter("Cem", reads: 2, plays: 0)];
        if (mode == GameModeIds.Ranked)
        {
            Await<Server.AcceptRankedPopupMessage>(clients[2]);
            clients.ForEach(client => Of(client).AcceptRankedQueue());
        }
        clients.ForEach(client => Await<Server.SystemMessage>(client));

        Assert.Equal(["Ann Bea", "Ann Bea", "Cem"], clients.Select(client =>
            string.Join(' ', Of(client).CurrentLobby!.Users.Select(user => user.Username).Intersect(["Ann", "Bea", "Cem"]).Order())));
        Assert.Equal(
            [BotLines.Load("en")["lobby.tip"][0], BotLines.Load("de")["lobby.tip"][0], BotLines.Load("de")["lobby.tip"][0]],
            clients.Select(client => client.Last<Server.SystemMessage>().Message));
        Assert.All(clients, client => Assert.Subset(
            BotLines.Load(client == clients[2] ? "de" : "en")["lobby.names"].Concat(["Ann", "Bea", "Cem"]).ToHashSet(),
            Of(client).CurrentLobby!.Users.Select(user => user.Username).ToHashSet()));

        ServiceRig Enter(string name, int reads, int plays)
        {
            var client = rig.LogIn(name);
            (rig.AccountOf(name).Settings.UILanguage, rig.AccountOf(name).Settings.QueueLanguage) = (reads, plays);
            Of(client).JoinGame(mode);
            return client;
        }
    }

    [Fact]
    public void A_player_who_finds_only_players_gets_a_new_lobby()
    {
        var players = Enumerable.Range(0, 16).Select(number => Join($"Player{number}", GameModeIds.Classic)).ToList();

        Assert.All(Of(players[0]).CurrentLobby!.Users, user => Assert.StartsWith("Player", user.Username));
        Assert.Equal(0, Of(players[15]).CurrentLobby!.Me!.Position);
    }

    [Fact]
    public void A_town_that_is_told_to_be_full_says_so()
    {
        rig.Town.Backstage.LobbiesAreFull = true;

        var ann = Join("Ann", GameModeIds.Classic);

        Assert.Null(Of(ann).CurrentLobby);
        Assert.Equal(1, Count<Server.GeneralNotificationMessage>(ann));
    }

    [Fact]
    public void The_hosts_list_decides_how_many_bots_come_and_only_a_sound_one_starts()
    {
        var ann = Join("Ann", GameModeIds.RapidCustom);
        Choose(ann, RoleIds.Doctor, RoleIds.Sheriff, RoleIds.Jailor, RoleIds.Jailor, RoleIds.Godfather);
        ann.Network.SendMessage(new Client.SendAlternateRulesMessage(GameOptionEnum.SilentVoting, true));
        var bob = Join("Bob", GameModeIds.RapidCustom);
        Assert.Equal(5, Of(bob).CurrentLobby!.Users.Count);
        Assert.Equal(5, Of(bob).CurrentLobby!.CustomRoles.Count);
        Assert.True(Of(bob).IsSilentVoting);

        ann.Ask<Server.CancelStartMessage>(new Client.StartGameMessage());
        Of(ann).RemoveRole(2);
        Of(bob).RemoveRole(0);
        Choose(ann);
        Of(bob).StartGame();
        ann.Services.ChatService.SendMessage("role doctor");
        rig.Settle();
        Assert.Equal(0, Count<Server.HostClickedStartMessage>(ann));
        Assert.Equal(0, Count<Server.HostClickedAddMessage>(ann));

        Of(ann).StartGame();
        rig.Clock.PassUntil(() => ann.Services.GameService.ActiveGameState.Me?.CurrentRole?.Id == RoleIds.Doctor, 90, 0.1);
        Assert.Equal(4, bob.Heard.OfType<Server.PickNamesMessage>().Single().PlayerCount);
    }

    [Fact]
    public void Most_of_the_guests_can_repick_the_host_and_a_host_who_leaves_is_replaced()
    {
        ServiceRig[] all = [Join("Ann", GameModeIds.Custom), Join("Bob", GameModeIds.Custom), Join("Cat", GameModeIds.Custom)];
        Assert.Equal(1, all[1].Ask<Server.VotedRepickHostMessage>(new Client.RepickMessage()).VotesNeeded);
        Assert.Equal(1, all[1].Ask<Server.VotedRepickHostMessage>(new Client.RepickMessage()).VotesNeeded);

        all[2].Ask<Server.AssignNewHostMessage>(new Client.RepickMessage());
        rig.Settle();
        Assert.Equal(1, Count<Server.NoLongerHostMessage>(all[0]));

        Of(all.Single(client => Count<Server.SetHostMessage>(client) == 1)).LeaveLobby();
        rig.Settle();
        Assert.Equal(1, Count<Server.SetHostMessage>(all[0]));
        Assert.True(Of(all[0]).CurrentLobby!.Me!.IsHost);
    }

    [Fact]
    public void An_edit_that_comes_when_another_is_host_already_goes_from_that_screen_too()
    {
        var (ann, bob) = (Join("Ann", GameModeIds.Custom), Join("Bob", GameModeIds.Custom));
        foreach (var role in (int[])[RoleIds.Doctor, RoleIds.Sheriff, RoleIds.Jailor]) Of(ann).AddRole(role);
        rig.Settle();
        Of(ann).RequestRepick();
        Of(ann).AddRole(RoleIds.Mayor);
        Of(ann).AddRole(RoleIds.Medium);
        Of(ann).RemoveRole(0);
        Of(ann).CurrentLobby!.CustomRoles.RemoveAt(0);
        ann.Network.SendMessage(new Client.SendAlternateRulesMessage(GameOptionEnum.SilentVoting, true));
        rig.Settle();
        Assert.Equal(0, ann.Last<Server.AlternateRulesMessage>().Flag);
        Of(bob).RemoveRole(1);
        rig.Settle();
        Assert.Equal([RoleIds.Doctor, RoleIds.Jailor], Of(ann).CurrentLobby!.CustomRoles.Select(role => role.Id));
    }

    [Fact]
    public void Whoever_declines_a_Ranked_match_sits_out_and_the_others_queue_again()
    {
        var (ann, bob) = (Join("Ann", GameModeIds.Ranked), Join("Bob", GameModeIds.Ranked));
        // Until a match is found, one may come and go.
        Of(bob).LeaveRankedQueue();
        Of(bob).JoinGame(GameModeIds.Ranked);
        Await<Server.AcceptRankedPopupMessage>(bob);
        Of(ann).AcceptRankedQueue();
        Of(bob).LeaveRankedQueue();
        rig.Settle();
        Of(bob).JoinGame(GameModeIds.Ranked);
        rig.Settle();
        Assert.False(Of(bob).IsInRankedQueue);
        Assert.InRange(Of(bob).RankedQueueTimeRemaining, RankedQueue.SecondsToSitOut - 1, RankedQueue.SecondsToSitOut);
        Assert.Equal([0, 1], ann.Heard.OfType<Server.StartRankedQueueMessage>().Select(queued => queued.IsRequeue));

        // Nor does it wait for one whose line is cut.
        Join("Cat", GameModeIds.Ranked);
        rig.Town.Backstage.CutLine(rig.AccountOf("Cat"));
        Await<Server.AcceptRankedPopupMessage>(ann, times: 2);
        ann.Ask<Server.UserJoinedGameMessage>(new Client.RankedQueueAcceptMessage());
        Assert.False(Of(ann).IsInRankedQueue);
        Assert.Equal(GameModeIds.Ranked, Of(ann).CurrentLobby!.GameMode.Id);
    }

    [Fact]
    public void A_seat_is_kept_over_a_cut_line_and_the_result_reaches_the_account()
    {
        var first = Join("Ann", GameModeIds.Ranked);
        StartRanked(first);
        Await<Server.StartNightMessage>(first, within: 200);
        rig.Town.Backstage.CutLine(rig.AccountOf("Ann"));
        rig.Settle();

        var second = rig.LogIn("Ann");
        Assert.Equal(first.Services.GameService.ActiveGameState.Me!.Position, second.Services.GameService.ActiveGameState.Me!.Position);

        var user = second.Services.UserService;
        var meritsBefore = user.UserInfo.CurrencyTotal[CurrencyType.MeritPoints];
        rig.Clock.PassUntil(() => second.Heard.Exists(message => message is Server.AfterGameScreenDataMessage), 10_000, frameSeconds: 1);
        var (results, rank) = (second.Heard.OfType<Server.AfterGameScreenDataMessage>().Single(), user.RankedInfoMap[GameModeIds.Ranked]);
        Assert.Equal(1, rank.RankedGamesSeasonPlayed());
        Assert.Equal(results.ELOChange, rank.SeasonRating - rank.PreviousSeasonRating);
        Assert.Equal(meritsBefore + results.MeritPointsAwarded, user.UserInfo.CurrencyTotal[CurrencyType.MeritPoints]);

        // Whoever stays to talk is sent home in the end.
        rig.Clock.PassUntil(() => Count<Server.ReturnToHomeMessage>(second) == 1, results.EndGameTimeSeconds + 1, frameSeconds: 1);
        Assert.Equal(0, rig.Town.Matches.Count);
        Assert.Equal(0, rig.AccountOf("Ann").Matches.Left);
    }

    /// <summary>In its first moment the match is not on screen yet: whoever goes then means to leave the lobby.</summary>
    [Theory, InlineData(0, 0), InlineData(1, 1)]
    public void Walking_out_alive_is_booked_as_leaving_and_the_next_lobby_is_open(int secondsAfterTheStart, int leaves)
    {
        var ann = Join("Ann", GameModeIds.Ranked);
        StartRanked(ann);
        rig.Clock.Pass(secondsAfterTheStart);

        ann.Ask<Server.ReturnToHomeMessage>(new Client.ReturnHomeMessage());
        ann.Ask<Server.CreateLobbyMessage>(new Client.JoinGameMessage(GameModeIds.Classic));

        Assert.Equal(leaves, rig.AccountOf("Ann").Ranks[GameModeIds.Ranked].SeasonLeaves);
        Assert.Equal(0, rig.Town.Matches.Count);
    }
}
