using Avalonia.Media.Imaging;

namespace Hollowmere.Game;

/// <summary>A picture that repeats over the whole control and drifts without end. It keeps the stage drawing while it is shown.</summary>
public sealed class ScrollingUVs : UIController
{
    Bitmap? tile;

    public ScrollingUVs() => (ClipToBounds, IsHitTestVisible) = (true, false);

    public string File { get; set; } = "";
    public Size TileSize { get; set; } = new(256, 256);

    /// <summary>In tiles a second; the picture itself drifts the other way.</summary>
    public Vector Speed { get; set; }

    /// <summary>In shares of a tile.</summary>
    public Vector Offset { get; private set; }

    public override void Render(DrawingContext context) => Frames.Clock.Guard(() => Paint(context));

    void Paint(DrawingContext context)
    {
        if (tile is null) return;
        for (var y = (-Offset.Y - 1) * TileSize.Height; y < Bounds.Height; y += TileSize.Height)
            for (var x = (-Offset.X - 1) * TileSize.Width; x < Bounds.Width; x += TileSize.Width)
                context.DrawImage(tile, new Rect(new Point(x, y), TileSize));
    }

    protected override void Start() => Run(Drift());

    IEnumerable<Wait> Drift()
    {
        yield return Wait.Until(() => VisualRoot is not null && IsEffectivelyVisible);
        var size = PixelSize.FromSize(TileSize, GetValue(Theatre.PixelScaleProperty));
        var loading = Services.AssetService.GetTexture2D(File, file => PictureFile.Decode(file, size, Stretch.Fill));
        yield return Wait.For(loading);
        tile = loading.GetAwaiter().GetResult();
        Lifetime.Register(() => { tile?.Dispose(); tile = null; });
        while (true)
        {
            var moved = Speed * Clock.Time;
            Offset = new(moved.X % 1, moved.Y % 1);
            InvalidateVisual();
            yield return IsEffectivelyVisible ? Wait.Frame : Wait.Until(() => IsEffectivelyVisible);
        }
    }
}
