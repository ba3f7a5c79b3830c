/*
 * Plays the friends drawer, its chat, notices, toasters and referral codes through a rehearsed
 * game, r, which the tests drive by clicks, keys and passing time. A server message is fed in with
 * Hear or caused by a second player, the town or its regulars; the checks then read the controls
 * on screen, the player's own friend service or the other side's records. Settle or Until stands
 * between an act and its check, because a result may need frames or an answer from the server
 * first. The small members at the top look everything up afresh in r, so they hold no state
 * between calls. A test that needs another layout puts its own rehearsal into r before anything
 * else.
 */
using Avalonia.Headless;
using Avalonia.VisualTree;
using static Hollowmere.Game.FriendsPanelController;
using static Hollowmere.Game.UIController;
using static Hollowmere.Gallery.FriendStates;
using static Hollowmere.Protocol.ActivityStatus;

namespace Hollowmere.Game.Tests;

public sealed class FriendsTests : RehearsedTests
{
    /// <summary>
    /// Fetched through r at each use, so it stays right in the tests that replace r.
    /// </summary>
    IFriendService Mine => r.Services.FriendService;

    /// <summary>
    /// A drawer that is not in the tree counts as Closed. SingleOrDefault throws if there were two,
    /// so each look at the mode also checks that there is at most one drawer.
    /// </summary>
    ViewMode Mode => r.All<FriendsPanelController>().SingleOrDefault()?.viewMode ?? ViewMode.Closed;

    /// <summary>
    /// Sorts the rows by their Place, since their order in the tree need not be the order on
    /// screen. With no rows the result is an empty string, which the tests use to say that nobody
    /// is left.
    /// </summary>
    string Order =>
        string.Join(' ', r.All<FriendListItem>().OrderBy(row => row.Place).Select(row => row.FindControl<TextBlock>("nameText")!.Text));

    /// <summary>
    /// A bubble that is missing reads as 0, so a check for 0 holds both for an absent bubble and
    /// for one with nothing to count.
    /// </summary>
    int Badge(string name) => r.All<NotificationBubble>().SingleOrDefault(bubble => bubble.Name == name)?.Amount ?? 0;

    /// <summary>
    /// Settles before the click so that the dialog is there to be answered, and after it so that
    /// the consequences have arrived.
    /// </summary>
    void Answer(string button) => r.Settle().Click(button).Settle();

    void UntilToaster() => r.Until(() => r.All<NotificationToasterController>().Any()).Settle();

    static Protocol.Server.FriendUpdateMessage Status(int id, ActivityStatus status) => new() { AccountID = id, Status = status };

    [AvaloniaTheory, InlineData(ScreenLayout.Desktop), InlineData(ScreenLayout.Phone)]
    public void Two_players_ask_talk_mark_block_unblock_and_part(ScreenLayout layout)
    {
        // The layout is fixed when a rehearsal is made, so r has to be replaced before the first
        // step.
        r = new Rehearsal(layout: layout).WithoutScenery();
        // Greta is a real second player with a service of her own, which lets the test check each
        // act from both ends.
        var greta = r.AtHome().SecondPlayer("Greta").FriendService;

        // The name goes in with blanks around it and a small g, and the line break sends it. The
        // request succeeds only if neither the blanks nor the case matter.
        r.Click("FriendsButton").Settle().Click("AddButton").Settle().Type("InputField", " greta \n").Settle();
        Assert.True(r.Sees(l10n("GUI_FRIEND_REQUEST_SUCCEEDED")));
        Answer("Button1");
        // Single fails if the request has not arrived or has arrived twice.
        greta.AcceptFriendRequest(greta.FriendRequests.Single());
        r.Settle().Click("CloseButton");

        // The message carries markup on purpose. Further down it must show as «b>Psst«/b>, that
        // is, as plain characters and not as bold type.
        greta.SendFriendMessage(greta.Friends.Single(), "<b>Psst</b>");
        UntilToaster();
        Assert.Single(r.Sound.Played, FriendsNotificationController.NotificationSound);
        Assert.Equal(1, Badge("HeaderFriendNotificationBubble"));
        Assert.Equal(1, Badge("HeaderFriendsOnlineBubble"));
        r.Click("ActionButton").Settle();
        // One line for both layouts: on the desktop the chat takes the keyboard when it opens, on
        // the phone it must not.
        Assert.Equal(!r.IsPhone, r.Keyboard.Name == "chatInput");
        Assert.Equal(0, Badge("HeaderFriendNotificationBubble"));
        r.Type("chatInput", "Who is there?\n").Pass(4);
        Assert.True(r.Sees("Greta: «b>Psst«/b>") && r.Sees("Me: Who is there?"));
        // Read from Greta's side, so the line has gone all the way to the other account and not
        // just onto the own screen.
        Assert.Equal("Who is there?", greta.GetFriendConversation(greta.Friends[0])!.GetMessages()[^1].Message);
        Assert.Empty(r.All<NotificationToasterController>());
        // Private talk must stay out of the log; one fragment of each of the two messages is
        // looked for.
        Assert.DoesNotContain(r.Lines, line => line.Text.Contains("Psst") || line.Text.Contains("is there"));

        r.Click("BestFriendButton");
        Answer("Button1");
        Assert.Equal(ViewMode.Chat, Mode);
        // Looks into the account's record in the town, not at the drawer, to see that the choice
        // was stored.
        Assert.Single(r.Account().Knows.BestFriends);
        r.Click("BlockButton");
        Answer("Button1");
        Assert.Equal(ViewMode.Friends, Mode);
        Assert.Equal("", Order);
        // Blocking ends the friendship for the blocked player too.
        Assert.Empty(greta.Friends);
        r.Click("BlockedUsersTab").Settle().Click("UnblockButton");
        Answer("Button1");
        Assert.True(r.Sees(l10n("GUI_FRIEND_NO_BLOCKED")));

        // Unblocking does not bring the friendship back, so Greta has to ask again before she
        // counts as a friend.
        greta.InviteFriend("Maren");
        UntilToaster();
        r.Click("ActionButton").Settle();
        // On the phone a notice must be unfolded before its answers can be clicked; on the desktop
        // the mark is within reach at once.
        if (r.IsPhone) r.Click("ThisButton");
        Answer(r.IsPhone ? "AcceptButton" : "AcceptMark");
        Assert.Equal(0, Badge("HeaderNotificationsNotificationBubble"));
        Assert.Single(greta.Friends);
        r.Click("FriendsTab").Settle().ClickFriend("Greta").Click("RemoveButton");
        Answer("Button1");
        Assert.Equal(ViewMode.Friends, Mode);
        Assert.Equal("", Order);
        Assert.Empty(greta.Friends);
    }

    [AvaloniaFact]
    public void A_player_alone_is_befriended_and_answered_by_a_regular()
    {
        r.Town.Regulars.MoveIn();
        // Frames of a quarter second get through the wait for the regular's request in few steps.
        r.AtHome().Until(() => Mine.FriendRequests.Count == 1, within: 40, frameSeconds: 0.25);
        UntilToaster();
        // Type is given no field here, so the words arrive only if opening the chat has already
        // put the keyboard into its input.
        r.Click("ActionButton").Settle().Click("AcceptMark").Click("FriendsTab").Settle().ClickFriend("Marzipan").Type("Hello!\n");
        // The player writes a single line, so a count of three needs entries that come from
        // elsewhere.
        r.Until(() => r.All<FriendConversationListItem>().Count() == 3);
        Assert.Equal(0, Badge("HeaderFriendNotificationBubble"));
    }

    [AvaloniaFact]
    public void When_the_list_sorts_itself_anew_a_click_opens_nobody_else_and_the_keyboard_follows_its_friend()
    {
        r.AmongFriends().Click("FriendsButton").Settle();
        // Keeps the point on screen, not the row. Greta is there now, but the list is about to
        // move under it.
        var greta = r.PointAt(r.All<FriendListItem>().Single(row => row.Place == 1));
        // The line from account 4 lifts Wilma above Greta. The click comes a tenth of a second
        // later on the old spot, where it could now hit the wrong friend, so it must open no chat.
        r.Pass(1, 0.25).Hear(Line(4, "Psst")).Pass(0.1).ClickAt(greta).Settle();
        // The first sixteen characters are exactly the three names with their blanks: 4 + 1 + 5 +
        // 1 + 5.
        Assert.Equal(("Fenn Wilma Greta", ViewMode.Friends), (Order[..16], Mode));

        var third = r.All<FriendListItem>().Single(row => row.Place == 2);
        // Tab brings the keyboard to the first row and Down from there to the third, which is
        // Greta's by now.
        r.Steer(Key.Tab, r.All<FriendListItem>().First(row => row.Place == 0)).Steer(Key.Down, third);
        // Two other friends go offline and the list has cause to sort again. The keyboard must
        // stay with Greta, whatever her place becomes.
        r.Hear(Status(4, Offline), Status(Fenn, Offline)).Settle();
        Assert.Equal("Greta", Steered());
        r.Hear(new Protocol.Server.RemoveFriendMessage { AccountId = Greta }).Settle();
        // When the friend is removed, the keyboard must not slip to a neighbour's row, where the
        // next Enter would open somebody else's chat.
        Assert.Null(Steered());

        string? Steered() => r.All<FriendListItem>().SingleOrDefault(row => row.IsKeyboardFocusWithin)?.FindControl<TextBlock>("nameText")!.Text;
    }

    [AvaloniaFact]
    public void The_list_keeps_its_order_and_the_open_chat_follows_its_friend()
    {
        r.AmongFriends().Click("FriendsButton").Settle();
        Assert.Equal("Fenn Greta anselm Wilma Ilse Bram Hedda", Order);
        // A line begun to one friend does not go on to the next.
        r.ClickFriend("Greta").Type("for Greta alone");
        // If Greta's draft stayed in the field, the text checked below would not be exactly "half
        // a line". The three messages then arrive while the chat with Fenn is open.
        r.ClickFriend("Fenn").Type("half a line").Hear(Status(6, Active), Line(4, "Oh"), Line(7, "Late"));
        // Wilma has moved to the front with her new line. The end of the list, from anselm to
        // Ilse, runs by name without regard to case; by character codes the small a would put
        // anselm last.
        Assert.Equal("Wilma Greta anselm Bram Fenn Hedda Ilse", Order);

        // New records for the same accounts.
        r.Hear(new Protocol.Server.FriendListMessage { friends = [new("Fenn", Fenn, Online, false)] }, Line(Fenn, "Still here"));
        // This very control is held on to, because the last check of the keyboard asks for the
        // same field and not for a new one that looks like it.
        var input = r.Find<TextBox>("chatInput");
        Assert.Equal("half a line", input.Text);
        Assert.True(r.Sees("Fenn: Still here"));
        // A line that arrives in the open chat counts as read, even though the friend's record has
        // just been replaced by a new object with the same account number.
        Assert.True(Mine.IsFriendConversationRead(Fenn));
        // A friend who goes offline takes the draft along: the field is emptied and locked until
        // the friend is back.
        r.Hear(Status(Fenn, Offline));
        Assert.Equal("", input.Text);
        Assert.True(input.IsReadOnly);
        r.Hear(Status(Fenn, Online)).Settle();
        Assert.Same(input, r.Keyboard);

        // A toaster of an earlier line is answered.
        Mine.RequestShowChat(Fenn);
        // Asking for the chat that is already open leaves it open, whereas a click on its friend,
        // which comes next, closes it.
        Assert.Equal(ViewMode.Chat, Mode);
        r.ClickFriend("Fenn");
        Assert.Equal(ViewMode.Friends, Mode);
        r.Press(Key.Enter).Click("FriendsButton");
        // The Enter pressed while the drawer was open must not have reached the home view behind
        // it, where it would open the choice of modes.
        Assert.Equal((ViewMode.Closed, HomeSceneController.View.Home), (Mode, r.Find<HomeSceneController>().ActiveView));
        // With the drawer closed, an own line still leaves the talk read, because there is nothing
        // new in it for the player.
        r.Hear(Line(Fenn, "My own good night", isMine: true));
        Assert.True(Mine.IsFriendConversationRead(Fenn));
        // The own line comes last, but it must not hide that the friend's line before it has not
        // been read.
        r.Hear(Line(Fenn, "Wait!"), Line(Fenn, "See you tomorrow", isMine: true));
        Assert.False(Mine.IsFriendConversationRead(Fenn));
    }

    [AvaloniaFact]
    public void A_long_talk_opens_at_its_end_and_stays_where_it_is_read()
    {
        var lines = Enumerable.Range(1, 300).Select(number => Line(Greta, $"{number} " + new string('x', number % 90), number % 3 == 0));
        r.AmongFriends().Hear([.. lines]).Click("FriendsButton").Settle().ClickFriend("Greta");
        // Fewer than twenty rows for 300 lines shows that rows are made only for what is near the
        // visible part.
        Assert.True(r.Sees("300 xx") && r.All<FriendConversationListItem>().Count() < 20);
        for (var turn = 0; turn < 30; turn++) r.Window.MouseWheel(r.PointAt(r.Find<FriendConversationListController>()), new(0, 3));
        var top = r.Settle().All<FriendConversationListItem>().First();
        r.Hear(Line(Greta, "the newest")).Settle();
        // The first row must be the same object as before, so the arrival has neither moved the
        // reader nor rebuilt the view.
        Assert.Equal((top, false), (r.All<FriendConversationListItem>().First(), r.Sees("the newest")));
        Assert.True(r.Click("More").Settle().Sees("the newest"));
    }

    [AvaloniaFact]
    public void Down_and_Up_go_through_a_list_that_is_longer_than_the_drawer()
    {
        r.AmongFriends().Hear(new Protocol.Server.FriendListMessage
        {
            friends = [.. Enumerable.Range(20, 16).Select(number => new Friend($"Friend{number}", number, Online, false))],
        });
        r.Click("FriendsButton").Settle().Steer(Key.Tab, r.All<FriendListItem>().First(row => row.Place == 0));
        // The key is pressed in the loop's last clause, after each check, so place 0 is checked
        // before any Down. The sixteenth Down is pressed on the last row and must stay there,
        // since the way back begins with place 15.
        for (var place = 0; place < 16; place++, r.Press(Key.Down).Settle()) Assert.Equal(place, PlaceOfTheKeyboard());
        for (var place = 15; place >= 0; place--, r.Press(Key.Up).Settle()) Assert.Equal(place, PlaceOfTheKeyboard());
        // The wheel turns the list away from the row that has the keyboard.
        r.Steer(Key.Tab, r.All<FriendListItem>().First(row => row.Place == 0)).Press(Key.Down).Settle();
        r.Window.MouseWheel(r.PointAt(r.Find<FriendsListController>()), new(0, -30));
        r.Settle().Press(Key.Down).Settle();
        // The keyboard was on place 1 before the wheel turned, so Down leads to 2: it counts from
        // the row that had the keyboard and not from what is in sight.
        Assert.Equal(2, PlaceOfTheKeyboard());

        int? PlaceOfTheKeyboard() => r.All<FriendListItem>().SingleOrDefault(row => row.IsKeyboardFocusWithin)?.Place;
    }

    [AvaloniaFact]
    public void Keys_go_round_in_the_open_drawer_and_never_behind_its_veil()
    {
        r.AmongFriends().Click("FriendsButton").Settle();
        var drawer = r.Find<FriendsPanelController>();
        // The cast gives the list a type, which foreach cannot infer from a collection expression.
        // Sixteen Tabs are meant to go round the drawer, and the arrows try its edges.
        foreach (var key in (Key[])[Key.Down, .. Enumerable.Repeat(Key.Tab, 16), Key.Left, Key.Left, Key.Down, Key.Left])
        {
            r.Press(key);
            Assert.True(drawer.IsKeyboardFocusWithin);
        }
        // Escape closes the drawer and Tab follows, which must find a control outside it;
        // otherwise a player without a mouse would be stranded.
        r.Press(Key.Escape).Settle().Press(Key.Tab);
        Assert.False(drawer.IsVisible);
        Assert.NotNull(r.Keyboard);
    }

    [AvaloniaFact]
    public void Lines_wait_while_the_reader_has_scrolled_up()
    {
        r.AmongFriends().Hear([.. Enumerable.Range(0, 30).Select(number => Line(Greta, $"Line {number}"))]);
        r.Click("FriendsButton").Settle().ClickFriend("Greta");
        var scroller = r.Find<ScrollViewer>("Scroller");
        // The chat opens at its end. Thirty lines are there so that it is longer than its window
        // and has somewhere to scroll.
        Assert.Equal(scroller.ScrollBarMaximum.Y, scroller.Offset.Y);

        // Control, Shift and T jump to the beginning, and the newest line arrives there. An offset
        // still at 0 shows that the line did not drag the reader down.
        r.Press(Key.T, KeyModifiers.Control | KeyModifiers.Shift).Hear(Line(Greta, "The newest")).Settle();
        Assert.Equal(0, scroller.Offset.Y);
        Assert.False(r.Sees("The newest"));
        r.Press(Key.B, KeyModifiers.Control | KeyModifiers.Shift).Settle();
        Assert.Equal(scroller.ScrollBarMaximum.Y, scroller.Offset.Y);
        Assert.True(r.Sees("The newest"));
    }

    [AvaloniaFact]
    public void Names_are_refused_with_the_first_reason_that_holds()
    {
        r.AmongFriends().Click("FriendsButton").Settle().Click("AddButton").Settle();
        // The recording must begin before the first refusal, so that the last check covers each
        // name tried.
        var sent = r.Overhear();
        Mine.AddFriendToRecentlyInvitedList("Oda");
        // With its blanks this name is four characters long, without them two, so it is the
        // trimmed name that gets measured.
        Refused(" ab ", "GUI_ERROR_REG_USERNAME_LENGTH");
        Refused(new('a', 21), "GUI_ERROR_REG_USERNAME_LENGTH");
        Refused("greta", "GUI_FRIEND_ALREADY_FRIENDED");
        Refused("oda", "GUI_FRIEND_INVITE_PENDING");
        // The drawer's list starts with seven friends, and 493 more make 500.
        Mine.Friends.AddRange(Enumerable.Range(100, 493).Select(id => new Friend($"Friend{id}", id, Offline, false)));
        Refused("Somebody", "FriendLimitReached");
        // The list is full by now, yet the answer is about befriending oneself, so that reason is
        // tested before the limit.
        Refused("MAREN", "GUI_FRIEND_CANNOT_FRIEND_SELF");

        Mine.BlockedUsers.Add(new("Rumpel", 21));
        r.Press(Key.Escape).Click("BlockedUsersTab").Settle().Click("BlockUserButton").Settle();
        Refused("maren", "GUI_CANNOT_BLOCK_SELF");
        Refused("rumpel", "GUI_ALREADY_BLOCKED");
        // Rumpel and these 99 make a hundred blocked players, after which a new name is refused
        // for the limit.
        Mine.BlockedUsers.AddRange(Enumerable.Range(100, 99).Select(id => new BlockedUser($"Foe{id}", id)));
        Refused("Somebody", "GUI_BLOCK_LIMIT_REACHED");
        // Each refusal must happen in the game itself, with nothing sent to the town.
        Assert.DoesNotContain(sent, message => message is Protocol.Client.FriendAddMessage or Protocol.Client.BlockUserMessage);

        // Submits the name by the line break, compares the whole message, in which the name stands
        // in capitals, and closes the dialog again so that the next name can be typed.
        void Refused(string name, string key)
        {
            r.Type("InputField", name + "\n").Settle();
            Assert.Equal(l10n(key, ("name", name.ToUpperInvariant())), r.Find<DialogController>().Details.message);
            r.Press(Key.Escape).Settle();
        }
    }

    [AvaloniaFact]
    public void A_kick_from_before_the_scene_can_be_acknowledged_and_an_invitation_waits_while_in_a_party()
    {
        // The kick is stored before a home scene exists, so the scene must look for waiting
        // notices when it is built and cannot count on hearing of them.
        r.OpenUnseen().LogInUnseen().Services.FriendService.KickedNotifications.Add(new());
        r.Show(new HomeSceneController());
        r.Click("NotificationsButton").Settle().Click("DeclineMark").Settle();
        Assert.Equal(0, Badge("HeaderNotificationsNotificationBubble"));

        Mine.CreateParty();
        // Being in a party depends on the town's answer, so the invitation is held back until that
        // has come.
        r.Until(() => Mine.InParty).Hear(new Protocol.Server.PartyInviteNotificationMessage { PartyInvite = new(7, "Anselm") });
        r.Settle().Click("AcceptMark").Settle();
        Assert.True(r.Sees(l10n("GUI_NOTIFICATION_ERROR_CANNOT_JOIN_WHILE_JOINED")));
        // The refused invitation must still be there to be declined; only then does the list say
        // that it is empty.
        r.Press(Key.Escape).Settle().Click("DeclineMark").Settle();
        Assert.True(r.Sees(l10n("GUI_FRIEND_NO_NOTICES")));
    }

    [AvaloniaFact]
    public void The_newest_notice_is_in_sight_however_many_wait()
    {
        r.AmongFriends().Services.UserService.Preferences.ToasterEnabled.Set(true);
        r.Hear(new Protocol.Server.FriendRequestNotificationMessage
        {
            notifications = [.. Enumerable.Range(20, 12).Select(number => new FriendRequest($"Asker{number}", number))],
        });
        r.Click("NotificationsButton").Settle().Click("CloseButton").Settle();
        r.Hear(new Protocol.Server.PartyInviteNotificationMessage { PartyInvite = new(7, "Anselm") });
        // The invitation is the thirteenth notice or later, so the list must scroll by itself to
        // show it.
        Mine.RequestShowNotifications();
        var invitation = r.Settle().All<NotificationsListItem>().Last();
        var scroller = invitation.FindAncestorOfType<ScrollViewer>()!;
        // Takes the lower edge of the invitation in the scroller's coordinates. Between 0 and the
        // scroller's height means that the end of the notice is in sight.
        Assert.InRange(invitation.TranslatePoint(new(0, invitation.Bounds.Height), scroller)!.Value.Y, 0, scroller.Bounds.Height);
    }

    [AvaloniaFact]
    public void A_click_on_the_friends_tab_lets_go_of_the_chat()
    {
        r.AmongFriends().Click("FriendsButton").Settle().ClickFriend("Greta").Click("FriendsTab").Settle();
        Assert.Equal(ViewMode.Friends, Mode);
        // Had the drawer kept Greta as the open chat, this click would count as the second one on
        // her and close the chat.
        r.ClickFriend("Greta");
        Assert.Equal(ViewMode.Chat, Mode);
    }

    [AvaloniaFact]
    public void A_double_tap_on_a_notice_does_not_decline_it()
    {
        r = new Rehearsal(layout: ScreenLayout.Phone).WithoutScenery();
        r.AmongFriends().Hear(Request("Hedwig", 13)).Click("NotificationsButton").Settle();
        // The list is made before the first click, so both buttons stay known while the notices
        // fold and unfold.
        var notices = r.All<Button>().Where(button => button.Name == "ThisButton").ToList();
        r.Click(notices[0]).Settle();
        // The first one folds, and the answers of the second come to lie where its name was.
        var name = r.PointAt(notices[1]) - new Point(50, 0);
        // The first tap unfolds the second notice, and the second tap lands on the same spot,
        // where an answer lies now. Both requests must survive it.
        r.ClickAt(name).ClickAt(name).Settle();
        Assert.Equal(2, Mine.FriendRequests.Count);
    }

    [AvaloniaFact]
    public void Toasters_wait_for_their_setting_skip_what_was_read_and_stay_under_the_pointer()
    {
        var setting = r.AmongFriends().Services.UserService.Preferences.ToasterEnabled;
        setting.Set(true);
        r.Hear(Line(Greta, "One"), Line(Greta, "Two"), Request("Hedwig", 13));
        setting.Set(false);
        // Greta's two lines are read while toasters are off, so Hedwig's request is the first
        // thing left to show when they are on again.
        Mine.MarkFriendConversationAsRead(Mine.Friends.Find(friend => friend.AccountId == Greta));
        Assert.Empty(r.Pass(8, 0.25).All<NotificationToasterController>());

        setting.Set(true);
        // Waits a little longer than the pause between notices, so that the next one is due.
        r.Pass(NotificationsToasterMasterController.SecondsBetweenNotices + 0.5, 0.25).Settle();
        Assert.True(r.Sees("Hedwig wants"));
        r.PointAt(r.Find<NotificationToasterController>());
        // Under the pointer the toaster outlasts twelve seconds; once the pointer leaves, it is
        // gone within five and a half.
        Assert.Single(r.Pass(12, 0.25).All<NotificationToasterController>());
        r.PointAt(r.Find<Button>("FriendsButton"));
        Assert.Empty(r.Pass(5.5, 0.25).All<NotificationToasterController>());

        Assert.Empty(r.Hear(Line(Greta, "My own words", isMine: true)).Pass(5, 0.25).All<NotificationToasterController>());
        r.Hear(Line(Greta, "Three"));
        UntilToaster();
        // Opening the chat reads the line, which must take away the toaster that announces it.
        r.Click("FriendsButton").Settle().ClickFriend("Greta").Settle();
        Assert.Empty(r.All<NotificationToasterController>());
    }

    [AvaloniaFact]
    public void A_referrer_who_was_away_sees_the_award_at_home()
    {
        // Maren's account exists in the town, but nobody is logged in to it when her code is used.
        var maren = r.Town.Accounts.Open("Maren", Rehearsal.Password);
        maren.Referrals.Codes.Add(new("WX4K-7TRA", FriendReferralStatus.UNUSED, ""));
        LoginStates.Terms(r);
        // The code is typed in small letters and stored in capitals, so case must not matter.
        r.Click("AgreeButton").Settle().Type("RegisterUsername", "Greta").Type("Referer", "wx4k-7tra");
        r.Type("Email", "g@example.org").Type("EmailConfirm", "g@example.org");
        r.Type("RegisterPassword", Rehearsal.Password).Type("PasswordConfirm", Rehearsal.Password).Click("SubmitButton");
        r.UntilScene(Scene.Home).Until(() => r.Sees(l10n("GUI_REFERRAL_SUCCESS_HEADER"))).Settle().Press(Key.Enter);

        // Greta logs out and the usual player, Maren, logs in. The award was earned in her absence
        // and has to wait for her.
        r.OpenMenu().Click("LogoutEntry").Settle().Click("Button1").UntilScene(Scene.Login).LogIn();
        r.Until(() => r.All<ReferAFriendPopupController>().Any());
    }

    [AvaloniaFact]
    public void Referral_codes_are_signed_for_fetched_and_copied_without_reaching_the_log()
    {
        // The full stop makes the sentence a wrong one. The next try, in capitals and with blanks
        // around it, is accepted, so only case and outer blanks are forgiven.
        ReferralCodeStates.Show(r, games: 10).Type("inputField", "I agree.\n");
        Assert.False(r.Sees(l10n("GUI_FRIENDS_REFERRALS_REQUEST_CODES")));
        r.Type("inputField", " I AGREE \n").Settle().Click("requestCodesButton").Settle();
        var codes = r.Services.UserService.ReferralCodes.Select(code => code.Code).Order().ToList();
        Assert.Equal(5, codes.Count);
        // Having the codes is not enough to show them; the last one appears only after the copying
        // below.
        Assert.DoesNotContain(codes, code => r.Sees(code));
        Assert.True(r.Sees("five more codes: 15"));

        r.Click("ReferralImage").Click("copyButton").Settle();
        Assert.True(r.Sees(codes[^1]) && r.Sees(l10n("GUI_COPIED_TO_CLIPBOARD")));
        // Tests each log line against all five codes, including the one that was copied.
        Assert.DoesNotContain(r.Lines, line => codes.Any(line.Text.Contains));
    }
}
