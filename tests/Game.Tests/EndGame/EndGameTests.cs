/*
 * Checks what follows a match: the results, the rank-up, the lobby with its chat, the record,
 * reports and the way home. Apart from the first test, which plays a practice match through, the
 * tests begin a match and finish it with prepared results, then call AfterSplash to see the
 * results or Stay to reach the lobby. They read the screen through the inherited rehearsal r, and
 * what the client told the server through the list sent.
 */
using Hollowmere.Protocol.Server;
using static Hollowmere.Gallery.EndGameStates;

namespace Hollowmere.Game.Tests;

public sealed class EndGameTests : RehearsedTests
{
    readonly List<Protocol.Client.BaseMessage> sent;

    /// <summary>
    /// The base class is constructed first, so r exists here. Listening begins before the test body
    /// runs, so the list also holds what the client says early on; tests therefore filter it by
    /// type or clear it.
    /// </summary>
    public EndGameTests() => sent = r.Overhear();

    /// <summary>
    /// Looks the controller up at each read, so it gives the view of the moment and needs the end
    /// game scene to be showing.
    /// </summary>
    EndGameView View => r.Find<EndGameSceneController>().View;

    [AvaloniaFact]
    public void A_practice_match_ends_in_a_curtain_call_with_a_first_feat_to_share_and_leads_home()
    {
        r.LogInUnseen().WithFacebook().Services.LobbyService.JoinGame(GameModeIds.Classic);
        r.Until(() => r.IsShowing(Scene.EndGame), within: 7200, frameSeconds: 5).AfterSplash();
        Assert.Equal(15, r.All<Border>().Count(border => border.Name == "Placard"));
        Assert.Contains(r.All<Coin>(), coin => coin.Name == "Wreath");
        // Several offers can be open at once. The loop that follows shares whichever is reached
        // until none is left, and only one of them may turn out to be a feat.
        r.Until(() => r.All<ShareAchievementPopupController>().Any(), frameSeconds: 0.5).Settle();
        while (r.All<SharePopupController>().Any()) r.Click("ShareButton").Settle();
        Assert.Single(sent.OfType<Protocol.Client.FBAchievementShareMessage>());
        r.Click("NextButton").Pass(20, 0.5);
        Assert.Empty(r.Blemishes());
        // The credit that opens Ranked is counted as no draws here.
        var record = r.Services.UserService.Statistics;
        Assert.Equal(1, record.GamesWon + record.GamesLost + record.GamesDrawn);
        // The record shows the way to Ranked as complete after a single match, while the sum above
        // still counts that match alone.
        Assert.True(r.ShowRecord().Sees("50/50"));
        // The ledger's own count, which the role cards show.
        Assert.Equal(1, r.Services.PlayerStatisticsService.GetPlayerStatistic(0)!.value);

        r.Click("LeaveButton").UntilScene(Scene.Home);
        Assert.False(GameModeCard.IsLocked(r.Services.GameService.ActiveGameRules.GameModes[GameModeIds.Ranked]));
    }

    [AvaloniaFact]
    public void A_stray_Enter_leaves_nothing_and_a_silent_server_traps_nobody()
    {
        // The town never answers a leave, so the client has to find its own way out at the end of
        // this test.
        r.Town.Backstage.Ignore<Protocol.Client.LeaveGameMessage>();
        // The results view has no chat to type into, so neither this text nor its Enters may send
        // a line or leave the match.
        r.Begin().Finish(Results()).Press(Key.Enter).AfterSplash().Type("well played\n\n");
        // The first Enter sends the line; the second meets an empty box and must send nothing.
        r.Stay().Click("StatsTab").Type("gg all\n\n").Settle();
        Assert.Equal("gg all", Assert.Single(sent.OfType<Protocol.Client.ChatMessage>()).Message);
        Assert.Empty(sent.OfType<Protocol.Client.LeaveGameMessage>());

        // The Enter after the click must not ask a second time. Within the 11 seconds without an
        // answer the client pings the server and comes to offer a logout, which works without a
        // reply.
        r.Click("LeaveButton").Press(Key.Enter).Pass(11, 0.5);
        Assert.Single(sent.OfType<Protocol.Client.LeaveGameMessage>());
        Assert.NotEmpty(sent.OfType<Protocol.Client.PingMessage>());
        r.Click("LogoutButton").UntilScene(Scene.Login);
    }

    [AvaloniaFact]
    public void A_double_click_on_staying_does_not_go_home()
    {
        var stay = r.Begin().Finish(Results()).AfterSplash().Find<Button>("NextButton");
        // The spot is worked out once, before the first click, so the second click lands in the
        // same place on whatever has replaced the button by then.
        var spot = r.PointAt(stay) - new Point(70, 0);
        r.ClickAt(spot).ClickAt(spot).Settle();
        Assert.Equal(EndGameView.EndGameLobby, View);
        Assert.Empty(sent.OfType<Protocol.Client.LeaveGameMessage>());
    }

    [AvaloniaFact]
    public void Unknown_modes_roles_seats_and_puppets_are_shown_as_far_as_they_go()
    {
        // My own entry has no roles, entry 1 has an unknown role before a known one, and entry 0
        // claims seat 40.
        var results = Results(winningGroup: 99, mode: 99);
        (results.PlayerList[MatchScript.MySeat].Roles, results.PlayerList[1].Roles, results.PlayerList[0].Position) = ([], [200, 3], 40);
        var match = r.Begin().Services.GameService.ActiveGameState;
        (match.Me!.PetId, match.PlayerAt(4)!.CharacterId) = (999, 999);
        // Nobody sits at 77, so that line is dropped. Seat 40 exists through the altered results,
        // so its line is shown.
        r.Finish(results).Stay().Hear(Line(77, "Boo"), Line(40, "Hello"));

        Assert.Equal(15, r.All<BaseEndGamePartyMemberListItem>().Count());
        Assert.True(r.Sees("Hello") && !r.Sees("Boo"));
        Assert.Empty(r.ShowRecord().Blemishes());
        Assert.True(r.Services.NetworkService.IsConnected);
    }

    /// <summary>
    /// From 1480, a rating of 1510 reaches a higher tier and 1499 does not. The same 1510 is passed
    /// over in the offseason and in a mode other than Ranked.
    /// </summary>
    [AvaloniaTheory]
    [InlineData(GameModeIds.Ranked, 1510, false, EndGameView.RankUp)]
    [InlineData(GameModeIds.Ranked, 1499, false, EndGameView.GameResults)]
    [InlineData(GameModeIds.Ranked, 1510, true, EndGameView.GameResults)]
    [InlineData(GameModeIds.Classic, 1510, false, EndGameView.GameResults)]
    public void Only_a_higher_tier_in_a_running_season_is_celebrated(int mode, int rating, bool isOffseason, EndGameView expected)
    {
        r.Begin(mode).Rate(1480).Rate(rating, isOffseason).Finish(Results(mode: mode)).AfterSplash();
        Assert.Equal(expected, View);
        // Fifteen seconds are enough for the rank-up to give way to the results; where there was
        // none, the results must simply stay.
        r.Pass(15, 0.5);
        Assert.Equal(EndGameView.GameResults, View);
    }

    [AvaloniaFact]
    public void A_rank_up_cannot_be_cut_short_and_an_open_captcha_waits_for_its_end()
    {
        // The question arrives during the match, before there is a rank-up to hide it, and has to
        // be kept until the celebration is over.
        r.Begin(GameModeIds.Ranked).Rate(1480).Rate(1510).Hear(new CaptchaQuestion { Question = "4 + 7 = ?" });
        r.Finish(Results(mode: GameModeIds.Ranked)).AfterSplash().Press(Key.Enter).Press(Key.Enter).Pass(10, 0.5);
        Assert.Equal(EndGameView.RankUp, View);
        Assert.False(r.Sees("4 + 7"));
        // Ten seconds were not enough to end the rank-up, even with two presses of Enter; fourteen
        // are.
        r.Pass(4, 0.5);
        Assert.Equal(EndGameView.GameResults, View);
        Assert.True(r.Sees("4 + 7"));
    }

    [AvaloniaFact]
    public void A_row_names_the_dealt_role_and_unfolds_the_others_if_there_are_any()
    {
        Assert.True(r.Begin().Finish(Results()).AfterSplash().Sees("Hangman, then Fool"));
        r.Click("NextButton").Settle();
        // Only the row whose player changed roles may have an enabled button.
        Assert.Single(r.All<Button>(), button => button is { Name: "PreviousRolesButton", IsEnabled: true });
        Assert.False(r.Sees("Fool"));
        Assert.True(r.Unfold(10).Sees("Hangman, Fool"));
        // Unfolding the same row again folds it up, so the earlier role disappears.
        Assert.False(r.Unfold(10).Sees("Fool"));
    }

    [AvaloniaFact]
    public void A_win_that_the_counters_have_not_heard_of_is_not_minus_one()
    {
        r.Begin().Finish(Results()).AfterSplash().Hear(new UserStatisticsMessage()).Stay().ShowRecord();
        // The record shows the count before this match and then what the match added. With the
        // counters still at 0, taking the win off would give -1, so the first figure has to stop
        // at 0.
        Assert.Equal(["0", "+1", "won"], r.Texts().SkipWhile(text => text != "My record").Skip(1).Take(3));
    }

    [AvaloniaFact]
    public void Lost_matches_count_on_the_way_to_Ranked()
    {
        // 18 of these 30 matches were not won, and the way to Ranked must count them too: 30/50,
        // not 12/50.
        r.Begin().Finish(Results()).AfterSplash().Hear(new UserStatisticsMessage { Statistics = new() { GamesPlayed = 30, GamesWon = 12 } });
        Assert.True(r.Stay().ShowRecord().Sees("30/50"));
    }

    [AvaloniaFact]
    public void The_closing_is_announced_at_its_times_and_once()
    {
        r.Begin().Finish(Results()).Stay().Pass(100, 0.5);
        string[] expected = ["Maren", "1:30", "1:00", "30", "25", "20", "15", "10", "5", "4", "3", "2", "1", "The"];
        // Cutting each line at its first ordinary or no-break space leaves just the time of an
        // announcement. Comparing the whole list also rules out a repeated or an extra line.
        Assert.Equal(expected, r.ChatLines().Select(line => line.Split(' ', '\u00A0')[0]));
    }

    [AvaloniaFact]
    public void The_chat_keeps_early_lines_and_lets_no_markup_or_link_through()
    {
        // These lines come before the chat is opened. The first is trimmed and its opening
        // brackets are replaced, so no tag can form; the blank one and the one with a link are
        // dropped, which leaves a single line by Wilma.
        r.Begin().Finish(Results()).Hear(Line(1, " <b>Early</b> "), Line(1, "  "), Line(1, "see http://example.com"));
        r.Stay();
        Assert.Equal("Wilma: «b>Early«/b>", Assert.Single(r.ChatLines(), line => line.StartsWith("Wilma", StringComparison.Ordinal)));

        // Emptied so that the single message at the end can only be the harmless line; the link
        // must not have been sent before it.
        sent.Clear();
        r.Type("chatInput", "http://example.com").Press(Key.Enter).Press(Key.Enter).Settle();
        Assert.True(r.Sees("Links are not") && r.Sees("Say something to the players"));
        r.Type("chatInput", "Good game").Press(Key.Enter).Until(() => sent.Count > 0);
        Assert.Contains("Chat", Assert.Single(sent).GetType().Name);
    }

    [AvaloniaFact]
    public void Others_can_be_reported_once_and_asked_to_be_friends()
    {
        r.Begin().Finish(Results()).Stay().Click("StatsTab").Click(r.All<TabItem>().First());
        // One for each of the 15 players except oneself.
        Assert.Equal(14, r.All<Button>().Count(button => button.Name == "ReportButton"));

        // Fourteen buttons share this name, and the click takes the first, which belongs to
        // hedgerow in seat 14.
        r.Click("ReportButton").Settle().Click("SubmitButton").Settle();
        Assert.Equal(14, Assert.Single(r.Services.GameService.ReportedPlayers).Position);
        Assert.True(r.Sees("Your report on hedgerow") && !r.Find<Button>("ReportButton").IsEnabled);

        // If the chat box kept the focus, the Enter below would go to the chat instead of
        // confirming the request.
        Assert.False(r.Click("AddFriendButton").Settle().Find<TextBox>("chatInput").IsFocused);
        r.Press(Key.Enter).Until(() => r.Sees("Your friend request"));
        Assert.Equal("hedgerow", Assert.Single(sent.OfType<Protocol.Client.FriendAddMessage>()).FriendName);
    }
}
