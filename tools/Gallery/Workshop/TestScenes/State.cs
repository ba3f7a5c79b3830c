namespace Hollowmere.Gallery;

/// <summary>A state made of callbacks, each of which may be left out.</summary>
public sealed class State : IState
{
    public Action? onEnter { get; set; }
    public Action? onExit { get; set; }
    public Func<double, IState?>? onAdvance { get; set; }
    public Func<object?, IState?>? onInterrupt { get; set; }

    /// <summary>A counter for the callbacks' own use.</summary>
    public int passes { get; set; }

    public void Enter() => onEnter?.Invoke();

    public IState? Advance(double time) => onAdvance?.Invoke(time);

    public void Exit() => onExit?.Invoke();

    public bool IsLoaded() => false;

    public IState? Interrupt<T>(T interruptData) => onInterrupt?.Invoke(interruptData);

    public string GetStateName(IState state) => nameof(State);
}
