using System.Numerics;

namespace Hollowmere.Stage;

/// <summary>A world of sprites seen through a camera, with controls pinned to its points. It is drawn only when it has changed.</summary>
public sealed class WorldView : Panel
{
    readonly SpriteCanvas canvas = new();
    readonly Dictionary<Control, Func<Vector2>> pins = [];
    readonly Dictionary<Control, Point> pinnedAt = [];
    CancellationTokenSource? shown;

    public WorldView()
    {
        ClipToBounds = true;
        Children.Add(canvas);
    }

    public WorldCamera Camera => canvas.Camera;
    public IReadOnlyList<Sprite> Sprites => canvas.Sprites;

    /// <summary>The screen's pixels to one world unit: a picture made for this measure is copied rather than scaled.</summary>
    public float PixelsPerUnit => (float)(Bounds.Height / 2 / Camera.Size * GetValue(Theatre.PixelScaleProperty));

    /// <summary>Puts a sprite into the world until it is removed or the lifetime ends.</summary>
    public Sprite Add(Sprite sprite, CancellationToken lifetime = default)
    {
        canvas.Sprites.Add(sprite);
        lifetime.Register(() => Remove(sprite));
        return sprite;
    }

    public void Remove(Sprite sprite) => canvas.Sprites.Remove(sprite);

    /// <summary>Keeps a control's middle on a point of the world. It keeps its size, and lies over all sprites by its ZIndex.</summary>
    public T Pin<T>(T control, Func<Vector2> point) where T : Control
    {
        pins.Add(control, point);
        Children.Add(control);
        return control;
    }

    public void Unpin(Control control)
    {
        pins.Remove(control);
        pinnedAt.Remove(control);
        Children.Remove(control);
    }

    public Point WorldToScreen(Vector2 point) => WorldToScreen(point, Bounds.Size);

    /// <summary>The world's point under a point of this control, such as <c>e.GetPosition(view)</c>.</summary>
    public Vector2 ScreenToWorld(Point point)
    {
        Matrix3x2.Invert(Camera.Projection(Bounds.Size), out var back);
        return Vector2.Transform(new((float)point.X, (float)point.Y), back);
    }

    protected override void OnAttachedToVisualTree(VisualTreeAttachmentEventArgs e)
    {
        base.OnAttachedToVisualTree(e);
        shown = new();
        Frames.Clock.OnLayout.Listen(NoticeChanges, shown.Token);
    }

    protected override void OnDetachedFromVisualTree(VisualTreeAttachmentEventArgs e)
    {
        shown?.Cancel();
        base.OnDetachedFromVisualTree(e);
    }

    protected override Size MeasureOverride(Size availableSize)
    {
        foreach (var control in pins.Keys) control.Measure(Size.Infinity);
        return default;
    }

    protected override Size ArrangeOverride(Size finalSize)
    {
        canvas.Arrange(new Rect(finalSize));
        foreach (var (control, point) in pins)
        {
            var middle = pinnedAt[control] = WorldToScreen(point(), finalSize);
            var size = control.DesiredSize;
            control.Arrange(new Rect(middle.X - size.Width / 2, middle.Y - size.Height / 2, size.Width, size.Height));
        }
        return finalSize;
    }

    Point WorldToScreen(Vector2 point, Size view)
    {
        var seen = Vector2.Transform(point, Camera.Projection(view));
        return new(seen.X, seen.Y);
    }

    void NoticeChanges()
    {
        if (!IsEffectivelyVisible || Bounds.Height == 0) return;
        canvas.NoticeChanges();
        foreach (var (control, point) in pins)
            if (pinnedAt.GetValueOrDefault(control) != WorldToScreen(point())) InvalidateArrange();
    }
}
