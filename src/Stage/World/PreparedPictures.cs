using System.Numerics;
using SkiaSharp;

namespace Hollowmere.Stage;

/// <summary>Copies of pictures with the slow work done once: tinted ones, and big ones at the size they are shown in.</summary>
sealed class PreparedPictures
{
    const int BigPixels = 200 * 200, MostScaledPixels = 32_000_000, KeptFrames = 240;

    sealed class Copy
    {
        public SKImage? Picture;
        public Vector2 Scale;
        public long LastFrame;
    }

    /// <summary>A scaled copy has no tint.</summary>
    readonly Dictionary<(SKImage Source, Color? Tint), Copy> copies = [];
    long frame;

    public SKImage Tinted(SKImage picture, Color tint)
    {
        if (tint is { R: 255, G: 255, B: 255 }) return picture;
        return Use(picture, Color.FromRgb(tint.R, tint.G, tint.B), Vector2.One).Picture ??= Multiply(picture, tint);
    }

    /// <summary>Nothing for a small picture, and nothing while the scale keeps changing: in a zoom no copy is of use for long.</summary>
    public SKImage? Scaled(SKImage picture, Vector2 scale)
    {
        if (picture.Width * picture.Height < BigPixels) return null;
        var size = new SKSizeI((int)MathF.Round(picture.Width * scale.X), (int)MathF.Round(picture.Height * scale.Y));
        if ((long)size.Width * size.Height is 0 or > MostScaledPixels) return null;
        var copy = Use(picture, null, scale);
        if (copy.Scale == scale) return copy.Picture ??= Redraw(picture, size, null);
        copy.Picture?.Dispose();
        (copy.Picture, copy.Scale) = (null, scale);
        return null;
    }

    public void EndFrame() => DropUnusedSince(++frame - KeptFrames);

    public void Clear() => DropUnusedSince(long.MaxValue);

    Copy Use(SKImage source, Color? tint, Vector2 scale)
    {
        if (!copies.TryGetValue((source, tint), out var copy)) copies[(source, tint)] = copy = new() { Scale = scale };
        copy.LastFrame = frame;
        return copy;
    }

    void DropUnusedSince(long oldest)
    {
        foreach (var (key, copy) in copies)
            if ((copy.LastFrame < oldest || key.Source.Handle == 0) && copies.Remove(key)) copy.Picture?.Dispose();
    }

    static SKImage Multiply(SKImage picture, Color tint)
    {
        using var filter = SKColorFilter.CreateBlendMode(new SKColor(tint.R, tint.G, tint.B), SKBlendMode.Modulate);
        return Redraw(picture, picture.Info.Size, filter);
    }

    static SKImage Redraw(SKImage picture, SKSizeI size, SKColorFilter? filter)
    {
        var alpha = picture.AlphaType == SKAlphaType.Opaque ? SKAlphaType.Opaque : SKAlphaType.Premul;
        using var surface = SKSurface.Create(new SKImageInfo(size.Width, size.Height, SKImageInfo.PlatformColorType, alpha));
        using var paint = new SKPaint { ColorFilter = filter, BlendMode = SKBlendMode.Src };
        surface.Canvas.DrawImage(picture, SKRect.Create(size), new SKSamplingOptions(SKFilterMode.Linear), paint);
        return surface.Snapshot();
    }
}
