using System.Diagnostics;

namespace Hollowmere.Core.Tests;

public sealed class GameSimulatorTests : IDisposable
{
    readonly GameServiceRig rig = new(debug: true);
    readonly GameSimulator simulator;

    public GameSimulatorTests() =>
        simulator = new((DebugGameService)rig.Game, rig.Game.ActiveGameRules, rig.Client.Services.UserService.Selections);

    Clock Clock => rig.Client.Clock;

    public void Dispose() => rig.Dispose();

    [Fact]
    public void Fifteen_days_hang_everybody_in_turn_in_under_a_second()
    {
        var watch = Stopwatch.StartNew();
        var script = Clock.Run(simulator.Play());
        Clock.PassUntil(() => !script.IsRunning, within: 3600, frameSeconds: 0.25);

        Assert.InRange(watch.Elapsed.TotalSeconds, 0, 1);
        Assert.Equal(Enumerable.Range(0, 15), rig.Match.Players.Select(player => player.DeathOrder));
        Assert.All(rig.Match.Players, player => Assert.Equal((true, player.Position), (player.WasLynched, player.DeadRole!.Id)));
        Assert.Contains("<LastWords>, <LastWords>, PlayerLynched #14, PlayerDied #14, <NightTransition>", rig.TakeEvents());
        Assert.Empty(rig.Client.Errors);
    }

    [Fact]
    public void A_victim_of_the_night_is_found_at_dawn_with_time_to_read_will_and_note()
    {
        Clock.Run(simulator.Play());
        Clock.PassUntil(rig.Match.InNightAbilityPhase, within: 60);
        (rig.Match.Players[5].LastWill, rig.Match.Players[5].DeathNote) = ("Feed the cat", "Sorry");
        simulator.Kill(5, KillerIds.Mafia);
        Clock.PassUntil(() => simulator.DeadPlayers.Count == 0);
        var foundAt = Clock.Time;
        Clock.PassUntil(() => rig.Match.CurrentPhase == GameState.Phase.Day);

        Assert.Contains("PlayerDied #5, <Day>", rig.TakeEvents());
        Assert.Equal(28, Clock.Time - foundAt, tolerance: 0.1);
    }
}
