/*
 * Plays through the lobby as host and as guest: roles, catalog, chat, countdown, and the ways in
 * and out. A test usually stands the lobby up with Enter, or feeds the Opening messages itself
 * when what comes before the scene matters. It then mixes the player's own acts (Click, Pick,
 * Strike, Say) with messages from the server (Hear), and reads the outcome from the role rows, the
 * chat lines or the keyboard focus. Where it matters what the client sends, Overhear is called
 * before the acts whose messages are counted.
 */
using static Hollowmere.Core.GameModeIds;
using static Hollowmere.Protocol.RoleIds;
using static Hollowmere.Gallery.LobbyStates;

namespace Hollowmere.Game.Tests;

public sealed class LobbyTests : RehearsedTests
{
    [AvaloniaFact]
    public void Who_becomes_host_after_a_cancelled_start_can_change_the_roles_and_start()
    {
        Enter(r, Custom, players: 3, isHost: true, Doctor, Sheriff, Godfather).Click("StartGameButton");
        Assert.False(r.Offers("StartGameButton") || r.Offers("RemoveButton") || r.Offers("AddRoleButton"));

        // The start is cancelled after host rights are gone, so the cancellation must not hand the
        // buttons back; they return with SetHostMessage below.
        r.Hear(new Server.HostClickedStartMessage(), new Server.NoLongerHostMessage(), new Server.CancelStartMessage());
        Assert.False(r.Offers("StartGameButton") || r.Offers("RemoveButton") || r.Offers("SilentVotingToggle"));

        // Strike(0) takes out Doctor and Pick appends Lookout, which leaves Sheriff, Godfather,
        // Lookout.
        r.Hear(new Server.SetHostMessage()).Strike(0).Pick(Lookout);
        Assert.Equal([Sheriff, Godfather, Lookout], r.RoleRows());
        Assert.True(r.Offers("StartGameButton"));
    }

    [AvaloniaFact]
    public void A_host_without_a_mouse_can_strike_out_a_role_of_a_lower_row_and_a_guest_goes_past_the_hidden_crosses()
    {
        Enter(r, Custom, players: 3, isHost: true, Doctor, Sheriff, Godfather, Lookout).Settle();
        // The roles stand in two columns, so Down leads from row 0 to row 2, and Right reaches
        // that row's cross. Enter then strikes out Godfather, the third role.
        r.Steer(Key.Tab, r.All<RoleListItem>().First()).Press(Key.Down).Press(Key.Right).Press(Key.Enter);
        Assert.Equal([Doctor, Sheriff, Lookout], r.RoleRows());

        // For a guest the crosses are hidden and must not take the focus: Right from row 0 lands
        // in row 1 at once.
        r.Hear(new Server.NoLongerHostMessage()).Settle().Steer(Key.Tab, r.All<RoleListItem>().First()).Press(Key.Right);
        Assert.True(r.All<RoleListItem>().ElementAt(1).IsKeyboardFocusWithin);
    }

    [AvaloniaFact]
    public void No_arrow_leads_from_the_last_player_across_the_lobby_and_no_Tab_from_the_chat_to_the_start()
    {
        Enter(r, Custom, players: 4, isHost: true, Doctor, Sheriff, Godfather, Lookout).Settle();
        Assert.NotEqual("StartGameButton", r.Click("chatInput").Press(Key.Tab).Keyboard.Name);
        // The focus starts on the last player's MuteButton and has to be there still after Down
        // and Left, so neither arrow may find a target elsewhere in the lobby.
        r.Steer(Key.Tab, r.All<UserListItem>().Last().Part<Button>("MuteButton")).Press(Key.Down).Press(Key.Left);
        Assert.Equal("MuteButton", r.Keyboard.Name);
    }

    [AvaloniaFact]
    public void The_arrows_stay_in_the_catalog_and_go_down_to_Done()
    {
        Enter(r, Custom, players: 3, isHost: true, Doctor, Sheriff, Godfather).Click("AddRoleButton").Settle();
        var (tab, done) = (r.All<RadioButton>().ElementAt(1), r.Find<Button>("DoneButton"));
        // Up on a category tab and Down on DoneButton both point out of the catalog, so the focus
        // has to stay where it is.
        Assert.Same(tab, r.Steer(Key.Tab, tab).Press(Key.Up).Keyboard);
        Assert.Same(done, r.Steer(Key.Down, done).Press(Key.Down).Keyboard);
    }

    /// <summary>The language is chosen at the gate, and its files may come later than the player gets here.</summary>
    [AvaloniaFact]
    public void Words_that_arrive_late_rename_game_roles_and_catalog()
    {
        Enter(r, Custom, players: 3, isHost: true, Doctor, Sheriff).Pick(Lookout);
        var (words, haveCome) = (r.Services.LocalizationService, false);
        // Listening begins before the language is set, so that a completion which comes at once is
        // not missed.
        words.OnUILanguageChangeCompleted.Listen(() => haveCome = true);
        r.Services.UserService.Preferences.UILanguage.Set(2);
        r.Until(() => haveCome).Settle();
        Assert.Equal([Doctor, Sheriff, Lookout], r.RoleRows());
        Assert.All(r.All<RoleListItem>(), row => Assert.Equal(words.Text($"GUI_ROLE_{row.Role!.Id}"), row.Role.Name));
        Assert.All(r.All<CatalogCard>().ToList(), card => Assert.True(r.Sees(words.Text($"GUI_ROLE_{card.Offer.Role.Id}"))));
        // Assert.All passes on an empty sequence, so without this line the check of the cards
        // would also pass with no catalog on the screen.
        Assert.NotEmpty(r.All<CatalogCard>());
    }

    [AvaloniaFact]
    public void A_start_that_nobody_answers_can_be_tried_again_and_nothing_of_the_hosts_changes_by_itself()
    {
        Enter(r, Custom, players: 3, isHost: true, Doctor, Sheriff, Godfather).Click("SilentVotingToggle").Click("StartGameButton");
        // Nothing answers the first start, so the wait lasts until the player is told so. Enter
        // puts that message away, after which the button must be on offer again.
        r.Until(() => r.Sees("has not answered")).Settle().Press(Key.Enter).Settle();
        Assert.True(r.Offers("StartGameButton"));
        r.Click("StartGameButton").Hear(new Server.HostClickedStartMessage()).Settle();
        Assert.False(r.Find<Button>("StartGameButton").IsEnabled);
        // The toggle was clicked once before the first start and must still be on after the failed
        // try and the second start.
        Assert.True(r.Find<ToggleSwitch>("SilentVotingToggle").IsChecked);
    }

    [AvaloniaFact]
    public void A_host_who_clicks_and_types_on_only_chats()
    {
        var heard = Enter(r, Custom, players: 3, isHost: true, Doctor, Sheriff, Godfather).Settle().Overhear();
        // Each text is typed straight after a click and holds spaces and an Enter, which would
        // press a button that kept the focus. Had the clicks kept the keyboard, a second role
        // could go or the toggle could flip back. Instead one role is gone, and one rules message
        // is sent.
        r.Click("RemoveButton").Type("a b c\n").Click("SilentVotingToggle").Type("d e\n").Settle();
        Assert.Equal([Doctor, Sheriff], r.RoleRows());
        Assert.Single(heard.OfType<Client.SendAlternateRulesMessage>());

        // A start and its cancellation must not take the keyboard from the chat either: the third
        // line still arrives whole and in order.
        r.Click("StartGameButton").Hear(new Server.HostClickedStartMessage(), new Server.CancelStartMessage()).Type("f g\n").Settle();
        Assert.Equal(["a b c", "d e", "f g"], heard.OfType<Client.ChatMessage>().Select(line => line.Message));
    }

    [AvaloniaFact]
    public void A_former_hosts_own_removals_stay_removed_and_the_curtain_goes_up()
    {
        Enter(r, Custom, players: 3, isHost: true, Doctor, Sheriff, Godfather).Strike(0).Pick(Jester);
        // Strike and Pick have left Sheriff, Godfather, Jester. The server's index 0 counts in
        // that shortened list, so Sheriff goes; if Doctor had come back with the loss of host
        // rights, the wrong role would be removed.
        r.Hear(new Server.NoLongerHostMessage(), new Server.HostClickedRemoveMessage { Index = 0 }, Leaves(2)).Settle();
        Assert.Equal([Godfather, Jester], r.RoleRows());
        Assert.Empty(r.All<CatalogCard>());
    }

    [AvaloniaFact]
    public void The_catalog_is_closed_only_while_the_list_is_full()
    {
        // The list starts full at 15. The removal makes it 14, which lets Pick find a card;
        // Sheriff makes it 15 again and closes the catalog, and Strike(0) reopens it at 14.
        Enter(r, Custom, players: 3, isHost: false, [.. Enumerable.Repeat(Doctor, 15)]);
        r.Hear(new Server.HostClickedRemoveMessage { Index = 3 }, new Server.SetHostMessage()).Pick(Sheriff);
        Assert.True(r.Sees("The list is full"));
        Assert.NotEmpty(r.Strike(0).All<CatalogCard>());
    }

    [AvaloniaFact]
    public void Each_category_of_the_catalog_opens_at_its_top()
    {
        Enter(r, Custom, players: 3, isHost: true).Click("AddRoleButton").Settle();
        var cards = r.Find<ScrollViewer>("Scroller");
        cards.ScrollToEnd();
        // Shows that the first category is long enough to scroll at all; otherwise the offset of 0
        // at the end would prove nothing.
        Assert.NotEqual(0, r.Settle().Find<ScrollViewer>("Scroller").Offset.Y);
        r.Click(r.All<RadioButton>().Last()).Settle();
        Assert.Equal(0, cards.Offset.Y);
    }

    [AvaloniaFact]
    public void A_role_beyond_its_own_or_its_factions_limit_is_refused_with_the_reason()
    {
        // Jailor is already at a limit of one, and the other four fill the Mafia. Each Pick below
        // therefore meets a different limit, and the count stays at 5.
        Enter(r, Custom, players: 3, isHost: true, Jailor, Godfather, Mafioso, Forger, Framer);
        Assert.Contains("room for only 1", r.Pick(Jailor).ChatLines()[^1]);
        Assert.Contains("Mafia has its 4", r.Pick(Janitor).ChatLines()[^1]);
        Assert.Equal(5, r.RoleRows().Length);
    }

    /// <summary>
    /// The second and third cases break one rule each. The first also lacks a second side, since
    /// Doctor and Sheriff stand together, but Assert.Single lets the refusal in the chat hold one
    /// line, so the number of players has to be the reason given.
    /// </summary>
    [AvaloniaTheory]
    [InlineData(2, new[] { Doctor, Sheriff }, "at least 3 players")]
    [InlineData(4, new[] { Doctor, Sheriff, Godfather }, "one role for each player")]
    [InlineData(3, new[] { Doctor, Sheriff, Lookout }, "two sides")]
    public void The_host_sees_why_the_game_cannot_start_before_trying(int players, int[] roles, string reason)
    {
        Enter(r, Custom, players, isHost: true, roles);
        Assert.Contains(reason, r.Find<RichText>("ObstaclesLabel").PlainText);
        Assert.Contains(reason, Assert.Single(r.Click("StartGameButton").ChatLines()[^1].Split('\n')));
        Assert.True(r.Offers("StartGameButton"));
    }

    [AvaloniaFact]
    public void A_fixed_list_follows_the_number_of_players_as_far_as_it_reaches()
    {
        var list = r.LogInUnseen().Services.GameRulesService.GetGameRules().GameModes[Classic].RoleList!;
        // The list is cut to three roles before the lobby opens, so that four players outnumber
        // it: the rows stop at 3, and with two players left they shrink to the first 2.
        list.RemoveRange(3, list.Count - 3);
        r.Hear(Opening(Classic, players: 4)).UntilScene(Scene.Lobby);
        Assert.Equal(3, r.RoleRows().Length);
        // Positions close up after each departure. Once Anselm has left seat 0, Oda moves from
        // seat 2 to seat 1 and is the second to go, which leaves Maren and Fenn.
        r.Hear(Leaves(0), Leaves(1));
        Assert.Equal(list.Take(2).Select(role => role.Id), r.RoleRows());
        Assert.Equal(["Maren", "Fenn"], r.All<UserListItem>().Select(row => row.User.Username));
    }

    [AvaloniaFact]
    public void Of_equal_roles_only_the_one_that_was_pressed_is_lit()
    {
        // All three rows carry the same role id, so a highlight matched by id would light all of
        // them. On entry the last row is lit, and a click has to move the light to the pressed row
        // alone.
        var rows = Enter(r, Custom, players: 3, isHost: false, Doctor, Doctor, Doctor).All<RoleListItem>()
            .Select(row => row.Part<Button>("NameButton")).ToList();
        Assert.Equal([false, false, true], rows.Select(row => row.Classes.Contains("chosen")));
        r.Click(rows[1]);
        Assert.Equal([false, true, false], rows.Select(row => row.Classes.Contains("chosen")));
    }

    [AvaloniaFact]
    public void The_countdown_beats_once_a_second_until_it_is_cancelled()
    {
        // The beats are measured on the clock, so its background work has to be over before the
        // countdown begins.
        Enter(r, Classic, players: 2).Until(() => !r.Clock.IsWorkingInBackground).Settle();
        r.Hear(new Server.HostClickedStartMessage()).Pass(2.5, 0.1);
        Assert.Equal("7", r.Find<TextTimer>().Text);
        r.Hear(new Server.CancelStartMessage()).Pass(3, 0.5);
        // Three beats within 2.5 seconds fit one at the start and one after each full second. The
        // 3 seconds after the cancellation must add none.
        Assert.Equal(["Tick", "Tock", "Tick"], r.Sound.Played.Select(Path.GetFileName).Where(name => name is "Tick" or "Tock"));
    }

    [AvaloniaTheory, InlineData(false), InlineData(true)]
    public void A_start_from_before_the_scene_stood_is_counted_down_unless_it_was_cancelled(bool isCancelled)
    {
        // An empty array lets both cases share one message list, where the spread adds either
        // nothing or the cancellation.
        Server.BaseMessage[] cancellation = isCancelled ? [new Server.CancelStartMessage()] : [];
        // The start is heard before the lobby scene exists, so the scene has to take up a
        // countdown already under way instead of waiting for the message.
        r.LogInUnseen().Hear([.. Opening(Classic, players: 2), new Server.HostClickedStartMessage(), .. cancellation])
            .UntilScene(Scene.Lobby);
        Assert.Equal(!isCancelled, r.IsCounting());
    }

    [AvaloniaFact]
    public void Sent_home_before_the_lobby_stands_the_player_is_at_home()
    {
        r.AtHome().Hear([.. Opening(Classic, players: 2), new Server.ReturnToHomeMessage()]).Settle();
        Assert.True(r.IsShowing(Scene.Home));
    }

    [AvaloniaFact]
    public void A_second_lobby_takes_the_place_of_the_first()
    {
        // Gives the first lobby things that could leak into the second: five players, a running
        // countdown and a chat line.
        Enter(r, Classic, players: 5).Hear(new Server.HostClickedStartMessage(), Says(0, "Farewell"));
        r.Hear(Opening(Custom, players: 2, isHost: true, Doctor)).Settle();
        Assert.Equal([Doctor], r.RoleRows());
        Assert.Equal(2, r.All<UserListItem>().Count());
        Assert.Equal(2, r.All<LWFLoader>().Count());
        Assert.False(r.IsCounting());
        Assert.DoesNotContain("Anselm: Farewell", r.ChatLines());
    }

    [AvaloniaFact]
    public void Unknown_roles_seats_modes_and_icons_do_not_end_the_connection()
    {
        // The values lie outside what the lobby knows: seats 0 to 14 are taken, so 15 is the first
        // beyond them, and index 9 points past a list of one role. The unknown role 200 still gets
        // a row, and the later clicks must cope with it.
        Enter(r, Custom, players: 15).Hear(
            new Server.HostClickedAddMessage { RoleId = 200 }, new Server.HostClickedRemoveMessage { Index = 9 },
            new Server.UserJoinedGameMessage { Username = "<b>Odd", LobbyPosition = 99, LobbyIconId = 200 },
            new Server.AssignNewHostMessage { NewHostPosition = 77 }, Leaves(77), Says(77, "Boo"), Says(15, "Boo"),
            new Server.AlternateRulesMessage { Setting = (GameOptionEnum)9, Flag = 1 }, new Server.DoNotSpamMessage { SpamType = 99 },
            new Server.CreateLobbyMessage { GameModeId = 200 }, new Server.SetHostMessage());
        r.Settle().Click("NameButton").Click("StartGameButton");
        Assert.Equal([200], r.RoleRows());
        Assert.True(r.Services.NetworkService.IsConnected);
    }

    [AvaloniaFact]
    public void Chat_shows_no_links_no_markup_and_nobody_who_is_muted()
    {
        // The first two lines resemble the ignore command but must leave Anselm audible. The third
        // must work despite capitals, a doubled command and stray spaces, and silences Oda; the
        // last player is muted by button.
        Enter(r, Classic, players: 4).Say("/ignoring Anselm").Say("/ignored Anselm").Say("/IGNORE /ignore  oDa ")
            .Click(r.All<UserListItem>().Last().Part<Button>("MuteButton"));
        // Taken after the commands, so that their own replies do not count among the new lines. Of
        // the five messages one gets through, with its opening bracket replaced.
        var before = r.ChatLines().Length;
        r.Hear(Says(0, "see http://example.com"), Says(0, "  "), Says(2, "Muted"), Says(3, "Muted"), Says(0, "<size=99>Hi"));
        Assert.Equal(["Anselm: «size=99>Hi"], r.ChatLines()[before..]);
        Assert.Equal(["You listen to Oda again.", "Oda: Back"], r.Say("/unignore oda").Hear(Says(2, "Back")).ChatLines()[^2..]);
    }

    [AvaloniaFact]
    public void Links_and_early_repicks_are_not_sent()
    {
        var heard = Enter(r, Custom, players: 4).Overhear();
        r.Say("http://example.com").Say("/ignore").Say("/repick").Pass(10, 1).Say("/repick");
        // Repicking is tried at once, after ten seconds, and again when the player count is known;
        // one request may go out in all. "Done" comes last as a marker: once it is overheard,
        // whatever was sent before it has been heard too.
        r.Hear(new Server.HowManyPlayersAndGamesMessage { PlayerCount = 6 }).Say("/repick").Say("Done");
        r.Until(() => heard.OfType<Client.ChatMessage>().Any());
        Assert.Equal("Done", heard.OfType<Client.ChatMessage>().Single().Message);
        Assert.Single(heard.OfType<Client.RepickMessage>());
    }

    [AvaloniaFact]
    public void Leaving_asks_first_and_tries_the_line_while_the_town_is_slow_to_answer()
    {
        var heard = Enter(r, Classic, players: 2).Overhear();
        // The delayed answer leaves a stretch of waiting in which the client has to send pings,
        // which the last assertion looks for.
        r.Town.Backstage.Delay<Client.ReturnHomeMessage>(8);
        // The first Escape answers the question with no and closes it; leaving then goes by way of
        // the menu and is confirmed with Enter.
        Assert.Empty(r.Click("LeaveButton").Settle().Press(Key.Escape).All<LeavingOverlayController>());
        r.Settle().Press(Key.Escape).Settle().Click("LeaveLobbyEntry").Settle().Press(Key.Enter)
            .Until(() => r.IsShowing(Scene.Home), frameSeconds: 0.25);
        Assert.NotEmpty(heard.OfType<Client.PingMessage>());
    }

    static Server.UserLeftGameMessage Leaves(int position) => new() { ShouldRemoveFromLobby = true, Position = position };
}
