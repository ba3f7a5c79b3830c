namespace Hollowmere.Game.Tests;

public sealed class ModeratorLineTests
{
    [AvaloniaFact]
    public void In_the_lobby_it_is_in_capitals_up_to_its_first_colon_and_what_was_typed_brings_no_markup()
    {
        using var r = new Rehearsal().WithoutScenery().LogIn();
        r.Hear(LobbyStates.Opening(GameModeIds.Classic, players: 3)).UntilScene(Scene.Lobby);
        r.Type("/system message Mind: <size=900>the well\n").Settle();
        var line = r.Find<ChatController>().Messages.Single(message => message.Text.Contains("the well"));
        Assert.StartsWith("TO THE WHOLE TOWN: Mind: ", line.Text);
        Assert.DoesNotContain("<size", line.Text);
    }

    [AvaloniaFact]
    public void The_chats_right_before_and_after_a_match_tell_of_it_too()
    {
        using var r = new Rehearsal().WithoutScenery();
        r.OpenUnseen().Hear(MatchScript.Seats()).UntilScene(Scene.Game).Hear(new Server.SystemMessage { Message = "Mind the well" });
        Assert.Contains("Mind the well", r.Find<ChatController>("ChatBox").Messages[^1].PlainText);
        r.Finish(EndGameStates.Results()).Stay().Hear(new Server.SystemMessage { Message = "Lamps out" });
        Assert.True(r.Sees("Lamps out"));
    }
}
