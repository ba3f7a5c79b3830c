/*
 * Decodes a file's bytes as a compressed texture if they are one, and otherwise through Skia's
 * codecs. The public methods build on the Decode that returns an SKBitmap: one scales the result
 * into an Avalonia bitmap, the other wraps it unscaled as an SKImage.
 */
using Avalonia.Media.Imaging;
using Avalonia.Platform;
using SkiaSharp;

namespace Hollowmere.Game;

/// <summary>Turns a picture's file into pixels. Safe on any thread.</summary>
public static class PictureFile
{
    /// <summary>Scaled down, never up, to the size at which it will be shown in so much room.</summary>
    public static Bitmap Decode(byte[] file, PixelSize room, Stretch stretch)
    {
        using var whole = Decode(file);
        var scale = stretch.CalculateScaling(room.ToSize(1), new Size(whole.Width, whole.Height), StretchDirection.DownOnly);
        // A very thin picture keeps at least one pixel: 2000 by 1 at a scale of 0.1 becomes 200 by
        // 1, not 200 by 0.
        var size = new PixelSize(Math.Max(1, (int)Math.Round(whole.Width * scale.X)), Math.Max(1, (int)Math.Round(whole.Height * scale.Y)));
        // Linear filtering blends only neighbouring pixels, so below half size it would skip some.
        // Mipmaps average them first.
        var sampling = new SKSamplingOptions(SKFilterMode.Linear, scale.X < 0.5 ? SKMipmapMode.Linear : SKMipmapMode.None);
        using var scaled = whole.Resize(new SKImageInfo(size.Width, size.Height, SKColorType.Bgra8888, whole.AlphaType), sampling);
        var alpha = whole.AlphaType == SKAlphaType.Opaque ? AlphaFormat.Opaque : AlphaFormat.Premul;
        return new Bitmap(PixelFormats.Bgra8888, alpha, scaled.GetPixels(), size, new Vector(96, 96), scaled.RowBytes);
    }

    /// <summary>At full size, for a <see cref="Sprite"/>.</summary>
    public static SKImage DecodeSprite(byte[] file)
    {
        using var whole = Decode(file);
        // Skia copies a mutable bitmap's pixels into the image, but can share those of an
        // immutable one.
        whole.SetImmutable();
        return SKImage.FromBitmap(whole);
    }

    public static SKBitmap Decode(byte[] file)
    {
        if (CompressedTextureBuilder.GetTexture2D(file, CompressedTextureBuilder.ExtensionOf(file)) is { } texture)
        {
            var info = new SKImageInfo(texture.Width, texture.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
            using var image = SKImage.FromPixelCopy(info, texture.Rgba);
            // Texture pixels arrive with straight alpha. ReadPixels multiplies it in, as Decode's
            // scaling overload expects when it labels anything not opaque as premultiplied.
            var bitmap = new SKBitmap(info.WithAlphaType(SKAlphaType.Premul));
            image.ReadPixels(bitmap.Info, bitmap.GetPixels());
            return bitmap;
        }
        using var codec = SKCodec.Create(new MemoryStream(file));
        // An unknown format and a failed decoding both give null, and so end in the same
        // exception.
        return (codec is null ? null : SKBitmap.Decode(codec)) ?? throw new InvalidDataException("This is no picture.");
    }
}
