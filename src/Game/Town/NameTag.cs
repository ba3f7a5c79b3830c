/*
 * Draws a name as a picture and shows it as a sprite in the town's world. Each clock update moves
 * the sprite to the place that the caller's function gives, and letters the name anew only if its
 * text or the pixel scale has changed. The tag starts hidden and lives as long as the set.
 */
using System.Numerics;
using Avalonia.Media.Imaging;
using SkiaSharp;

namespace Hollowmere.Game;

/// <summary>A name that follows a point of the town and keeps its size. It is lettered once: the town is drawn far more often.</summary>
public sealed class NameTag
{
    /// <summary>Neighbours stand 72 apart, so a longer name shrinks.</summary>
    const double Widest = 66;

    readonly WorldView world;
    readonly Sprite sprite;
    (string Text, double PixelScale) lettered;

    public NameTag(TownSet set, int order, Func<Vector2> place)
    {
        world = set.World;
        sprite = world.Add(new() { Layer = Sorting.Names, Order = order, IsVisible = false }, set.Lifetime);
        // The place is asked for in each update, even while the tag is hidden, so the function
        // must be cheap and ready throughout the set's lifetime.
        Frames.Clock.OnUpdate.Listen(() => Follow(place()), set.Lifetime);
        set.Lifetime.Register(() => sprite.Picture?.Dispose());
    }

    /// <summary>Rich text.</summary>
    public string Text { get; set; } = "";

    public bool IsVisible { get => sprite.IsVisible; set => sprite.IsVisible = value; }
    public float Alpha { get => sprite.Alpha; set => sprite.Alpha = value; }

    void Follow(Vector2 place)
    {
        // A text changed while the tag is hidden is lettered at the first update that finds it
        // visible.
        if (!IsVisible || world.PixelsPerUnit == 0) return;
        (sprite.Position, sprite.PixelsPerUnit) = (place, world.PixelsPerUnit);
        var wanted = (Text, world.GetValue(Theatre.PixelScaleProperty));
        // The field starts with a null text, so even an empty name differs from it and is drawn
        // the first time.
        if (wanted == lettered) return;
        lettered = wanted;
        sprite.Picture?.Dispose();
        sprite.Picture = Photograph(Label(), lettered.PixelScale);
    }

    Border Label() => new()
    {
        Background = Palette.Brush("Ink"), CornerRadius = new(4), Padding = new(5, 0), MinHeight = 1,
        Child = new Viewbox
        {
            MaxWidth = Widest, StretchDirection = StretchDirection.DownOnly,
            Child = new RichText
            {
                Text = Text, FontFamily = (FontFamily)world.FindResource("BodyFont")!, FontSize = 14, FontWeight = FontWeight.Bold,
                Foreground = Palette.Brush("Chalk"),
            },
        },
    };

    static SKImage Photograph(Control label, double pixelScale)
    {
        // The label is in no window, so nobody else lays it out, and its size is unknown until it
        // is measured.
        label.Measure(Size.Infinity);
        label.Arrange(new(label.DesiredSize));
        var size = PixelSize.FromSize(label.DesiredSize, pixelScale);
        // 96 dots per inch is scale 1: at 1.5 a label 40 wide becomes 60 pixels at 144.
        using var drawn = new RenderTargetBitmap(size, new(96 * pixelScale, 96 * pixelScale));
        drawn.Render(label);
        using var pixels = new SKBitmap(size.Width, size.Height);
        drawn.CopyPixels(new(size), pixels.GetPixels(), pixels.ByteCount, pixels.RowBytes);
        return SKImage.FromBitmap(pixels);
    }
}
