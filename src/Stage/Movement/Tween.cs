namespace Hollowmere.Stage;

/// <summary>
/// Small movements. Each starts at once and takes over from the control's last one of its kind, so fades never fight.
/// For a sequence, wait for one in a routine (<c>yield return Wait.For(card.FadeIn())</c>); for two together, start both.
/// </summary>
public static class Tween
{
    static readonly AttachedProperty<Routine?> Fading = AvaloniaProperty.RegisterAttached<Visual, Routine?>("Fading", typeof(Tween));
    static readonly AttachedProperty<Routine?> Scaling = AvaloniaProperty.RegisterAttached<Visual, Routine?>("Scaling", typeof(Tween));
    static readonly AttachedProperty<Routine?> Sliding = AvaloniaProperty.RegisterAttached<Visual, Routine?>("Sliding", typeof(Tween));

    /// <summary>Shows the control. With no seconds, at once.</summary>
    public static Routine FadeIn(this Visual visual, double seconds = 0.2)
    {
        var from = visual.IsVisible ? visual.Opacity : 0;
        visual.IsVisible = true;
        return Play(visual, Fading, seconds, t => visual.Opacity = double.Lerp(from, 1, t));
    }

    /// <summary>Hides the control at the end, and leaves it opaque for whoever shows it next.</summary>
    public static Routine FadeOut(this Visual visual, double seconds = 0.2)
    {
        var from = visual.Opacity;
        return Play(visual, Fading, visual.IsVisible ? seconds : 0, t =>
        {
            visual.Opacity = t < 1 ? from * (1 - t) : 1;
            if (t >= 1) visual.IsVisible = false;
        });
    }

    /// <summary>Springs from one size to another.</summary>
    public static Routine Pop(this Visual visual, double seconds = 0.3, double from = 0, double to = 1)
    {
        var scale = Part<ScaleTransform>(visual);
        return Play(visual, Scaling, seconds, t => scale.ScaleX = scale.ScaleY = double.Lerp(from, to, Ease.Overshoot(t)));
    }

    /// <summary>Slides the control to an offset from the place that the layout gives it.</summary>
    public static Routine SlideTo(this Visual visual, Point to, double seconds = 0.3, Point? from = null)
    {
        var shift = Part<TranslateTransform>(visual);
        var start = from ?? new Point(shift.X, shift.Y);
        return Play(visual, Sliding, seconds, t => (shift.X, shift.Y) = start + (to - start) * Ease.Out(t));
    }

    /// <summary>Shakes its head.</summary>
    public static Routine Shake(this Visual visual, double seconds = 0.3)
    {
        var shift = Part<TranslateTransform>(visual);
        return Play(visual, Sliding, seconds, t => shift.X = 6 * (1 - t) * Math.Sin(t * 6 * Math.PI));
    }

    static Routine Play(Visual visual, AttachedProperty<Routine?> kind, double seconds, Action<double> show)
    {
        visual.GetValue(kind)?.Stop();
        var routine = Frames.Clock.Run(Frames.Clock.Over(seconds, show));
        visual.SetValue(kind, routine);
        return routine;
    }

    /// <summary>The transform that a tween changes. The control's own from the markup, a tilt perhaps, is kept beside it.</summary>
    static T Part<T>(Visual visual) where T : Transform
    {
        if (visual.RenderTransform is not TransformGroup { Children: [_, ScaleTransform, TranslateTransform] } pose)
        {
            var own = visual.RenderTransform as Transform ?? new MatrixTransform(visual.RenderTransform?.Value ?? Matrix.Identity);
            visual.RenderTransform = pose = new TransformGroup { Children = { own, new ScaleTransform(), new TranslateTransform() } };
        }
        return pose.Children.OfType<T>().Last();
    }
}
