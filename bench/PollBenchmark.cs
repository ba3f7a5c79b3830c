/*
 * Connects a network service to a practice town, waits until the line is up, and then polls it in
 * a tight loop to count the bytes allocated.
 */
namespace Hollowmere.Bench;

/// <summary>The poll runs in every frame, and nearly always finds nothing.</summary>
public sealed class PollBenchmark : Benchmark
{
    const int Polls = 100_000;

    public override IEnumerable<Figure> Run()
    {
        var clock = new Clock();
        var log = new Log(clock);
        using var town = new PracticeTown(clock, log, new() { ServesFiles = false });
        var network = new VYXNetworkService(town.Profile, clock, log.For("Network"));
        network.Connect();
        clock.PassUntil(() => network.IsConnected);
        long allocated = 0;
        var milliseconds = Milliseconds(() =>
        {
            network.Poll();
            // The poll before this one takes up what is still waiting, so that it isn't counted.
            // The counter covers this thread alone.
            var before = GC.GetAllocatedBytesForCurrentThread();
            for (var count = 0; count < Polls; count++) network.Poll();
            allocated = GC.GetAllocatedBytesForCurrentThread() - before;
        });
        network.Disconnect();
        yield return new($"Bytes allocated by {Polls} polls without data", allocated, 0,
            $"[{milliseconds * 1000 / Polls:0.00} µs a poll]");
    }
}
