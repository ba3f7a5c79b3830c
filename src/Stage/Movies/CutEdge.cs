using System.Runtime.Intrinsics;
using SkiaSharp;

namespace Hollowmere.Stage;

/// <summary>
/// The pale margin that scissors leave around a puppet. Its file asks for a glow, which would take ten times as long as the puppet
/// itself, and fall apart into dashes where it is thinner than a pixel.
/// </summary>
static class CutEdge
{
    /// <summary>The edge's width in the movie's pixels, and the most that it may have in the screen's.</summary>
    const float Width = 4.6f, Widest = 16;

    static readonly SKColor Pale = new(0xFFFCF2DE);

    /// <summary>Draws a figure, and under it its edge.</summary>
    public static void Around(Action<SKCanvas> draw, SKCanvas canvas)
    {
        var (way, room) = (canvas.TotalMatrix, canvas.DeviceClipBounds);
        using var figure = SKSurface.Create(new SKImageInfo(Math.Max(1, room.Right), Math.Max(1, room.Bottom)));
        figure.Canvas.SetMatrix(way);
        draw(figure.Canvas);
        using var pixels = figure.PeekPixels();
        var width = Math.Min(Width * Math.Abs(way.ScaleY), Widest);
        var margin = (int)width + 1;
        using var edge = Widen(pixels, width, margin, out var painted);
        using var pale = new SKPaint { Color = Pale };
        using var restore = new SKAutoCanvasRestore(canvas);
        canvas.ResetMatrix();
        // Half of a movie's box is empty, and to draw nothing there would take as long as to draw a coat.
        canvas.ClipRect(SKRectI.Inflate(painted, margin, margin));
        canvas.DrawImage(edge, -margin, -margin, SKSamplingOptions.Default, pale);
        canvas.DrawSurface(figure, 0, 0);
    }

    /// <summary>The figure's silhouette, laid down at every offset within the width, and more faintly just beyond.</summary>
    static SKImage Widen(SKPixmap figure, float width, int margin, out SKRectI painted)
    {
        painted = SKRectI.Empty;
        using var silhouette = Blank(figure.Width, figure.Height);
        using var wider = Blank(figure.Width + 2 * margin, figure.Height + 2 * margin);
        figure.ReadPixels(silhouette.Info, silhouette.GetPixels(), silhouette.RowBytes);
        Span<byte> from = silhouette.GetPixelSpan(), to = wider.GetPixelSpan();
        var (fromRow, toRow, rows) = (silhouette.RowBytes, wider.RowBytes, figure.Height);
        for (var y = 0; y < rows; y++)
        {
            var row = from.Slice(y * fromRow, fromRow);
            if (row.IndexOfAnyExcept((byte)0) is not (>= 0 and var first)) continue;
            var last = row.LastIndexOfAnyExcept((byte)0);
            var inked = row[first..(last + Vector128<byte>.Count)];
            painted = LivelyArea.Join(painted, new(first, y, last + 1, y + 1));
            for (var down = -margin; down <= margin; down++)
            {
                for (var right = -margin; right <= margin; right++)
                {
                    var beyond = Math.Max(0, float.Sqrt(right * right + down * down) - width);
                    if (beyond < 1) Lay(inked, to[((y + margin + down) * toRow + first + margin + right)..], (byte)(255 * beyond));
                }
            }
        }
        wider.SetImmutable();
        return SKImage.FromBitmap(wider);
    }

    static void Lay(ReadOnlySpan<byte> row, Span<byte> onto, byte fainter)
    {
        var less = Vector128.Create(fainter);
        for (var x = 0; x + Vector128<byte>.Count <= row.Length; x += Vector128<byte>.Count)
        {
            var laid = Vector128.SubtractSaturate(Vector128.Create(row[x..]), less);
            Vector128.Max(Vector128.Create<byte>(onto[x..]), laid).CopyTo(onto[x..]);
        }
    }

    /// <summary>An empty mask. Each row has room to spare for one more vector, because <see cref="Lay"/> works in whole ones.</summary>
    static SKBitmap Blank(int width, int height)
    {
        var mask = new SKBitmap(width + Vector128<byte>.Count, height, SKColorType.Alpha8, SKAlphaType.Premul);
        mask.GetPixelSpan().Clear();
        return mask;
    }
}
