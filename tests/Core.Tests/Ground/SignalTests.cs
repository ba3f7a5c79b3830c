using System.Runtime.CompilerServices;

namespace Hollowmere.Core.Tests;

public sealed class SignalTests
{
    [Fact]
    public void A_signal_that_is_done_with_goes_though_its_listeners_live_on()
    {
        using var life = new CancellationTokenSource();
        var (signal, listener) = ListenTo(life.Token);
        GC.Collect();
        Assert.False(signal.IsAlive || listener.IsAlive);
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    static (WeakReference Signal, WeakReference Listener) ListenTo(CancellationToken lifetime)
    {
        var (signal, listener) = (new Signal(), new List<int>());
        signal.Listen(() => listener.Add(1), lifetime);
        signal.Raise();
        return (new(signal), new(listener));
    }
}
