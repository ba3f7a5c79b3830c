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
        public long FirstFrame, LastFrame;
    }

    /// <summary>Each copy is tinted or scaled. A picture may be shown in several sizes at once, as that of two like houses is.</summary>
    readonly Dictionary<(SKImage Source, Color? Tint, Vector2 Scale), Copy> copies = [];
    long frame;

    /// <summary>
    /// Whether a big picture was last drawn without a copy. Once its size rests it is to be drawn again, or it stays slow and soft.
    /// </summary>
    public bool IsBehind { get; private set; }

    public SKImage Tinted(SKImage picture, Color tint)
    {
        if (tint is { R: 255, G: 255, B: 255 }) return picture;
        return Use(picture, Color.FromRgb(tint.R, tint.G, tint.B), Vector2.One).Picture ??= Multiply(picture, tint);
    }

    /// <summary>A copy in this size. None for a small picture, nor while the scale keeps changing: in a zoom it would not last.</summary>
    public SKImage? Scaled(SKImage picture, Vector2 scale)
    {
        if (picture.Width * picture.Height < BigPixels) return null;
        var size = new SKSizeI((int)MathF.Round(picture.Width * scale.X), (int)MathF.Round(picture.Height * scale.Y));
        if ((long)size.Width * size.Height is 0 or > MostScaledPixels) return null;
        var copy = Use(picture, null, scale);
        var mayBeZooming = copy.FirstFrame == frame && copies.Any(other => other.Key.Source == picture && other.Value.FirstFrame < frame);
        IsBehind |= mayBeZooming;
        return mayBeZooming ? null : copy.Picture ??= Redraw(picture, size, null);
    }

    public void EndFrame()
    {
        IsBehind = false;
        DropUnusedSince(++frame - KeptFrames);
    }

    public void Clear() => DropUnusedSince(long.MaxValue);

    Copy Use(SKImage source, Color? tint, Vector2 scale)
    {
        if (!copies.TryGetValue((source, tint, scale), out var copy)) copies[(source, tint, scale)] = copy = new() { FirstFrame = frame };
        copy.LastFrame = frame;
        return copy;
    }

    void DropUnusedSince(long oldest)
    {
        foreach (var (key, copy) in copies)
        {
            // A size that got no copy is remembered only for the next frame, which asks whether it has changed again.
            var isUnused = copy.LastFrame < (copy.Picture is null ? Math.Max(oldest, frame - 1) : oldest);
            if (!isUnused && key.Source.Handle != 0) continue;
            copies.Remove(key);
            copy.Picture?.Dispose();
        }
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
