namespace Hollowmere.Core.Tests;

public sealed class ComingAndGoingTests : IDisposable
{
    readonly TownRig rig = new(TownRig.Quick with { Pace = 8 });
    readonly ServiceRig eve;

    public ComingAndGoingTests() => eve = rig.LogIn("Eve");

    Account Account => rig.AccountOf("Eve");
    Village Village => rig.Town.Matches.Of(Account)!.Village;
    Seat Seat => Village.Seats.Single(seat => seat.Human is not null);

    public void Dispose() => rig.Dispose();

    [Fact]
    public void Whoever_goes_home_dead_is_booked_and_keeps_Ranked_open()
    {
        Begin(GameModeIds.Classic);
        DeathReport.Die(Village, Seat, new());
        eve.Services.GameService.LeaveGame();
        Until(() => rig.Town.Matches.Count == 0, within: 5);
        rig.Settle();

        Assert.Equal(1, Account.Matches.Played);
        Assert.Equal(0, Account.Matches.Left);
        Assert.Equal(51, eve.Last<Server.UserStatisticsMessage>().Statistics.GamesPlayed);
        Assert.NotEmpty(eve.Last<Server.PlayerStatisticsMessage>().stats);
    }

    [Theory, InlineData(GameModeIds.Classic), InlineData(GameModeIds.Rivals)]
    public void Whoever_has_won_already_goes_home_as_a_winner(int mode)
    {
        Account.WishedRole = RoleIds.Executioner;
        Begin(mode);
        if (Seat.Rival is { } rival) DeathReport.Die(Village, rival, new() { WasLynched = true });
        else Seat.HasReachedGoal = true;
        eve.Services.GameService.LeaveGame();
        Until(() => rig.Town.Matches.Count == 0, within: 5);

        Assert.Equal((1, 1, 0), (Account.Matches.Played, Account.Matches.Won, Account.Matches.Left));
    }

    /// <summary>The window that keeps the town has closed; "stays" is a player in another one.</summary>
    [Theory]
    [InlineData("leaves", "alive", 0, 1), InlineData("leaves", "dead", 1, 0)]
    [InlineData("logs out", "alive", 0, 0), InlineData("logs out", "dead", 1, 0), InlineData("logs out", "a winner", 1, 0)]
    [InlineData("is cut off", "alive", 0, 0), InlineData("is cut off", "dead", 1, 0)]
    [InlineData("stays", "alive", 0, 0), InlineData("stays", "dead", 1, 0)]
    public void A_town_that_closes_owes_no_result_and_books_only_who_leaves_on_purpose(string how, string state, int played, int left)
    {
        Begin(GameModeIds.Classic);
        var taunts = Account.CountOf(ItemType.Taunt, 0);
        Seat.Human!.SpendTaunt(0);
        if (state == "dead") DeathReport.Die(Village, Seat, new());
        Seat.HasReachedGoal = state == "a winner";
        rig.Settle();
        if (how == "leaves") eve.Services.GameService.LeaveGame();
        if (how != "stays") eve.Network.Disconnect();
        if (how == "logs out") rig.Settle();
        rig.Town.Matches.PlayOut(TimeSpan.FromSeconds(30));

        Assert.Equal((played, left), (Account.Matches.Played, Account.Matches.Left));
        Assert.Equal(taunts - played - left, Account.CountOf(ItemType.Taunt, 0));
    }

    [Fact]
    public void Walking_out_of_an_ordinary_match_alive_is_only_a_leave()
    {
        Begin(GameModeIds.Classic);
        eve.Services.GameService.LeaveGame();
        Until(() => rig.Town.Matches.Count == 0);

        Assert.Equal((1, 0), (Account.Matches.Left, Account.Matches.Played));
    }

    [Theory, InlineData(true), InlineData(false)]
    public void Walking_out_of_Ranked_alive_is_a_leave_and_a_loss(bool isOnPurpose)
    {
        rig.Town.Backstage.BotDeclines = true;
        eve.Network.SendMessage(new Client.RequestRankedGameMessage(GameModeIds.Ranked));
        foreach (var offers in (int[])[1, 2])
        {
            Until(() => eve.Heard.OfType<Server.AcceptRankedPopupMessage>().Count() == offers);
            eve.Network.SendMessage(new Client.RankedQueueAcceptMessage());
        }
        Until(() => eve.Heard.OfType<Server.StartFirstDayMessage>().Any());
        Seat.Defense = DefenseType.Invincible;
        if (isOnPurpose) eve.Services.GameService.LeaveGame();
        else rig.Town.Backstage.CutLine(Account);
        Until(() => rig.Town.Matches.Count == 0);

        Assert.True(Account.Ranks[GameModeIds.Ranked] is { SeasonRating: 975, SeasonLeaves: 1, SeasonLosses: 1 });
    }

    [Fact]
    public void A_match_that_cannot_go_on_says_so_sends_its_players_home_and_counts_for_nobody()
    {
        Begin(GameModeIds.Classic);
        var taunts = Account.CountOf(ItemType.Taunt, 0);
        Seat.Human!.SpendTaunt(0);
        BreakAtDusk();
        Assert.Empty(eve.Heard.OfType<Server.ReturnToHomeMessage>());
        Until(() => eve.Heard.OfType<Server.ReturnToHomeMessage>().Any());

        Assert.Equal((0, 0, 0), (rig.Town.Matches.Count, Account.Matches.Played, Account.Matches.Left));
        Assert.Equal(taunts, Account.CountOf(ItemType.Taunt, 0));
        Assert.Contains("dusk", rig.LogLines.Single(line => line.Level >= LogLevel.Error).Text);
        rig.LogLines.Clear();
        eve.Ask<Server.CreateLobbyMessage>(new Client.JoinGameMessage(GameModeIds.Classic));
    }

    [Fact]
    public void Whoever_loses_the_line_to_a_broken_match_comes_back_to_the_home_page()
    {
        Begin(GameModeIds.Classic);
        BreakAtDusk();
        rig.Town.Backstage.CutLine(Account);
        rig.Settle();

        Assert.Empty(rig.LogIn("Eve").Heard.OfType<Server.PickNamesMessage>());
        Assert.Equal(1, rig.TakeFailures());
    }

    [Fact]
    public void A_match_that_cannot_begin_leaves_its_players_in_a_lobby_that_counts_down_anew()
    {
        var scrolls = Account.Selections.scrolls;
        Account.Selections.scrolls = null!;
        eve.Services.LobbyService.JoinGame(GameModeIds.Classic);
        Until(() => eve.Heard.OfType<Server.HostClickedStartMessage>().Count() == 2);
        Account.Selections.scrolls = scrolls;
        Until(() => eve.Heard.OfType<Server.StartFirstDayMessage>().Any());

        Assert.Equal(1, rig.TakeFailures());
    }

    [Fact]
    public void A_reward_that_cannot_be_booked_costs_nobody_the_results()
    {
        Begin(GameModeIds.Classic);
        Account.Achievements = null!;
        Until(() => eve.Heard.OfType<Server.AfterGameScreenDataMessage>().Any(), within: 400);

        Assert.Equal(1, rig.TakeFailures());
    }

    [Fact]
    public void The_clients_of_a_hurried_town_know_how_long_each_hour_takes()
    {
        Begin(GameModeIds.Classic);
        var timings = eve.Services.GameRulesService.GetGameRules().GameModes[GameModeIds.Classic].TimingProfile;
        var dawn = rig.Clock.Time;
        Until(() => eve.Heard.OfType<Server.StartNightTransitionMessage>().Any());
        Assert.Equal(timings[Timings.FirstDay], rig.Clock.Time - dawn, tolerance: 1);
        Until(() => eve.Heard.OfType<Server.StartVotingMessage>().Any());
        Assert.Equal(timings[Timings.Voting], eve.Last<Server.StartVotingMessage>().TimeRemainingSeconds, tolerance: 1.0);
    }

    [Fact]
    public void What_is_chosen_in_a_hurried_nights_last_moment_leaves_its_mark()
    {
        Account.WishedRole = RoleIds.HexMaster;
        Begin(GameModeIds.VethraClassic);
        Until(() => Village is { Phase: GameState.Phase.Night, SecondsLeft: < 3 });
        var match = eve.Services.GameService.ActiveGameState;
        eve.Services.GameService.TargetPosition(1, match.Players.First(player => match.Me!.CanTarget(match, player)).Position);
        Until(() => eve.Heard.OfType<Server.StartDayTransitionMessage>().Any());

        var hexed = Village.Seats.Single(seat => seat.Has(Mark.Hexed));
        Assert.Equal(hexed.Position, match.Players.Single(player => player.Tags.IsSet(PlayerTag.Hexed)).Position);
    }

    [Fact]
    public void A_wish_for_a_role_ends_with_the_visit_and_comes_too_late_in_a_match()
    {
        eve.Services.ChatService.SendMessage("/system setrole Fool");
        Until(() => Account.WishedRole == RoleIds.Jester);
        rig.Town.Backstage.CutLine(Account);
        Until(() => Account.WishedRole is null);

        var back = rig.LogIn("Eve");
        back.Network.SendMessage(new Client.JoinGameMessage(GameModeIds.Classic));
        Until(() => back.Heard.OfType<Server.StartFirstDayMessage>().Any());
        back.Services.ChatService.SendMessage("/system setrole Fool");
        Until(() => back.Heard.OfType<Server.ModeratorMessage>().Any(answer => answer.MessageInfo.Message.StartsWith("The roles have")));
        Assert.Null(Account.WishedRole);
    }

    [Fact]
    public void A_winner_is_invited_to_share_and_thanked_once()
    {
        Account.WishedRole = RoleIds.Executioner;
        Begin(GameModeIds.Classic);
        Seat.HasReachedGoal = true;
        Until(() => eve.Heard.OfType<Server.FacebookShareWinMessage>().Any(), within: 400);
        var merits = Account.MeritPoints;

        eve.Services.UserService.NotifySharedWinToFacebook();
        eve.Services.UserService.NotifySharedWinToFacebook();
        rig.Settle();
        Assert.Equal(WinningGroupIds.Executioner, eve.Last<Server.FacebookShareWinMessage>().WinningGroupId);
        Assert.Equal(merits + Sharing.MeritsForSharing, Account.MeritPoints);
        Assert.Single(eve.Heard.OfType<Server.FacebookShareAchievementMessage>());
    }

    [Fact]
    public void A_rejoin_leaves_will_and_note_sealed_and_reads_them_out()
    {
        Begin(GameModeIds.Classic);
        eve.Services.GameService.SetLastWill("Feed the cat.");
        eve.Network.SendMessage(new Client.SendDeathNoteMessage("Not the dog."));
        rig.Settle();
        var back = rig.LogIn("Eve");
        rig.Clock.Pass(1);

        Assert.Equal(("Feed the cat.", "Not the dog."), (Seat.Will, Seat.DeathNote));
        var read = back.Heard.OfType<Server.SystemMessage>().Select(line => line.Message);
        Assert.Equal(["Feed the cat.", "Not the dog."], read.Intersect([Seat.Will, Seat.DeathNote]));
    }

    [Fact]
    public void A_lone_host_hands_the_lobby_to_a_bot_gets_it_back_and_lets_it_start()
    {
        eve.Services.LobbyService.JoinGame(GameModeIds.Custom);
        eve.Ask<Server.NoLongerHostMessage>(new Client.RepickMessage());
        Until(() => eve.Heard.OfType<Server.AlternateRulesMessage>().Any());
        eve.Ask<Server.VotedRepickHostMessage>(new Client.RepickMessage());
        Until(() => eve.Heard.OfType<Server.SetHostMessage>().Any());
        eve.Network.SendMessage(new Client.RepickMessage());
        Until(() => rig.Town.Matches.Count == 1);

        Assert.Equal(15, Village.Seats.Count);
        Assert.NotEmpty(eve.Heard.OfType<Server.HostClickedRemoveMessage>());
    }

    [Fact]
    public void Whoever_hops_from_lobby_to_lobby_must_wait()
    {
        for (var hop = 0; hop < 3; hop++)
        {
            eve.Ask<Server.CreateLobbyMessage>(new Client.JoinGameMessage(GameModeIds.Classic));
            eve.Ask<Server.ReturnToHomeMessage>(new Client.ReturnHomeMessage());
        }
        eve.Ask<Server.UserJoinTooFastMessage>(new Client.JoinGameMessage(GameModeIds.Classic));
        rig.Clock.Pass(10, frameSeconds: 1);
        eve.Ask<Server.CreateLobbyMessage>(new Client.JoinGameMessage(GameModeIds.Classic));
    }

    [Fact]
    public void The_chat_is_filtered_for_those_who_ask_and_each_kind_of_spam_has_its_warning()
    {
        var bob = rig.LogIn("Bob");
        Account.Settings.ChatFilterEnabled = true;
        foreach (var player in (ServiceRig[])[eve, bob])
            player.Ask<Server.CreateLobbyMessage>(new Client.JoinGameMessage(GameModeIds.Custom));
        Say("Damn, a classic!", "role models", "hi", "hi", "hi", new('A', 30), new('a', 301));
        Assert.Equal(["****, a classic!", "role models", "hi", "hi"], eve.Heard.OfType<Server.ChatBoxMessage>().Select(line => line.Text));
        Assert.Equal("Damn, a classic!", bob.Heard.OfType<Server.ChatBoxMessage>().First().Text);

        Say([.. Enumerable.Range(0, 27).Select(line => $"{line}")]);
        Assert.Equal([2, 3, 4, 5], bob.Heard.OfType<Server.DoNotSpamMessage>().Select(warning => warning.SpamType));

        void Say(params string[] lines)
        {
            foreach (var line in lines)
            {
                bob.Network.SendMessage(new Client.ChatMessage(line));
                rig.Clock.Pass(1, frameSeconds: 0.25);
            }
        }
    }

    [Theory]
    [InlineData(2, "Der Wirt ist dick und hat ein Ass im Ärmel.", "Der Wirt ist dick und hat ein Ass im Ärmel.")]
    [InlineData(2, "Ihr verdammten Idioten, what the fuck?", "Ihr ********** *******, what the ****?")]
    [InlineData(1, "You idiots! Assemble the class.", "You ******! Assemble the class.")]
    public void Rude_words_go_by_the_language_of_the_town_and_from_letters_and_wills_too(int language, string written, string read)
    {
        (Account.Settings.ChatFilterEnabled, Account.Settings.QueueLanguage) = (true, language);
        Account.Send(new Server.FriendMessage { Message = written, IsSelfMessage = true });
        Account.Send(new Server.FriendMessage { Message = written });
        Account.Send(new Server.TellLastWillMessage { HasLastWill = true, WillText = written });
        Account.Send(new Server.DeathNoteMessage { DeathNote = written });
        rig.Clock.Pass(1, frameSeconds: 0.25);
        Assert.Equal([written, read], eve.Heard.OfType<Server.FriendMessage>().Select(letter => letter.Message));
        Assert.Equal((read, read), (eve.Last<Server.TellLastWillMessage>().WillText, eve.Last<Server.DeathNoteMessage>().DeathNote));
    }

    [Fact]
    public void A_German_town_knows_all_English_curses_but_those_that_are_German_words() =>
        Assert.Equal(["ass", "asses", "dick"], BotLines.Load("en")["swept"].Except(BotLines.Load("de")["swept"]));

    void BreakAtDusk()
    {
        Seat.OnTold.Listen(message => _ = message is Server.StartNightTransitionMessage ? throw new InvalidOperationException("dusk") : 0);
        Until(() => eve.Heard.OfType<Server.GeneralNotificationMessage>().Any());
    }

    void Begin(int mode)
    {
        eve.Services.LobbyService.JoinGame(mode);
        Until(() => eve.Heard.OfType<Server.StartFirstDayMessage>().Any());
    }

    void Until(Func<bool> condition, double within = 90) => rig.Clock.PassUntil(condition, within, frameSeconds: 0.1);
}
