using System.Globalization;
using System.Text;

namespace Hollowmere.Stage;

/// <summary>How a stretch of text looks. What is unset comes from the label.</summary>
public readonly record struct Look(
    Color? Color, double Scale, double? Size, bool Bold, bool Italic, bool Underline, bool Struck, string? Link,
    TextAlignment? Alignment, double Indent);

/// <summary>A stretch of text, or one inline picture: an icon by name, or number <paramref name="Index"/> of a set.</summary>
public readonly record struct Piece(string Text, Look Look, string? Picture = null, int? Index = null)
{
    public int Length => Picture is null ? Text.Length : 1;
}

/// <summary>
/// Reads rich text: b, i, u, s, color=, size= (points or %), link=, style=, align=, indent=, br, icon=name, sprite=n, sprite="set" index=n.
/// It never fails: an unknown tag is text, an open tag lasts to the end, and each kind of tag nests on its own.
/// </summary>
public static class Markup
{
    const int LongestTag = 400;

    static readonly char[] Brackets = ['<', '>'];
    static readonly HashSet<string> Pairs = ["b", "i", "u", "s", "color", "size", "link", "style", "align", "indent", "voffset"];

    /// <summary>Makes text that a player typed harmless: no tag can begin in it, and no new line, which would pass for another's.</summary>
    public static string Defuse(string typed) => DefuseKeepingLines(typed).RemoveNewLines();

    /// <summary>Like <see cref="Defuse"/>, but keeps the lines: for a will or a note on its own paper, never for a chat.</summary>
    public static string DefuseKeepingLines(string typed) => typed.Replace('<', '«').Replace('\v', '\n').ReplaceLineEndings("\n");

    /// <summary>What a failure says, for a player. Its message may have markup of its own, which is meant for the log.</summary>
    public static string Describe(Exception failure) => Defuse(ToPlainText(failure.Message));

    public static string ToPlainText(string markup) => string.Concat(Parse(markup).Select(piece => piece.Text));

    public static List<Piece> Parse(string markup)
    {
        List<Piece> pieces = [];
        Dictionary<string, Stack<string>> open = [];
        var text = new StringBuilder();
        for (var at = 0; at < markup.Length; at++)
        {
            var end = markup[at] == '<' ? markup.IndexOfAny(Brackets, at + 1, Math.Min(LongestTag, markup.Length - at) - 1) : -1;
            if (end > 0 && markup[end] == '>' && TakeTag(markup[(at + 1)..end])) at = end;
            else if (markup[at] != '\r') text.Append(markup[at]);
        }
        Flush();
        return pieces;

        bool TakeTag(string tag)
        {
            var (name, value) = tag.Split('=', 2) is [var before, var after] ? (before, after) : (tag, "");
            name = name.ToLowerInvariant();
            if (name is "br" or "br/") text.Append('\n');
            else if (name is "icon" or "sprite")
            {
                Flush();
                pieces.Add(Picture(name, value, LookOf(open)));
            }
            else if (Pairs.Contains(name.TrimStart('/')))
            {
                Flush();
                if (name[0] == '/') open.GetValueOrDefault(name[1..])?.TryPop(out _);
                else
                {
                    if (!open.TryGetValue(name, out var values)) open[name] = values = [];
                    values.Push(value.Trim('"', '\'', ' '));
                }
            }
            else return false;
            return true;
        }

        void Flush()
        {
            if (text.Length > 0) pieces.Add(new(text.ToString(), LookOf(open)));
            text.Clear();
        }
    }

    static Piece Picture(string tag, string value, Look look)
    {
        if (tag == "icon") return new("", look, value.Trim('"'));
        var (set, index) = value.Split(" index=") is [var name, var number] ? (name, number) : ("", value);
        return new("", look, set.Trim('"'), (int)(Number(index.Trim('"')) ?? 0));
    }

    static Look LookOf(Dictionary<string, Stack<string>> open)
    {
        var size = Top("size") ?? "";
        return new Look(
            Color: ColorOf(Top("color")),
            Scale: size.EndsWith('%') ? Math.Clamp((Number(size[..^1]) ?? 100) / 100, 0.3, 4) : 1,
            Size: Number(size) is { } points ? Math.Clamp(points, 6, 120) : null,
            Bold: Top("b") is not null || Top("style") is not null,
            Italic: Top("i") is not null,
            Underline: Top("u") is not null || Top("style") is not null,
            Struck: Top("s") is not null,
            Link: Top("link"),
            Alignment: Top("align") switch
            {
                "left" => TextAlignment.Left, "center" => TextAlignment.Center, "right" => TextAlignment.Right, _ => null,
            },
            Indent: Math.Clamp(Number(Top("indent")?.Replace("em", "")) ?? 0, 0, 10));

        string? Top(string name) => open.TryGetValue(name, out var values) && values.TryPeek(out var value) ? value : null;
    }

    /// <summary>In this markup the opacity comes last: #RGBA, #RRGGBBAA.</summary>
    public static Color? ColorOf(string? text)
    {
        if (text is ['#', ..] and { Length: 5 or 9 }) text = $"#{text[^(text.Length / 4)..]}{text[1..^(text.Length / 4)]}";
        return Color.TryParse(text, out var color) ? color : null;
    }

    static double? Number(string? text) =>
        double.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) && double.IsFinite(number) ? number : null;
}
