/*
 * Types and pastes into the chat and name boxes, and checks the text that ends up there. Two tests
 * send the seats message while the player is still writing in the lobby, since the box for the
 * name then takes over the keyboard. The base class also fails a test if the log holds an error.
 */
using Avalonia.Input.Platform;

namespace Hollowmere.Game.Tests;

/// <summary>What a player writes arrives whole, and where it was meant to.</summary>
public sealed class OwnWordsTests : RehearsedTests
{
    [AvaloniaTheory]
    [InlineData("lobby"), InlineData("match"), InlineData("party"), InlineData("friend")]
    public async Task Several_pasted_lines_arrive_as_one(string chat)
    {
        if (chat == "lobby") ToTheLobby();
        else if (chat == "match") r.Seat().FirstDay();
        else if (chat == "party") r.AtHome().FoundParty();
        else r.AmongFriends().Click("FriendsButton").Settle().ClickFriend("Greta");
        await r.Settle().Window.Clipboard!.SetTextAsync("one\r\ntwo\n\nthree");
        r.Type("chatInput", "zero ").Press(Key.V, KeyModifiers.Control).Settle();
        // Both "\r\n" and the doubled "\n\n" become a single space.
        Assert.Equal("zero one two three", r.Find<TextBox>("chatInput").Text);
    }

    /// <summary>
    /// In the first two cases the typing goes on right after the message, in the third only once
    /// the name box has the keyboard.
    /// </summary>
    [AvaloniaTheory]
    [InlineData("see you a", false), InlineData("see you\n", false), InlineData("see you\n", true)]
    public void What_is_typed_while_the_scene_changes_is_no_name(string before, bool isLate)
    {
        const string Farewell = "good luck\nto you all";
        ToTheLobby();
        r.Type(before).Hear(MatchScript.Seats());
        if (isLate) r.Until(() => r.Keyboard.Name == "PickNamesInput");
        foreach (var letter in Farewell) r.Type($"{letter}").Pass(0.1, 0.05);
        r.UntilScene(Scene.Game);
        Assert.Equal("", r.Find<TextBox>("PickNamesInput").Text ?? "");
        // After a pause of three seconds, typing is meant for the name.
        Assert.Equal("Ada", r.Pass(3, 0.5).Type("Ada").Find<TextBox>("PickNamesInput").Text);
    }

    [AvaloniaFact]
    public void A_line_left_half_written_in_the_lobby_costs_no_letter_of_the_name()
    {
        ToTheLobby();
        // Ten idle seconds lie between the chat and the name, so here the very first letter must
        // count.
        r.Type("hello ").Pass(10, 0.5).Hear(MatchScript.Seats()).Until(() => r.Keyboard.Name == "PickNamesInput").Settle();
        Assert.Equal("Ada", r.Type("Ada").Find<TextBox>("PickNamesInput").Text);
    }

    void ToTheLobby() => r.LogInUnseen().Hear(LobbyStates.Opening(GameModeIds.Classic, players: 3)).UntilScene(Scene.Lobby);
}
