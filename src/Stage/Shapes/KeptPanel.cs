using Avalonia.Rendering.SceneGraph;

namespace Hollowmere.Stage;

/// <summary>
/// Keeps all that it holds as one picture, so that what moves behind it costs a copy, and not its shadows, edges and letters anew.
/// A change within it repaints all behind it: it is for panels that mostly rest. Its corner must lie on a whole pixel.
/// </summary>
public sealed class KeptPanel : Decorator
{
    /// <summary>Added to the picture's size, because the toolkit cuts fractions off: 1279.9999 pixels would become 1279.</summary>
    const double Slack = 1e-4;

    readonly BitmapCache picture = new();
    readonly RectangleGeometry extent = new();

    public KeptPanel()
    {
        (CacheMode, Clip) = (picture, extent);
        LayoutUpdated += (_, _) => FitToPixels();
    }

    /// <summary>Draws nothing, in the size that the picture must have. Unlike a filled rectangle, this takes no clicks.</summary>
    public override void Render(DrawingContext context) => Frames.Clock.Guard(() => context.Custom(new Room(extent.Rect)));

    /// <summary>
    /// Makes the picture as large as its place on the screen, to the pixel: then it is copied, and not sampled, which is slow and blurs the
    /// letters.
    /// </summary>
    void FitToPixels()
    {
        if (TopLevel.GetTopLevel(this) is not { } window || this.TransformToVisual(window) is not { M11: > 0 } way) return;
        var scale = way.M11 * window.RenderScaling;
        var whole = new Rect(0, 0, Whole(Bounds.Width), Whole(Bounds.Height));
        picture.RenderAtScale = way.M11;
        if (whole != extent.Rect) InvalidateVisual();
        extent.Rect = whole;

        double Whole(double length) => (Math.Round(length * scale) + Slack) / scale;
    }

    sealed record Room(Rect Bounds) : ICustomDrawOperation
    {
        public bool HitTest(Point p) => false;

        public bool Equals(ICustomDrawOperation? other) => Equals(other as Room);

        public void Render(ImmediateDrawingContext context) { }

        public void Dispose() { }
    }
}
