using System.Numerics;
using SkiaSharp;

namespace Hollowmere.Stage;

/// <summary>One frame of a movie as pixels, trimmed of its empty margins. A frame that shows nothing has no picture.</summary>
/// <param name="Corner">Where the picture begins, in pixels from the movie's top left corner.</param>
sealed record Cel(SKImage? Picture, Vector2 Corner) : IDisposable
{
    const int LongestSide = 4096;

    public long Bytes => Picture?.Info.BytesSize ?? 0;

    public static Cel Paint(Movie movie, int frame, Vector2 scale)
    {
        var size = Vector2.Clamp(movie.Size * Vector2.Abs(scale) + Vector2.One, Vector2.One, new(LongestSide));
        using var surface = SKSurface.Create(new SKImageInfo((int)size.X, (int)size.Y));
        // A mirrored movie lies on the other side of its corner.
        var corner = Vector2.Round(Vector2.Min(movie.Size * scale, Vector2.Zero));
        surface.Canvas.SetMatrix(SKMatrix.CreateScaleTranslation(scale.X, scale.Y, -corner.X, -corner.Y));
        movie.Draw(frame, surface.Canvas);
        using var pixels = surface.PeekPixels();
        var painted = PaintedPart(pixels);
        return new(painted.IsEmpty ? null : surface.Snapshot(painted), corner + new Vector2(painted.Left, painted.Top));
    }

    public void Dispose() => Picture?.Dispose();

    static SKRectI PaintedPart(SKPixmap picture)
    {
        var pixels = picture.GetPixelSpan<uint>();
        var (left, top, right, bottom) = (picture.Width, picture.Height, 0, 0);
        for (var y = 0; y < picture.Height; y++)
        {
            var row = pixels.Slice(y * picture.Width, picture.Width);
            if (row.IndexOfAnyExcept(0u) is not (>= 0 and var first)) continue;
            (left, right) = (Math.Min(left, first), Math.Max(right, row.LastIndexOfAnyExcept(0u) + 1));
            (top, bottom) = (Math.Min(top, y), y + 1);
        }
        return bottom == 0 ? SKRectI.Empty : new(left, top, right, bottom);
    }
}
