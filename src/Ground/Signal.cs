namespace Hollowmere.Ground;

/// <summary>
/// An event whose listeners leave by themselves when their lifetime ends, so that nobody has to unsubscribe.
/// Listeners are called in the order in which they came; one that comes or goes during a raise does not disturb it.
/// </summary>
/// <param name="guard">Calls each listener that brings no guard of its own. If it catches what that throws, the others still hear.</param>
public abstract class SignalOf<THandler>(Action<Action>? guard) where THandler : Delegate
{
    (THandler Handler, CancellationToken Lifetime, Action<Action>? Guard)[] listeners = [];

    /// <summary>Weak, so that a long lifetime, such as the program's, does not keep a signal that is done with.</summary>
    WeakReference? self;

    public bool HasListeners => listeners.Length > 0;

    /// <param name="ownGuard">Calls the handler, and bears what it throws. Without any guard, whoever raises the signal has to.</param>
    public void Listen(THandler handler, CancellationToken lifetime = default, Action<Action>? ownGuard = null)
    {
        listeners = [.. listeners, (handler, lifetime, ownGuard ?? guard)];
        if (!lifetime.CanBeCanceled) return;
        lifetime.Register(ForgetAllOf, self ??= new(this));
    }

    /// <summary>Removes a listener before its lifetime ends, which is rarely needed.</summary>
    public void Forget(THandler handler) => listeners = Array.FindAll(listeners, listener => !listener.Handler.Equals(handler));

    private protected void Tell(Action<THandler> call)
    {
        foreach (var (handler, lifetime, itsGuard) in listeners)
        {
            if (lifetime.IsCancellationRequested) continue;
            if (itsGuard is null) call(handler);
            else TellGuarded(itsGuard, handler, call);
        }
    }

    /// <summary>A method of its own, so that a call without a guard makes no extra object.</summary>
    static void TellGuarded(Action<Action> guard, THandler handler, Action<THandler> call) => guard(() => call(handler));

    static void ForgetAllOf(object? self, CancellationToken ended)
    {
        if (self is not WeakReference { Target: SignalOf<THandler> signal }) return;
        signal.listeners = Array.FindAll(signal.listeners, listener => listener.Lifetime != ended);
    }
}

public sealed class Signal(Action<Action>? guard = null) : SignalOf<Action>(guard)
{
    public void Raise() => Tell(handler => handler());
}

public sealed class Signal<T>(Action<Action>? guard = null) : SignalOf<Action<T>>(guard)
{
    public void Raise(T value) => Tell(handler => handler(value));
}

/// <summary>An event with two values. Whoever has more to tell hands on the message, or a record that names each value.</summary>
public sealed class Signal<T1, T2>(Action<Action>? guard = null) : SignalOf<Action<T1, T2>>(guard)
{
    public void Raise(T1 first, T2 second) => Tell(handler => handler(first, second));
}
