/*
 * Types lines into a ChatService and records everything that comes of them as short strings in one
 * list. Local effects arrive through the chat's signals, and what goes to the server arrives
 * through the network's OnMessageSent. Since both end up in the same list, a test can show that a
 * line had its one effect and no other, or none at all.
 */
using System.Text;

namespace Hollowmere.Core.Tests;

public sealed class SlashCommandTests : IDisposable
{
    readonly ServiceRig rig = new();
    readonly List<string> effects = [];
    readonly ChatService chat;

    public SlashCommandTests()
    {
        // Seats count from 0 but are typed from 1. One name is the beginning of the other, which
        // puts the matching of names to the test.
        var match = new GameState();
        (match.GetOrCreatePlayerAt(4).Name, match.GetOrCreatePlayerAt(6).Name) = ("Red", "Red Fox");
        chat = new(rig.Network, () => match.Players, rig.Around.Log.For("Chat"));
        chat.OnUserWhispered.Listen((seat, text) => effects.Add($"whisper {seat} {text}"));
        chat.OnIgnoreStatusChanged.Listen((seat, isIgnored) => effects.Add($"ignore {seat} {isIgnored}"));
        chat.OnInvalidChatCommand.Listen(command => effects.Add($"invalid '{command}'"));
        chat.OnUserVotedRepick.Listen(() => effects.Add("repick"));
        chat.OnClearChat.Listen(() => effects.Add("clear"));
        chat.OnExtendAFK.Listen(() => effects.Add("extend"));
        rig.Network.OnMessageSent.Listen(message => effects.Add(message switch
        {
            Client.ChatMessage line => $"say {line.Message}",
            Client.SystemCommandMessage system => $"system {system.Command} '{Encoding.UTF8.GetString(system.Arguments)}'",
            _ => message.GetType().Name,
        }));
    }

    public void Dispose() => rig.Dispose();

    /// <summary>
    /// Command names are taken in small letters only, while player names and system commands may be
    /// in any case. The longest fitting name wins if text follows it: "red fox hello there" goes to
    /// Red Fox, but "red fox" alone is the word fox for Red. A spoken &lt; is replaced, a whispered
    /// one is not. ClearChat alone acts locally, but with an argument it is sent to the server.
    /// </summary>
    [Theory]
    [InlineData("a < b", "say a « b")]
    [InlineData("hi /w 3 yo", "say hi /w 3 yo")]
    [InlineData("/", "invalid ''")]
    [InlineData("/dance", "invalid 'dance'")]
    [InlineData("/W 3 hi", "invalid 'W'")]
    [InlineData("/w 3 hi <3", "whisper 2 hi <3")]
    [InlineData("/ /whisper 3 yo", "whisper 2 yo")]
    [InlineData("/w 20 hi", "whisper 19 hi")]
    [InlineData("/w 0 hi", "invalid 'w'")]
    [InlineData("/w 3", "invalid 'w'")]
    [InlineData("/w red fox hello there", "whisper 6 hello there")]
    [InlineData("/w red fox", "whisper 4 fox")]
    [InlineData("/w nobody hello", "invalid 'w'")]
    [InlineData("/ignore 4", "ignore 3 True")]
    [InlineData("/unignore RED FOX", "ignore 6 False")]
    [InlineData("/ignore 16", "")]
    [InlineData("/ignore", "")]
    [InlineData("/repick now", "repick")]
    [InlineData("/system", "invalid 'system'")]
    [InlineData("/system dance", "invalid 'system'")]
    [InlineData("/system ClearChat", "clear")]
    [InlineData("/system extendafk", "extend")]
    [InlineData("/system clearchat now", "system 255 'now'")]
    [InlineData("/system reloadxml", "system 9 ''")]
    [InlineData("/system suspend Bob 60", "system 8 'Bob 60'")]
    [InlineData("/system resetaccount Bob", "system 16 '\u0001'")]
    [InlineData("/system doubleglobalfreecurrencymultiplier 5", "system 32 '2'")]
    public void A_typed_line_has_one_effect(string line, string effect)
    {
        chat.SendMessage(line);

        Assert.Equal(effect, string.Join("; ", effects));
    }

    [Fact]
    public void A_whisper_cannot_smuggle_another_message()
    {
        // Wired so that a whisper that gets through would really be sent. By the usual count 256
        // would be seat 255, and nothing may leave for it.
        chat.OnUserWhispered.Listen(chat.SendWhisper);

        chat.SendMessage("/w 256 'leave");

        Assert.Empty(rig.Sent);
    }

    [Fact]
    public void A_listener_that_fails_is_logged_and_does_not_make_a_command_invalid()
    {
        // The recording listener from the constructor was added earlier and has already noted the
        // repick when this one throws.
        chat.OnUserVotedRepick.Listen(() => throw new InvalidOperationException());

        chat.SendMessage("/repick");

        Assert.Equal(["repick"], effects);
        Assert.Single(rig.Errors);
    }

    /// <summary>
    /// The command must open the line, and it counts as a whisper even before a receiver is typed.
    /// </summary>
    [Theory]
    [InlineData("/w 3 hi", true)]
    [InlineData("/whisper", true)]
    [InlineData("Looking for an m/w/d hangman", false)]
    [InlineData("/ignore 3", false)]
    public void Only_a_command_is_a_whisper(string line, bool isWhisper) => Assert.Equal(isWhisper, ChatService.IsWhisper(line));
}
