/*
 * Runs small state machines whose states are bundles of callbacks. Start wires the callbacks,
 * starts the machine, sets the kill timer and feeds the machine the clock's updates. Both ways to
 * the end, state2's counter reaching zero and the timer's interrupt by way of shutDown, meet in
 * StopMachine.
 */
namespace Hollowmere.Gallery;

/// <summary>Each click starts one more machine, whose coin stays on the boards.</summary>
public sealed class StateMachineTestController : TestScene
{
    public StateMachineTestController()
    {
        var tests = new WrapPanel { Margin = new(20), ItemSpacing = 12, LineSpacing = 12 };
        Content = tests;
        Offer("SubmitButton", "Start a machine", () => tests.Children.Add(new StateMachineTest()));
    }
}

/// <summary>Two states that take turns four times, unless a timer kills the machine first.</summary>
public sealed class StateMachineTest : UIController
{
    const string KillToken = "10000001";
    const double KillSeconds = 8.5, TurnMilliseconds = 300;

    readonly StateMachine machine = new(Clock);
    readonly State state1 = new(), state2 = new() { passes = 4 }, shutDown = new();
    readonly Coin coin = new() { Glyph = "sands-of-time", Size = 72, Background = Palette.Brush("Brass") };
    Routine? timerKill;

    public StateMachineTest() => Content = coin;

    protected override void Start()
    {
        Logger.Log("Initializing state machine");
        // The callbacks are set before machine.Start, because State passes over a missing callback
        // without a word.
        state1.onEnter = () => Logger.Log("State1 enter");
        state1.onAdvance = time => time > TurnMilliseconds ? state2 : null;
        state1.onExit = () => Logger.Log("State1 exit");
        // The count drops on entry, so from 4 the log shows 3, 2, 1 and 0. At 0 the next advance
        // stops the machine instead of handing the turn back to state1.
        state2.onEnter = () => Logger.Log($"State2 enter: {--state2.passes}");
        state2.onAdvance = time =>
        {
            if (state2.passes > 0) return time > TurnMilliseconds ? state1 : null;
            StopMachine();
            return null;
        };
        state2.onExit = () => Logger.Log("State2 exit");
        state1.onInterrupt = state2.onInterrupt = CommonKill;
        shutDown.onEnter = StopMachine;
        machine.Start(state1);
        timerKill = After(KillSeconds, () => machine.SendInterrupt(KillToken));
        Listen(Clock.OnUpdate, machine.Advance);
    }

    /// <summary>
    /// Compares the token by value. Null or any other interrupt gives null, which names no next
    /// state.
    /// </summary>
    State? CommonKill(object? interrupt)
    {
        if (interrupt is not KillToken) return null;
        Logger.Log("Interrupt received. Shutting down the machine.");
        return shutDown;
    }

    void StopMachine()
    {
        Logger.Log("Stopping machine.");
        // When the turns run out first, the timer is still pending and would otherwise interrupt a
        // stopped machine.
        timerKill?.Stop();
        machine.Stop();
        Clock.OnUpdate.Forget(machine.Advance);
        (coin.Glyph, coin.Background) = ("dialog-tick", Palette.Brush("Moss"));
    }
}
