namespace Hollowmere.Game;

public interface IState
{
    void Enter();

    /// <summary>Given the milliseconds since the machine was started; returns the state to switch to, or null to stay.</summary>
    IState? Advance(double time);

    void Exit();

    /// <summary>Whether all that the state shows has arrived, so that another may hand over to it.</summary>
    bool IsLoaded();

    /// <summary>Handles an outside event; returns the state to switch to, or null to stay.</summary>
    IState? Interrupt<T>(T interruptData);

    string GetStateName(IState state);
}

/// <summary>Drives states. Its owner calls <see cref="Advance"/> once a frame.</summary>
public sealed class StateMachine(Clock clock)
{
    IState? currentState;
    double startTime;

    public IState? GetState() => currentState;

    public void Start(IState state)
    {
        startTime = clock.Time;
        SetState(state);
    }

    public void Advance()
    {
        if (currentState?.Advance((clock.Time - startTime) * 1000) is { } next) SetState(next);
    }

    public void SendInterrupt<T>(T interruptData)
    {
        if (currentState?.Interrupt(interruptData) is { } next) SetState(next);
    }

    public void SetState(IState state)
    {
        if (state == currentState) return;
        currentState?.Exit();
        currentState = state;
        state.Enter();
    }

    public void Stop()
    {
        currentState?.Exit();
        currentState = null;
    }
}
