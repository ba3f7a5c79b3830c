namespace Hollowmere.Stage;

/// <summary>Room added after each letter, line and paragraph, in shares of the font's size.</summary>
public readonly record struct TextSpacing(double Letter, double Line, double Paragraph);
