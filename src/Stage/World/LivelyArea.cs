using SkiaSharp;

namespace Hollowmere.Stage;

/// <summary>The part of a view in which things have moved of late. It grows at once, and shrinks only now and then.</summary>
sealed class LivelyArea
{
    const int RememberedChanges = 45;

    SKRectI lately;
    int changes;

    public SKRectI Pixels { get; private set; }

    public static SKRectI Join(SKRectI one, SKRectI other) => one.IsEmpty ? other : other.IsEmpty ? one : SKRectI.Union(one, other);

    /// <summary>Takes a change in, and tells whether the area is another one now.</summary>
    public bool Follow(SKRectI changed)
    {
        var before = Pixels;
        (Pixels, lately) = (Join(Pixels, changed), Join(lately, changed));
        if (++changes % RememberedChanges == 0)
        {
            // Another area costs a repaint of everything, which a few pixels are not worth.
            if (lately.Width * lately.Height < 0.9 * Pixels.Width * Pixels.Height) Pixels = lately;
            lately = SKRectI.Empty;
        }
        return Pixels != before;
    }
}
