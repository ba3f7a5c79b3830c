/*
 * Stages a match at its phases, by scripted messages or, through Simulate, with a simulator in
 * place of the server. The scripted states seat the player in a role and then step through the
 * phases in order; SecondDay is the common road to the discussion after a night with two deaths.
 * Row and ClickInRow find a seat's row in the target list and press a button in it.
 */
using Hollowmere.Protocol.Server;

namespace Hollowmere.Gallery;

public static class MatchStates
{
    public static void FirstDay(Rehearsal r) => r.Seat(RoleIds.Mayor).FirstDay();

    public static void Night(Rehearsal r) => r.Seat(RoleIds.Doctor).Hear(Uses(1)).Night().ClickInRow(8, "AbilityButton").Pass(4, 0.5);

    public static void Voting(Rehearsal r) => SecondDay(r, RoleIds.Jailor)
        .Voting().Votes(against: 8, 1, 2, 4, 6).Votes(against: 5, 13).ClickInRow(8, "VoteButton").Pass(4, 0.5);

    /// <summary>No server at all: the simulator plays on, and hangs one seat a day.</summary>
    public static void Simulated(Rehearsal r)
    {
        var game = r.Simulate().Game;
        r.Until(() => game.ActiveGameState.CurrentPhase == GameState.Phase.Defense, within: 120, frameSeconds: 1).Pass(2, 0.5);
    }

    public static GameSimulator Simulate(this Rehearsal r)
    {
        // The locator has to be in place before LogIn, since the cast on the next line relies on
        // the game service it supplies.
        r.Machine = r.Machine with { ServiceLocator = around => new DebugServiceLocator(around) };
        var game = (DebugGameService)r.LogIn().Services.GameService;
        var simulator = new GameSimulator(game, game.ActiveGameRules, r.Services.UserService.Selections);
        r.Clock.Run(simulator.Play());
        r.Services.ApplicationService.ShowScene(Scene.Game);
        r.UntilScene(Scene.Game);
        return simulator;
    }

    [BothLayouts]
    public static void Dead(Rehearsal r)
    {
        // The player is seated as Sheriff because SecondDay reports that role for the seat in
        // `dead`.
        SecondDay(r, RoleIds.Sheriff, dead: MatchScript.MySeat);
        if (r.IsPhone) r.Click("GraveyardToggle");
        r.ClickInRow(10, "ActivationButton");
    }

    public static void GameOver(Rehearsal r) => r.Seat().FirstDay()
        .Hear(new SomeoneHasWonMessage { WinningFaction = WinningGroupIds.Town, WinningPositions = [0, 2, 3, 6, 7, 10, 11, 13] });

    public static TargetMenuItemController Row(this Rehearsal r, int seat) =>
        r.All<TargetMenuItemController>().First(row => row.Target.Player.Position == seat);

    /// <summary>
    /// A missing or hidden button throws, so a state cannot go on without its click. A missing row
    /// throws earlier, from First in Row.
    /// </summary>
    public static Rehearsal ClickInRow(this Rehearsal r, int seat, string button) =>
        r.Row(seat).FindControl<Button>(button) is { IsEffectivelyVisible: true } offered
            ? r.Click(offered)
            : throw new InvalidOperationException($"The row of seat {seat} offers no {button}.");

    public static HowManyAbilitiesLeftMessage Uses(int count) => new() { AbilityCount = count };

    public static OtherMafiaMessage Mafia =>
        new() { Positions = [2, 6, 11], Roles = [RoleIds.Hypnotist, RoleIds.Godfather, RoleIds.Mafioso] };

    public static WhoDiedAndHowMessage Death(int seat, int role) => new() { Position = seat, Role = role, How = [KillerIds.Mafia] };

    /// <summary>
    /// Seat 10 dies in addition to the seat in `dead`, which is 0 unless given. Voting therefore
    /// uses neither 0 nor 10.
    /// </summary>
    static Rehearsal SecondDay(Rehearsal r, int role, int dead = 0) =>
        r.Seat(role).Night().Dawn(dead, 10).Hear(Death(dead, RoleIds.Sheriff), Death(10, RoleIds.SerialKiller)).Discussion();
}
