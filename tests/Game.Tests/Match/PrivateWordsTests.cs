/*
 * Types on across moments when the keyboard or the audience changes, and checks what went out and
 * what the fields hold. The tests run in both layouts through the two nested classes. Typically a
 * line or a paper is begun, a message or a click cuts in, and the typing goes on. Refuse plays the
 * server's rejection and ClickBeside takes the keyboard off the chat. Sent() empties its record
 * when read, so its calls must keep their places.
 */
using Hollowmere.Protocol.Server;

namespace Hollowmere.Game.Tests;

/// <summary>Ways in which what was meant for a paper, or for the chat, could get somewhere else.</summary>
public abstract class PrivateWordsTests(ScreenLayout layout) : HudRig(layout)
{
    public sealed class OnTheLargeScreen() : PrivateWordsTests(ScreenLayout.Desktop);

    public sealed class OnThePhone() : PrivateWordsTests(ScreenLayout.Phone);

    [AvaloniaTheory, InlineData("LastWill"), InlineData("4")]
    public void A_paper_that_opens_takes_the_keyboard_from_the_chat_at_once(string opener)
    {
        r.SeatWithoutTown(RoleIds.Forger).FirstDay().Night().Click("chatInput");
        Click(opener);
        r.Type("I am the Forger\n");
        Assert.Equal("I am the Forger\n", ((TextBox)r.Keyboard).Text);
        // Opening by seat 4 also sends a night target, so only Chat is ruled out instead of
        // comparing with an empty text.
        Assert.DoesNotContain("Chat", Sent());
    }

    [AvaloniaFact]
    public void A_touch_of_its_edge_leads_back_to_the_paper()
    {
        r.SeatWithoutTown().FirstDay().Click("LastWillButton").Settle().Click("chatInput").Type("hello\n");
        r.Click(r.Find<PaperController>().FindControl<Control>("TitleLabel")!).Type("secret\n");
        Assert.Equal(("Chat hello", "secret"), (Sent(), r.Find<PaperController>().Text));
    }

    [AvaloniaFact]
    public void A_Tab_in_the_middle_of_a_will_does_not_send_it_to_the_chat()
    {
        // The space and the Enter straight after Tab vanish: they neither press the control that
        // Tab has reached nor enter the will, and "Bram" follows right behind "N1:".
        r.SeatWithoutTown().FirstDay().Click("LastWillButton").Settle().Type("Input", "N1:").Press(Key.Tab).Type(" \nBram");
        Assert.Equal(("", "N1:Bram"), (Sent(), r.Find<PaperController>().Text));
    }

    [AvaloniaTheory, InlineData(""), InlineData("I am")]
    public void A_forgery_that_the_dawn_takes_away_is_not_finished_in_the_chat(string begun)
    {
        r.SeatWithoutTown(RoleIds.Forger).FirstDay().Night();
        Click("4");
        r.Type("ForgedWillInput", begun).Pass(3, 0.5).Hear(new StartDayTransitionMessage()).Pass(0.8, 0.1).Type(" teh");
        // Spreads the correcting over several pauses. The words typed after it must still reach
        // neither the chat nor the forged will.
        for (var presses = 0; presses < 3; presses++) r.Pass(1, 0.25).Press(Key.Back);
        r.Type("the doctor\n");
        Assert.Equal(("NightTarget 4", begun), (Sent(), Match.ForgedWill));
    }

    [AvaloniaTheory]
    [InlineData(RoleIds.Godfather, "Let us kill", " Maren\n"), InlineData(RoleIds.Godfather, "Let us\n", "kill Maren\n")]
    [InlineData(RoleIds.Jailor, "Are you", " the Doctor\n"), InlineData(RoleIds.Medium, "Who", " killed you\n")]
    public void What_is_said_among_few_is_not_finished_before_the_town(int role, string begun, string rest)
    {
        r.SeatWithoutTown(role).FirstDay().Night(new JailedTargetMessage { Position = 4 }).Settle().Type("chatInput", begun);
        // One case has already sent its first line at night. That is cleared, so the check covers
        // only what is typed after dawn.
        Sent();
        r.Hear(new StartDayTransitionMessage()).Pass(0.2, 0.05).Type(rest).Pass(3, 0.5);
        Assert.Equal("", Sent());
        r.Discussion().Type("chatInput", "Good morning\n");
        // The greeting goes out alone, so the night's half line no longer stands in the field
        // before it.
        Assert.Equal("Chat Good morning", Sent());
    }

    [AvaloniaFact]
    public void Whoever_is_killed_while_they_write_to_their_league_tells_the_dead_nothing_of_it()
    {
        r.SeatWithoutTown(RoleIds.Godfather).FirstDay().Night().Type("chatInput", "Let us kill").Hear(new UserDiedMessage());
        r.Pass(0.2, 0.05).Type(" Maren\n").Pass(3, 0.5);
        // The title shows that the chat has turned to the dead, so the rest of the line could have
        // reached them.
        Assert.Equal(("", "Among the dead"), (Sent(), r.Find<MatchChat>().Title.Text));
    }

    [AvaloniaFact]
    public void Notes_for_the_league_are_not_read_out_to_a_town_that_has_just_woken()
    {
        r.SeatWithoutTown(RoleIds.Godfather).FirstDay().Night().Click("NotepadButton").Settle().Type("Input", "Maren is next");
        // So soon after waking the button sends nothing. The same button works a little later, so
        // the text is only held back for a short time.
        r.Hear(new StartDayTransitionMessage()).Pass(0.1, 0.05).Click("SendToChatButton");
        Assert.Equal("", Sent());
        r.Pass(1, 0.1).Click("SendToChatButton");
        Assert.Equal("Chat Maren is next", Sent());
    }

    [AvaloniaFact]
    public void What_a_townsman_writes_at_night_waits_for_the_morning()
    {
        r.SeatWithoutTown(RoleIds.Lookout).FirstDay().Night().Type("chatInput", "Maren went").Dawn().Discussion().Settle();
        Assert.Equal("Maren went", r.Find<TextBox>("chatInput").Text);
    }

    /// <summary>
    /// Seats count from 1 in the command and from 0 in the message, so "/w 7" becomes "Private 6".
    /// </summary>
    [AvaloniaTheory, InlineData("", "Chat "), InlineData("/w 7 ", "Private 6 ")]
    public void A_line_sent_while_the_dead_are_counted_can_be_sent_again_when_the_town_speaks(string command, string message)
    {
        r.SeatWithoutTown(RoleIds.Lookout).FirstDay().Night().Dawn(0).Type("chatInput", $"{command}Maren went\n");
        r.Hear(MatchStates.Death(0, RoleIds.Doctor)).Discussion().Voting();
        Assert.Equal("", Sent());
        // The line held back has returned to the field, so End and " out" complete it. The second
        // line, with a web address in it, is neither sent nor given back.
        r.Press(Key.End).Type(" out\n").Type("see www.example.org\n");
        Assert.Equal((message + "Maren went out", ""), (Sent(), Line));
    }

    /// <summary>Only the server knows who may speak, so the client has sent it.</summary>
    [AvaloniaTheory, InlineData(false), InlineData(true)]
    public void A_line_that_only_the_accused_might_have_said_lies_in_the_field_again(bool isSentOnLeaving)
    {
        r.SeatWithoutTown().FirstDay().Services.UserService.Preferences.SendChatOnLostFocusEnabled.Set(isSentOnLeaving);
        // When lines are sent on leaving, no Enter is typed, and the click beside is what sends
        // this one.
        r.Defense().Type("chatInput", "He was with me" + (isSentOnLeaving ? "" : "\n"));
        ClickBeside();
        Refuse();
        ClickBeside();
        r.Press(Key.Enter);
        Assert.Equal("Chat He was with me, Chat He was with me", Sent());

        // A line that has been begun since, a whisper that went through and a paper that was read out bring back nothing.
        r.Judgement().Type("chatInput", "Fine\n").Type("No");
        Refuse();
        Assert.Equal("No", Line);
        r.Type("chatInput", "/w 7 Yes\n");
        Refuse();
        Assert.Equal("", Line);
        // The text read from the will is the last thing sent when the refusal comes, so the
        // earlier "Fine" must not return either.
        r.Type("Fine\n").Click("LastWillButton").Settle().Type("Input", "I am the Doctor").Click("SendToChatButton");
        Refuse();
        Assert.Equal("", Line);
    }

    /// <summary>"He lies 4 is good" would have 4 hanged.</summary>
    [AvaloniaFact]
    public void A_refused_line_begins_no_other_unless_the_player_leads_the_caret_into_it()
    {
        const KeyModifiers Shortcut = KeyModifiers.Control | KeyModifiers.Shift;
        r.SeatWithoutTown().FirstDay();
        (Action Before, string Said)[] cases =
        [
            (() => { }, "Chat 4 is good"),
            (() => r.Click("chatInput"), "Chat 4 is good"),
            (() => r.DoubleClick(r.Find<TextBox>("chatInput")), "Chat 4 is good"),
            (ClickHastily, "Chat 4 is good"),
            (() => r.Press(Key.Tab).Press(Key.Tab, KeyModifiers.Shift), "Chat 4 is good"),
            (() => r.Press(Key.L, Shortcut).Settle().Press(Key.L, Shortcut).Settle(), "Chat 4 is good"),
            (() => Click("4:Activation WhisperAction"), "Private 4 4 is good"),
            (() => r.Press(Key.End).Press(Key.Space), "Chat He lies 4 is good"),
            (() => r.Press(Key.End).Hear(new TrialNotGuiltyMessage()).Press(Key.Enter), "Chat 4 is good"),
            (() => r.Press(Key.End).Hear(new StartNightTransitionMessage()).Press(Key.Enter).Dawn().Discussion(), "Chat 4 is good"),
        ];
        // Each case starts with "He lies" sent, refused and back in the field. Typing then
        // replaces it, unless End has led the caret into it: End and a space give "He lies 4 is
        // good". If a message moves the match on after End, Enter sends nothing and the old line
        // gives way again.
        foreach (var (before, said) in cases)
        {
            r.Defense().Type("chatInput", "He lies\n");
            Refuse();
            ClickBeside();
            Sent();
            before();
            r.Type("4 is good\n");
            Assert.Equal(said, Sent());
        }

        // The hand is on its way again before the button has come up.
        void ClickHastily()
        {
            var spot = r.PointAt(r.Find<TextBox>("chatInput"));
            r.Window.MouseDown(spot, MouseButton.Left);
            // Moving with the button held is how a text box is dragged over to select, yet this
            // must count as a plain click.
            r.Window.MouseMove(spot += new Point(6, 3), RawInputModifiers.LeftMouseButton);
            r.Window.MouseUp(spot, MouseButton.Left);
        }
    }

    [AvaloniaFact]
    public void A_will_that_lies_open_when_the_line_breaks_is_not_sent_into_it()
    {
        r.SeatWithoutTown().FirstDay().Click("LastWillButton").Settle().Type("Input", "It was Korbin");
        r.Town.Backstage.CutLine(r.Account());
        // A try at sending the open will after the cut would leave this text among the lines at
        // login.
        Assert.DoesNotContain(r.UntilScene(Scene.Login).Lines, line => line.Text.Contains("Attempted to send"));
    }

    [AvaloniaFact]
    public void A_captcha_between_two_lines_of_chat_is_not_answered_by_the_second()
    {
        r.SeatWithoutTown().FirstDay().Type("chatInput", "one\n").Hear(new CaptchaQuestion { Question = "4 + 7" }).Type("and 2\n");
        // "and 2" is typed when the question has already arrived, and goes nowhere. The answer
        // field later holds just "11", so the 2 did not slip in before it.
        Assert.Equal("Chat one", Sent());
        Assert.Equal("11", r.Pass(3, 0.5).Type("11").Find<TextBox>("AnswerField").Text);
    }

    [AvaloniaFact]
    public void A_forgery_whose_list_of_roles_is_open_at_dawn_is_not_finished_in_the_chat()
    {
        r.SeatWithoutTown(RoleIds.Forger).FirstDay().Night();
        Click("4");
        r.Type("ForgedWillInput", "I am").Click("RoleDropdown").Pass(1, 0.25).Hear(new StartDayTransitionMessage()).Pass(1, 0.1);
        r.Type("the doctor\n");
        Assert.Equal("NightTarget 4", Sent());
    }

    [AvaloniaFact]
    public void An_Enter_too_many_does_not_leave_the_match()
    {
        // The spaces and both Enters fall on the question whether to leave, and may neither
        // confirm it nor send a chat line.
        r.SeatWithoutTown().FirstDay().OpenMenu().Click("LeaveGameEntry").Settle().Type("shall I go\n\n").Settle();
        Assert.Equal("", Sent());
    }

    string Line => r.Find<TextBox>("chatInput").Text ?? "";

    /// <summary>
    /// Settles, so that a returned line is in the field before the caller goes on.
    /// </summary>
    void Refuse() => r.Hear(new StringTableMessage { StringTableId = (int)Notice.OnlyTheAccusedSpeaks }).Settle();

    void ClickBeside() => r.Click(r.Find<TimerPanelController>()).Settle();
}
