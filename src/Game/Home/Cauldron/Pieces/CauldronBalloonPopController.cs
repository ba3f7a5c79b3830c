/*
 * Scales a control up and down through one transform and one running tween, which TweenIn and
 * TweenOut share. Each returns a wait that callers may ignore. Shrinking only hides the control;
 * Remove takes it from its parent panel.
 */
namespace Hollowmere.Game;

/// <summary>Something that is hidden until it springs up, and that shrinks away again.</summary>
public class CauldronBalloonPopController : UIController
{
    readonly ScaleTransform scale = new();
    Routine? tween;

    public CauldronBalloonPopController() => (RenderTransform, ClipToBounds, IsVisible) = (scale, false, false);

    /// <summary>True from <see cref="TweenIn"/> until <see cref="TweenOut"/>.</summary>
    public bool IsUp { get; private set; }

    public Wait TweenIn(double lerpTime)
    {
        IsUp = IsVisible = true;
        return Tween(lerpTime, t => scale.ScaleX = scale.ScaleY = Ease.Overshoot(t));
    }

    public Wait TweenOut(double lerpTime)
    {
        IsUp = false;
        // Shrinking starts from the present scale, so a pop broken off at 0.6 does not jump to
        // full size.
        var from = scale.ScaleX;
        return Tween(lerpTime, t =>
        {
            scale.ScaleX = scale.ScaleY = from * Ease.Overshoot(1 - t);
            if (t >= 1) IsVisible = false;
        });
    }

    public void Remove() => (Parent as Panel)?.Children.Remove(this);

    Wait Tween(double seconds, Action<double> show)
    {
        // Two tweens at once would both write the scale, so the newer one replaces the older.
        tween?.Stop();
        tween = Run(Clock.Over(seconds, show));
        return Wait.For(tween);
    }
}
