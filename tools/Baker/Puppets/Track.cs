using System.Numerics;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using static Hollowmere.Baker.Lottie;

namespace Hollowmere.Baker;

/// <summary>One value of a joint over time, written "0:0 12^-8 20v0": a frame, the way to get there, the value.</summary>
sealed partial record Track(IReadOnlyList<Track.Key> Keys)
{
    public const char Smooth = ':', Jump = '=', Rise = '^', Fall = 'v', Steady = '/';

    public readonly record struct Key(int Frame, char Way, Vector2 Value);

    public static Track Constant(Vector2 value) => new([new(0, Jump, value)]);

    public static Track Parse(string text) => new([.. Steps(text).Select(step => new Key(step.Frame, step.Way, Vector(step.Value)))]);

    /// <summary>A text without frames is one step that lasts.</summary>
    public static List<(int Frame, char Way, string Value)> Steps(string text) => !Step().IsMatch(text) ? [(0, Jump, text)]
        : [.. Step().Matches(text).Select(step => (int.Parse(step.Groups[1].Value), step.Groups[2].Value[0], step.Groups[3].Value))];

    /// <summary>"3,4", or "3" for the same on both axes.</summary>
    public static Vector2 Vector(string text) => new(float.Parse(text.Split(',')[0]), float.Parse(text.Split(',')[^1]));

    public Track Map(Func<Vector2, Vector2> change) => new([.. Keys.Select(key => key with { Value = change(key.Value) })]);

    public Track Delayed(int frames) => new([.. Keys.Select(key => key with { Frame = key.Frame + frames })]);

    public Track Repeated(int period, int frames) => Keys.Count == 1 ? this
        : new([.. Enumerable.Range(0, (frames + period - 1) / period)
            .SelectMany(round => Delayed(round * period).Keys).DistinctBy(key => key.Frame)]);

    /// <summary>A constant and another track are combined; of two that both change, the later one holds.</summary>
    public Track With(Track later, Func<Vector2, Vector2, Vector2> combine) =>
        Keys.Count == 1 ? later.Map(value => combine(Keys[0].Value, value))
        : later.Keys.Count == 1 ? Map(value => combine(value, later.Keys[0].Value))
        : later;

    public bool IsAlways(float value) => Keys.All(key => key.Value == new Vector2(value));

    public JsonObject ToPairs() => Keys.Count == 1 ? Still(Pair(Keys[0].Value)) : ToKeyframes(Pair);

    public JsonObject ToNumbers() => Keys.Count == 1 ? Still(Whole(Keys[0].Value.X)) : ToKeyframes(value => [Whole(value.X)]);

    JsonObject ToKeyframes(Func<Vector2, JsonArray> write) => new()
    {
        ["a"] = 1,
        ["k"] = List(Keys.Select((key, index) =>
        {
            var frame = new JsonObject { ["t"] = key.Frame, ["s"] = write(key.Value) };
            // Lottie keeps the way on the key that is left, not on the one that is reached.
            var way = index + 1 < Keys.Count && Keys[index + 1].Value != key.Value ? Keys[index + 1].Way : Steady;
            if (way == Jump) frame["h"] = 1;
            else if (way != Steady) (frame["o"], frame["i"]) = (Handle(way == Rise ? 0 : .4, 0), Handle(way == Fall ? 1 : .6, 1));
            return frame;
        })),
    };

    static JsonObject Handle(double x, double y) => new() { ["x"] = x, ["y"] = y };

    [GeneratedRegex(@"(\d+)([:=^v/])(\S+)")]
    private static partial Regex Step();
}
