namespace Hollowmere.Ground;

/// <summary>
/// An event whose listeners leave by themselves when their lifetime ends, so that nobody has to unsubscribe.
/// Listeners are called in the order in which they came; one that comes or goes during a raise does not disturb it.
/// </summary>
public abstract class SignalOf<THandler> where THandler : Delegate
{
    private protected (THandler Handler, CancellationToken Lifetime)[] Listeners = [];

    /// <summary>What a lifetime holds of the signal, which may be done with long before: a match's, say, before the program's.</summary>
    WeakReference? self;

    public bool HasListeners => Listeners.Length > 0;

    public void Listen(THandler handler, CancellationToken lifetime = default)
    {
        Listeners = [.. Listeners, (handler, lifetime)];
        if (!lifetime.CanBeCanceled) return;
        lifetime.Register(ForgetAllOf, self ??= new(this));
    }

    /// <summary>For the rare listener that leaves before its lifetime ends.</summary>
    public void Forget(THandler handler) => Listeners = Array.FindAll(Listeners, listener => !listener.Handler.Equals(handler));

    static void ForgetAllOf(object? self, CancellationToken ended)
    {
        if (self is not WeakReference { Target: SignalOf<THandler> signal }) return;
        signal.Listeners = Array.FindAll(signal.Listeners, listener => listener.Lifetime != ended);
    }
}

public sealed class Signal : SignalOf<Action>
{
    public void Raise() => Raise(handler => handler());

    /// <param name="call">Calls one listener. If it catches what that throws, the others still hear.</param>
    internal void Raise(Action<Action> call)
    {
        foreach (var (handler, lifetime) in Listeners)
            if (!lifetime.IsCancellationRequested) call(handler);
    }
}

public sealed class Signal<T> : SignalOf<Action<T>>
{
    public void Raise(T value)
    {
        foreach (var (handler, lifetime) in Listeners)
            if (!lifetime.IsCancellationRequested) handler(value);
    }
}

/// <summary>Whoever has more to tell hands on the message, or a record that names each value.</summary>
public sealed class Signal<T1, T2> : SignalOf<Action<T1, T2>>
{
    public void Raise(T1 first, T2 second)
    {
        foreach (var (handler, lifetime) in Listeners)
            if (!lifetime.IsCancellationRequested) handler(first, second);
    }
}
