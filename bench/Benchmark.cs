using System.Diagnostics;

namespace Hollowmere.Bench;

/// <summary>A measured number and the most that it may be.</summary>
public sealed record Figure(string What, double Value, double AtMost, string Detail = "")
{
    public bool IsMet => Value <= AtMost;

    public override string ToString() =>
        FormattableString.Invariant($"{(IsMet ? "ok    " : "MISSED")} {Value,8:0.00} (at most {AtMost})  {What}  {Detail}");
}

/// <summary>Derive from this, and the program finds it. The toolkit runs headless, on the calling thread.</summary>
public abstract class Benchmark
{
    public abstract IEnumerable<Figure> Run();

    /// <summary>Times the two in turns, so that a busy machine slows both alike, and compares the medians of the warm rounds.</summary>
    protected static Figure Ratio(string what, Action ours, Action yardstick, double atMost, int rounds = 60)
    {
        var times = Enumerable.Range(0, 2 * rounds)
            .Select(_ => (Ours: Milliseconds(ours), Yardstick: Milliseconds(yardstick))).ToList()[rounds..];
        return Ratio(what, Median(times.Select(time => time.Ours)), Median(times.Select(time => time.Yardstick)), atMost);
    }

    protected static Figure Ratio(string what, double oursMs, double yardstickMs, double atMost) =>
        new(what, oursMs / yardstickMs, atMost, FormattableString.Invariant($"[{oursMs:0.###} ms against {yardstickMs:0.###} ms]"));

    protected static double Median(IEnumerable<double> values)
    {
        var sorted = values.Order().ToList();
        return sorted[sorted.Count / 2];
    }

    protected static double Milliseconds(Action action)
    {
        var start = Stopwatch.GetTimestamp();
        action();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }
}
