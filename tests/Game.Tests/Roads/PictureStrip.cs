/*
 * Collects frames of a rehearsal with Add and lays them out in Save as one sheet, three to a row,
 * each under its caption. The bitmaps belong to this class until Save disposes of them, so Save
 * comes once, after the last Add.
 */
using SkiaSharp;

namespace Hollowmere.Game.Tests;

/// <summary>Moments of a rehearsal, side by side in one picture.</summary>
sealed class PictureStrip(Rehearsal r)
{
    const int Columns = 3, Width = 854, Height = 480, Caption = 28;

    readonly List<(string Caption, SKBitmap Picture)> moments = [];

    public IEnumerable<string> Captions => moments.Select(moment => moment.Caption);

    public void Add(string caption)
    {
        using var frame = r.Look();
        var picture = new SKBitmap(frame.PixelSize.Width, frame.PixelSize.Height, SKColorType.Bgra8888, SKAlphaType.Premul);
        // The pixels are copied, because the frame is disposed of at the end of this method.
        frame.CopyPixels(new(frame.PixelSize), picture.GetPixels(), picture.ByteCount, picture.RowBytes);
        moments.Add((caption, picture));
    }

    /// <summary>Saves artifacts/pictures/name.jpg.</summary>
    public void Save(string name)
    {
        // The rows are rounded up: 4 moments give (4 + 2) / 3 = 2 rows, a sheet of 2562 by 1016.
        // At least one moment is needed, or the height is 0.
        using var sheet = SKSurface.Create(new SKImageInfo(Columns * Width, (moments.Count + Columns - 1) / Columns * (Height + Caption)));
        using var font = new SKFont { Size = 20 };
        using var ink = new SKPaint();
        sheet.Canvas.Clear(SKColors.White);
        foreach (var (index, (caption, picture)) in moments.Index())
        {
            // Index 4 lands in column 1 of row 1, at (854, 508).
            var (x, y) = (index % Columns * Width, index / Columns * (Height + Caption));
            using var image = SKImage.FromBitmap(picture);
            sheet.Canvas.DrawText(caption, x + 8, y + 21, SKTextAlign.Left, font, ink);
            sheet.Canvas.DrawImage(image, SKRect.Create(x, y + Caption, Width, Height), new SKSamplingOptions(SKFilterMode.Linear));
            picture.Dispose();
        }
        var path = Path.Combine(Rehearsal.PictureFolder, name + ".jpg");
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        using var pixels = sheet.PeekPixels();
        using var file = File.Create(path);
        pixels.Encode(file, SKEncodedImageFormat.Jpeg, 88);
    }
}
