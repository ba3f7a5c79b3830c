/*
 * Drives a seated match by clicks and key presses and checks where the keyboard goes, which
 * messages leave and what still shows while papers are open. The tests stand in the abstract class
 * and run through its two nested classes, once per layout, with an early return or an IsPhone
 * branch where the phone differs. Sent() hands over what has gone out since it was last asked, so
 * an added or dropped call changes what the next check sees.
 */
using Avalonia.Headless;
using Avalonia.LogicalTree;
using Avalonia.VisualTree;
using Hollowmere.Protocol.Server;
using static Hollowmere.Gallery.MatchStates;

namespace Hollowmere.Game.Tests;

/// <summary>Where typed words go in a match, and what can be reached while papers lie about.</summary>
public abstract class MatchKeyboardTests(ScreenLayout layout) : HudRig(layout)
{
    public sealed class OnTheLargeScreen() : MatchKeyboardTests(ScreenLayout.Desktop);

    public sealed class OnThePhone() : MatchKeyboardTests(ScreenLayout.Phone);

    [AvaloniaTheory]
    [InlineData("LastWill"), InlineData("Notepad"), InlineData("DeathNote")]
    public void A_paper_keeps_the_keyboard_whatever_happens_around_it(string tool)
    {
        r.SeatWithoutTown(RoleIds.Mafioso).FirstDay().Click(tool + "Button").Settle().Type("Input", "a");
        Action[] happenings =
        [
            () => r.Voting(), () => Click("4:Vote"), () => r.Defense().Judgement(), () => Click("BallotGuilty"),
            () => Click("ChatLog"), () => r.Hear(new TrialNotGuiltyMessage()).Night(), () => Click("4"),
            () => r.Dawn(4).Hear(Death(4, RoleIds.Doctor)).Discussion(),
        ];
        foreach (var happen in happenings)
        {
            happen();
            // No field is named, so the keys go to whatever holds the keyboard. A space or an
            // Enter would press a button that had taken it.
            r.Type(" b\n");
        }

        // Only the three choices made by click go out, while the paper ends as "a" with " b" and a
        // line break added eight times. A Chat entry here would mean that words had slipped out of
        // the paper.
        Assert.Equal("VoteTarget 4, VoteGuilty, NightTarget 4", Sent());
        Assert.Equal("a" + string.Concat(happenings.Select(_ => " b\n")), r.Find<TextBox>("Input").Text);
    }

    [AvaloniaTheory, InlineData("LastWill", "SendLastWill a"), InlineData("DeathNote", "SendDeathNote a"), InlineData("Notepad", "")]
    public void Tab_and_Enter_after_writing_keep_a_paper_and_read_it_to_nobody(string tool, string sends)
    {
        r.SeatWithoutTown(RoleIds.Mafioso).FirstDay().Click(tool + "Button").Settle().Type("Input", "a");
        Sent();
        r.Press(Key.Tab).Settle().Press(Key.Enter).Settle();
        // Enter, on the control that Tab has led to, puts the paper away. The will and the death
        // note go out in messages of their own, the notepad sends nothing, and none of them yields
        // a Chat entry.
        Assert.Equal((sends, false), (Sent(), r.All<PaperController>().Any()));
    }

    [AvaloniaFact]
    public void After_a_look_at_the_will_Enter_sends_the_half_written_line_at_once()
    {
        r.SeatWithoutTown().FirstDay().Type("chatInput", "I am the Doctor");
        // Only Pass(0.2) lies between Escape and Enter, with no Settle, so the chat must have the
        // keyboard back almost at once.
        r.Press(Key.L, KeyModifiers.Control | KeyModifiers.Shift).Settle().Press(Key.Escape).Pass(0.2).Press(Key.Enter);
        Assert.Equal("Chat I am the Doctor", Sent());
    }

    [AvaloniaTheory, InlineData(KeyModifiers.None), InlineData(KeyModifiers.Shift)]
    public void From_either_side_Tab_comes_into_a_paper_at_its_text_or_at_what_is_ticked(KeyModifiers side)
    {
        r.SeatWithoutTown(RoleIds.Jailor).FirstDay();
        Click("LastWill Notepad DeathNote");
        // Ticks the fourth choice, so that coming in at the first radio button would fail the
        // check below.
        r.Click(r.Find<JailorDeathNoteController>().GetVisualDescendants().OfType<RadioButton>().ElementAt(3));
        var chat = r.Click("chatInput").Keyboard;
        // TryAdd keeps the first control met in a paper and ignores later stops in the same one.
        // The walk ends when Tab comes round to the chat, so it needs a focus order that closes
        // into a ring.
        var entered = new Dictionary<PaperController, Control>();
        while (r.Press(Key.Tab, side).Keyboard != chat)
            if (r.Keyboard.FindLogicalAncestorOfType<PaperController>() is { } paper) entered.TryAdd(paper, r.Keyboard);
        Assert.Equal(3, entered.Count);
        Assert.All(entered.Values, first => Assert.True(first is TextBox { AcceptsReturn: true } or RadioButton { IsChecked: true }));
    }

    [AvaloniaFact]
    public void No_arrow_leads_under_the_slip_beside_a_name()
    {
        r.SeatWithoutTown().FirstDay();
        Click("4:Activation");
        r.Steer(Key.Tab, r.Find<ActionPanelController>());
        foreach (var key in (Key[])[Key.Up, Key.Left, Key.Right, Key.Down, Key.Down, Key.Down, Key.Down, Key.Down])
            Assert.True(r.Press(key).Find<ActionPanelController>().IsKeyboardFocusWithin, $"{key} leads to {r.Keyboard.Name}.");
    }

    [AvaloniaFact]
    public void A_paper_that_has_made_way_comes_back_when_Tab_leads_on_in_it()
    {
        r.SeatWithoutTown().FirstDay().Night().Click("LastWillButton").Settle().Hear(new UserDiedMessage()).Settle();
        // The death message has pushed the paper down, so its button lies below 720. Tab alone
        // must raise it again, which shows in the focused control lying above that height.
        Assert.True(r.PointAt(r.Find<Button>("SealButton")).Y > 720);
        Assert.True(r.Press(Key.Tab).Settle().PointAt(r.Keyboard).Y < 720);
    }

    [AvaloniaFact]
    public void An_arrow_too_many_in_the_list_gives_no_verdict()
    {
        r.SeatWithoutTown().FirstDay().Defense().Judgement().Settle().Steer(Key.Tab, r.Row(0)).Steer(Key.Down, r.Row(8));
        // The second Left is the one too many: it must not jump across to the verdict, where an
        // Enter would vote.
        Assert.False(r.Press(Key.Left).Press(Key.Left).Find<JudgementPanel>().IsKeyboardFocusWithin);
    }

    [AvaloniaFact]
    public void A_Tab_and_an_Enter_at_the_end_of_a_line_give_no_verdict()
    {
        r.SeatWithoutTown().FirstDay().Defense().Judgement().Settle();
        if (r.IsPhone) return;
        r.Type("He did it!").Press(Key.Tab).Press(Key.Enter);
        // The keyboard is already in the verdict panel, yet an Enter that follows Tab without a
        // pause sends nothing. After Settle the same key votes innocent.
        Assert.Equal(("", true), (Sent(), r.Find<JudgementPanel>().IsKeyboardFocusWithin));
        r.Settle().Press(Key.Enter);
        Assert.Equal("VoteInnocent", Sent());
    }

    [AvaloniaFact]
    public void A_paper_makes_way_for_the_dead_while_it_is_written_on()
    {
        r.SeatWithoutTown(RoleIds.Doctor).FirstDay().Night().Click("LastWillButton").Settle().Type("Input", "a");
        var (will, top, deed) = (r.Find<LastWillController>(), Top(), r.Find<SingleTargetMenuController>());
        // With the card put away, the button of one's own deed stands closer to the gravestone.
        if (!r.IsPhone) r.Click("HideRoleCardButton").Settle();
        (Action Happen, bool IsAway)[] happenings =
        [
            (() => r.Hear(new UserDiedMessage()), true), (() => r.Pass(10, 0.5), false),
            (() => r.Dawn(4).Hear(Death(4, RoleIds.Doctor)), true), (() => r.Discussion(), false),
            (() => r.Night().Dawn(5).Hear(Death(5, RoleIds.Doctor)), true), (() => r.Settle().Click("TitleLabel"), false),
        ];
        foreach (var (happen, isAway) in happenings)
        {
            happen();
            // Measured before anything is typed, so that the key cannot be what moved the paper.
            var hasSunk = Top() > 640;
            // Assert.Single demands exactly one notice at this moment, either the card of one's
            // own death or a gravestone.
            if (isAway) Assert.False(deed.IsEffectivelyVisible && Box(Assert.Single(Notices())).Intersects(Box(deed)), "The deed covers the dead.");
            // While the paper is away, typing must not bring it up, though the letter still lands
            // in it. Otherwise it must stand at its old height. The first death gives (true,
            // false), the time that passes after it (false, true).
            Assert.Equal((isAway, !isAway), (hasSunk, r.Settle().Type("b").Pass(0.4).PointAt(will).Y < 640 && Top() == top));
        }
        // One "b" for each of the six steps, so none was lost while the paper was down.
        Assert.Equal("abbbbbb", will.Text);

        double Top() => r.Settle().Find<LastWillController>().TranslatePoint(default, r.Window)!.Value.Y;

        IEnumerable<Control> Notices() =>
        [
            .. r.All<OwnDeath>().Select(own => own.FindControl<Panel>("Card")!),
            .. r.All<WhoDiedAndHowController>().Select(grave => grave.FindControl<Canvas>("Stone")!.Children[0]),
        ];

        // Brings a control's box into window coordinates, so that boxes with different parents can
        // be compared. A turned control gives the upright box around it.
        Rect Box(Control control) => new Rect(control.Bounds.Size).TransformToAABB(control.TransformToVisual(r.Window)!.Value);
    }

    [AvaloniaFact]
    public void No_click_lets_a_sentence_press_anything()
    {
        r.SeatWithoutTown(RoleIds.Veteran).DealRoleList().FirstDay().Night().Dawn(0).Hear(Death(0, RoleIds.Doctor)).Discussion();
        (Action Do, string Sends)[] cases =
        [
            (() => r.OpenMenu().Click("LeaveGameEntry").Settle().Click("Button2").Settle(), ""),
            (() => r.Click("FactionToggle").Click("AllToggle"), ""),
            (() => Click("OwnRole"), ""),
            (() => Click("Close"), ""),
            (() => Click("4:Activation IgnoreAction 4:Activation"), ""),
            (() => Click("ChatLog"), ""),
            (() => Click("ChatLog"), ""),
            (() => r.ToTheGraves().ClickInRow(0, "ActivationButton").Click("LastWillAction").Settle(), ""),
            (() => r.Voting().Defense().Judgement().Settle().Click("BallotInnocentButton"), "VoteInnocent"),
            (() => r.Hear(new TrialNotGuiltyMessage()).Night().Settle().Click("SingleTargetButton"), $"NightTarget {Me}"),
        ];
        foreach (var (act, sends) in cases)
        {
            act();
            Assert.Equal(sends, Sent());
            // Counted after the act, since an act may itself open or close a piece. What follows
            // tests the sentence alone, whose spaces and Enter would press a focused button.
            var open = r.All<DeskPiece>().Count();
            r.Type("not me at all\n").Pass(3, 0.5);
            // On the phone the chat has the keyboard only when it is tapped.
            Assert.Equal((r.IsPhone ? "" : "Chat not me at all", open), (Sent(), r.All<DeskPiece>().Count()));
        }
    }

    [AvaloniaFact]
    public void A_half_written_line_waits_while_the_menu_is_used_by_keys()
    {
        r.SeatWithoutTown().FirstDay();
        if (r.IsPhone) return;
        r.Type("I do not trust him, but").Press(Key.Escape).Settle();
        Assert.Equal("InviteFBFriendsEntry", r.Keyboard.Name);
        Assert.Contains(":focus-visible", r.Keyboard.Classes);
        r.Press(Key.Down).Press(Key.Down).Press(Key.Down).Press(Key.Enter).Settle();
        // Yes would leave the others in the lurch.
        Assert.Equal("Button2", r.Keyboard.Name);
        // The words go on without a click, so the chat has got back both the keyboard and its
        // caret at the end of the line.
        r.Press(Key.Enter).Settle().Type(" now I do\n");
        Assert.Equal("Chat I do not trust him, but now I do", Sent());
    }

    [AvaloniaFact]
    public void With_everything_open_the_rows_the_slip_the_scales_and_the_own_deed_are_within_reach()
    {
        r.SeatWithoutTown(RoleIds.Veteran).FirstDay();
        Click("OwnRole VictoryConditions LastWill Notepad DeathNote ChatLog 4:Activation IgnoreAction");
        r.Voting();
        Click("4:Vote");
        r.Defense().Judgement();
        Click("BallotInnocent BallotGuilty");
        Assert.DoesNotContain(r.All<Button>(), button => button.Name == "GuiltyButton");
        r.Hear(new TrialNotGuiltyMessage()).Night();
        Click("SingleTarget");

        Assert.Equal($"VoteTarget 4, VoteInnocent, VoteGuilty, NightTarget {Me}", Sent());
        // Ignoring a player leaves nothing in Sent(), so it is read from the match state.
        Assert.True(Match.Players[4].Ignored);
        Assert.Equal(5, r.All<DeskPiece>().Count());
        Assert.Single(r.All<ChatLogController>());
    }

    [AvaloniaFact]
    public void Will_notes_and_log_leave_one_another_free_and_the_pans_come_back_with_the_ballots_vote()
    {
        r.SeatWithoutTown().FirstDay().Defense().Judgement();
        Click("LastWill Notepad ChatLog BallotGuilty");
        Control[] open = [.. r.All<PaperController>(), r.Find<ChatLogController>()];
        // An item meets itself, so exactly one hit means that it meets no other. Shrinking by 2 on
        // each side forgives a small overlap: 0 to 100 and 97 to 200 become 2 to 98 and 99 to 198,
        // which do not meet. Bounds are relative to the parent, so the comparison needs a common
        // one.
        Assert.All(open, one => Assert.Single(open, other => other.Bounds.Deflate(2).Intersects(one.Bounds.Deflate(2))));

        // A second click on the same names puts these papers away and makes room for the pans. The
        // single VoteGuilty below shows that their return sends no second vote.
        Click("LastWill Notepad");
        Assert.True(r.Find<Avalonia.Controls.Primitives.ToggleButton>("GuiltyButton").IsChecked);
        Assert.Equal("VoteGuilty", Sent());
    }

    [AvaloniaFact]
    public void Notes_go_on_in_the_notes_after_Tab_has_passed_the_chat_on_its_way_to_a_vote()
    {
        r.SeatWithoutTown().FirstDay().Voting().Click("NotepadButton").Settle().Type("Input", "a");
        // The limit of 30 keeps a broken focus order from looping forever; the comparison below
        // would then fail.
        for (var presses = 0; presses < 30 && r.Keyboard.Name != "VoteButton"; presses++) r.Press(Key.Tab);
        r.Press(Key.Enter).Settle().Type("b\n");
        Assert.Equal(("VoteTarget 0", "ab\n"), (Sent(), r.Find<TextBox>("Input").Text));
    }

    [AvaloniaFact]
    public void A_row_keeps_the_keyboard_when_another_goes_to_the_graves()
    {
        r.SeatWithoutTown().FirstDay();
        for (var presses = 0; presses < 20 && !r.Row(0).IsKeyboardFocusWithin; presses++) r.Press(Key.Tab);
        r.Press(Key.Down).Hear(Death(0, RoleIds.Doctor)).Discussion();
        Assert.True(r.Row(1).IsKeyboardFocusWithin);
    }

    [AvaloniaFact]
    public void A_vote_that_comes_too_late_does_not_take_back_the_days_choice()
    {
        r.SeatWithoutTown(RoleIds.Jailor).FirstDay().Night().Dawn().Discussion();
        Click("4");
        r.Voting().Settle();
        var vote = r.PointAt(Named("4:Vote"));
        r.Defense().Settle().ClickAt(vote);
        // The late click on the remembered spot neither votes nor cancels. The cancel button still
        // works afterwards, so the choice was held until then.
        Assert.Equal("DayTarget 4", Sent());
        Click("4:CancelAbility");
        Assert.Equal("DayTarget 29", Sent());
    }

    [AvaloniaFact]
    public void A_Gatekeeper_comes_to_the_accusation_before_the_cell()
    {
        r.SeatWithoutTown(RoleIds.Jailor).FirstDay().Voting().Settle().Steer(Key.Tab, r.Row(0));
        Assert.Equal("VoteButton", r.Keyboard.Name);
        Assert.Equal("ActivationButton", r.Press(Key.Left).Keyboard.Name);
        r.Press(Key.Right).Press(Key.Enter);
        Assert.Equal("VoteTarget 0", Sent());
    }

    [AvaloniaTheory]
    [InlineData(1), InlineData(1.5)]
    public void Up_and_Down_go_from_vote_to_vote_past_a_row_that_has_none(double pixelsPerUnit)
    {
        r.Window.SetRenderScaling(pixelsPerUnit);
        r.SeatWithoutTown(RoleIds.Mayor).FirstDay().Hear(new UserDisconnectedMessage { Position = 4 }).Voting();
        for (var presses = 0; presses < 20 && !r.Row(0).IsKeyboardFocusWithin; presses++) r.Press(Key.Tab);
        // Seat 4 has disconnected and offers no vote. Three Downs from row 0 end in row 5 and one
        // Up then leads to row 3, so row 4 is passed in both directions.
        r.Press(Key.Right).Press(Key.Down).Press(Key.Down).Press(Key.Down);
        Assert.Equal("VoteButton", r.Keyboard.Name);
        Assert.True(r.Row(5).IsKeyboardFocusWithin);
        r.Press(Key.Up);
        Assert.Equal("VoteButton", r.Keyboard.Name);
        Assert.True(r.Row(3).IsKeyboardFocusWithin);
    }
}
