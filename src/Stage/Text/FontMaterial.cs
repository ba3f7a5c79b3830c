namespace Hollowmere.Stage;

public enum FontUnderlayType { None, Normal, Inner }

/// <summary>How letters are finished: thicker or thinner, outlined, shadowed or sunk. Lengths are shares of the font's size.</summary>
public sealed record FontMaterial
{
    public static FontMaterial Plain { get; } = new();

    /// <summary>Below 0 the letters get thinner.</summary>
    public double FaceDilate { get; init; }

    /// <summary>Null for letters without an outline.</summary>
    public IBrush? OutlineColor { get; init; }
    public double OutlineWidth { get; init; } = 1.0 / 18;
    public double OutlineSoftness { get; init; }

    /// <summary>The shadow: behind the letters, or within them as if they were cut into the paper.</summary>
    public FontUnderlayType UnderlayType { get; init; }
    public IBrush UnderlayColor { get; init; } = Brushes.Black;
    public Point UnderlayOffset { get; init; } = new(0.035, 0.035);
    public double UnderlayDilate { get; init; }
    public double UnderlaySoftness { get; init; } = 0.015;
}

/// <summary>A colour for each corner of a text, which blend across it.</summary>
public sealed record ColorGradient(Color TopLeft, Color TopRight, Color BottomLeft, Color BottomRight);
