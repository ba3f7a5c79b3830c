/*
 * Times text readers on 16,000 and on 1,000 repeats of one part, and checks how the cost grows.
 * Run names the part and the reader for each case, Growth builds both texts and passes them to
 * Ratio, and LayOut serves the cases that need a layout.
 */
using Avalonia.Media;

namespace Hollowmere.Bench;

/// <summary>Served text costs in step with its length, not with the square.</summary>
sealed class MarkupBenchmark : Benchmark
{
    public override IEnumerable<Figure> Run()
    {
        yield return Growth("tags, laid out", "<b>a</b> ", text => LayOut(text, width: 400));
        yield return Growth("tags, laid out a letter per line", "<b>a</b> ", text => LayOut(text, width: 1));
        yield return Growth("lines, laid out", "a<br>", text => LayOut(text, width: 400));
        // The only closing bracket stands at the very end, far from the first openings.
        yield return Growth("unclosed tags", "<b", text => Markup.Parse(text + ">"));
        yield return Growth("unclosed link markers", "%startlink%a", text => RichTextUtils.Linkify(text));
        yield return Growth("unclosed link texts", "%linktext%a", text => RichTextUtils.Linkify("%startlink%a%endlink%" + text));
        yield return Growth("platform runs", "<HideOnPlatform OSX>a</HideOnPlatform>",
            text => PlatformText.RemoveHideOnPlatformText(text, "Linux", _ => { }));
    }

    static Figure Growth(string what, string part, Action<string> read)
    {
        // Sixteen times the text should cost about 16 times as much; growth with the square would
        // give 256, far over the limit of 20.
        var (many, few) = (string.Concat(Enumerable.Repeat(part, 16_000)), string.Concat(Enumerable.Repeat(part, 1_000)));
        return Ratio($"16,000 against 1,000 {what}", () => read(many), () => read(few), atMost: 20, rounds: 15);
    }

    static void LayOut(string markup, double width) =>
        new RichLayout(Markup.Parse(markup), new(Typeface.Default, 16, Brushes.Black), width).Dispose();
}
