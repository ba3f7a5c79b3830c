/*
 * Plays the home scene from its first key press to the way into a lobby: choosing a mode, waiting
 * in the ranked queue, accepting or declining a match, and the refusals and dialogs in between.
 * The tests start from AtHome or from a prepared state such as Modes, ChosenMode or RankedQueue,
 * then act as the player or let the server speak through Hear. Where the town itself must
 * misbehave, Backstage makes it ignore, delay or refuse a request. Long waits run in frames of a
 * quarter or half second, and the checks read both the screen and the lobby service.
 */
using Hollowmere.Protocol.Server;
using static Hollowmere.Game.UIController;
using static Hollowmere.Gallery.HomeStates;

namespace Hollowmere.Game.Tests;

public sealed class HomeTests : RehearsedTests
{
    bool CanPlay => r.Find<Button>("PlayModeButton").IsEnabled;

    /// <summary>
    /// Null as long as the player is in no lobby, which the tests use to show that no game was
    /// entered.
    /// </summary>
    int? LobbyMode => r.Services.LobbyService.CurrentLobby?.GameMode.Id;

    /// <summary>
    /// Waits for a dialog, makes sure that it carries the expected text and closes it with Enter.
    /// The caller has to settle if the next step depends on the dialog being gone.
    /// </summary>
    void Dismiss(string key)
    {
        r.Until(() => r.All<DialogController>().Any(), frameSeconds: 0.25).Settle();
        Assert.Contains(l10n(key), r.Texts());
        r.Press(Key.Enter);
    }

    /// <summary>
    /// Ends with the question about the found match open and unanswered, so each caller decides how
    /// it is answered.
    /// </summary>
    void QueueForRanked()
    {
        r.AtHome().Click("PlayButton");
        Choose(r, GameModeIds.Ranked).Click("PlayModeButton");
        r.Until(() => r.All<AcceptRankedPopupController>().Any(), frameSeconds: 0.25).Settle();
    }

    [AvaloniaFact]
    public void Who_goes_by_keys_comes_back_to_the_same_stall_and_after_a_click_Enter_plays()
    {
        r.AtHome().Steer(Key.Tab, r.Find<Button>("ShopButton")).Press(Key.Enter).Settle()
            .Steer(Key.Tab, r.Find<Button>("BackButton")).Press(Key.Enter).Settle();
        Assert.Equal("ShopButton", r.Keyboard.Name);
        // Being focused is not enough: the button must also show it, or a player who goes by keys
        // would not see where he is.
        Assert.Contains(":focus-visible", r.Keyboard.Classes);
        // The same way by mouse must not leave the keyboard on the stall, for then Enter would
        // open the stall again instead of the modes.
        r.Click("CustomizationButton").Settle().Click("BackButton").Settle().Press(Key.Enter).Settle();
        Assert.Single(r.All<GameModeSelectViewController>());
    }

    [AvaloniaTheory, InlineData("CustomizationButton", "HouseButton"), InlineData("FriendsButton", "FriendsTab")]
    public void What_a_key_opens_has_the_keyboard(string opener, string first)
    {
        r.AtHome().Steer(Key.Tab, r.Find<Button>(opener)).Press(Key.Enter).Settle();
        Assert.Equal(first, r.Keyboard.Name);
        // Only the drawer is closed by Escape here, and it has to give the keyboard back to the
        // button that opened it.
        if (first == "FriendsTab") Assert.Equal(opener, r.Press(Key.Escape).Settle().Keyboard.Name);
    }

    [AvaloniaTheory, InlineData(false), InlineData(true)]
    public void A_newcomer_is_in_a_classic_lobby_after_three_clicks_or_three_keys(bool byKeyboard)
    {
        r.AtHome();
        // The first Enter opens the modes, the second chooses the one that has the keyboard and
        // the third plays it.
        if (byKeyboard) r.Press(Key.Enter).Press(Key.Enter).Press(Key.Enter);
        else r.Click("PlayButton").Click("mode1").Click("PlayModeButton");
        r.UntilScene(Scene.Lobby);
        Assert.Equal(GameModeIds.Classic, LobbyMode);
    }

    [AvaloniaFact]
    public void No_mode_is_chosen_for_the_player_when_the_modes_open_or_change()
    {
        Modes(r);
        Assert.False(CanPlay);
        // The chosen mode is no longer among the active ones, so the choice must lapse and not
        // pass to the one that is left.
        r.Click("mode1").Hear(new ActiveGameModesMessage { activeModes = [GameModeIds.Custom] }).Settle();
        Assert.False(CanPlay);
        // The click on the heading takes the keyboard away from the modes, so that Enter means
        // playing and not choosing. With nothing chosen it has to end in a dialog.
        r.Click("Heading").Press(Key.Enter);
        Dismiss("GUI_SELECT_GAME_MODE");
        Assert.Null(LobbyMode);
    }

    [AvaloniaTheory, InlineData(0), InlineData(1)]
    public void A_queue_that_begins_on_the_way_home_is_shown_and_counted_down(int isRequeue)
    {
        // The scene is changed first and the queue begins right after it, so the message meets a
        // home scene that has only just come up.
        r.AtHome().Services.ApplicationService.ShowScene(Scene.Home, runAsync: false);
        r.Hear(new ReturnToHomeMessage(), new StartRankedQueueMessage { IsRequeue = isRequeue, SecondsUntilQueue = 60 }).Pass(10, 0.5);
        Assert.True(r.Sees(l10n("GUI_RANKED_QUEUE")) && r.Sees(l10n("GUI_RANKED_SEEKING")));
        // Ten of the sixty seconds have passed, which leaves 50, with one second of room on either
        // side.
        Assert.InRange(r.Find<TextTimer>("RankedQueueTimerLabel").Seconds, 49, 51);
        // The number doubles as the count: 0 wants no popup about being back in the queue, 1 wants
        // exactly one.
        Assert.Equal(isRequeue, r.All<RankedBackInQueuePopupController>().Count());
    }

    [AvaloniaFact]
    public void A_match_that_is_found_withdraws_the_question_about_leaving_the_queue()
    {
        RankedQueue(r);
        Assert.True(r.Click("PlayButton").Settle().Sees(l10n("GUI_RANKED_EXIT_QUEUE_MESSAGE")));
        // The question would ask about a queue that is over and would stand in the way of
        // accepting the match.
        r.Hear(new AcceptRankedPopupMessage()).Settle();
        Assert.False(r.Sees(l10n("GUI_RANKED_EXIT_QUEUE_MESSAGE")));
    }

    [AvaloniaFact]
    public void The_next_account_does_not_inherit_the_queue()
    {
        RankedQueue(r);
        r.OpenMenu().Click("LogoutEntry").Settle();
        // The last main button in the tree is taken, since the dialog's own answer comes after the
        // buttons of the scene beneath it.
        r.Click(r.All<Button>().Last(answer => answer.Classes.Contains("main"))).UntilScene(Scene.Login).LogIn("Jost");
        Assert.False(r.Sees(l10n("GUI_RANKED_QUEUE")));
    }

    [AvaloniaFact]
    public void After_a_timeout_its_seconds_run_down_and_the_sign_hangs_on_but_the_button_leads_to_the_modes()
    {
        RankedQueue(r);
        r.Hear(new RankedTimeoutDurationMessage { Duration = 30 }).Pass(10, 0.5).Click("CloseButton");
        // Ten of thirty seconds have passed, so about 20 are left.
        Assert.InRange(r.Services.LobbyService.RankedQueueTimeRemaining, 19, 21);
        Assert.True(r.Sees(l10n("GUI_RANKED_QUEUE")) && r.Sees(l10n("GUI_RANKED_SEEKING")));
        // While queueing, this button asks whether to leave. After a timeout it must open the
        // modes instead, although the sign still hangs there.
        Assert.Single(r.Click("PlayButton").All<GameModeSelectViewController>());
    }

    [AvaloniaTheory, InlineData(true, "Every lobby is full"), InlineData(false, "has not answered")]
    public void A_game_that_cannot_be_had_ends_in_a_sentence_and_can_be_asked_for_again(bool doesTownAnswer, string sentence)
    {
        ChosenMode(r);
        // Either the town answers that there is no room, or it does not answer at all and the game
        // has to give up by itself.
        if (doesTownAnswer) r.Town.Backstage.LobbiesAreFull = true;
        else r.Town.Backstage.Ignore<Protocol.Client.JoinGameMessage>();
        r.Click("PlayModeButton").Until(() => r.All<DialogController>().Any()).Settle();
        Assert.True(r.Sees(sentence));

        // With the town well-behaved again the second try must reach the lobby, so the failure has
        // left no request pending.
        r.Town.Backstage.Behave();
        r.Press(Key.Enter).Settle().Click("PlayModeButton").UntilScene(Scene.Lobby);
    }

    [AvaloniaFact]
    public void Whoever_comes_back_too_soon_is_not_told_as_well_that_the_town_has_not_answered()
    {
        ChosenMode(r);
        r.Town.Backstage.Ignore<Protocol.Client.JoinGameMessage>();
        // This message takes the place of the answer that will not come, so it must also end the
        // waiting for it.
        r.Click("PlayModeButton").Hear(new UserJoinTooFastMessage());
        Dismiss("GUI_RANKED_MUST_WAIT");
        // Passes one second more than the game's patience; a wait that was still running would
        // have raised its dialog by then.
        Assert.Empty(r.Pass(ServerRequest.PatienceSeconds + 1, 0.5).All<DialogController>());
    }

    [AvaloniaFact]
    public void A_Vethra_game_without_the_expansion_is_refused_in_a_sentence()
    {
        VethraModes(r);
        // The expansion is taken away while the modes are already on screen, so the mode can still
        // be chosen and is refused only when asked for.
        r.Services.ChatService.SendMessage("/system reloadconfig takevethra");
        Choose(r, GameModeIds.VethraClassic).Click("PlayModeButton").Until(() => r.All<DialogController>().Any()).Settle();
        Assert.True(r.Sees("expansion"));
        r.Press(Key.Enter).Settle();
        Assert.True(CanPlay);
    }

    /// <summary>
    /// Ten seconds ago must wait, sixteen must not, and another mode is free at once. With -3600
    /// the time of leaving lies an hour ahead, as after a clock that was set back, and that must
    /// not lock the player out.
    /// </summary>
    [AvaloniaTheory, InlineData(1, 10, true), InlineData(1, 16, false), InlineData(2, 10, false), InlineData(1, -3600, false)]
    public void The_lobby_just_left_is_shut_for_fifteen_seconds(int lastMode, int secondsAgo, bool mustWait)
    {
        ChosenMode(r);
        var root = ApplicationController.ApplicationContext;
        (root.CurrentLobbyGameModeId, root.LeftLobbyDateTime) = (lastMode, r.Clock.Now.AddSeconds(-secondsAgo));
        r.Click("PlayModeButton");
        Assert.Equal(mustWait, r.Sees(l10n("GUI_LOBBY_MUST_WAIT")));
    }

    [AvaloniaFact]
    public void A_locked_mode_says_what_unlocks_it_and_Enter_does_not_get_past_the_lock()
    {
        // The two conditions are met differently: 37 of 50 games are too few, while twelve
        // practice games are more than enough and show as 10/10.
        r.AtHome().Hear(new UserStatisticsMessage { Statistics = new() { GamesPlayed = 37 } },
            new RankedInfoUpdateMessage { rankedInfo = new() { GameMode = GameModeIds.Ranked, PracticeGamesPlayed = 12 } });
        Choose(r.Click("PlayButton"), GameModeIds.Ranked).Press(Key.Enter).Settle();
        Assert.True(r.Sees("37/50") && r.Sees("10/10"));
        Assert.False(CanPlay || r.Services.LobbyService.IsInRankedQueue);
    }

    [AvaloniaFact]
    public void The_other_brand_offers_its_own_modes_as_far_as_they_are_active()
    {
        Modes(r);
        // Mode 1 belongs to the first brand and is active too, but only the active mode of the
        // brand on show may be listed.
        r.Click("BrandButton").Settle().Hear(new ActiveGameModesMessage { activeModes = [1, GameModeIds.VethraAllAny] }).Settle();
        Assert.Single(r.All<Button>(), row => row.Classes.Contains("mode"));
        r.Press(Key.Enter).Press(Key.Enter).UntilScene(Scene.Lobby);
        Assert.Equal(GameModeIds.VethraAllAny, LobbyMode);
    }

    [AvaloniaFact]
    public void Whoever_changes_the_brand_back_at_once_sees_no_change_without_its_cloth()
    {
        Modes(r);
        // The second click comes after 0.6 seconds, soon after the first change, and must get a
        // cloth of its own.
        r.Click("BrandButton").Pass(0.6).Click("BrandButton").Pass(0.3);
        Assert.Contains(r.All<Sheet>(), sheet => sheet.Name == "Wipe");
    }

    [AvaloniaTheory, InlineData("ShopButton", "Figuren"), InlineData("AchievementsButton", "Alle Partien")]
    public void A_view_that_is_shown_follows_a_late_change_of_language(string view, string word)
    {
        // The view is already up when the language changes, so its texts have to be replaced where
        // they stand.
        r.AtHome().Click(view).Settle().Services.UserService.Preferences.UILanguage.Set(2);
        r.Until(() => r.Sees(word));
    }

    [AvaloniaFact]
    public void An_accepted_ranked_match_leads_to_its_lobby()
    {
        QueueForRanked();
        r.Press(Key.Enter).UntilScene(Scene.Lobby);
        Assert.Equal(GameModeIds.Ranked, LobbyMode);
    }

    [AvaloniaFact]
    public void Enter_accepts_a_ranked_match_over_a_half_written_line_to_a_friend()
    {
        r.AmongFriends();
        Choose(r.Click("PlayButton"), GameModeIds.Ranked).Click("PlayModeButton").Settle();
        // Leaves the keyboard in the chat with a line begun. The Enter that follows must go to the
        // match and not send the line.
        r.Click("FriendsButton").Settle().ClickFriend("Greta").Type("are you co").Pass(1, 0.25);
        r.Until(() => r.All<AcceptRankedPopupController>().Any(), frameSeconds: 0.25).Settle().Press(Key.Enter).UntilScene(Scene.Lobby);
    }

    [AvaloniaFact]
    public void Keys_meant_for_the_friends_do_not_decline_a_ranked_match_that_comes_between_them()
    {
        RankedQueue(r);
        var sent = r.Overhear();
        // No frame is settled between Escape and the match, so the popup appears while the drawer
        // is still closing and the player's next keys are on their way.
        r.Click("FriendsButton").Settle().Press(Key.Escape).Hear(new AcceptRankedPopupMessage());
        // These keys follow at once, and Escape would normally decline. The popup must outlast
        // them all and then have its accept button ready.
        r.Press(Key.Down).Press(Key.Tab).Press(Key.Enter).Press(Key.Escape).Settle();
        Assert.Single(r.All<AcceptRankedPopupController>());
        Assert.Equal("AcceptButton", r.Keyboard.Name);
        Assert.Empty(sent.OfType<Protocol.Client.RankedQueueLeaveMessage>());
    }

    [AvaloniaFact]
    public void A_declined_ranked_match_cannot_be_accepted_any_more()
    {
        QueueForRanked();
        var sent = r.Overhear();
        // The delay gives the popup time in which the decline is sent but not yet answered, and
        // just then the accept button is clicked.
        r.Town.Backstage.Delay<Protocol.Client.RankedQueueLeaveMessage>(2);
        r.Click("DeclineButton").Settle().Click("AcceptButton").Settle();
        Assert.Empty(sent.OfType<Protocol.Client.RankedQueueAcceptMessage>());
    }

    [AvaloniaFact]
    public void Silence_declines_a_ranked_match_and_the_next_try_tells_how_long_to_sit_out()
    {
        QueueForRanked();
        var sent = r.Overhear();
        // Nobody answers, so the player must be out of the queue within eleven seconds.
        r.Until(() => !r.Services.LobbyService.IsInRankedQueue, within: 11, frameSeconds: 0.25);
        // The town, too, gives up in the end.
        Assert.Single(sent.OfType<Protocol.Client.RankedQueueLeaveMessage>());
        Assert.Empty(r.All<AcceptRankedPopupController>());

        Choose(r.Click("PlayButton"), GameModeIds.Ranked).Click("PlayModeButton").Until(() => r.All<RankedTimeoutPopupController>().Any());
        Assert.Empty(r.Settle().Press(Key.Escape).All<Modal>());
        // Once the time to sit out is over, the same button must lead into the queue again.
        r.Pass(PracticeServer.RankedQueue.SecondsToSitOut, frameSeconds: 0.5).Click("PlayModeButton");
        Assert.True(r.Until(() => r.Services.LobbyService.IsInRankedQueue).Sees(l10n("GUI_RANKED_QUEUE")));
    }

    [AvaloniaFact]
    public void A_demanded_name_change_stays_until_a_free_name_is_taken()
    {
        r.Town.Accounts.Open("Jost", Rehearsal.Password);
        r.AtHome();
        // The demand is made twice, yet it must lead to one change only: at the end no dialog may
        // be left.
        r.Town.Backstage.DemandNewName(r.Account());
        r.Town.Backstage.DemandNewName(r.Account());
        Dismiss("GUI_ACCOUNT_NAME_CHANGE_REQUIRED");

        // Escape must not get rid of the demand, so the field is still there to type in. Jost was
        // opened above and is therefore taken.
        r.Press(Key.Escape).Type("NameField", "Jost").Press(Key.Enter).Until(() => r.Sees("Jost is not to be had"));
        r.Type("NameField", "Marlene").Press(Key.Enter).Until(() => r.Find<Button>("ActionButton").IsEnabled).Press(Key.Enter).Settle();
        // The free name has only been found so far. It takes one more Enter to confirm it before
        // the name changes.
        Assert.False(r.Sees("From now on"));
        r.Press(Key.Enter).Until(() => r.Sees("From now on you are Marlene")).Settle().Press(Key.Enter);
        Assert.Empty(r.All<Modal>());
        Assert.Equal("Marlene", r.Find<TextBlock>("NameLabel").Text);
    }

    [AvaloniaFact]
    public void Unknown_modes_and_costumes_never_end_the_connection()
    {
        r.AtHome();
        var user = r.Services.UserService;
        (user.Selections.character, user.Selections.pet) = (250, 250);
        user.OnSelectionsReceived.Raise(user.Selections);
        r.Click("PlayButton").Hear(new ActiveGameModesMessage { activeModes = [99] }, new CreateLobbyMessage { GameModeId = 99 },
            new RankedInfoUpdateMessage { rankedInfo = new() { GameMode = 99 } }).Settle();
        Assert.False(CanPlay);

        // Messages out of turn: leaving a queue that was never joined, a timeout without a
        // duration and a requeue flag that is neither 0 nor 1.
        r.Hear(new LeaveRankedQueueMessage(), new RankedTimeoutDurationMessage(), new StartRankedQueueMessage { IsRequeue = 7 }).Settle();
        Assert.True(r.IsShowing(Scene.Home) && r.Services.NetworkService.VerifySocketConnection());
    }

    [AvaloniaFact]
    public void The_list_of_games_follows_a_change_of_language()
    {
        Modes(r);
        r.Services.UserService.Preferences.UILanguage.Set(2);
        r.Until(() => r.Sees("Klassisch") && r.Sees("Spiele der Stadt"));
    }

    [AvaloniaFact]
    public void Only_the_first_win_of_a_day_pays_the_bonus()
    {
        Modes(r);
        Assert.True(r.Sees(l10n("GUI_FIRST_WIN_BONUS_AVAILABLE")));
        var (account, mode) = (r.Account(), r.Town.Rules.GameModes[GameModeIds.Classic]);
        // Books one win in the town and gives back the merit points of that match alone, not the
        // account's total.
        int Win() => r.Town.MatchRecords.Book(account, mode, EndGameResult.Win, RoleIds.Mayor).MeritPoints;
        // C# evaluates the left side first, so the day's first win is compared with the second.
        Assert.True(Win() > Win());
        // The last digit of the countdown is left open, which gives the check ten seconds in which
        // to catch it.
        r.Until(() => r.Sees("22:59:5") && r.Sees($"{account.MeritPoints}"));
    }

    [AvaloniaFact]
    public void The_square_comes_to_rest()
    {
        r.AtHome().Pass(5, 0.1);
        // A clock that stayed busy would mean that some animation keeps running on an idle home
        // scene.
        Assert.False(r.Clock.IsBusy);
        Assert.All(r.All<LWFLoader>(), puppet => Assert.True(puppet.LWF is { Movie: not null, IsPlaying: false }));
    }
}
