/*
 * Has a simulated match write its chat strings in the given language and looks for any that came
 * out unfinished.
 */
namespace Hollowmere.Game.Tests;

public sealed class SimulatedMatchTests
{
    [AvaloniaTheory, InlineData(1), InlineData(2)]
    public void Every_kind_of_chat_line_has_its_words(int languageId)
    {
        using var r = new Rehearsal(languageId: languageId);
        var game = r.Simulate();

        game.DebugChatStrings();
        r.Until(game.ActiveGameState.InNightAbilityPhase, within: 60, frameSeconds: 1);

        var lines = r.Find<MatchChat>().Log.Lines.Messages.Select(line => line.PlainText).ToList();
        Assert.True(lines.Count > 50, $"Only {lines.Count} lines were written.");
        // A leftover key prefix or percent sign means a text was not found or a placeholder not
        // filled.
        Assert.Empty(lines.FindAll(line => line.Contains("GUI_") || line.Contains("GAME_") || line.Contains('%')));
        Assert.Empty(r.Errors);
    }
}
