namespace Hollowmere.Stage;

/// <summary>Room added after each letter, line, paragraph and word, in shares of the font's size.</summary>
public readonly record struct TextSpacing(double Letter, double Line, double Paragraph, double Word = 0)
{
    const double BlankWidth = 0.2, WidestGap = 2;

    /// <summary>The toolkit spaces no words, so each blank becomes several, each as small as makes the wanted gap.</summary>
    internal List<Piece> SpaceWords(List<Piece> pieces)
    {
        if (Word == 0) return pieces;
        var blanks = Math.Clamp(BlankWidth + Word, BlankWidth / 10, WidestGap) / BlankWidth;
        var gap = new string(' ', (int)Math.Ceiling(blanks));
        List<Piece> spaced = [];
        foreach (var piece in pieces)
            foreach (var (index, word) in piece.Text.Split(' ').Index())
            {
                if (index > 0) spaced.Add(new(gap, piece.Look with { Scale = piece.Look.Scale * blanks / gap.Length }));
                if (word.Length > 0 || piece.Picture is not null) spaced.Add(piece with { Text = word });
            }
        return spaced;
    }
}
