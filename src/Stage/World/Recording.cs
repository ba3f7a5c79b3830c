using Avalonia.Rendering.SceneGraph;
using Avalonia.Skia;
using SkiaSharp;

namespace Hollowmere.Stage;

/// <summary>
/// One frame of the world, in the screen's pixels, on its way to the render thread. It holds on to its pictures,
/// so their owners can dispose of them meanwhile.
/// </summary>
sealed class Recording(SKPicture frame, Rect bounds, float pixelScale) : ICustomDrawOperation
{
    public Rect Bounds => bounds;

    public bool HitTest(Point p) => bounds.Contains(p);

    public bool Equals(ICustomDrawOperation? other) => ReferenceEquals(this, other);

    public void Dispose() => frame.Dispose();

    public void Render(ImmediateDrawingContext context)
    {
        using var lease = context.TryGetFeature<ISkiaSharpApiLeaseFeature>()?.Lease();
        if (lease?.SkCanvas is not { } canvas) return;
        using var restore = new SKAutoCanvasRestore(canvas);
        canvas.Scale(1 / pixelScale);
        // Only on whole pixels is a prepared picture copied rather than sampled.
        var way = canvas.TotalMatrix;
        if (Math.Abs(way.ScaleX - 1) < 0.001 && Math.Abs(way.ScaleY - 1) < 0.001)
            canvas.SetMatrix(SKMatrix.CreateTranslation(MathF.Round(way.TransX), MathF.Round(way.TransY)));
        using var fade = lease.CurrentOpacity < 1 ? new SKPaint { ColorF = new(1, 1, 1, (float)lease.CurrentOpacity) } : null;
        canvas.DrawPicture(frame, fade);
    }
}
