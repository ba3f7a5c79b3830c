using Avalonia.Media.Immutable;
using Avalonia.Media.TextFormatting;

namespace Hollowmere.Stage;

/// <summary>How rich text looks where its markup says nothing.</summary>
public readonly record struct TextDress(
    Typeface Typeface, double FontSize, IBrush? Foreground, TextAlignment Alignment = TextAlignment.Left)
{
    public bool IsOneLine { get; init; }
    public TextSpacing Spacing { get; init; }

    /// <summary>Whether the markup's colours are kept, and not traded for the program's.</summary>
    public bool IsAsWritten { get; init; }

    /// <summary>0 leaves it to the font.</summary>
    internal double LineHeight => Spacing.Line != 0 && Typeface.GlyphTypeface.Metrics is var font
        ? FontSize * Math.Max(0.1, (double)font.LineSpacing / font.DesignEmHeight + Spacing.Line)
        : 0;
}

/// <summary>Rich text laid out for one width. Labels hold one; so can anything that draws many lines by itself.</summary>
public sealed class RichLayout : IDisposable
{
    /// <summary>Longer text is cut, because it may come from the server, and is laid out within one frame.</summary>
    const int MostLetters = 12_000, MostPiecesAndLines = 2_000;

    readonly List<(TextLayout Layout, Point At, List<Piece> Pieces)> paragraphs = [];

    /// <param name="visibleLetters">Later letters keep their place, but are not painted.</param>
    public RichLayout(IReadOnlyList<Piece> pieces, TextDress dress, double width, int visibleLetters = int.MaxValue)
    {
        foreach (var line in Paragraphs(Bounded(pieces)))
        {
            var top = Size.Height + (paragraphs.Count > 0 ? dress.Spacing.Paragraph * dress.FontSize : 0);
            // A picture before an indent is a bullet: it hangs in the margin of the lines that follow it.
            var hasBullet = line is [{ Picture: not null } bullet, var next, ..] && next.Look.Indent > bullet.Look.Indent;
            if (hasBullet) Add(line[..1], top);
            Add(hasBullet ? line[1..] : line, top);
            visibleLetters--;
        }

        void Add(List<Piece> line, double top)
        {
            var first = line.FirstOrDefault().Look;
            var indent = first.Indent * dress.FontSize;
            var room = Math.Max(1, width - indent);
            var plain = new GenericTextRunProperties(dress.Typeface, dress.FontSize, null, dress.Foreground);
            var paragraph = new GenericTextParagraphProperties(plain, first.Alignment ?? dress.Alignment,
                dress.IsOneLine ? TextWrapping.NoWrap : TextWrapping.Wrap, dress.LineHeight, dress.Spacing.Letter * dress.FontSize);
            var layout = WithWidth(room);
            if (paragraph.TextAlignment == TextAlignment.Center && layout.TextLines.Count > 1) layout = Evened(layout, line, WithWidth);
            paragraphs.Add((layout, new(indent + (double.IsFinite(room) ? (room - layout.MaxWidth) / 2 : 0), top), line));
            Size = new(Math.Max(Size.Width, indent + layout.WidthIncludingTrailingWhitespace), Math.Max(0, top + layout.Height));
            visibleLetters -= line.Sum(piece => piece.Length);

            TextLayout WithWidth(double width) => new(new RichTextSource(line, dress, visibleLetters), paragraph,
                dress.IsOneLine ? TextTrimming.CharacterEllipsis : null, width);
        }
    }

    /// <summary>Figures as high as capitals. Among old-style ones a zero reads as the letter o.</summary>
    public static FontFeatureCollection EvenFigures { get; } = [new() { Tag = "lnum", Value = 1 }];

    /// <summary>Draws number n of a named set of inline pictures; the program says how.</summary>
    public static Action<DrawingContext, string, int, Rect> DrawSprite { get; set; } = (_, _, _, _) => { };

    /// <summary>Lets the program trade the markup's colours for ones that suit it, knowing the colour of the text around.</summary>
    public static Func<Color, IBrush?, IBrush> Paint { get; set; } = (color, _) => new ImmutableSolidColorBrush(color);

    public Size Size { get; private set; }

    /// <summary>A single line was too long, and ends with an ellipsis.</summary>
    public bool IsCut => paragraphs.Exists(paragraph => paragraph.Layout.TextLines.Any(line => line.HasCollapsed));

    /// <summary>A word was too long for a line, and goes on in the next.</summary>
    public bool BreaksWords => paragraphs.Exists(paragraph => BreaksAWord(paragraph.Layout, TextOf(paragraph.Pieces)));

    public static bool BreaksAWord(TextLayout layout, string text) => layout.TextLines.Skip(1).Select(line => line.FirstTextSourceIndex)
        .Any(start => start < text.Length && char.IsLetterOrDigit(text[start - 1]) && char.IsLetterOrDigit(text[start]));

    /// <summary>The sizes and colours in which the letters stand.</summary>
    public IEnumerable<(double FontSize, IBrush? Ink)> Hands =>
        Runs().Select(each => (each.Run.Properties.FontRenderingEmSize, each.Run.Properties.ForegroundBrush));

    public void Draw(DrawingContext context, Point origin)
    {
        foreach (var (layout, at, _) in paragraphs) layout.Draw(context, origin + at);
    }

    /// <summary>The letters that show, without pictures, each with its place and colour. Bent text comes letter by letter.</summary>
    internal IEnumerable<(GlyphRun Glyphs, Matrix Place, IBrush? Brush)> Glyphs(Func<Point, Matrix>? bend)
    {
        foreach (var (run, start) in Runs())
        {
            var (pen, brush) = (start, run.Properties.ForegroundBrush);
            if (brush == Brushes.Transparent) continue;
            if (bend is null) yield return (run.GlyphRun, Matrix.CreateTranslation(pen.X, pen.Y - run.GlyphRun.BaselineOrigin.Y), brush);
            else foreach (var glyph in run.GlyphRun.GlyphInfos)
            {
                using var letter =
                    new GlyphRun(run.GlyphRun.GlyphTypeface, run.GlyphRun.FontRenderingEmSize, default, new[] { glyph }, pen);
                yield return (letter, bend(pen + new Point(glyph.GlyphAdvance / 2, 0)), brush);
                pen += new Point(glyph.GlyphAdvance, 0);
            }
        }
    }

    internal Geometry Shape(Func<Point, Matrix>? bend) => new GeometryGroup
    {
        FillRule = FillRule.NonZero,
        Children = [.. Glyphs(bend).Select(each => new GeometryGroup
        {
            FillRule = FillRule.NonZero, Children = [each.Glyphs.BuildGeometry()], Transform = new MatrixTransform(each.Place),
        })],
    };

    public string? LinkAt(Point point)
    {
        foreach (var (layout, at, pieces) in paragraphs)
        {
            var start = 0;
            foreach (var piece in pieces)
            {
                if (piece.Look.Link is { } link && layout.HitTestTextRange(start, piece.Length).Any(box => box.Contains(point - at)))
                    return link;
                start += piece.Length;
            }
        }
        return null;
    }

    public void Dispose() => paragraphs.ForEach(paragraph => paragraph.Layout.Dispose());

    IEnumerable<(ShapedTextRun Run, Point Pen)> Runs()
    {
        foreach (var (layout, at, _) in paragraphs)
        {
            var top = at.Y;
            foreach (var line in layout.TextLines)
            {
                var pen = new Point(at.X + line.Start, top + line.Baseline);
                foreach (var run in line.TextRuns.OfType<DrawableTextRun>())
                {
                    if (run is ShapedTextRun letters) yield return (letters, pen);
                    pen += new Point(run.Size.Width, 0);
                }
                top += line.Height;
            }
        }
    }

    /// <summary>The same text in the narrowest width that needs no more lines, so that no single word is left over for the last one.</summary>
    static TextLayout Evened(TextLayout widest, List<Piece> pieces, Func<double, TextLayout> withWidth)
    {
        const double Step = 4;
        var text = TextOf(pieces);
        var best = widest;
        var tooNarrow = widest.TextLines.Sum(line => line.Width) / widest.TextLines.Count - Step;
        for (var enough = widest.Width; enough - tooNarrow > Step;)
        {
            var width = (tooNarrow + enough) / 2;
            var narrower = withWidth(width);
            var isWorse = narrower.TextLines.Count > widest.TextLines.Count || BreaksAWord(narrower, text);
            (isWorse ? narrower : best).Dispose();
            if (isWorse) tooNarrow = width;
            else (enough, best) = (width, narrower);
        }
        return best;
    }

    static string TextOf(IEnumerable<Piece> pieces) => string.Concat(pieces.Select(piece => piece.Picture is null ? piece.Text : " "));

    static IEnumerable<Piece> Bounded(IEnumerable<Piece> pieces)
    {
        var (letters, parts) = (0, 0);
        foreach (var piece in pieces)
        {
            parts++;
            var taken = 0;
            while (taken < piece.Text.Length && letters < MostLetters && parts <= MostPiecesAndLines)
            {
                if (piece.Text[taken] == '\n') parts++;
                taken++;
                letters++;
            }
            if (taken < piece.Text.Length || parts > MostPiecesAndLines)
            {
                yield return new(piece.Text[..taken] + '…', piece.Look);
                yield break;
            }
            yield return piece;
        }
    }

    static IEnumerable<List<Piece>> Paragraphs(IEnumerable<Piece> pieces)
    {
        List<Piece> line = [];
        foreach (var piece in pieces)
        {
            if (piece.Picture is not null) line.Add(piece);
            foreach (var (index, text) in piece.Text.Split('\n').Index())
            {
                if (index > 0)
                {
                    yield return line;
                    line = [];
                }
                if (text.Length > 0) line.Add(piece with { Text = text });
            }
        }
        yield return line;
    }
}
