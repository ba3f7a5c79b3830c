namespace Hollowmere.Stage;

/// <summary>Slides in from beyond an edge of its parent. Lay it out where it stands when open; it starts closed.</summary>
public sealed class Drawer : Decorator
{
    public enum Side { Left, Right }

    readonly TranslateTransform shift = new();
    Routine? slide;
    double openness, elapsed, rightEdge;

    public Drawer() => (RenderTransform, IsVisible) = (shift, false);

    public Side DrawerSide { get; set; }
    public double SlideTime { get; set; } = 0.35;

    /// <summary>Open, or on its way there.</summary>
    public bool IsShown { get; private set; }

    public void Show() => Slide(open: true, SlideTime);

    public void Hide() => Slide(open: false, SlideTime);

    public void Toggle() => Slide(!IsShown, SlideTime);

    public void ShowInstantly() => Slide(open: true, 0);

    public void HideInstantly() => Slide(open: false, 0);

    /// <summary>Measures by its slot: at the first layout the parent has no size yet, and gets its own after its children.</summary>
    protected override void ArrangeCore(Rect slot)
    {
        base.ArrangeCore(slot);
        rightEdge = slot.Right;
        Place();
    }

    /// <summary>A slide that interrupts another moves for the time which that one had left, then rests until its own time is up.</summary>
    void Slide(bool open, double seconds)
    {
        var (from, to) = (openness, open ? 1 : 0);
        var moving = slide?.IsRunning == true && elapsed < seconds ? seconds - elapsed : seconds;
        IsShown = open;
        slide?.Stop();
        slide = Frames.Clock.Run(Frames.Clock.Over(seconds, t =>
        {
            elapsed = t * seconds;
            openness = t < 1 ? double.Lerp(from, to, Math.Min(1, elapsed / moving)) : to;
            IsVisible = open || (IsVisible && t < 1);
            Place();
        }));
    }

    void Place()
    {
        var way = DrawerSide == Side.Left ? -Bounds.Right : rightEdge - Bounds.Left;
        shift.X = way * (1 - openness);
    }
}
