using Avalonia.Headless;

namespace Hollowmere.Game.Tests;

public sealed class ChatTests : IDisposable
{
    readonly Rehearsal r = new();
    readonly ChatController chat;
    readonly List<string> sent = [];

    public ChatTests()
    {
        chat = new() { Width = 420, Height = 300 };
        r.Show(new Panel { Children = { chat, new Button { Name = "Elsewhere", VerticalAlignment = VerticalAlignment.Top } } });
        chat.OnChatInput.Listen(sent.Add);
    }

    List<string> InSight
    {
        get
        {
            r.Pass(0.05);
            return [.. chat.Lines.TextsInSight.Select(text => text.Trim())];
        }
    }

    public void Dispose() => r.Dispose();

    [AvaloniaFact]
    public void Only_Enter_sends_and_the_player_types_on()
    {
        r.Type("chatInput", "  good <b>day ").Press(Key.Enter).Type("   ").Press(Key.Enter);
        r.Type("half").Press(Key.Escape).Click("Elsewhere");

        Assert.Equal(["good bday", ""], sent);
        Assert.Equal("half", chat.chatInput.Text);
    }

    [AvaloniaFact]
    public void A_begun_command_takes_the_half_written_line_along_but_not_an_earlier_command()
    {
        r.Type("chatInput", "psst ").Press(Key.A, KeyModifiers.Control);
        chat.Begin("/w 5 ");
        r.Type("you").Press(Key.Enter);
        chat.Begin("/w 5 ");
        chat.Begin("/w 3 ");
        r.Type("me").Press(Key.Enter);

        Assert.Equal(["/w 5 psst you", "/w 3 me"], sent);
    }

    [AvaloniaFact]
    public void What_will_be_whispered_does_not_look_like_what_all_will_hear()
    {
        var ground = chat.chatInput.Background;
        chat.Begin("/w 3 psst");
        r.Settle();
        Assert.NotEqual(ground, chat.chatInput.Background);
        r.Press(Key.Enter).Settle();
        Assert.Equal(ground, chat.chatInput.Background);
    }

    [AvaloniaFact]
    public void What_players_type_brings_no_markup_and_no_line_of_its_own()
    {
        chat.AddUserMessage("<i>Jost", "<size=400%>hi\n<sprite=3>\tthere");

        Assert.Equal(["«i>Jost: «size=400%>hi «sprite=3> there"], InSight);
    }

    [AvaloniaFact]
    public void It_stays_put_while_the_reader_is_scrolled_up_and_says_that_there_is_more()
    {
        ChatStates.Chatter(chat, 100);
        Assert.EndsWith("100 times.", InSight[^1]);
        r.Window.MouseWheel(r.PointAt(chat.Lines), new(0, 3));
        var reading = InSight;
        Assert.False(r.Sees("new"));

        ChatStates.Chatter(chat, 2);
        Assert.Equal(reading, InSight);
        Assert.True(r.Sees("2 new"));

        var home = (Panel)chat.Parent!;
        home.Children.Remove(chat);
        home.Children.Add(chat);
        Assert.EndsWith("102 times.", InSight[^1]);
        r.Window.MouseWheel(r.PointAt(chat.Lines), new(0, 3));
        ChatStates.Chatter(chat, 1);

        r.Settle().Click("More");
        ChatStates.Chatter(chat, 2);
        Assert.EndsWith("105 times.", InSight[^1]);
        Assert.False(r.Sees("new"));
    }

    [AvaloniaFact]
    public void A_log_is_read_from_end_to_end_by_keyboard_and_by_its_bar()
    {
        chat.HasInput = false;
        ChatStates.Chatter(chat, 5000);

        r.Pass(0.05).Press(Key.Tab).Press(Key.Home).Press(Key.PageUp);
        Assert.EndsWith(" 1 times.", InSight[0]);
        r.Press(Key.End).Press(Key.PageUp).Press(Key.PageDown);
        Assert.True(chat.Lines.IsAtEnd);

        var thumb = r.PointAt(r.Find<Avalonia.Controls.Primitives.Thumb>());
        r.Window.MouseDown(thumb, MouseButton.Left);
        r.Window.MouseMove(thumb - new Point(0, 138), RawInputModifiers.LeftMouseButton);
        Assert.InRange(chat.Lines.Position, 2000, 3000);
    }

    [AvaloniaFact]
    public void A_filter_holds_for_lines_that_come_later_and_the_clear_command_empties_all()
    {
        ChatStates.Chatter(chat, 24);
        chat.Filter = line => line.Position == 1;
        ChatStates.Chatter(chat, 3);
        Assert.Equal(["Wilma", "Wilma", "Wilma"], InSight.Select(line => line.Split(':')[0]));

        r.Services.ChatService.OnClearChat.Raise();
        chat.Filter = null;
        Assert.Empty(InSight);
    }

    [AvaloniaFact]
    public void A_line_keeps_the_tags_of_its_moment_and_follows_the_settings()
    {
        var (player, settings) = (r.Services.GameService.ActiveGameState.GetOrCreatePlayerAt(4), r.Services.UserService.Preferences);
        player.Tags.Set(PlayerTag.Doused);
        chat.AddUserMessage(4, "Maren", "Do you smell oil?");
        player.IsAlive = false;
        chat.AddUserMessage(4, "Maren", "I told you.");
        chat.AddMessage($"{StringUtils.GetPlayerSpriteTag(4)}Maren has died.");
        Assert.Equal(["PlayerNumbers ability-douse", "PlayerNumbers", "PlayerNumbers"], Pictures());

        settings.PlayerNumbersEnabled.Set(false);
        Assert.Equal(["ability-douse", "", "PlayerNumbers"], Pictures());
        settings.TagIconsNextToNameEnabled.Set(false);
        settings.ExtendedPlayerNumbersEnabled.Set(false);
        Assert.Equal(["", "", ""], Pictures());

        IEnumerable<string> Pictures() => Enumerable.Range(0, 3)
            .Select(index => string.Join(' ', Markup.Parse(chat.Lines.LineAt(index).Text).Select(piece => piece.Picture).OfType<string>()));
    }

    [AvaloniaFact]
    public void An_unknown_style_is_an_error_but_loses_no_line()
    {
        chat.AddMessage("Hear, hear", "shouted");

        Assert.Equal(["Hear, hear"], InSight);
        Assert.EndsWith("Invalid Style shouted", r.Errors.Single().Text);
    }

    [AvaloniaTheory, InlineData(false), InlineData(true)]
    public void A_half_typed_line_is_sent_on_leaving_the_field_only_for_those_who_ask(bool isWanted)
    {
        r.Services.UserService.Preferences.SendChatOnLostFocusEnabled.Set(isWanted);
        r.Type("chatInput", "It was").Click("chatInput").Press(Key.Tab);
        r.Type("chatInput", "not I").Click("Elsewhere");
        Assert.Equal(isWanted ? ["It was", "not I"] : [], sent);
    }

    [AvaloniaFact]
    public void A_half_typed_line_that_becomes_a_whisper_is_not_sent_to_all_nor_is_an_empty_whisper()
    {
        r.Services.UserService.Preferences.SendChatOnLostFocusEnabled.Set(true);
        r.Find<Button>("Elsewhere").Click += (_, _) => chat.Begin("/whisper 7 ");
        r.Type("chatInput", "I am the Doctor").Click("Elsewhere").Settle();
        Assert.Equal("/whisper 7 I am the Doctor", chat.chatInput.Text);
        chat.chatInput.Text = "";
        r.Click("Elsewhere").Settle().Click("Elsewhere").Settle();
        Assert.Empty(sent);
    }

    [AvaloniaFact]
    public void To_read_back_is_not_to_leave_the_field()
    {
        r.Services.UserService.Preferences.SendChatOnLostFocusEnabled.Set(true);
        ChatStates.Chatter(chat, 100);
        r.Type("chatInput", "As you said,").Settle().Swipe(chat.Lines, down: 100).Settle();
        Assert.False(chat.Lines.IsAtEnd);
        chat.AddMessage("The newest");
        Assert.True(r.Settle().Click("More").Settle().Sees("The newest"));
        Assert.Empty(sent);
        r.Tap(r.PointAt(r.Find<Button>("Elsewhere")));
        Assert.Equal(["As you said,"], sent);
    }
}
