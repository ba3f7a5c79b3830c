/*
 * Finds, for a position in the paragraph, the run of text or the picture that begins there.
 * GetTextRun looks up the piece and hands it to Run, which styles it through Properties and
 * returns letters or a PictureRun. Letters past visibleLetters stay in the layout and are only
 * painted transparent, so they keep their room while the text is typed out. Between calls index
 * and start must move together: start is the position of the first letter of pieces[index].
 */
using Avalonia.Media.Immutable;
using Avalonia.Media.TextFormatting;

namespace Hollowmere.Stage;

/// <summary>Hands one paragraph's pieces to the toolkit's text layout.</summary>
sealed class RichTextSource(List<Piece> pieces, TextDress dress, int visibleLetters) : ITextSource
{
    // The layout asks from front to back, so the search goes on where it stopped.
    int index, start;

    /// <summary>
    /// With pieces 3 and 5 long, position 4 lands in the second: start becomes 3, and the run
    /// begins at its letter 1.
    /// </summary>
    public TextRun? GetTextRun(int textSourceIndex)
    {
        while (textSourceIndex < start) start -= pieces[--index].Length;
        while (index < pieces.Count && textSourceIndex >= start + pieces[index].Length) start += pieces[index++].Length;
        return index < pieces.Count
            ? Run(pieces[index], textSourceIndex - start, visibleLetters - textSourceIndex)
            : new TextEndOfParagraph();
    }

    TextRun Run(Piece piece, int from, int lettersLeft)
    {
        var properties = Properties(piece.Look, isShown: lettersLeft > 0);
        if (piece.Picture is not null) return new PictureRun(piece, properties, isShown: lettersLeft > 0);
        var length = piece.Length - from;
        // A run has one brush, so a piece is cut where the visible letters end. Of 10 letters with
        // 4 visible, the first run takes 4; at position 4 none are left, and the other 6 come
        // transparent.
        return new TextCharacters(piece.Text.AsMemory(from, lettersLeft > 0 ? Math.Min(length, lettersLeft) : length), properties);
    }

    GenericTextRunProperties Properties(Look look, bool isShown)
    {
        var face = dress.Typeface;
        var lines = look.Struck ? TextDecorations.Strikethrough : look.Underline ? TextDecorations.Underline : null;
        var brush = !isShown ? Brushes.Transparent
            : look.Color is not { } color ? dress.Foreground
            : dress.IsAsWritten ? new ImmutableSolidColorBrush(color)
            : RichLayout.Paint(color, dress.Foreground);
        return new(new Typeface(face.FontFamily, look.Italic ? FontStyle.Italic : face.Style, look.Bold ? FontWeight.Bold : face.Weight),
            (look.Size ?? dress.FontSize) * look.Scale, lines, brush, fontFeatures: RichLayout.EvenFigures);
    }

    sealed class PictureRun(Piece piece, TextRunProperties properties, bool isShown) : DrawableTextRun
    {
        /// <summary>
        /// At font size 20 the side is 24, of which Baseline puts 18 above the line and 6 below.
        /// </summary>
        double Side => properties.FontRenderingEmSize * 1.2;

        public override int Length => 1;
        public override TextRunProperties Properties => properties;
        /// <summary>An icon takes up less than its box: it has air around it, and what follows may stand in that.</summary>
        public override Size Size => new(piece.Index is null ? Side * 0.9 : Side + 1, Side);
        public override double Baseline => Side * 0.75;

        public override void Draw(DrawingContext drawingContext, Point origin)
        {
            if (!isShown) return;
            var box = new Rect(origin, new Size(Side, Side));
            if (piece.Index is { } index) RichLayout.DrawSprite(drawingContext, piece.Picture!, index, box);
            else Icon.Draw(drawingContext, piece.Picture, properties.ForegroundBrush, box.Deflate(Side * 0.08));
        }
    }
}
