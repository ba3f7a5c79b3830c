using Avalonia.Media.Imaging;
using Avalonia.Platform;
using SkiaSharp;

namespace Hollowmere.Game;

/// <summary>Turns a picture's file into pixels. Safe on any thread.</summary>
public static class PictureFile
{
    /// <summary>One of "pictures/loading", which travel inside the program.</summary>
    public static Stream OpenShipped(string file) => AssetLoader.Open(new Uri("avares://Hollowmere/" + file));

    /// <summary>Scaled down, never up, to the size at which it will be shown in so much room.</summary>
    public static Bitmap Decode(byte[] file, PixelSize room, Stretch stretch)
    {
        using var scaled = DecodeShrunk(file, whole => Shown(whole, room, stretch));
        var alpha = scaled.AlphaType == SKAlphaType.Opaque ? AlphaFormat.Opaque : AlphaFormat.Premul;
        return new Bitmap(PixelFormats.Bgra8888, alpha, scaled.GetPixels(), new(scaled.Width, scaled.Height),
            new Vector(96, 96), scaled.RowBytes);
    }

    /// <summary>At full size, for a <see cref="Sprite"/>.</summary>
    public static SKImage DecodeSprite(byte[] file)
    {
        using var whole = Decode(file);
        whole.SetImmutable();
        return SKImage.FromBitmap(whole);
    }

    public static SKBitmap Decode(byte[] file)
    {
        if (CompressedTextureBuilder.GetTexture2D(file, CompressedTextureBuilder.ExtensionOf(file)) is { } texture)
        {
            var info = new SKImageInfo(texture.Width, texture.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
            using var image = SKImage.FromPixelCopy(info, texture.Rgba);
            var bitmap = new SKBitmap(info.WithAlphaType(SKAlphaType.Premul));
            image.ReadPixels(bitmap.Info, bitmap.GetPixels());
            return bitmap;
        }
        using var codec = Open(file);
        return (codec is null ? null : SKBitmap.Decode(codec)) ?? throw new InvalidDataException("This is no picture.");
    }

    /// <summary>
    /// The memory that the pixels will take, read from the header alone. A compressed texture has two bits a pixel or more.
    /// </summary>
    public static long DecodedBytes(byte[] file)
    {
        using var codec = Open(file);
        return 4 * (codec is null ? 4L * file.Length : (long)codec.Info.Width * codec.Info.Height);
    }

    static SKCodec? Open(byte[] file)
    {
        var codec = SKCodec.Create(new MemoryStream(file));
        if (codec is not null) Texture.CheckSize(codec.Info.Width, codec.Info.Height);
        return codec;
    }

    static SKSizeI Shown(SKSizeI whole, PixelSize room, Stretch stretch)
    {
        var scale = stretch.CalculateScaling(room.ToSize(1), new Size(whole.Width, whole.Height), StretchDirection.DownOnly);
        return new(Math.Max(1, (int)Math.Round(whole.Width * scale.X)), Math.Max(1, (int)Math.Round(whole.Height * scale.Y)));
    }

    static SKBitmap DecodeShrunk(byte[] file, Func<SKSizeI, SKSizeI> shrink)
    {
        // WebP shrinks while it decodes, which is quicker and finer than doing so afterwards.
        using var codec = Open(file);
        if (codec?.EncodedFormat == SKEncodedImageFormat.Webp)
            return SKBitmap.Decode(codec, Shrunk(codec.Info)) ?? throw new InvalidDataException("This picture is damaged.");
        using var whole = Decode(file);
        return whole.Resize(Shrunk(whole.Info), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));

        SKImageInfo Shrunk(SKImageInfo info) =>
            new SKImageInfo(1, 1, SKColorType.Bgra8888, info.IsOpaque ? SKAlphaType.Opaque : SKAlphaType.Premul)
                .WithSize(shrink(info.Size));
    }
}
