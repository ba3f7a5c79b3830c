using Avalonia.VisualTree;

namespace Hollowmere.Stage;

/// <summary>
/// The stage's one tooltip. It shows the <c>ToolTip.Tip</c> of what the pointer or the Tab key has come to, in place of the toolkit's
/// popup, which neither grows with the stage nor reads markup nor runs on the clock. It follows the pointer. A phone has none that hovers.
/// </summary>
public sealed class TooltipView : Panel
{
    const double FadeSeconds = 0.5, StaySeconds = 4, SecondsALetter = 0.06, Gap = 8, AroundPointer = 18;

    readonly RichText label = new();
    readonly Border bubble;

    /// <summary>What the pointer is over. Weak, or a pointer that rests would keep the scene that has gone from under it.</summary>
    readonly WeakReference pointedAt = new(null);

    Routine? showing;
    Rect beside;
    Point pointer;

    /// <summary>
    /// Switches the toolkit's own tips off for each control that has one. To switch them off for the whole window is not enough: they would
    /// be on again for a control that has just left it, and the toolkit would remember that one for good, with its whole scene.
    /// </summary>
    static TooltipView() => ToolTip.TipProperty.Changed.AddClassHandler<Control>((control, _) => ToolTip.SetServiceEnabled(control, false));

    public TooltipView()
    {
        IsHitTestVisible = false;
        Children.Add(bubble = new() { Child = label, IsVisible = false });
    }

    public static TooltipView? Of(Visual visual) => visual.FindAncestorOfType<Theatre>()?.Tooltip;

    /// <summary>Shows markup by a control, or by a point in it, until it has been read or the control has gone.</summary>
    public void Show(string text, Control target, Point? at = null) =>
        Show(() => text, target, () => PlaceOf(target, at), Math.Max(StaySeconds, Markup.ToPlainText(text).Length * SecondsALetter));

    public void Hide()
    {
        showing?.Stop();
        bubble.FadeOut(0);
    }

    protected override void OnAttachedToVisualTree(VisualTreeAttachmentEventArgs e)
    {
        base.OnAttachedToVisualTree(e);
        var window = TopLevel.GetTopLevel(this)!;
        // Disabled controls get no events, and are the ones that most need explaining.
        window.AddHandler(PointerMovedEvent, (_, move) =>
        {
            if (this.FindAncestorOfType<Theatre>()?.Classes.Contains("phone") == true) return;
            pointer = move.GetPosition(this);
            PointAt(window.InputHitTest(move.GetPosition(window), enabledElementsOnly: false) as Visual);
        }, RoutingStrategies.Tunnel);
        window.PointerExited += (_, _) => PointAt(null);
        window.AddHandler(PointerPressedEvent, (_, _) => Hide(), RoutingStrategies.Tunnel);
        window.AddHandler(KeyDownEvent, (_, _) => Hide(), RoutingStrategies.Tunnel);
        window.GotFocus += (_, focus) =>
        {
            if (focus.NavigationMethod is NavigationMethod.Tab or NavigationMethod.Directional)
                PointAt(focus.Source as Visual, isByKeyboard: true);
        };
    }

    protected override Size ArrangeOverride(Size finalSize)
    {
        var (width, height) = bubble.DesiredSize;
        var x = beside.Center.X - width / 2;
        var y = beside.Center.Y < finalSize.Height / 2 ? beside.Bottom + Gap : beside.Top - Gap - height;
        bubble.Arrange(new(Within(x, finalSize.Width - width), Within(y, finalSize.Height - height), width, height));
        return finalSize;

        static double Within(double value, double most) => Math.Max(Gap, Math.Min(value, most - Gap));
    }

    void PointAt(Visual? visual, bool isByKeyboard = false)
    {
        var target = visual?.GetSelfAndVisualAncestors().OfType<Control>().FirstOrDefault(control => TipOf(control) is not null);
        if (target == pointedAt.Target) return;
        pointedAt.Target = target;
        if (target is null) Hide();
        else Show(() => TipOf(target), target, () => isByKeyboard ? PlaceOf(target, null) : Around(pointer), StaySeconds);
    }

    void Show(Func<string?> text, Control target, Func<Rect> place, double seconds)
    {
        var fade = bubble.IsVisible ? 0 : FadeSeconds;
        Hide();
        showing = Frames.Clock.Run(Steps());

        IEnumerable<Wait> Steps()
        {
            var end = Frames.Clock.Time + seconds;
            bubble.FadeIn(fade);
            while (Frames.Clock.Time < end && target.IsEffectivelyVisible && target.IsAttachedToVisualTree() && text() is { } words)
            {
                if (place() != beside) InvalidateArrange();
                (label.Text, beside) = (words.Trim(), place());
                yield return Wait.AnyFrame;
            }
            Hide();
        }
    }

    Rect PlaceOf(Control target, Point? at) =>
        (at is { } point ? Around(point) : new(target.Bounds.Size)).TransformToAABB(target.TransformToVisual(this) ?? Matrix.Identity);

    static Rect Around(Point point) => new Rect(point, point).Inflate(AroundPointer);

    static string? TipOf(Control control) =>
        ToolTip.GetTip(control) is string { Length: > 0 } tip ? tip : TooltipTextTrigger.TooltipText(control);
}
