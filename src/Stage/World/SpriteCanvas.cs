using System.Numerics;
using SkiaSharp;

namespace Hollowmere.Stage;

/// <summary>The part of a <see cref="WorldView"/> that draws: it turns sprites into strokes, and strokes into one recording.</summary>
sealed class SpriteCanvas : Control
{
    /// <summary>One picture to draw, with the way from its pixels to the screen's.</summary>
    readonly record struct Stroke(int Layer, int Order, int Index, SKImage Picture, Matrix3x2 Way, byte Alpha, Color Tint);

    static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear);

    readonly PreparedPictures prepared = new();
    readonly List<Stroke> drawn = [], wanted = [];

    public WorldCamera Camera { get; } = new();
    public List<Sprite> Sprites { get; } = [];

    /// <summary>The screen's pixels to one unit of this control.</summary>
    float PixelScale => TopLevel.GetTopLevel(this) is { } window && this.TransformToVisual(window) is { } way
        ? (float)(way.M11 * window.RenderScaling)
        : 1;

    public void NoticeChanges()
    {
        Collect(wanted, PixelScale);
        if (!wanted.SequenceEqual(drawn)) InvalidateVisual();
    }

    public override void Render(DrawingContext context)
    {
        var pixelScale = PixelScale;
        Collect(drawn, pixelScale);
        using var recorder = new SKPictureRecorder();
        using var paint = new SKPaint();
        var canvas = recorder.BeginRecording(SKRect.Create((float)Bounds.Width * pixelScale, (float)Bounds.Height * pixelScale));
        foreach (var stroke in drawn) Draw(stroke, canvas, paint);
        prepared.EndFrame();
        context.Custom(new Recording(recorder.EndRecording(), new Rect(Bounds.Size), pixelScale));
    }

    protected override void OnDetachedFromVisualTree(VisualTreeAttachmentEventArgs e)
    {
        prepared.Clear();
        base.OnDetachedFromVisualTree(e);
    }

    void Collect(List<Stroke> strokes, float pixelScale)
    {
        var projection = Camera.Projection(Bounds.Size) * Matrix3x2.CreateScale(pixelScale);
        strokes.Clear();
        foreach (var sprite in Sprites)
        {
            if (!sprite.Shows) continue;
            var alpha = (byte)MathF.Round(Math.Min(sprite.Alpha, 1) * sprite.Tint.A);
            strokes.Add(new(sprite.Layer, sprite.Order, strokes.Count, sprite.Picture!, sprite.Placement * projection, alpha, sprite.Tint));
        }
        strokes.Sort((a, b) => (a.Layer, a.Order, a.Index).CompareTo((b.Layer, b.Order, b.Index)));
    }

    void Draw(Stroke stroke, SKCanvas canvas, SKPaint paint)
    {
        var (picture, way) = (prepared.Tinted(stroke.Picture, stroke.Tint), stroke.Way);
        paint.Color = SKColors.White.WithAlpha(stroke.Alpha);
        var fitsAsItIs = way is { M11: > 0.999f and < 1.001f, M22: > 0.999f and < 1.001f };
        if (way is { M11: > 0, M22: > 0, M12: 0, M21: 0 }
            && (fitsAsItIs ? picture : prepared.Scaled(picture, new(way.M11, way.M22))) is { } scaled)
        {
            canvas.ResetMatrix();
            canvas.DrawImage(scaled, MathF.Round(way.M31), MathF.Round(way.M32), SKSamplingOptions.Default, paint);
            return;
        }
        canvas.SetMatrix(new SKMatrix(way.M11, way.M21, way.M31, way.M12, way.M22, way.M32, 0, 0, 1));
        canvas.DrawImage(picture, 0, 0, Smooth, paint);
    }
}
