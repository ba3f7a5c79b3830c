using System.Numerics;

namespace Hollowmere.Stage;

/// <summary>A world of sprites seen through a camera. It is drawn only when it has changed.</summary>
public sealed class WorldView : Panel
{
    /// <summary>0 keeps sprites on whole pixels, which is fastest. 1 to 3 let them glide between, with ever smoother edges.</summary>
    public static readonly AttachedProperty<int> AntiAliasingProperty =
        AvaloniaProperty.RegisterAttached<WorldView, Visual, int>(
            "AntiAliasing", inherits: true, coerce: (_, level) => Math.Clamp(level, 0, 3));

    readonly SpriteCanvas canvas = new();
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

    public Point WorldToScreen(Vector2 point)
    {
        var seen = Vector2.Transform(point, Camera.Projection(Bounds.Size));
        return new(seen.X, seen.Y);
    }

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

    void NoticeChanges()
    {
        if (IsEffectivelyVisible && Bounds.Height > 0) canvas.NoticeChanges();
    }
}
