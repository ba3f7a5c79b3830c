/*
 * Takes the player from the choice of a name over the wheel of roles to the first day, mostly by
 * feeding server messages to the rehearsal r. The constructor opens it and collects what the
 * client sends; Arrive brings the seats and waits for the game scene; AwaitRole waits for the
 * wheel to stop. Timing is part of what is tested: messages come before the scene, in either order
 * or during an animation, and the clock is stepped by hand.
 */
using Hollowmere.Protocol.Server;

namespace Hollowmere.Game.Tests;

public sealed class PreGameTests : RehearsedTests
{
    static readonly RoleAndPositionMessage Doctor = new() { Position = MatchScript.MySeat, RoleId = RoleIds.Doctor };
    /// <summary>
    /// Each lot is a role, the size of the draw and its share in it: role 1 has 3 of 8.
    /// </summary>
    static readonly RoleLotsInfoMessage Lots = new() { RoleLots = [new(0, 8, 1), new(1, 8, 3), new(3, 3, 1)] };

    readonly List<Client.BaseMessage> sent = [];

    /// <summary>
    /// Listening starts once the rehearsal is open, so what was sent while it opened is not in the
    /// list.
    /// </summary>
    public PreGameTests() => r.OpenUnseen().Services.NetworkService.OnMessageSent.Listen(sent.Add);

    /// <summary>
    /// Evaluated anew at each use, so it includes names sent since the last look.
    /// </summary>
    IEnumerable<string> NamesSent => sent.OfType<Client.RequestNameMessage>().Select(request => request.Name);

    ChatController ChatBox => r.Find<ChatController>("ChatBox");

    string? ShownRole => r.Find<RichText>("DealtName").Text;

    bool IsRevealing => r.All<RoleRevealController>().Any();

    /// <summary>
    /// The extra messages are heard right after the seats and before the scene is up, so the scene
    /// has to pick up what it missed.
    /// </summary>
    void Arrive(params BaseMessage[] beforeTheScene) => r.Hear([.. MatchScript.Seats(), .. beforeTheScene]).UntilScene(Scene.Game);

    void AwaitRole() => r.Until(() => r.Sees("The wheel has chosen"), within: 5, frameSeconds: 0.25);

    /// <summary>
    /// Compares the end of the name, so "FireSwitch" does not count "FireSwitchLong".
    /// </summary>
    int TimesPlayed(string sound) => r.Sound.Played.Count(played => played.EndsWith(sound, StringComparison.Ordinal));

    /// <summary>
    /// Enter sends the blanks around a name as well, while the button trims them. If nothing is
    /// left, nothing is sent.
    /// </summary>
    [AvaloniaTheory]
    [InlineData("MJ O'Neil-Jörg 2", true, "MJ O'Neil-Jörg 2")]
    [InlineData(" Oda ", true, " Oda ")]
    [InlineData(" Oda ", false, "Oda")]
    [InlineData(" ", false, null)]
    [InlineData("", true, null)]
    public void A_name_is_sent_as_it_was_typed(string typed, bool byEnter, string? expected)
    {
        Arrive();
        r.Type("PickNamesInput", typed);
        _ = byEnter ? r.Press(Key.Enter) : r.Click("SubmitButton");
        // Also fails if one submission sends the name twice.
        Assert.Equal(expected, NamesSent.SingleOrDefault());
    }

    [AvaloniaTheory, InlineData(true), InlineData(false)]
    public void A_line_from_an_unknown_source_or_from_somebody_without_a_name_is_a_voice(bool isSourceUnknown)
    {
        Arrive();
        r.Services.GameService.ActiveGameState.Players[1].Name = "";
        r.Hear(new ChatBoxMessage { Position = 1, UseAccountName = isSourceUnknown, Text = "Boo" });
        Assert.Equal("A voice: Boo", ChatBox.Messages[^1].PlainText);
    }

    [AvaloniaFact]
    public void The_usual_name_is_offered_comes_back_when_refused_and_opens_the_chat_when_granted()
    {
        // Set before the scene comes up, because the field is filled from it when the question is
        // shown.
        r.Services.UserService.Selections.inGameName = "Jean-Paul";
        Arrive();
        // Enter alone sends the offered name. The refusal must put it back into the field, with
        // the keyboard there, so that the next name can be typed at once.
        r.Press(Key.Enter).Hear(new InvalidNameMessage { Reason = 2 });
        Assert.Equal("Jean-Paul", ((TextBox)r.Keyboard).Text);
        r.Type("Oda").Press(Key.Enter).Hear(new UserChosenNameMessage { StringTableId = 1, Position = 2, PlayerName = "Oda" });
        Assert.Equal(["Jean-Paul", "Oda"], NamesSent);
        Assert.Same(ChatBox.chatInput, r.Keyboard);
    }

    [AvaloniaFact]
    public void A_granted_name_is_known_without_its_spare_blanks_and_stays_when_another_is_refused()
    {
        Arrive();
        // Typed with two blanks and granted with one: the answer must still be recognised as
        // belonging to the question.
        r.Type("PickNamesInput", "Old  Oda").Press(Key.Enter)
            .Hear(new UserChosenNameMessage { StringTableId = 1, Position = 2, PlayerName = "Old Oda" });
        Assert.True(r.Sees("Well met, Old Oda!"));
        r.Type("PickNamesInput", "Anselm").Press(Key.Enter).Hear(new InvalidNameMessage { Reason = 2 });
        Assert.True(r.Sees("Well met, Old Oda!"));
    }

    [AvaloniaFact]
    public void A_name_is_granted_to_its_own_question_and_to_nobody_elses()
    {
        Arrive();
        // Two questions are open at once, and the answers come in their order: the grant belongs
        // to the first, the refusal to the second. The last message names another seat and must
        // not replace the greeting, though its name differs only by a blank.
        r.Type("PickNamesInput", "Old Oda").Press(Key.Enter).Type("PickNamesInput", "Anselm").Press(Key.Enter)
            .Hear(new UserChosenNameMessage { StringTableId = 1, Position = 2, PlayerName = "Old Oda" }, new InvalidNameMessage { Reason = 2 },
                new UserChosenNameMessage { StringTableId = 1, Position = 5, PlayerName = "OldOda" });
        Assert.True(r.Sees("Well met, Old Oda!"));
    }

    /// <summary>
    /// "refused" means that the error sound was played, "said" that a chat message went out. The
    /// empty outcome is a command that does neither.
    /// </summary>
    [AvaloniaTheory]
    [InlineData(false, "hello", "refused")]
    [InlineData(false, "/SYSTEM see https://example.org", "")]
    [InlineData(true, "see https://example.org", "refused")]
    [InlineData(true, "hello", "said")]
    public void The_chat_wants_a_name_first_and_no_links(bool isNamed, string line, string outcome)
    {
        Arrive();
        if (isNamed) r.Hear(new UserChosenNameMessage { StringTableId = 1, Position = 0, PlayerName = "Anselm" });
        r.Type("chatInput", line).Press(Key.Enter).Settle();
        var wasRefused = TimesPlayed("Error") > 0;
        var wasSaid = sent.OfType<Client.ChatMessage>().Any();
        // If both happened the words would run together and match no row.
        Assert.Equal(outcome, (wasRefused ? "refused" : "") + (wasSaid ? "said" : ""));
    }

    /// <summary>
    /// Players count seats from 1, so "/ignore 1" means position 0, which is Anselm.
    /// </summary>
    [AvaloniaTheory]
    [InlineData("/ignore 1", "You no longer listen to Anselm.")]
    [InlineData("/w 16 hello", "/unignore 7 shows it again.")]
    public void Commands_are_answered_where_they_are_typed(string command, string answer)
    {
        Arrive(new UserChosenNameMessage { StringTableId = 1, Position = 0, PlayerName = "Anselm" });
        r.Hear(new UserChosenNameMessage { StringTableId = 1, Position = 1, PlayerName = "Wilma" });
        r.Type("chatInput", command).Press(Key.Enter).Settle();
        // The narrow no-break space is only typography and is taken out before comparing.
        Assert.Equal(answer, ChatBox.Messages[^1].PlainText.Replace("\u202F", ""));
    }

    [AvaloniaFact]
    public void Lines_of_the_ignored_of_strangers_and_with_links_are_dropped()
    {
        Arrive();
        r.Services.GameService.ActiveGameState.Players[0].Ignored = true;
        // Dropped in turn: an ignored seat, two positions that do not exist, a blank line and a
        // link. The last is kept, trimmed, with its opening bracket turned into « so that it
        // cannot act as markup.
        foreach (var (seat, text) in new[] { (0, "psst"), (20, "boo"), (-1, "boo"), (1, " "), (1, "https://example.org"), (1, " <b>hi ") })
            r.Services.ChatService.OnMessageReceived.Raise(new() { Position = seat, Text = text, Source = seat });
        Assert.Equal(["Wilma: «b>hi"], ChatBox.Messages.Select(line => line.PlainText));
    }

    /// <summary>
    /// The number says how many of the two messages come before the scene; the rest follow once it
    /// is up.
    /// </summary>
    [AvaloniaTheory]
    [InlineData(true, 0), InlineData(false, 0), InlineData(true, 1), InlineData(false, 1), InlineData(true, 2)]
    public void The_wheel_turns_once_lots_and_role_have_both_come(bool lotsFirst, int beforeTheScene)
    {
        BaseMessage[] messages = lotsFirst ? [Lots, Doctor] : [Doctor, Lots];
        Arrive(messages[..beforeTheScene]);
        foreach (var message in messages[beforeTheScene..])
        {
            // One of the two alone must not start the wheel.
            Assert.False(IsRevealing);
            r.Hear(message);
        }
        AwaitRole();
        Assert.Equal("Doctor", ShownRole);
        // Sorted by angle, because the order in the tree need not be the order on the wheel. Five
        // slots for three lots show that the lots repeat around it.
        Assert.Equal([1, 0, 3, 0, 3], r.All<WaterWheelRoleController>().OrderBy(slot => ((RotateTransform)slot.RenderTransform!).Angle)
            .Take(5).Select(slot => slot.Role!.Id));
    }

    [AvaloniaFact]
    public void A_dawn_that_overtakes_the_wheel_shows_the_dealt_role_and_no_passing_one()
    {
        Arrive(Lots, Doctor);
        // Waits for a moment when the wheel shows some role other than the dealt one, since only
        // then does the dawn interrupt it.
        r.Until(() => ShownRole is not (null or "" or "Doctor")).Hear(new FirstDayTransitionMessage()).Pass(0.5, 0.1);
        Assert.Equal("Doctor", ShownRole);
        Assert.True(r.Sees("The first day dawns"));
    }

    [AvaloniaFact]
    public void The_details_and_the_odds_can_be_put_away()
    {
        Arrive(Lots, Doctor);
        Assert.Contains("3 / 8", r.Settle().Texts());
        Assert.DoesNotContain("3 / 8", r.Click("DetailView").Texts());
        Assert.Empty(r.Click("MoreInfo").Settle().All<RoleLotEntryController>());
    }

    [AvaloniaFact]
    public void Odds_round_to_even_and_pass_over_unknown_and_repeated_roles()
    {
        // Halves go to the even number: 1 of 8 is 12.5 and becomes 12, 3 of 8 is 37.5 and becomes
        // 38. Role 999 and the second entry for role 1 are left out, and a draw of size zero gives
        // 0% instead of a division by zero.
        var rules = r.Services.GameService.ActiveGameRules;
        var entries = RoleLotEntry.ListOf([.. Lots.RoleLots, new(999, 8, 1), new(1, 2, 1), new(4, 0, 0)], rules);
        Assert.Equal(["12%", "38%", "33%", "0%"], entries.Select(entry => entry.Odds));
    }

    /// <summary>
    /// With the Mayor as the only lot, the dealt Doctor is not on the wheel at all and must still
    /// be the role revealed.
    /// </summary>
    [AvaloniaTheory, InlineData(RoleIds.Doctor), InlineData(RoleIds.Mayor)]
    public void Lots_of_a_single_role_still_reveal_the_dealt_one(int role)
    {
        Arrive(new RoleLotsInfoMessage { RoleLots = [new(role, 0, 0)] }, Doctor);
        AwaitRole();
        Assert.Equal("Doctor", ShownRole);
    }

    [AvaloniaFact]
    public void An_owned_scroll_is_shown_once_and_burns_only_after_the_wheel_has_settled()
    {
        // Three slots, but only the Doctor's scroll is in the inventory: the Mayor's is not owned
        // and one slot is empty.
        r.Services.UserService.Selections.scrolls = [RoleIds.Mayor, UserSelections.NO_SCROLL, RoleIds.Doctor];
        r.Services.UserService.Inventory.AddItem(ItemType.Scroll, RoleIds.Doctor, 1);
        Arrive(Lots);
        // The lots come a second time and must not add a second scroll. The scroll is reported as
        // used before the role is known, so the burning has to be held back until the wheel stops.
        r.Hear(Lots, new ScrollConsumedMessage { ScrollId = RoleIds.Doctor }, Doctor);
        AwaitRole();
        Assert.Single(r.All<ScrollSlotController>());
        Assert.False(r.Sees("used up"));
        // Burning takes two stages: the long sound within two seconds, the short one only during
        // the three after that.
        r.Pass(2, frameSeconds: 0.25);
        Assert.True(r.Sees("used up"));
        Assert.Equal(1, TimesPlayed("FireSwitchLong"));
        Assert.Equal(0, TimesPlayed("FireSwitch"));
        r.Pass(3, frameSeconds: 0.25);
        Assert.Equal(1, TimesPlayed("FireSwitch"));
    }

    [AvaloniaTheory, InlineData(false), InlineData(true)]
    public void Three_seconds_after_the_first_dawn_the_match_has_stage_and_keyboard(bool loadsLate)
    {
        // When loading late, the whole opening, the lots, the role and the dawn arrive in one go.
        if (!loadsLate) Arrive(Lots, Doctor);
        BaseMessage[] missed = loadsLate ? [.. MatchScript.Opening(), Lots, Doctor] : [];
        r.Hear([.. missed, new FirstDayTransitionMessage()]).Pass(1, frameSeconds: 0.1).Hear(new StartFirstDayMessage());
        Assert.True(r.Pass(1.8, frameSeconds: 0.1).IsShowing(Scene.PreGame));
        Assert.False(r.Pass(0.6, frameSeconds: 0.1).IsShowing(Scene.PreGame));
        var match = r.Find<GameSceneUIController>();
        Assert.Equal(1, match.Opacity);
        Assert.True(match.IsKeyboardFocusWithin);
    }

    [AvaloniaFact]
    public void A_whisper_beneath_the_rising_cloths_is_sent_once()
    {
        // At 1.5 seconds the old scene still covers the match. Both have a chat, and only one may
        // send the whisper.
        Arrive(Lots, Doctor);
        r.Hear(new FirstDayTransitionMessage()).Pass(1.5, frameSeconds: 0.1).Hear(new StartFirstDayMessage());
        r.Type("/w 1 Hello").Press(Key.Enter);
        Assert.True(r.IsShowing(Scene.PreGame));
        Assert.Single(sent.OfType<Client.PrivateMessage>());
    }

    [AvaloniaFact]
    public void The_practice_town_leads_from_the_lobby_to_the_first_day()
    {
        // Unlike the tests above, this one lets the practice town send its own messages, and so
        // shows that the parts fit together.
        r.WithScenery().LogInUnseen().Services.LobbyService.JoinGame(1);
        // Said in the lobby, this settles which role the practice server deals, so that the check
        // further down is certain.
        r.UntilScene(Scene.Lobby).Services.ChatService.SendMessage("role Doctor");
        r.Until(() => r.IsShowing(Scene.Game), within: 120, frameSeconds: 0.25).Settle().Type("Quirin").Press(Key.Enter);
        r.Until(() => r.Sees("Well met, Quirin!")).Pass(8, frameSeconds: 0.25).Picture("PreGame/road-1-named");
        r.Until(() => r.Sees("The wheel has chosen"), frameSeconds: 0.25).Settle().Picture("PreGame/road-2-dealt");
        Assert.Equal("Doctor", ShownRole);
        // At 1.9 seconds the dawn is still under way, before the match takes the stage.
        r.Until(() => r.Sees("The first day dawns"), frameSeconds: 0.25).Pass(1.9, frameSeconds: 0.1).Picture("PreGame/road-3-dawn");
        r.Until(() => r.Services.GameService.ActiveGameState.CurrentPhase == GameState.Phase.FirstDay).Picture("PreGame/road-4-day");
        Assert.False(r.IsShowing(Scene.PreGame));
    }
}
