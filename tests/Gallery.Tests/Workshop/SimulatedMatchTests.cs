/*
 * Plays whole matches on a simulator inside a rehearsal and checks the order of events. The match
 * tests hand their game to WriteDown, which listens to phases, verdicts, lynchings, deaths, wills
 * and notes and appends a short token for each to one shared log; the joined log is then compared
 * with the expected ending or passage. WriteDown has to come before time is stepped, because what
 * happens earlier is not written. The chat test keeps no log and reads the chat window instead.
 */
namespace Hollowmere.Gallery.Tests;

/// <summary>The match that is played without a server.</summary>
public sealed class SimulatedMatchTests
{
    /// <summary>
    /// xUnit creates a new instance for each test, so the log starts empty every time.
    /// </summary>
    readonly List<string> events = [];

    [AvaloniaFact]
    public void Fifteen_days_hang_everybody_in_turn()
    {
        using var r = new Rehearsal().WithoutScenery();
        var match = WriteDown(r.Simulate().Game).ActiveGameState;
        // Seat 14 is the last to hang. The extra 30 seconds let the night that follows reach the
        // log, which the expected ending includes.
        r.Until(() => match.Players[14].IsAlive == false, within: 3600, frameSeconds: 1).Pass(30, frameSeconds: 1);

        // The order counts from zero and follows the seats: seat 0 dies first with 0, seat 14 last
        // with 14.
        Assert.Equal(Enumerable.Range(0, 15), match.Players.Select(player => player.DeathOrder));
        Assert.All(match.Players, player => Assert.True(player.WasLynched));
        Assert.All(match.Players, player => Assert.Equal(player.Position, player.DeadRole!.Id));
        Assert.EndsWith(
            "<LastWords>, guilty 0:13, <LastWords>, 14 lynched, 14 died, <NightTransition>, <Night>", string.Join(", ", events));
        Assert.Empty(r.Errors);
    }

    [AvaloniaFact]
    public void A_victim_of_the_night_is_found_at_dawn_with_time_to_read_will_and_note()
    {
        using var r = new Rehearsal().WithoutScenery();
        var simulator = r.Simulate();
        var match = WriteDown(simulator.Game).ActiveGameState;
        r.Until(match.InNightAbilityPhase, within: 60);
        // Both texts are set while the victim lives, ahead of the kill, so that dawn has something
        // to read out.
        match.Players[5].LastWill = "Feed the cat";
        match.Players[5].DeathNote = "Sorry";
        simulator.Kill(5, KillerIds.Mafia);
        r.Until(() => simulator.DeadPlayers.Count == 0);
        // The clock is read as soon as the simulator's list of the dead is empty again; from there
        // to the day 28 seconds must pass.
        var foundAt = r.Clock.Time;
        r.Until(() => match.CurrentPhase == GameState.Phase.Day);

        Assert.EndsWith("<DayTransition>, 5 died, will of 5, note of 5, <Day>", string.Join(", ", events));
        Assert.Equal(28, r.Clock.Time - foundAt, tolerance: 0.1);
    }

    [AvaloniaFact]
    public void A_pardon_can_be_scripted()
    {
        using var r = new Rehearsal().WithoutScenery();
        var simulator = r.Simulate();
        simulator.Pardoned.Add(0);
        var match = WriteDown(simulator.Game).ActiveGameState;
        // Seat 1 can only hang on a later day, so waiting for it shows that the match went on
        // after the pardon.
        r.Until(() => match.Players[1].WasLynched, within: 600, frameSeconds: 1);

        Assert.Contains("<Judgement>, <Innocent>, <NightTransition>", string.Join(", ", events));
        Assert.True(match.Players[0].IsAlive);
    }

    [AvaloniaTheory, InlineData(1), InlineData(2)]
    public void Every_kind_of_chat_line_has_its_words(int languageId)
    {
        using var r = new Rehearsal(languageId: languageId);
        var game = r.Simulate().Game;

        game.DebugChatStrings();
        r.Until(game.ActiveGameState.InNightAbilityPhase, within: 60, frameSeconds: 1);

        var lines = r.Find<MatchChat>().Log.Lines.Messages.Select(line => line.PlainText).ToList();
        Assert.True(lines.Count > 50, $"Only {lines.Count} lines were written.");
        // A key left in a line means a missing translation, and a percent sign means a placeholder
        // that was not filled.
        Assert.Empty(lines.FindAll(line => line.Contains("GUI_") || line.Contains("GAME_") || line.Contains('%')));
        Assert.Empty(r.Errors);
    }

    DebugGameService WriteDown(DebugGameService game)
    {
        game.OnGamePhaseChanged.Listen(() => events.Add($"<{game.ActiveGameState.CurrentPhase}>"));
        game.Heard<Server.TrialGuiltyMessage>().Listen(verdict =>
            events.Add($"guilty {verdict.InnocentVoteCount}:{verdict.GuiltyVoteCount}"));
        game.OnPlayerLynched.Listen(player => events.Add($"{player.Position} lynched"));
        game.OnPlayerDied.Listen(player => events.Add($"{player.Position} died"));
        game.Heard<Server.TellLastWillMessage>().Listen(will => events.Add($"will of {will.Position}"));
        game.Heard<Server.DeathNoteMessage>().Listen(note => events.Add($"note of {note.Position}"));
        return game;
    }
}
