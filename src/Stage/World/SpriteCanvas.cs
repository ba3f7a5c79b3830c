using System.Numerics;
using SkiaSharp;

namespace Hollowmere.Stage;

/// <summary>
/// The part of a <see cref="WorldView"/> that draws: it turns sprites into strokes, and strokes into recordings. The toolkit repaints
/// all that lies over a changed control, so the area in which things move is a control of its own, and the panels around it rest.
/// </summary>
sealed class SpriteCanvas : Decorator
{
    /// <summary>One picture to draw, with the way from its pixels to the screen's, and the pixels that it may touch there.</summary>
    readonly record struct Stroke(int Layer, int Order, int Index, SKImage Picture, Matrix3x2 Way, byte Alpha, Color Tint, SKRectI Box);

    sealed class Patch(SpriteCanvas canvas) : Control
    {
        public override void Render(DrawingContext context) => Frames.Clock.Guard(() => canvas.Record(context, SKClipOperation.Intersect));
    }

    // One for each level of WorldView.AntiAliasing: from the second on, each is softer than the one before.
    static readonly SKSamplingOptions[] Samplings =
    [
        new(SKFilterMode.Linear), new(SKCubicResampler.CatmullRom), new(SKCubicResampler.Mitchell), new(new SKCubicResampler(0.7f, 0.15f)),
    ];

    readonly PreparedPictures prepared = new();
    readonly LivelyArea lively = new();
    readonly List<Stroke> drawn = [];
    List<Stroke> noticed = [], wanted = [];

    static SpriteCanvas()
    {
        AffectsRender<SpriteCanvas>(WorldView.AntiAliasingProperty);
        AffectsRender<Patch>(WorldView.AntiAliasingProperty);
    }

    public SpriteCanvas() => Child = new Patch(this);

    public WorldCamera Camera { get; } = new();
    public List<Sprite> Sprites { get; } = [];

    /// <summary>The screen's pixels to one unit of this control.</summary>
    float PixelScale => TopLevel.GetTopLevel(this) is { } window && this.TransformToVisual(window) is { } way
        ? (float)(way.M11 * window.RenderScaling)
        : 1;

    public void NoticeChanges()
    {
        Collect(wanted, PixelScale);
        var changed = SKRectI.Empty;
        for (var index = 0; index < Math.Max(wanted.Count, noticed.Count); index++)
        {
            var (now, before) = (wanted.ElementAtOrDefault(index), noticed.ElementAtOrDefault(index));
            if (now != before) changed = LivelyArea.Join(changed, LivelyArea.Join(now.Box, before.Box));
        }
        (noticed, wanted) = (wanted, noticed);
        if (changed.IsEmpty && !prepared.IsBehind) return;
        if (lively.Follow(changed) || prepared.IsBehind) InvalidateVisual();
        Child!.InvalidateVisual();
        prepared.EndFrame();
    }

    public override void Render(DrawingContext context) => Frames.Clock.Guard(() => Record(context, SKClipOperation.Difference));

    /// <summary>Draws the lively area, or all but that.</summary>
    void Record(DrawingContext context, SKClipOperation part)
    {
        var pixelScale = PixelScale;
        var (isPatch, area) = (part == SKClipOperation.Intersect, lively.Pixels);
        Collect(drawn, pixelScale);
        using var recorder = new SKPictureRecorder();
        using var paint = new SKPaint();
        var canvas = recorder.BeginRecording(Screen(pixelScale));
        canvas.ClipRect(area, part);
        foreach (var stroke in drawn)
            if (isPatch ? area.IntersectsWith(stroke.Box) : !area.Contains(stroke.Box)) Draw(stroke, canvas, paint);
        // The patch is a little larger on each side, because a recording moves to the nearest whole pixel.
        var patch = new Rect(area.Left / pixelScale, area.Top / pixelScale, area.Width / pixelScale, area.Height / pixelScale).Inflate(1);
        context.Custom(new Recording(recorder.EndRecording(), isPatch ? patch : new(Bounds.Size), pixelScale));
    }

    SKRectI Screen(float pixelScale) => SKRectI.Ceiling(SKRect.Create((float)Bounds.Width * pixelScale, (float)Bounds.Height * pixelScale));

    protected override void OnDetachedFromVisualTree(VisualTreeAttachmentEventArgs e)
    {
        prepared.Clear();
        base.OnDetachedFromVisualTree(e);
    }

    void Collect(List<Stroke> strokes, float pixelScale)
    {
        var projection = Camera.Projection(Bounds.Size) * Matrix3x2.CreateScale(pixelScale);
        var screen = Screen(pixelScale);
        strokes.Clear();
        foreach (var (index, sprite) in Sprites.Index())
        {
            if (!sprite.Shows) continue;
            var alpha = (byte)MathF.Round(Math.Min(sprite.Alpha, 1) * sprite.Tint.A);
            var (picture, way) = (sprite.Picture!, sprite.Placement * projection);
            var box = SKRectI.Inflate(SKRectI.Round(ToSkia(way).MapRect(picture.Info.Rect)), 2, 2);
            strokes.Add(new(sprite.Layer, sprite.Order, index, picture, way, alpha, sprite.Tint, SKRectI.Intersect(box, screen)));
        }
        strokes.Sort((a, b) => (a.Layer, a.Order, a.Index).CompareTo((b.Layer, b.Order, b.Index)));
    }

    void Draw(Stroke stroke, SKCanvas canvas, SKPaint paint)
    {
        var (picture, way) = (prepared.Tinted(stroke.Picture, stroke.Tint), stroke.Way);
        paint.Color = SKColors.White.WithAlpha(stroke.Alpha);
        var level = GetValue(WorldView.AntiAliasingProperty);
        var fitsAsItIs = way is { M11: > 0.999f and < 1.001f, M22: > 0.999f and < 1.001f };
        if (way is { M11: > 0, M22: > 0, M12: 0, M21: 0 }
            && (fitsAsItIs ? picture : prepared.Scaled(picture, new(way.M11, way.M22))) is { } scaled)
        {
            canvas.ResetMatrix();
            if (level == 0) canvas.DrawImage(scaled, MathF.Round(way.M31), MathF.Round(way.M32), SKSamplingOptions.Default, paint);
            // It is ready at its size: a softer level would only blur it.
            else canvas.DrawImage(scaled, way.M31, way.M32, Samplings[1], paint);
            return;
        }
        canvas.SetMatrix(ToSkia(way));
        canvas.DrawImage(picture, 0, 0, Samplings[level], paint);
    }

    static SKMatrix ToSkia(Matrix3x2 way) => new(way.M11, way.M21, way.M31, way.M12, way.M22, way.M32, 0, 0, 1);
}
