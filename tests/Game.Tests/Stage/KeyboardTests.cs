/*
 * Settles who gets the keys: the chat, which is the keyboard's home, a paper that was clicked, or
 * whatever pops up over them. Room, declared at the end, is the small scene for this; it counts
 * votes and records the lines sent by the chat. Many tests hang on time, because text typed on
 * without a pause after a field is taken away or covered is swallowed. Their Pass and Settle calls
 * are therefore part of the case and not mere waiting.
 */
namespace Hollowmere.Game.Tests;

/// <summary>The rule by itself, on a scene of a chat, a paper and a button.</summary>
public sealed class KeyboardTests : IDisposable
{
    readonly Rehearsal r = new();
    readonly Room room;

    public KeyboardTests() => room = r.WithoutScenery().Show(new Room());

    public void Dispose() => r.Dispose();

    [AvaloniaFact]
    public void A_click_leaves_the_keyboard_with_whoever_writes()
    {
        // Nothing has clicked the chat: it has the keyboard from the start and keeps it through
        // the click on the button.
        r.Click(room.Vote).Type("I vote so\n");
        r.Click(room.Will).Type("my will").Click(room.Vote).Type(" goes on");
        Assert.Equal(2, room.Votes);
        Assert.Equal("I vote so", room.Said.Single());
        Assert.Equal("my will goes on", room.Will.Text);
    }

    [AvaloniaFact]
    public void Tab_reaches_a_button_and_a_letter_goes_home_from_there()
    {
        // Shift+Tab goes backwards from the chat and comes round to the last control, the button.
        r.Press(Key.Tab, KeyModifiers.Shift).Press(Key.Space).Pass(1);
        Assert.Same(room.Vote, r.Keyboard);
        r.Type("so be it\n");
        // Still one vote: the spaces in the sentence went to the chat and did not press the button
        // again.
        Assert.Equal(1, room.Votes);
        Assert.Equal("so be it", room.Said.Single());
    }

    [AvaloniaFact]
    public void The_rest_of_a_paper_that_the_game_took_away_goes_nowhere()
    {
        r.Click(room.Will).Type("I am the").Pass(10, 1);
        room.Will.IsVisible = false;
        // The first text follows at once and reaches neither the paper nor the chat, line breaks
        // included. After three seconds of quiet, typing counts again.
        r.Type(" Doctor\nand healed 7\n").Pass(3, 1).Type("hello\n");
        Assert.Equal(("I am the", "hello"), (room.Will.Text, room.Said.Single()));
    }

    /// <summary>
    /// After a pause of 1 second "1 + " still belongs to the interrupted line and is lost, so only
    /// the 9 arrives. After 3 seconds the writer has stopped, and "1 + " is taken as part of the
    /// answer.
    /// </summary>
    [AvaloniaTheory, InlineData(1, "9"), InlineData(3, "1 + 9")]
    public void A_line_left_half_written_swallows_only_what_is_typed_on_at_once(double pause, string answer)
    {
        r.Type("I add").Pass(pause, 0.5);
        room.ShowPopup(new CaptchaPopupController()).Ask("10");
        r.Settle().Type("1 + ").Pass(2.5, 0.5).Type("9");
        Assert.Equal(answer, r.Find<TextBox>("AnswerField").Text);
    }

    [AvaloniaFact]
    public void A_paper_closed_by_hand_frees_the_chat_at_once()
    {
        // Here the player's own click hides the paper, so nothing typed next is swallowed, even
        // without a pause.
        room.Vote.Click += (_, _) => room.Will.IsVisible = false;
        r.Click(room.Will).Type("secret").Click(room.Vote).Type("hello\n");
        Assert.Equal(["hello"], room.Said);
    }

    [AvaloniaFact]
    public void A_notice_neither_passes_on_nor_takes_for_an_answer_what_is_typed_over_it()
    {
        r.Type("one mo").Pass(0.3);
        room.ShowDialog("Hear ye", "News", DialogDetails.Preset.OK).AutoClose();
        // Neither the line break nor the extra Enter may close the notice, as both come right on
        // the heels of the typing. After a Settle, Enter does close it.
        r.Pass(0.1).Type("ment please\n").Press(Key.Enter);
        Assert.Empty(room.Said);
        Assert.True(r.Sees("Hear ye"));
        Assert.False(r.Settle().Press(Key.Enter).Sees("Hear ye"));
        r.Type("re thing\n");
        // The draft "one mo" outlived the notice, and "re thing" completes it. The swallowed "ment
        // please" is gone.
        Assert.Equal(["one more thing"], room.Said);
    }

    [AvaloniaFact]
    public void What_a_key_opens_shows_where_the_keyboard_is_and_gives_it_back()
    {
        room.Vote.Click += (_, _) => room.ShowPopup(new Room { Content = new Button() });
        r.Click(room.Vote).Settle();
        // Opened with the mouse, so no focus mark is shown. The second time Enter opens it, and
        // the mark appears there and again on the button after Escape.
        Assert.False(IsMarked());
        r.Press(Key.Escape).Settle().Steer(Key.Tab, room.Vote).Settle().Press(Key.Enter).Settle();
        Assert.True(IsMarked());
        Assert.NotSame(room.Vote, r.Keyboard);
        r.Press(Key.Escape).Settle();
        Assert.True(IsMarked());
        Assert.Same(room.Vote, r.Keyboard);

        bool IsMarked() => ((IPseudoClasses)r.Keyboard.Classes).Contains(":focus-visible");
    }

    [AvaloniaTheory, InlineData(false), InlineData(true)]
    public void A_key_held_down_does_not_answer_the_question_that_it_has_opened(bool letsGoBetween)
    {
        room.Vote.Click += (_, _) => room.ShowDialog("Leave?", "For good", DialogDetails.Preset.OK).AutoClose();
        // The repeats of the held key must neither vote again nor close the dialog that the first
        // press opened.
        r.Press(Key.Tab, KeyModifiers.Shift).Hold(Key.Enter, seconds: 1.5, letsGoBetween);
        Assert.Equal(1, room.Votes);
        Assert.True(r.Sees("Leave?"));
    }

    [AvaloniaFact]
    public void A_second_Enter_does_not_put_away_what_the_first_has_brought_to_a_finished_line()
    {
        var field = new TextBox();
        // Stands for a field that answers a finished line with a dialog. Handled keeps this Enter
        // from being acted on elsewhere.
        field.KeyDown += (_, press) =>
        {
            if (press.Key != Key.Enter) return;
            press.Handled = true;
            room.ShowDialog("", "Well done", DialogDetails.Preset.OK).AutoClose();
        };
        room.Content = field;
        // No Settle between the two Enters, so the second comes too soon to count for the dialog.
        r.Settle().Click(field).Type("a code\n").Press(Key.Enter);
        Assert.True(r.Sees("Well done"));
        Assert.False(r.Settle().Press(Key.Enter).Settle().Sees("Well done"));
    }

    [AvaloniaFact]
    public void An_arrow_too_many_stays_in_an_open_list()
    {
        var list = new ComboBox { ItemsSource = new[] { "small", "large" }, SelectedIndex = 1 };
        room.Content = new StackPanel { Children = { list } };
        // The first Up moves from 1 to 0. The second has nowhere to go and must not leave the
        // list, or Enter would not choose there.
        r.Settle().Click(list).Settle().Press(Key.Up).Press(Key.Up).Press(Key.Enter);
        Assert.Equal((0, false), (list.SelectedIndex, list.IsDropDownOpen));
    }

    [AvaloniaFact]
    public void Up_and_Down_lead_out_of_a_field_but_not_out_of_a_chat()
    {
        var (name, ready) = (new TextBox(), new Button { Content = "Ready" });
        room.Content = new StackPanel { Children = { new ChatController { IsKeyboardHome = true, Height = 200 }, name, ready } };
        // Down in the chat moves nothing, so the line goes on where it was. In a plain field the
        // arrows move to the neighbour.
        r.Settle().Type("half a").Press(Key.Down).Type(" line");
        Assert.Equal("half a line", r.Find<TextBox>("chatInput").Text);
        Assert.Same(ready, r.Click(name).Type("Oda").Press(Key.Down).Keyboard);
        Assert.Same(name, r.Press(Key.Up).Keyboard);
    }

    [AvaloniaFact]
    public void What_was_typed_over_comes_back()
    {
        r.Click(room.Will).Type("I am the Doctor").Press(Key.A, KeyModifiers.Control).Type("and now for something else");
        // How many steps undo takes is left open. The limit of 40 makes a failure end instead of
        // looping for ever.
        for (var presses = 0; presses < 40 && room.Will.Text != "I am the Doctor"; presses++) r.Press(Key.Z, KeyModifiers.Control);
        Assert.Equal("I am the Doctor", room.Will.Text);
    }

    [AvaloniaFact]
    public void A_captcha_lies_over_a_later_dialog_and_gets_none_of_the_sentence()
    {
        r.Click(room.Will).Type("I am");
        room.ShowPopup(new CaptchaPopupController()).Ask("2 + 2");
        room.ShowDialog("Hear ye", "News", DialogDetails.Preset.OK);
        r.Pass(0.1).Type(" the Doctor\n").Pass(3, 1).Type("4");
        // The captcha was opened first, yet the 4 reaches it and not the dialog. The rest of the
        // sentence is found in neither field.
        Assert.Equal(("I am", "4"), (room.Will.Text, r.Find<TextBox>("AnswerField").Text));
    }

    [AvaloniaFact]
    public void A_view_in_the_wings_hears_nothing_and_starts_anew()
    {
        var (wings, view) = (new Wings(), new Room());
        (wings.View, room.Content) = (view, wings);
        // Fetched before the view is hidden, because this very token must be cancelled by the
        // hiding.
        var firstShowing = view.Lifetime;
        wings.IsShown = false;
        Assert.True(firstShowing.IsCancellationRequested);
        wings.IsShown = true;
        r.Settle().Type("back\n");
        // One entry, so the view hears again after its return, and hears each line once.
        Assert.Equal(["back"], view.Said);
    }

    /// <summary>
    /// The order of the children matters: Tab and Shift+Tab follow it. Will, Vote and Said have
    /// initialisers, which run before the constructor uses them.
    /// </summary>
    sealed class Room : UIController
    {
        public Room()
        {
            var chat = new ChatController { IsKeyboardHome = true, Height = 200 };
            chat.OnChatInput.Listen(Said.Add);
            Vote.Click += (_, _) => Votes++;
            Content = new StackPanel { Children = { chat, Will, Vote } };
        }

        public TextBox Will { get; } = new() { AcceptsReturn = true };
        public Button Vote { get; } = new() { Content = "Vote" };
        public List<string> Said { get; } = [];
        public int Votes { get; private set; }
    }
}
