using System.Text.RegularExpressions;
using System.Xml.Linq;
using SkiaSharp;

namespace Hollowmere.Baker;

/// <summary>A member of the cast: its colours, and the words that choose its parts and moves.</summary>
sealed partial record Costume(IReadOnlyDictionary<string, string> Words)
{
    /// <summary>Collects the words of several elements. Of two with one name, the later holds.</summary>
    public static Costume Of(params XElement[] sources) =>
        new(sources.Attributes().GroupBy(word => word.Name.LocalName).ToDictionary(word => word.Key, word => word.Last().Value));

    public Costume Tinted(string? colour) => colour is null ? this : new(new Dictionary<string, string>(Words) { ["tint"] = colour });

    /// <summary>The names in a list such as "cheeks {whiskers}". One that needs a word which this costume lacks is left out.</summary>
    public IEnumerable<string> Fill(string? names) => (names ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries)
        .Select(name => Blank().Replace(name, blank => Words.GetValueOrDefault(blank.Groups[1].Value, blank.Value)))
        .Where(name => !name.Contains('{'));

    /// <summary>"#b23a48", "coat", or a shade: "coat-30" is 30 % darker, "coat+30" as much lighter.</summary>
    public SKColor Colour(string text)
    {
        if (text.StartsWith('#')) return SKColor.Parse(text);
        var sign = text.IndexOfAny(['+', '-']);
        if (sign < 0) return Colour(Words.GetValueOrDefault(text) ?? throw new InvalidDataException($"There is no colour '{text}'."));

        var (from, share) = (Colour(text[..sign]), int.Parse(text[(sign + 1)..]) / 100.0);
        var to = text[sign] == '+' ? SKColors.White : new SKColor(0x1e, 0x10, 0x20);
        return new(Mix(from.Red, to.Red), Mix(from.Green, to.Green), Mix(from.Blue, to.Blue));

        byte Mix(byte a, byte b) => (byte)Math.Round(a + (b - a) * share);
    }

    [GeneratedRegex(@"\{(\w+)\}")]
    private static partial Regex Blank();
}
