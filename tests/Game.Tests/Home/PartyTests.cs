/*
 * Plays parties from founding to the shared game, with the local player Maren as host or as guest.
 * The others are second clients with services of their own, the town's regulars, or mere server
 * messages handed to the client by Hear. The helpers work the screen as a player would, while the
 * checks read the screen, the friend service and the messages caught by Overhear. Inviting goes in
 * two steps: names are gathered in a popup, the postbag, and sent together. After a start the
 * party moves to a lobby, and it is over once the player comes home from the game.
 */
using static Hollowmere.Game.HomeSceneController;
using static Hollowmere.Game.UIController;
using static Hollowmere.Gallery.PartyStates;
using static Hollowmere.Protocol.PartyMemberInviteStatus;

namespace Hollowmere.Game.Tests;

public sealed class PartyTests : RehearsedTests
{
    /// <summary>
    /// The number serves twice: as the id of the game mode and as part of the button's name,
    /// "mode3".
    /// </summary>
    const int AllAny = 3;

    IFriendService Mine => r.Services.FriendService;

    View Shown => r.Find<HomeSceneController>().ActiveView;

    /// <summary>Which of the three the player may do, as in "Start Invite GameModeSelect".</summary>
    string Allowed => string.Join(' ', new[] { "Start", "Invite", "GameModeSelect" }.Where(right => IsEnabled($"{right}Button")));

    /// <summary>
    /// Read from the rows on screen rather than from the service, and sorted, so "Greta Maren"
    /// holds whoever sits first.
    /// </summary>
    string Members => string.Join(' ', r.All<PartyMemberListItem>().Select(row => row.Member.Username).Order());

    bool IsEnabled(string button) => r.Find<Button>(button).IsEnabled;

    /// <summary>
    /// The newline sends the line. Commands such as "/ignore" take the same way as plain talk.
    /// </summary>
    void Say(string line) => r.Type("chatInput", line + "\n").Settle();

    void AddName(string name) => r.Type("UserNameInputField", name).Click("ButtonAddUserManual").Settle();

    /// <summary>
    /// Needs a party in which the player may invite. The names only gather in the popup until
    /// ButtonInvite sends them.
    /// </summary>
    void Invite(params string[] names)
    {
        r.Click("InviteButton").Settle();
        foreach (var name in names) AddName(name);
        r.Click("ButtonInvite").Settle();
    }

    void Decide(string member, string button)
    {
        // On the phone the member's own button has to be clicked first to reach the others.
        if (r.IsPhone) r.Click(r.MemberButton(member, "PlayerButton")).Settle();
        r.Click(r.MemberButton(member, button)).Settle();
    }

    /// <summary>
    /// Waits for exactly one open invitation, so an older one that is still unanswered would make
    /// it time out. AcceptMark is the desktop's button; the phone layout has another.
    /// </summary>
    void AcceptInvitation() =>
        r.Until(() => Mine.PartyInvites.Count == 1).Click("NotificationsButton").Settle().Click("AcceptMark").Settle();

    /// <summary>
    /// Except leaves the names that are missing from the lobby, so an empty rest means that all of
    /// them came. Further players in the lobby do not matter.
    /// </summary>
    void AssertInLobby(params string[] names) => Assert.Empty(
        names.Except(r.UntilScene(Scene.Lobby).Settle().Services.LobbyService.CurrentLobby!.Users.Select(user => user.Username)));

    /// <summary>
    /// Has to be called from the lobby. It plays the game through and checks that the party has not
    /// outlived it: the home view is back and its button says play again, not party.
    /// </summary>
    void PlayAndComeHome()
    {
        r.TakeName("Oda").PlayToTheEnd(frameSeconds: 2).GoHome().Settle();
        Assert.Equal(View.Home, Shown);
        Assert.False(Mine.InParty);
        Assert.True(r.Sees(l10n("GUI_PLAY_BUTTON")));
    }

    [AvaloniaTheory, InlineData(ScreenLayout.Desktop), InlineData(ScreenLayout.Phone)]
    public void Two_players_gather_talk_hand_on_rights_and_play(ScreenLayout layout)
    {
        r = new Rehearsal(layout: layout).WithoutScenery();
        var second = r.AtHome().SecondPlayer("Greta");
        var greta = second.FriendService;
        r.FoundParty();
        // The capitals are deliberate: the account is called Greta, and the invitation has to
        // reach her all the same.
        Invite("GRETA");
        greta.SendPartyInviteResponse(greta.PartyInvites.Single(), PartyResponse.Loading);
        // Both ears are open before Greta accepts, so they catch what her joining sets off.
        // toldMode is written again at each later announcement and serves for the change of mode
        // below too.
        var (toldMode, sent) = (0, r.Overhear());
        greta.OnHostSetPartyConfigs.Listen(answer => toldMode = answer.GameMode);
        greta.SendPartyInviteResponse(greta.PendingPartyInvite, PartyResponse.Accept);
        r.Settle();
        Assert.Equal("Greta Maren", Members);
        Assert.Equal(GameModeIds.Classic, toldMode);
        // Not every town tells a newcomer by itself.
        Assert.Equal(GameModeIds.Classic, Assert.Single(sent.OfType<Protocol.Client.HostSetPartyConfig>()).GameMode);
        Assert.True(r.Sees("Greta has joined") && r.Sees("Players: 2"));

        Say("Who is there?");
        second.ChatService.SendPartyMessage("<b>Me</b>");
        // Each "<" arrives as "«", so the tags show as plain text and make nothing bold.
        Assert.True(r.Settle().Sees("Greta: «b>Me«/b>"));
        Assert.Equal("Who is there?", greta.PartyChatMessages[0].Message);

        Decide("Greta", "GiveInviteButton");
        Assert.True(greta.IHavePartyInvitePower);
        Decide("Greta", "GiveHostButton");
        Assert.True(greta.IAmPartyHost);
        // With the host's rights gone to Greta, the player may do none of the three. She has to
        // hand them back before the mode can be changed below.
        Assert.Equal("", Allowed);
        greta.GiveHost(greta.PartyMembers.Single(member => member.Username == "Maren"));
        r.Settle().Click("GameModeSelectButton").Settle().Click($"mode{AllAny}").Click("ButtonOK").Settle();
        Assert.Equal(AllAny, toldMode);
        Assert.True(r.Sees(Mine.GameMode!.Label));

        r.Click("StartButton");
        AssertInLobby("Greta", "Maren");
        Assert.Equal(AllAny, second.LobbyService.CurrentLobby!.GameMode.Id);
        if (!r.IsPhone) PlayAndComeHome();
    }

    [AvaloniaFact]
    public void An_enter_too_many_on_a_friends_card_sends_no_invitation_yet()
    {
        // The half-typed name stays in the field while the keyboard moves on to the list of
        // friends.
        r.AmongFriends().FoundParty().Click("InviteButton").Settle().Type("UserNameInputField", "half a na");
        var postbag = r.Find<PartyMemberInviteableListController>("SelectedToAddList");
        r.Steer(Key.Tab, r.Find<PartyMemberInviteableListController>("AvailableToAddList"));
        // The first Enter puts the friend into the postbag. The second must not send it, which the
        // one item and the open popup show.
        r.Press(Key.Enter).Pass(1).Press(Key.Enter).Settle();
        Assert.Single(postbag.Items);
        Assert.Single(r.All<PartyInvitePopupController>());
        r.Find<TextBox>("UserNameInputField").Clear();
        // The counterpart: with the field emptied, Enter does send, and the popup closes.
        Assert.Empty(r.Click("UserNameInputField").Press(Key.Enter).Settle().All<PartyInvitePopupController>());
    }

    [AvaloniaFact]
    public void A_player_alone_gathers_regulars_who_come_along()
    {
        r.Town.Regulars.MoveIn();
        foreach (var regular in r.Town.Regulars.All) regular.Come();
        r.AtHome().FoundParty();
        // Four names for the different outcomes awaited below: two guests arrive and speak, one
        // declines and one invitation fails.
        Invite("Marzipan", "Domino", "Pumpernickel", "Nobody");
        r.Click("InvitesTab").Until(() => r.Sees("Declined") && r.Sees(l10n("GUI_PARTY_FAILED"))
            && r.Sees("Marzipan: ") && r.Sees("Domino: "));
        r.Click("PlayersTab").Settle();
        Decide("Domino", "KickButton");
        Decide("Marzipan", "GiveInviteButton");
        // The kick leaves Maren and Marzipan, so the third member has to be a newcomer, who
        // arrives once Marzipan may invite.
        r.Until(() => Mine.PartyMembers.Count == 3);
        // The names are copied now because the list belongs to a living party, while the lobby is
        // compared with them only later.
        string[] company = [.. Mine.PartyMembers.Select(member => member.Username)];
        Decide("Marzipan", "GiveHostButton");
        // Marzipan is host from here on, so the player clicks neither mode nor start: the regular
        // answers the first line with another mode and the second with the start.
        Say("Another game?");
        r.Until(() => Mine.GameMode!.Id == AllAny);
        Say("Ready!");
        AssertInLobby(company);
        PlayAndComeHome();
    }

    [AvaloniaFact]
    public void A_guest_follows_the_party_from_any_view_until_it_ends()
    {
        var host = r.AtHome().SecondPlayer("Greta").FriendService;
        host.CreateParty();
        host.InvitePlayerToParty("Maren");
        // The guest has played a classic game, and looked at the others since.
        Mine.GameMode = r.Services.GameRulesService.GetGameRules().GameModes[GameModeIds.Classic];
        // The mode set above is already the party's own, so a client that changed brands only
        // along with the mode would stay with Vethra here.
        r.Services.UserService.CurrentBrand = PermissionLevel.Vethra;
        AcceptInvitation();
        Assert.Equal((View.Party, "Greta Maren"), (Shown, Members));
        Assert.Equal(PermissionLevel.Classic, r.Services.UserService.CurrentBrand);
        Assert.Equal("", Allowed);

        // The guest is back on the home view while the host changes mode and rights, so the client
        // has to take in both without showing the party.
        r.Click("BackButton").Settle();
        host.HostSetPartyConfig((int)PermissionLevel.Vethra, VethraClassic);
        // The host is the first member, so index 1 is Maren.
        host.GiveInvitePermissions(host.PartyMembers[1]);
        Assert.True(r.Settle().Sees(l10n("GUI_PARTY_BUTTON")));
        r.Click("PlayButton").Settle();
        Assert.Equal((VethraClassic, PermissionLevel.Vethra), (Mine.GameMode!.Id, r.Services.UserService.CurrentBrand));
        Assert.True(r.Sees("Maren may now invite"));
        Assert.Equal("Invite", Allowed);

        // The popup is open when the kick arrives, so the client has to clear away both it and the
        // party view beneath.
        r.Click("InviteButton").Settle();
        host.Kick(host.PartyMembers[1]);
        r.Settle().Press(Key.Escape).Settle();
        Assert.Equal(View.Home, Shown);
        Assert.Empty(r.All<PartyInvitePopupController>());

        Mine.RemoveKick();
        host.InvitePlayerToParty("Maren");
        AcceptInvitation();
        // Neither the old chat nor the right to invite from the first stay may return with the
        // second invitation.
        Assert.False(r.Sees("may now invite"));
        Assert.Equal("", Allowed);
        r.Click("BackButton").Settle().OpenMenu().Click("LeavePartyEntry").Settle().Click("Button1").Settle();
        Assert.False(Mine.InParty);
        Assert.Empty(r.All<LeavingOverlayController>());
    }

    [AvaloniaFact]
    public void Only_whoever_was_thrown_out_was_sent_home()
    {
        r.AtHome().FoundParty().WithGuests().Hear(
            new Protocol.Server.PartyMemberLeftMessage { Username = "Greta" }, new Protocol.Server.PartyMemberKickedMessage { Username = "Oda" });
        // Leaving and being kicked arrive as different messages, and both take a member away. The
        // false in the middle makes sure that Greta's leaving is not told as a kick as well.
        Assert.Equal((true, false, true), (r.Sees("Greta has left the party."), r.Sees("Greta was sent home."), r.Sees("Oda was sent home.")));
    }

    [AvaloniaFact]
    public void The_postbag_takes_friends_who_are_free_and_each_name_once()
    {
        r.AmongFriends().FoundParty().Hear(Answer("Greta", Denied), Answer("Wilma", Canceled), Answer("Oda", Accepted));
        // Three answers came, but the bubble counts one.
        Assert.Equal(1, r.Find<NotificationBubble>("AnswersBubble").Amount);
        var sent = r.Click("InviteButton").Settle().Overhear();
        // Of all the friends just Greta is on offer: her refusal leaves her free to be asked
        // again.
        Assert.Equal(["Greta"], r.Find<PartyMemberInviteableListController>("AvailableToAddList").Items.Select(friend => friend.UserName));
        Assert.False(IsEnabled("ButtonInvite"));
        // Names are trimmed and compared without regard to case: "gRETA " finds the friend Greta,
        // while Tobias, who is not on the list, later goes out as "tobias". The extra Enter right
        // after his name must not send yet, as the popup is needed further on.
        r.Type("gRETA \n").Settle().Type(" Tobias\n").Press(Key.Enter).Settle().Type("UserNameInputField", " ");
        Assert.False(IsEnabled("ButtonAddUserManual"));
        foreach (var (name, key) in
            new[] { ("tobias", "GUI_PARTY_ALREADY_ADDED_TO_INVITE_LIST"), ("ODA", "GUI_PARTY_ALREADY_IN_PARTY_LIST") })
        {
            Assert.True(r.Type("UserNameInputField", name + "\n").Settle().Sees(l10n(key)));
            // Escape puts away the complaint, so that the next name can be typed into the field.
            r.Press(Key.Escape).Settle();
        }
        // Enter sends from an empty field, so whatever the last attempt left there is deleted
        // first.
        r.Type("UserNameInputField", "").Press(Key.Delete).Press(Key.Enter).Settle();
        Assert.Equal(["Greta", "tobias"], sent.OfType<Protocol.Client.PartyInviteMessage>().Select(wish => wish.Username));

        // Greta answers twice but keeps a single row. The rows are sorted without regard to case,
        // otherwise "tobias" would come after "Wilma".
        r.Click("InvitesTab").Hear(Answer("Greta", Pending), Answer("Wilma", Failed), Answer("Greta", Accepted));
        Assert.Equal(["Greta", "Oda", "tobias", "Wilma"], r.All<PartyMemberInviteListItem>().Select(row => row.Invite.Username));
        // The answers above came while their tab was open and count as seen. The refusal that
        // arrives on the home view is new, so the bubble shows 1 again.
        r.Click("PlayersTab").Click("BackButton").Settle().Hear(Answer("Greta", Denied)).Click("PlayButton").Settle();
        Assert.Equal(1, r.Find<NotificationBubble>("AnswersBubble").Amount);
    }

    [AvaloniaFact]
    public void A_double_click_neither_starts_the_game_under_the_postbag_nor_sends_two_guests_home()
    {
        var sent = r.AtHome().FoundParty().WithGuests().Click("InviteButton").Settle().Overhear();
        AddName("Tobias");
        DoubleClick(r.Find<Button>("ButtonInvite"), () => { });
        var guest = Mine.PartyMembers[1].Username;
        // The kick is confirmed between the two clicks, so the next guest may have moved up to the
        // same spot when the second one lands.
        DoubleClick(r.MemberButton(guest, "KickButton"), () => r.Hear(new Protocol.Server.PartyMemberKickedMessage { Username = guest }));
        // No start and one kick: the second click of each pair must have no effect.
        Assert.Equal((0, 1),
            (sent.OfType<Protocol.Client.PartyStartMessage>().Count(), sent.OfType<Protocol.Client.PartyKickMessage>().Count()));

        void DoubleClick(Control button, Action meanwhile)
        {
            // The spot is taken before the first click because the button may be gone afterwards.
            // The second click goes to the place, whatever lies there by then.
            var spot = r.PointAt(button);
            r.Click(button);
            meanwhile();
            r.ClickAt(spot).Settle();
        }
    }

    [AvaloniaFact]
    public void A_party_is_founded_once_however_slow_the_line()
    {
        var sent = r.AtHome().Click("PlayButton").Settle().Click("mode1").Overhear();
        r.Town.Backstage.Delay<Protocol.Client.PartyCreateMessage>(2);
        // The town holds the request back for longer than this wait, so the second click on the
        // button and the one on PlayModeButton both fall into the time before the party exists.
        r.Click("CreatePartyButton").Pass(1, frameSeconds: 0.1).Click("CreatePartyButton").Click("PlayModeButton");
        r.Until(() => Mine.InParty).Settle();
        Assert.Single(sent.OfType<Protocol.Client.PartyCreateMessage>());
    }

    [AvaloniaFact]
    public void Words_that_arrive_late_rename_the_partys_game_and_it_stays_chosen()
    {
        r.AtHome().FoundParty().Services.UserService.Preferences.UILanguage.Set(2);
        // Waiting for the German word makes sure that the new texts have arrived before the popup
        // opens. The party's mode, now under another label, must still be the one selected in it.
        r.Until(() => r.Sees("Klassisch")).Settle().Click("GameModeSelectButton").Settle();
        Assert.Equal(Mine.GameMode, r.Find<PartyGameModeSelectPopupController>().SelectedGameMode);
    }

    [AvaloniaFact]
    public void Who_accepts_by_keys_can_talk_at_once()
    {
        var host = r.AtHome().SecondPlayer("Greta").FriendService;
        host.CreateParty();
        host.InvitePlayerToParty("Maren");
        r.Until(() => Mine.PartyInvites.Count == 1).Steer(Key.Tab, r.Find<Button>("NotificationsButton")).Press(Key.Enter).Settle();
        r.Steer(Key.Tab, r.Find<Button>("AcceptMark")).Press(Key.Enter).Settle();
        // Nothing was clicked on the way, so the party view itself has to put the keyboard into
        // the chat.
        Assert.Equal("chatInput", r.Keyboard.Name);
    }

    [AvaloniaFact]
    public void An_invitation_to_a_party_that_has_ended_leads_back_to_the_square()
    {
        var host = r.AtHome().SecondPlayer("Greta").FriendService;
        host.CreateParty();
        host.InvitePlayerToParty("Maren");
        // The host goes before the guest answers. The invitation is still on display, which
        // AcceptInvitation relies on, but its party has ended.
        host.LeaveParty();
        AcceptInvitation();
        Assert.Single(r.All<DialogController>());
        Assert.True(r.Sees(l10n("GUI_PARTY_FAIL")));
        Assert.Equal(View.Home, Shown);
        Assert.False(Mine.InParty);
        // The failed invitation is used up and must not go on counting as a notification.
        Assert.Equal(0, Mine.NumberOfNotifications);
    }

    [AvaloniaFact]
    public void The_postbag_holds_fifty()
    {
        r.AtHome().FoundParty();
        // One friend more than the postbag holds, put straight into the list and all online, so
        // that each is on offer.
        Mine.Friends.AddRange(Enumerable.Range(100, 51).Select(id => new Friend($"Friend{id}", id, ActivityStatus.Online, false)));
        var free = r.Click("InviteButton").Settle().Find<PartyMemberInviteableListController>("AvailableToAddList");
        // ToList copies the items first, because each friend chosen leaves the list during the
        // loop. The fifty-first is refused and stays behind, and the typed Tobias finds no room
        // either.
        foreach (var friend in free.Items.ToList()) free.OnItemChosen.Raise(friend);
        Assert.True(r.Type("Tobias\n").Sees("50 of 50") && free.Items.Count == 1);
    }

    [AvaloniaFact]
    public void What_is_typed_in_the_friends_drawer_does_not_reach_the_table()
    {
        var sent = r.AmongFriends().FoundParty().Click("FriendsButton").Settle().Overhear();
        // The first Escape leaves the drawer open, and the second line must not slip past it to
        // the party. Only after the second Escape does typing reach the table.
        r.ClickFriend("Hedda").Type("a secret\n").Settle().Press(Key.Escape).Settle().Type("and another\n").Settle();
        Assert.Empty(sent);
        r.Press(Key.Escape).Settle().Type("for all\n").Settle();
        Assert.True(r.Sees("Maren: for all"));
    }

    [AvaloniaFact]
    public void A_line_begun_at_one_table_is_not_finished_at_the_next()
    {
        // The line is left without a newline, so it is still a draft when the player leaves. If it
        // survived, the next message would be longer than "Hello".
        r.AtHome().FoundParty().Type("Between the four of").Settle().OpenMenu().Click("LeavePartyEntry").Settle().Click("Button1").Settle();
        r.FoundParty().Type("Hello\n").Settle();
        Assert.Equal("Hello", Mine.PartyChatMessages[^1].Message);
    }

    [AvaloniaFact]
    public void The_chat_mutes_refuses_links_and_explains_itself()
    {
        var sent = r.AtHome().FoundParty().WithGuests().Overhear();
        // None of these five may reach the party as a message. "/ignore" lacks a name and
        // "/ignoreOda" a space, so neither mutes anyone, and Bram alone ends up on the list, in
        // small letters.
        foreach (var line in new[] { "/IGNORE Bram", "/ignore", "/ignoreOda", "see www.example.com", "/dance" }) Say(line);
        r.Hear(Line("BRAM", "Unheard"));
        Assert.Equal(["bram"], Mine.MutedPartyMembers);
        Assert.False(r.Sees("Unheard"));
        Assert.True(r.Sees(l10n("GUI_CHAT_LINK_BLOCKED")));
        Assert.True(r.Sees(l10n("GUI_LOBBY_HELP")));
        Assert.Empty(sent.OfType<Protocol.Client.PartyMessage>());
        // MuteButton on a muted member lifts the mute, so his next line shows again.
        Assert.True(r.Click(r.MemberButton("Bram", "MuteButton")).Hear(Line("Bram", "Heard again")).Sees("Heard again"));
    }

    [AvaloniaFact]
    public void The_mode_follows_only_the_server_and_a_refused_start_frees_the_buttons()
    {
        // Only the first of the three takes effect. Mode 99 and brand 7 are passed over, so the
        // party still has the Vethra mode when it is compared below.
        r.AtHome().FoundParty().Hear(Config(PermissionLevel.Vethra, 0), Config(PermissionLevel.Classic, 99), Config((PermissionLevel)7, 0));
        r.Click("GameModeSelectButton").Settle().Click("SwitchToClassicButton");
        // Changing the brand in the popup leaves no mode chosen, so there is nothing to confirm
        // yet.
        Assert.False(IsEnabled("ButtonOK"));
        // Brand and mode are picked in the popup and then cancelled, so neither the party's mode
        // nor the current brand may have moved.
        r.Click("type0").Click($"mode{AllAny}").Click("ButtonCancel").Settle();
        Assert.Equal((VethraClassic, PermissionLevel.Vethra), (Mine.GameMode!.Id, r.Services.UserService.CurrentBrand));

        Say("/system reloadconfig takevethra");
        r.Click("StartButton").Settle();
        Assert.True(r.Sees(l10n("GUI_PARTY_SWITCH_BRAND_FAIL4")));
        // All three rights are back after the refusal, and the second start below depends on that.
        Assert.Equal("Start Invite GameModeSelect", Allowed);
        Say($"/system reloadconfig mode {VethraClassic}");
        Assert.True(r.Click("StartButton").Settle().Sees(l10n("GUI_PARTY_GAME_MODE_FAIL")));
    }
}
