using System.Numerics;
using System.Text.Json.Nodes;
using SkiaSharp;

namespace Hollowmere.Baker;

/// <summary>The small words of the Lottie format. Whatever has its default value is left out, and lengths are whole numbers.</summary>
static class Lottie
{
    /// <summary>A movie's pixels to one unit of the drawings: fine enough to round every point.</summary>
    public const int Fineness = 4;

    public static JsonObject Still(JsonNode value) => new() { ["k"] = value };

    public static JsonArray List(IEnumerable<JsonNode?> items) => [.. items];

    public static JsonArray Pair(Vector2 value) => [Whole(value.X), Whole(value.Y)];

    public static JsonArray Point(SKPoint point) => Pair(new Vector2(point.X, point.Y) * Fineness);

    public static JsonObject Colour(SKColor colour) => Still(new JsonArray(Share(colour.Red), Share(colour.Green), Share(colour.Blue)));

    public static int Whole(float value) => (int)MathF.Round(value);

    static double Share(byte channel) => Math.Round(channel / 255.0, 2);
}
