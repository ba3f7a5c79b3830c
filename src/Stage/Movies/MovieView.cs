/*
 * Plays a movie inside a control by splitting the work between the clock and the renderer. On each
 * clock update while attached, Follow advances the playing and asks for a redraw if the movie or
 * frame to show has changed. Paint then takes that frame's picture from the projector, at the size
 * in screen pixels, and records where it goes. Hiding or detaching gives the projector's pictures
 * back.
 */
using System.Numerics;
using SkiaSharp;

namespace Hollowmere.Stage;

/// <summary>Shows a playing movie in the room that its layout gives it. It is drawn only when the frame changes.</summary>
public class MovieView : Control
{
    public static readonly StyledProperty<FitBehavior> FitProperty =
        AvaloniaProperty.Register<MovieView, FitBehavior>(nameof(Fit), FitBehavior.Fit);

    readonly Projector projector = new();
    CancellationTokenSource? shown;
    (Movie? Movie, int Frame) drawn;

    /// <summary>
    /// Follow compares only movie and frame, so a new fit or pixel scale must ask for its own
    /// redraw.
    /// </summary>
    static MovieView() => AffectsRender<MovieView>(FitProperty, Theatre.PixelScaleProperty);

    public FitBehavior Fit { get => GetValue(FitProperty); set => SetValue(FitProperty, value); }

    public QuorvLWF LWF { get; set; } = new();

    (Movie? Movie, int Frame) Wanted =>
        LWF.Visible && IsEffectivelyVisible ? (LWF.Movie, LWF.CurrentFrame) : default;

    public override void Render(DrawingContext context) => Frames.Clock.Guard(() => Paint(context));

    void Paint(DrawingContext context)
    {
        var (room, pixelScale) = (new Vector2((float)Bounds.Width, (float)Bounds.Height), (float)GetValue(Theatre.PixelScaleProperty));
        if (Wanted is not ({ } movie, var frame)) return;
        // With Fit, a room of no width gives scale 0, and nothing is painted.
        if (Fit.Scale(movie.Size, room) * pixelScale is not { X: > 0, Y: > 0 } scale) return;
        var cel = projector.Show(movie, frame, scale);
        if (cel.Picture is not { } picture) return;

        var middle = Fit == FitBehavior.None ? movie.Origin : movie.Size / 2;
        // Worked in screen pixels: room 100, pixel scale 2, movie 50 and scale 4 give 100 - 25 * 4
        // = 0.
        var corner = Vector2.Round(room / 2 * pixelScale - middle * scale) + cel.Corner;
        var place = SKRect.Create(corner.X, corner.Y, picture.Width, picture.Height);
        using var recorder = new SKPictureRecorder();
        recorder.BeginRecording(place).DrawImage(picture, place, new SKSamplingOptions(SKFilterMode.Linear));
        var bounds = new Rect(place.Left, place.Top, place.Width, place.Height).Inflate(1);
        context.Custom(new Recording(recorder.EndRecording(), bounds / new Avalonia.Vector(pixelScale, pixelScale), pixelScale));
    }

    protected override void OnAttachedToVisualTree(VisualTreeAttachmentEventArgs e)
    {
        base.OnAttachedToVisualTree(e);
        // A cancelled source stays cancelled, so each attachment needs a new one.
        shown = new();
        Frames.Clock.OnUpdate.Listen(Follow, shown.Token);
    }

    protected override void OnDetachedFromVisualTree(VisualTreeAttachmentEventArgs e)
    {
        shown?.Cancel();
        projector.Release();
        base.OnDetachedFromVisualTree(e);
    }

    void Follow()
    {
        // Time moves first, so that Wanted below already names the new frame.
        LWF.KeepTime(Frames.Clock, isSeen: Wanted.Movie is not null);
        if (Wanted == drawn) return;
        drawn = Wanted;
        if (drawn.Movie is null) projector.Release();
        InvalidateVisual();
    }
}
