namespace Hollowmere.Game;

/// <summary>
/// Rules that show nothing: they hear what happens, and act. A screen hands them what they speak to, and starts them for as long
/// as it is on stage: <c>StartAll(new PhaseMusic())</c>. They have the same helpers at hand as a <see cref="UIController"/>.
/// </summary>
public abstract class Listener
{
    public CancellationToken Lifetime { get; private set; }

    protected static Clock Clock => Frames.Clock;

    protected static AudioController AudioController => Root.AudioController;

    protected ServiceLogger Logger => field ??= Root.Machine.Log.For(GetType().Name);

    public void Start(CancellationToken lifetime)
    {
        Lifetime = lifetime;
        Clock.Guard(Start);
    }

    protected abstract void Start();

    /// <summary>A handler that stumbles is reported, and costs nobody else anything: neither the next listener nor the line.</summary>
    protected void Listen<THandler>(SignalOf<THandler> signal, THandler handler) where THandler : Delegate =>
        signal.Listen(handler, Lifetime, Clock.Guard);

    protected Routine Run(IEnumerable<Wait> steps) => Clock.Run(steps, Lifetime);

    protected Routine After(double seconds, Action action) => Clock.After(seconds, action, Lifetime);

    protected Routine After(Wait wait, Action action) => Clock.After(wait, action, Lifetime);
}
