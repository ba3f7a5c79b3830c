using Avalonia.VisualTree;
using Hollowmere.Protocol.Server;
using static Hollowmere.Gallery.MatchChatStates;
using static Hollowmere.Gallery.MatchStates;

namespace Hollowmere.Game.Tests;

public sealed class LargeHudTests : HudRig
{
    const KeyModifiers Shortcut = KeyModifiers.Control | KeyModifiers.Shift;

    [AvaloniaFact]
    public void Chat_and_townsfolk_grow_into_the_room_that_shut_drawers_leave()
    {
        r.SeatWithoutTown().DealRoleList().FirstDay();
        var (chat, list, preferences) = (r.Find<MatchChat>(), r.Find<TargetMenuListController>(), r.Services.UserService.Preferences);
        var (low, shortList, besideGraves) = (chat.Bounds.Height, list.Bounds.Height, r.PointAt(r.Find<MatchRoleList>()).X);
        (string Press, string Then)[] steps =
        [
            ("HideGraveyardButton", "low chat, short list, roles where the graves were"), ("HideRoleListButton", "tall chat, short list"),
            ("HideRoleCardButton", "tall chat, tall list"), ("RoleListMaximizeTab", "low chat, tall list, roles where the graves were"),
            ("GraveyardMaximizeTab", "low chat, tall list, roles beside the graves"),
            ("RoleCardMaximizeTab", "low chat, short list, roles beside the graves"),
        ];
        foreach (var (press, then) in steps)
        {
            r.Click(press).Settle();
            var sizes = $"{(chat.Bounds.Height > low ? "tall" : "low")} chat, {(list.Bounds.Height > shortList ? "tall" : "short")} list";
            Assert.Equal($"{press}: {then}", $"{press}: {sizes}{string.Concat(r.All<MatchRoleList>().Select(PlaceOf))}");
        }

        r.Click("HideRoleCardButton").Settle();
        preferences.AutoexpandEnabled.Set(false);
        preferences.BigChatEnabled.Set(true);
        r.Settle().Click("ChatLogButton");
        Assert.Equal(shortList, list.Bounds.Height);
        Assert.Equal(577, chat.Bounds.Width);
        Assert.Equal(577, chat.Log.Bounds.Width);

        string PlaceOf(MatchRoleList roles) => (besideGraves - r.PointAt(roles).X) switch
        {
            0 => ", roles beside the graves",
            219 => ", roles where the graves were",
            var shift => $", roles {shift} px further left",
        };
    }

    [AvaloniaFact]
    public void A_wide_chat_is_wide_only_while_the_middle_of_the_stage_is_free()
    {
        const string Wide = "577", Narrow = "385";
        r.SeatWithoutTown(RoleIds.Hypnotist).FirstDay().Services.UserService.Preferences.BigChatEnabled.Set(true);
        var (chat, widths) = (r.Find<MatchChat>(), new List<string>());
        Measure(r);
        Measure(r.Click("LastWillButton"));
        Assert.True(r.Find<LastWillController>().Margin.Left > r.PointAt(chat).X + chat.Bounds.Width / 2);
        Measure(r.Click("NotepadButton"));
        Measure(r.Press(Key.Escape).Press(Key.Escape));
        Measure(r.Defense().Judgement());
        Measure(r.Hear(new TrialNotGuiltyMessage()));
        Measure(r.Night().ClickInRow(4, "AbilityButton"));
        Measure(r.Dawn(5));
        Measure(r.Hear(Death(5, RoleIds.Lookout)));
        Assert.Equal([Wide, Wide, Narrow, Wide, Narrow, Wide, Narrow, Wide, Narrow], widths);

        void Measure(Rehearsal r) => widths.Add($"{r.Settle().Find<MatchChat>().Bounds.Width}");
    }

    [AvaloniaFact]
    public void The_end_of_a_half_written_line_stays_in_sight_while_a_wide_chat_narrows()
    {
        r.SeatWithoutTown().FirstDay().Services.UserService.Preferences.BigChatEnabled.Set(true);
        r.Settle().Type("chatInput", "I have seen it all, and I am quite sure that it was the baker who left");
        r.Defense().Judgement().Settle();
        var view = r.Find<MatchChat>().Box.chatInput.FindDescendantOfType<ScrollViewer>()!;
        Assert.InRange(view.Offset.X + view.Viewport.Width, view.Extent.Width - 2, view.Extent.Width + 2);
        Assert.True(view.Offset.X > 0);
    }

    [AvaloniaFact]
    public void An_open_will_makes_way_until_the_last_death_of_the_morning_has_been_told()
    {
        r.SeatWithoutTown().FirstDay().Click("LastWillButton").Night().Dawn(5, 6).Hear(Death(5, RoleIds.Lookout))
            .Until(() => !r.All<WhoDiedAndHowController>().Any()).Settle();
        Assert.False(IsInSight());
        r.Hear(Death(6, RoleIds.Doctor)).Discussion().Settle();
        Assert.True(IsInSight());

        bool IsInSight() => r.PointAt(r.Find<LastWillController>()).Y < Theatre.StageSize.Height / 2 + 100;
    }

    [AvaloniaFact]
    public void Shortcuts_toggle_the_papers_until_the_end_and_escape_works_down_to_the_menu()
    {
        r.SeatWithoutTown().FirstDay().Press(Key.D, Shortcut).Press(Key.L, Shortcut).Type("mine").Press(Key.N, Shortcut).Type("kept");
        Assert.Equal(2, r.All<PaperController>().Count());
        r.Press(Key.Escape).Press(Key.L, Shortcut).Press(Key.N, Shortcut);
        Assert.Equal(("SendLastWill mine", "kept"), (Sent(), r.Find<NotepadController>().Text));
        Assert.Empty(r.Press(Key.Escape).All<BurgerMenuController>());
        Assert.Single(r.Press(Key.Escape).Settle().All<BurgerMenuController>());

        r.Press(Key.Escape).Settle().Hear(new SomeoneHasWonMessage { WinningFaction = WinningGroupIds.Town }).Press(Key.L, Shortcut);
        Assert.Empty(r.All<PaperController>());
    }

    [AvaloniaFact]
    public void A_reader_far_back_in_the_log_still_sees_what_is_said()
    {
        r.SeatWithoutTown().FirstDay().Hear([.. Enumerable.Range(0, 60).Select(n => Says(4, $"Line {n}."))]).Press(Key.C, Shortcut);
        r.Press(Key.T, Shortcut).Hear(Says(5, "Just now")).Settle();
        Assert.True(r.Sees("Line 0."));
        Assert.Equal("Just now", Assert.Single(r.Find<ChatController>("Recent").Messages).Text);

        Assert.False(r.Click("ScrollToBottomButton").Settle().Sees("Line 0."));
    }

    [AvaloniaTheory]
    [InlineData(RoleIds.Doctor, 1, "Target", "All"), InlineData(RoleIds.Vigilante, 0, "All", "All")]
    [InlineData(RoleIds.Mayor, 1, "All", "Target"), InlineData(RoleIds.Executioner, 1, "All", "All")]
    public void The_list_turns_to_the_targets_when_the_role_can_act(int role, int uses, string atNight, string byDay)
    {
        r.SeatWithoutTown(role).Hear(Uses(uses));
        Assert.Equal([atNight, byDay, "All"], [TabOn(r.Night()), TabOn(r.Dawn()), TabOn(r.Voting())]);

        static string TabOn(Rehearsal r) => r.All<RadioButton>().Single(tab => tab.IsChecked == true).Name![..^"Toggle".Length];
    }

    [AvaloniaFact]
    public void An_open_card_follows_what_becomes_of_the_player()
    {
        r.SeatWithoutTown(RoleIds.Witch).FirstDay().Click("OwnRoleButton").Settle();
        Assert.Equal(2, r.Texts().Count(text => text == "Defence Basic"));
        r.Hear(new StringTableMessage { StringTableId = (int)Notice.BarrierBroke });
        Assert.Equal(2, r.Texts().Count(text => text == "Defence None"));

        r.Hear(new UserDiedMessage());
        Assert.NotNull(r.Find<Coin>("Tombstone"));
    }

    [AvaloniaFact]
    public void A_card_counts_the_wins_and_lists_what_is_not_earned_yet()
    {
        var (plague, user) = (r.Services.GameService.ActiveGameRules.Roles[RoleIds.Plaguebearer], r.Services.UserService);
        var feat = r.Services.AchievementService.GetAchievements(plague)[0].id;
        r.Services.PlayerStatisticsService.GetPlayerStatistic(103)!.value = 7;
        r.SeatWithoutTown(RoleIds.Pestilence).FirstDay().Click("OwnRoleButton").Settle();
        Assert.True(r.Sees("Wins: 7"));
        Assert.Contains($"tooltip:GUI_ACHIEVEMENT_DESC{feat}", r.Find<HotLink>("AchievementsText").Links);

        user.EarnedAchievements.Add(feat);
        Assert.False(r.Discussion().Sees("Achievements"));
    }

    [AvaloniaFact]
    public void A_traitors_card_and_victory_are_those_of_the_side_joined()
    {
        r.Seat(RoleIds.Doctor, GameModeIds.VethraTraitor).Hear(new TraitorMessage { Position = Me }).Click("VictoryConditionsButton");
        Assert.True(r.Sees("Vethra (Protector)") && r.Sees("Must be gone: the Town."));
    }

    [AvaloniaTheory, InlineData(GameModeIds.MafiaTraitor, false), InlineData(GameModeIds.Classic, true)]
    public void A_mayor_can_be_trusted_unless_a_turncoat_is_about(int mode, bool isTrusted)
    {
        r.Seat(RoleIds.Doctor, mode).FirstDay().Hear(new MayorRevealedMessage { Position = 4 }).Click("FactionToggle").Settle();
        Assert.Equal(isTrusted ? [Me, 4] : [Me], r.All<TargetMenuItemController>().Select(row => row.Target.Player.Position));
    }

    [AvaloniaTheory, InlineData(Me, false), InlineData(null, true)]
    public void Only_the_turncoat_is_not_told_to_find_them(int? turncoat, bool isTold)
    {
        r.Seat(RoleIds.Doctor, GameModeIds.MafiaTraitor).FirstDay();
        if (turncoat is { } seat) r.Hear(new TraitorMessage { Position = seat });
        Assert.Equal(isTold, r.Pass(2, 0.5).Sees("Find them in time."));
        Assert.Equal(isTold, r.Find<MatchChat>().Box.Messages.Any(line => line.Text.Contains("Find them in time.")));
    }

    [AvaloniaFact]
    public void The_last_of_a_league_is_told_that_nobody_hears()
    {
        r.SeatWithoutTown(RoleIds.Framer).Hear(new OtherMafiaMessage { Positions = [4, Me], Roles = [RoleIds.Godfather, RoleIds.Framer] });
        Assert.True(r.FirstDay().Night().Settle().Sees("Only your own will hear"));
        Assert.True(r.Dawn(4).Hear(Death(4, RoleIds.Godfather)).Discussion().Night().Settle().Sees("Nobody is awake to hear you"));
    }

    [AvaloniaTheory, InlineData(false, "Nobody is awake to hear you"), InlineData(true, "Only your own will hear")]
    public void Until_somebody_has_died_a_medium_is_heard_like_anybody_else(bool isTurncoat, string hint)
    {
        r.Seat(RoleIds.Medium, GameModeIds.MafiaTraitor);
        if (isTurncoat)
            r.Hear(new OtherMafiaMessage { Positions = [4], Roles = [RoleIds.Godfather] }, new TraitorMessage { Position = Me });
        Assert.True(r.FirstDay().Night().Settle().Sees(hint));
        Assert.True(r.Dawn(5).Hear(Death(5, RoleIds.Doctor)).Discussion().Night().Settle().Sees("Speak across the grave"));
    }

    [AvaloniaFact]
    public void The_silenced_may_defend_themselves_and_say_no_more()
    {
        r.SeatWithoutTown().FirstDay().Night().Hear(new StringTableMessage { StringTableId = (int)Notice.Silenced });
        Assert.True(r.Hear(new StartDayTransitionMessage()).Settle().Sees("You dare not speak today"));
        Assert.True(r.Hear(new StartDayMessage()).Discussion().Voting().Defense(Me).Settle().Sees("You have the floor."));
        foreach (var phase in (BaseMessage[])[new StartJudgementMessage(), new TrialGuiltyMessage()])
        {
            r.Hear(phase).Settle();
            Assert.True(r.Sees("dare not speak.") && r.Sees("You dare not speak today"));
            Assert.False(r.Sees("You have the floor.") || r.Sees("plead") || r.Sees("last chance"));
        }
    }

    [AvaloniaFact]
    public void The_days_left_to_find_the_turncoat_are_counted_until_their_death()
    {
        r.Seat(RoleIds.Doctor, GameModeIds.MafiaTraitor).FirstDay().Hear(new DaysLeftToFindTraitorMessage { DaysLeft = 2 }).Night().Dawn();
        Assert.True(r.Find<TownTraitorClock>().IsVisible);
        r.Hear(Death(4, RoleIds.Sheriff), new TraitorMessage { Position = 4 }).Discussion();
        Assert.DoesNotContain(r.All<TownTraitorClock>(), clock => clock.IsVisible);
    }

    [AvaloniaFact]
    public void A_random_place_lists_its_own_entries_and_opens_those_within_it()
    {
        var rules = r.Services.GameService.ActiveGameRules;
        r.SeatWithoutTown().Hear(new RoleListMessage { Roles = [RoleIds.Any] }).FirstDay();
        r.Click(r.Find<RoleListItemController>()).Settle();
        var entries = r.All<RoleListItemController>().Skip(1).ToList();
        Assert.Equal(rules.RandomRoles[RoleIds.Any], entries.Select(entry => entry.Role));

        r.Click(entries[0]).Settle().Click(r.Find<RoleListItemController>()).Settle();
        Assert.Equal([typeof(RoleListPopupController), typeof(RoleCardPopupController)], r.All<DeskPiece>().Select(one => one.GetType()));
        Assert.Empty(r.Click("HideRoleListButton").All<DeskPiece>());
    }

    [AvaloniaFact]
    public void Every_role_knows_whom_it_wins_with()
    {
        var rules = r.SeatWithoutTown().Services.GameService.ActiveGameRules;
        Assert.All(rules.RolesBehind(rules.Roles[RoleIds.VethraAny]), role => Assert.NotEmpty(Lines(role.Id, false)));
        (int Role, bool IsVethraGame, int Count, int Line, string Text)[] cases =
        [
            (RoleIds.Doctor, false, 11, 6, "Must be gone: the Witches."), (RoleIds.Doctor, true, 12, 6, "Must be gone: the Vethra."),
            (RoleIds.Framer, false, 12, 6, "You win with the Witches."), (RoleIds.Framer, true, 13, 6, "Must be gone: the Vethra."),
            (RoleIds.Werewolf, false, 11, 0, "You win with Werewolves."), (RoleIds.Pestilence, true, 10, 8, "Must be gone: Colossi."),
            (RoleIds.Survivor, true, 12, 10, "You win with Colossi."), (RoleIds.Juggernaut, true, 11, 9, "Must be gone: Pestilence."),
            (RoleIds.Pirate, true, 1, 0, "Win two duels. You win with anybody."),
        ];
        foreach (var (role, isVethraGame, count, line, text) in cases)
            Assert.Equal((count, text), (Lines(role, isVethraGame).Count, Lines(role, isVethraGame)[line]));

        List<string> Lines(int role, bool isVethraGame)
        {
            Match.Me!.CurrentRole = rules.Roles[role];
            return VictoryConditions.Of(Match.Me, isVethraGame, rules).ConvertAll(line => Markup.ToPlainText(line.Text));
        }
    }

    [AvaloniaFact]
    public void A_found_will_can_only_be_read_and_a_bloody_one_opens_too()
    {
        r.SeatWithoutTown().Hear(Death(0, RoleIds.Doctor), Death(1, RoleIds.Doctor))
            .Hear(new TellLastWillMessage { Position = 0, HasLastWill = true, WillText = "/ignore 5" })
            .Hear(new TellLastWillMessage { Position = 1, CoveredInBlood = true }).Discussion();
        Click("0:Activation LastWillAction");
        Assert.Equal("/ignore 5", r.Find<LastWillController>().Text);
        Assert.False(r.Sees("Send to chat"));

        Click("1:Activation LastWillAction");
        Assert.Contains("stained", r.Find<Picture>("Sheet").File);
        Click("1:Activation LastWillAction");
        Assert.Empty(r.All<PaperController>());
    }

    [AvaloniaFact]
    public void The_warrant_is_sealed_with_its_first_reason_too()
    {
        r.SeatWithoutTown(RoleIds.Jailor).FirstDay();
        Click("DeathNote Seal");
        Assert.Equal(("SendJailorDeathNote 0", "Sealed, to lie beside the body."), (Sent(), LastLine));
    }

    [AvaloniaFact]
    public void Who_died_before_the_scene_stood_lies_in_the_graveyard()
    {
        r.Hear([.. MatchScript.Opening(), new RoleAndPositionMessage { Position = Me, RoleId = RoleIds.Doctor },
            new FirstDayTransitionMessage(), new StartFirstDayMessage(), Death(4, RoleIds.Sheriff)]);
        r.Until(() => r.IsShowing(Scene.Game) && !r.IsShowing(Scene.PreGame)).Settle();
        Assert.Equal("Maren (Constable)", RowText(4));
    }

    [AvaloniaTheory]
    [InlineData("", 0, 0, " café ", "caf"), InlineData("12345678", 2, 4, "a\r\nbcd", "12a\nbcd567")]
    public void Pasted_text_is_plain_and_keeps_within_the_field(string text, int from, int to, string pasted, string result)
    {
        var field = new TextBox { MaxLength = 10, Text = text, SelectionStart = from, SelectionEnd = to };
        PasteTextController.UpdateWithPastedText(field, pasted);
        Assert.Equal(result, field.Text);
    }
}

public sealed class PhoneHudTests() : HudRig(ScreenLayout.Phone)
{
    [AvaloniaFact]
    public void The_graves_tab_is_in_the_order_of_death_and_the_living_by_seat()
    {
        var hanged = Death(1, RoleIds.Doctor);
        hanged.WasLynched = true;
        r.SeatWithoutTown().Hear(Death(7, RoleIds.Doctor), hanged).Discussion();
        Assert.Equal([7, 1], Seats("GraveyardToggle"));
        Assert.Equal(["phase-night", "phase-day"], r.All<Icon>().Where(icon => icon.Name == "DeathPhaseIcon").Select(icon => icon.Glyph));
        Assert.Equal(Enumerable.Range(0, 15).Except([1, 7]), Seats("AllToggle"));

        IEnumerable<int> Seats(string tab) => r.Click(tab).All<TargetMenuItemController>().Select(row => row.Target.Player.Position);
    }

    [AvaloniaTheory, InlineData("4:Whisper"), InlineData("4:Activation WhisperAction"), InlineData("3:Activation 3:Activation 4:Whisper")]
    public void With_sending_on_leaving_a_half_line_still_becomes_a_whisper(string taps)
    {
        r.SeatWithoutTown().FirstDay().Services.UserService.Preferences.SendChatOnLostFocusEnabled.Set(true);
        r.Click("GraveyardToggle").Settle().Type("chatInput", "I am the Doctor").Tap(r.PointAt(r.Find<Control>("AllToggle"))).Settle();
        Sent();
        foreach (var tap in taps.Split(' ')) r.Tap(r.PointAt(Named(tap))).Settle();
        Assert.Equal(("", "/whisper 5 I am the Doctor"), (Sent(), r.Find<MatchChat>().Box.chatInput.Text));
        r.Tap(r.PointAt(r.Find<Button>("NotepadButton"))).Settle();
        Assert.Equal("Private 4 I am the Doctor", Sent());
    }

    [AvaloniaFact]
    public void With_sending_on_leaving_a_line_waits_only_for_the_press_that_opens_the_slip_beside_a_name()
    {
        r.SeatWithoutTown().FirstDay().Services.UserService.Preferences.SendChatOnLostFocusEnabled.Set(true);
        r.Type("chatInput", "I am the Doctor");
        Click("4:Activation");
        Assert.Equal("", Sent());
        Click("Notepad");
        Assert.Equal("Chat I am the Doctor", Sent());
    }

    [AvaloniaFact]
    public void The_cross_of_a_whole_card_is_in_reach_beside_the_ability_button()
    {
        r.SeatWithoutTown(RoleIds.Veteran).Hear(Uses(3)).Night().Click("OwnRoleButton").Settle();
        Assert.Empty(r.Click("CloseButton").Settle().All<DeskPiece>());
    }

    [AvaloniaFact]
    public void Chat_townsfolk_and_the_own_deed_stay_above_a_soft_keyboard()
    {
        r.SeatWithoutTown(RoleIds.Veteran).FirstDay().Night().Settle();
        Control[] panels = [r.Find<MatchChat>(), r.Find<TargetMenuListController>()];
        var before = Array.ConvertAll(panels, panel => panel.Bounds);

        r.SoftKeyboard(true).Settle();
        Assert.All(panels, panel => Assert.InRange(panel.Bounds.Bottom, 200, 245));
        Assert.Empty(r.All<OwnRoleController>());
        Assert.InRange(r.PointAt(r.Find<SingleTargetMenuController>()).Y, 60, 240);

        r.SoftKeyboard(false).Settle();
        Assert.Equal(before, panels.Select(panel => panel.Bounds));
    }
}
