using System.Numerics;
using Avalonia.Controls.Shapes;
using Avalonia.Media.Imaging;
using SkiaSharp;

namespace Hollowmere.Game;

/// <summary>
/// A seat's coin and name, on a plate whose tip points at the puppet. It keeps its size whatever the camera does.
/// It is lettered once: the town is drawn far more often.
/// </summary>
public sealed class NameTag
{
    /// <summary>Neighbours stand close, so a longer name takes two lines, and smaller letters.</summary>
    const double Widest = 70, TwoLines = 29;

    const double Tip = 5;

    readonly WorldView world;
    readonly Sprite sprite;
    readonly int seat;
    (string Text, bool IsMine, bool IsForemost, Vector2 Pivot, double PixelScale) lettered;

    /// <param name="place">The point of the town that the tip touches, and where on the tag's edge the tip is.</param>
    public NameTag(TownSet set, int seat, Func<(Vector2 Point, Vector2 Pivot)> place)
    {
        (world, this.seat) = (set.World, seat);
        sprite = world.Add(new() { Layer = Sorting.Names, Order = Sorting.Characters[seat], IsVisible = false }, set.Lifetime);
        Frames.Clock.OnUpdate.Listen(() => Follow(place()), set.Lifetime);
        set.Lifetime.Register(() => sprite.Picture?.Dispose());
    }

    /// <summary>Rich text.</summary>
    public string Text { get; set; } = "";

    /// <summary>The player's own tag has a lamp-yellow rim.</summary>
    public bool IsMine { get; set; }

    /// <summary>Above all other tags, whichever seat is nearer. It has all the room that it wants.</summary>
    public bool IsForemost
    {
        get => sprite.Order == Sorting.Foremost;
        set => sprite.Order = value ? Sorting.Foremost : Sorting.Characters[seat];
    }

    public bool IsVisible { get => sprite.IsVisible; set => sprite.IsVisible = value; }
    public float Alpha { get => sprite.Alpha; set => sprite.Alpha = value; }

    void Follow((Vector2 Point, Vector2 Pivot) place)
    {
        if (!IsVisible || world.PixelsPerUnit == 0) return;
        (sprite.Position, sprite.Pivot, sprite.PixelsPerUnit) = (place.Point, place.Pivot, world.PixelsPerUnit);
        var wanted = (Text, IsMine, IsForemost, place.Pivot, world.GetValue(Theatre.PixelScaleProperty));
        if (wanted == lettered) return;
        lettered = wanted;
        sprite.Picture?.Dispose();
        sprite.Picture = Photograph(WithTip(Plate(), place.Pivot), lettered.PixelScale);
    }

    Border Plate()
    {
        var coin = new Coin { Size = 16 };
        coin.ShowSeat(seat);
        var name = new RichText
        {
            Text = Text, IsName = true, Foreground = Palette.Brush("Chalk"), VerticalAlignment = VerticalAlignment.Center,
            FontFamily = (FontFamily)world.FindResource("BodyFont")!, FontWeight = FontWeight.Bold,
            FontSize = IsForemost ? 16 : 14, MinFontSize = RichText.SmallestFontSize,
            MaxWidth = IsForemost ? double.PositiveInfinity : Widest, MaxHeight = TwoLines,
        };
        return new()
        {
            Background = Palette.Brush("Ink"), BorderBrush = Palette.Brush(IsMine ? "Lamp" : "Ink"), BorderThickness = new(IsMine ? 3 : 1),
            CornerRadius = new(11), MinHeight = IsMine ? 22 : 18, Padding = new(0, 0, 5, 0), Margin = new(Tip),
            Child = new StackPanel { Orientation = Orientation.Horizontal, Spacing = 2, Children = { coin, name } },
        };
    }

    static Panel WithTip(Border plate, Vector2 pivot)
    {
        plate.Measure(Size.Infinity);
        var (width, height) = plate.DesiredSize;
        var point = new Point(pivot.X * width, (1 - pivot.Y) * height);
        var (inward, across) = pivot.X is 0 or 1
            ? (new Point(Math.Sign(0.5 - pivot.X) * 2 * Tip, 0), new Point(0, 1.4 * Tip))
            : (new Point(0, Math.Sign(pivot.Y - 0.5) * 2 * Tip), new Point(1.6 * Tip, 0));
        var tip = new Polygon { Points = [point, point + inward + across, point + inward - across], Fill = plate.BorderBrush };
        return new() { Children = { tip, plate } };
    }

    static SKImage Photograph(Control label, double pixelScale)
    {
        label.Measure(Size.Infinity);
        label.Arrange(new(label.DesiredSize));
        var size = PixelSize.FromSize(label.DesiredSize, pixelScale);
        using var drawn = new RenderTargetBitmap(size, new(96 * pixelScale, 96 * pixelScale));
        drawn.Render(label);
        using var pixels = new SKBitmap(size.Width, size.Height);
        drawn.CopyPixels(new(size), pixels.GetPixels(), pixels.ByteCount, pixels.RowBytes);
        return SKImage.FromBitmap(pixels);
    }
}
