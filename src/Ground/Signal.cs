namespace Hollowmere.Ground;

/// <summary>
/// An event whose listeners leave by themselves when their lifetime ends, so that nobody has to unsubscribe.
/// Listeners are called in the order in which they came; one that comes or goes during a raise does not disturb it.
/// </summary>
public abstract class SignalOf<THandler> where THandler : Delegate
{
    (THandler Handler, CancellationToken Lifetime, Signal<Exception>? OnFailure)[] listeners = [];

    /// <summary>What a lifetime holds of the signal, which may be done with long before: a match's, say, before the program's.</summary>
    WeakReference? self;

    public bool HasListeners => listeners.Length > 0;

    /// <param name="onFailure">Is told what the handler throws, and the next listener hears all the same. Without it, whoever raises
    /// the signal has to bear it. Screens hand in their clock's.</param>
    public void Listen(THandler handler, CancellationToken lifetime = default, Signal<Exception>? onFailure = null)
    {
        listeners = [.. listeners, (handler, lifetime, onFailure)];
        if (!lifetime.CanBeCanceled) return;
        lifetime.Register(ForgetAllOf, self ??= new(this));
    }

    /// <summary>For the rare listener that leaves before its lifetime ends.</summary>
    public void Forget(THandler handler) => listeners = Array.FindAll(listeners, listener => !listener.Handler.Equals(handler));

    /// <param name="tell">Calls one handler with what there is to tell.</param>
    private protected void RaiseWith(Action<THandler> tell)
    {
        foreach (var (handler, lifetime, onFailure) in listeners)
        {
            if (lifetime.IsCancellationRequested) continue;
            try { tell(handler); }
            catch (Exception failure) when (onFailure is { HasListeners: true }) { onFailure.Raise(failure); }
        }
    }

    static void ForgetAllOf(object? self, CancellationToken ended)
    {
        if (self is not WeakReference { Target: SignalOf<THandler> signal }) return;
        signal.listeners = Array.FindAll(signal.listeners, listener => listener.Lifetime != ended);
    }
}

public sealed class Signal : SignalOf<Action>
{
    public void Raise() => RaiseWith(handler => handler());

    /// <param name="call">Calls one listener. If it catches what that throws, the others still hear.</param>
    internal void Raise(Action<Action> call) => RaiseWith(call);
}

public sealed class Signal<T> : SignalOf<Action<T>>
{
    public void Raise(T value) => RaiseWith(handler => handler(value));
}

/// <summary>Whoever has more to tell hands on the message, or a record that names each value.</summary>
public sealed class Signal<T1, T2> : SignalOf<Action<T1, T2>>
{
    public void Raise(T1 first, T2 second) => RaiseWith(handler => handler(first, second));
}
