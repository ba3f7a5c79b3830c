namespace Hollowmere.Game.Tests;

/// <summary>What becomes of a typed line where players are known by their names; the match's chat has tests of its own.</summary>
public sealed class TypedChatTests : RehearsedTests
{
    readonly List<string> effects = [];
    readonly ChatController chat;

    public TypedChatTests() => chat = r.LogInUnseen().Show(new ChatController { Width = 400, Height = 300 });

    [AvaloniaFact]
    public void A_lobby_and_a_party_say_obey_or_refuse()
    {
        var muting = new Muting(() => ["Maren", "Oda"], name => effects.Add($"mute {name}"), name => effects.Add($"unmute {name}"));
        new TypedChat(chat, say: line => effects.Add($"say {line}"), muting).Start(chat.Lifetime);
        (string Typed, string Effect)[] cases =
        [
            (" hello ", "say hello"),
            ("   ", ""),
            ("see www.example.org", "Links are not let through the gate."),
            ("/system message see www.example.org", "say /system message see www.example.org"),
            ("/IGNORE oda", "mute Oda"),
            ("/unignore Gone", "unmute gone"),
            ("/ignore", ""),
            ("/ignore maren", "You cannot ignore yourself, however hard you try."),
            ("/repick", "say /repick"),
        ];
        foreach (var (typed, effect) in cases) Assert.Equal((typed, effect), (typed, EffectOf(typed)));
    }

    /// <summary>The last two are for a match, where everybody has a seat.</summary>
    [AvaloniaTheory, InlineData("/dance"), InlineData("/w 7 hello"), InlineData("/ignore 7")]
    public void The_help_offers_only_what_the_place_knows(string command)
    {
        new TypedChat(chat, r.Services.ChatService.SendMessage).Start(chat.Lifetime);
        Assert.Equal("What you can type here:; Anything without a slash is said aloud.", EffectOf(command));
    }

    string EffectOf(string typed)
    {
        effects.Clear();
        chat.Clear();
        chat.OnChatInput.Raise(typed);
        return string.Join("; ", [.. effects, .. chat.Messages.Select(line => line.PlainText)]);
    }
}
