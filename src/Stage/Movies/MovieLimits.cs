using System.Text.Json;

namespace Hollowmere.Stage;

/// <summary>A tiny file can claim millions of frames, or unfold into millions of layers. It is weighed before anything is built.</summary>
static class MovieLimits
{
    const int MostBytes = 2 << 20, MostFrames = 10_000, LongestSide = 16_384, MostValues = 250_000, Deepest = 200;

    /// <summary>The most copies that the player makes for a repeater.</summary>
    const int Repeats = 1024;

    /// <exception cref="InvalidDataException">It is more than a movie needs to be.</exception>
    public static JsonDocument Read(byte[] file)
    {
        if (file.Length > MostBytes) throw TooMuch("bytes");
        var json = Parse(file);
        var movie = json.RootElement;
        var (first, last) = (Number("ip"), Number("op", otherwise: double.PositiveInfinity));
        if (Math.Abs(first) > MostFrames || last - first > MostFrames) throw TooMuch("frames");
        if (Math.Max(Number("w"), Number("h")) > LongestSide) throw TooMuch("pixels");
        var compositions = (movie.TryGetProperty("assets", out var assets) ? assets.EnumerateArray().ToArray() : [])
            .ToDictionary(asset => asset.GetProperty("id").ToString());
        var values = 0L;
        Weigh(movie, copies: 1, depth: 0);
        return json;

        double Number(string name, double otherwise = 0) =>
            movie.TryGetProperty(name, out var number) ? number.GetDouble() : otherwise;

        void Weigh(JsonElement value, long copies, int depth)
        {
            if ((values += copies) > MostValues || depth > Deepest) throw TooMuch("parts");
            if (value.ValueKind == JsonValueKind.Array)
            {
                foreach (var _ in value.EnumerateArray().Where(IsRepeater)) copies = Math.Min(copies * Repeats, MostValues);
                foreach (var item in value.EnumerateArray()) Weigh(item, copies, depth + 1);
            }
            if (value.ValueKind != JsonValueKind.Object) return;
            foreach (var member in value.EnumerateObject())
            {
                var meant = member.NameEquals("refId") && compositions.TryGetValue(member.Value.ToString(), out var composition)
                    ? composition
                    : member.Value;
                Weigh(meant, copies, depth + 1);
            }
        }
    }

    static JsonDocument Parse(byte[] file)
    {
        // With two members of one name, this could weigh the one and the movie player use the other.
        try { return JsonDocument.Parse(file, new() { AllowDuplicateProperties = false }); }
        catch (JsonException failure) { throw new InvalidDataException("This is no movie.", failure); }
    }

    static bool IsRepeater(JsonElement shape) =>
        shape.ValueKind == JsonValueKind.Object && shape.TryGetProperty("ty", out var kind) && kind.ToString() == "rp";

    static InvalidDataException TooMuch(string what) => new($"This movie has too many {what}.");
}
