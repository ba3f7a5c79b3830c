using Avalonia.Controls.Primitives;
using Avalonia.VisualTree;

namespace Hollowmere.Stage;

/// <summary>
/// A finger that is drawn over a list, a text or a chat scrolls it, in every window, and lets it glide on. Such a drag presses nothing,
/// and a finger laid on what still glides only stops it.
/// </summary>
static class DragRule
{
    /// <summary>A finger that taps moves less than this.</summary>
    const double TapReach = 10;

    /// <summary>A glide ends at this speed, in units of the stage a second. It loses most of its speed in half a second.</summary>
    const double SlowestGlide = 40, Friction = 4;

    /// <summary>What was scrolled last. Weak, or it would keep the scene that it belonged to.</summary>
    static readonly WeakReference<Control?> Scrolled = new(null);

    static IPointer? finger;
    static Control? scroller;
    static Point touchedAt;
    static double drawnTo, scrolledTo;
    static Routine? movement;

    static Clock Clock => Frames.Clock;

    static bool IsMoving => movement is { IsRunning: true };

    /// <summary>Listens on every top level, since a drop-down list has one of its own.</summary>
    internal static void Install()
    {
        InputElement.PointerPressedEvent.AddClassHandler<TopLevel>(HandlePress, RoutingStrategies.Tunnel, handledEventsToo: true);
        InputElement.PointerMovedEvent.AddClassHandler<TopLevel>(HandleMove, RoutingStrategies.Tunnel, handledEventsToo: true);
        InputElement.PointerReleasedEvent.AddClassHandler<TopLevel>(HandleRelease, RoutingStrategies.Tunnel, handledEventsToo: true);
    }

    static void HandlePress(TopLevel window, PointerPressedEventArgs press)
    {
        var glides = IsMoving;
        movement?.Stop();
        finger = press.Pointer.Type == PointerType.Touch ? press.Pointer : null;
        scroller = finger is null ? null : ScrollerUnder(press.Source as Visual);
        if (scroller is null) return;
        touchedAt = press.GetPosition(scroller);
        if (!glides || !Scrolled.TryGetTarget(out var gliding) || gliding != scroller) return;
        BeginDrag(window);
        press.Handled = true;
    }

    static void HandleMove(TopLevel window, PointerEventArgs move)
    {
        if (move.Pointer != finger || scroller is null) return;
        var here = move.GetPosition(scroller);
        if (!IsMoving && Point.Distance(here, touchedAt) > TapReach) BeginDrag(window);
        drawnTo = here.Y;
    }

    /// <summary>Lets go of the finger. The glide goes on by itself.</summary>
    static void HandleRelease(TopLevel window, PointerReleasedEventArgs release)
    {
        if (release.Pointer == finger) (finger, scroller) = (null, null);
    }

    /// <summary>Takes the finger from whatever was pressed, so that lifting it clicks nothing.</summary>
    static void BeginDrag(TopLevel window)
    {
        finger!.Capture(window);
        scrolledTo = drawnTo = touchedAt.Y;
        Scrolled.SetTarget(scroller);
        movement = Clock.Run(Move(finger, scroller!));
    }

    static IEnumerable<Wait> Move(IPointer finger, Control scroller)
    {
        var speed = 0.0;
        while (finger.Captured is not null)
        {
            yield return Wait.Frame;
            var way = scrolledTo - drawnTo;
            scrolledTo = drawnTo;
            speed = (speed + way / Clock.Delta) / 2;
            Scroll(scroller, way);
        }
        for (; Math.Abs(speed) > SlowestGlide && scroller.IsEffectivelyVisible; speed *= Math.Exp(-Friction * Clock.Delta))
        {
            yield return Wait.Frame;
            Scroll(scroller, speed * Clock.Delta);
        }
    }

    static void Scroll(Control scroller, double way)
    {
        scroller.FindAncestorOfType<SceneHost>()?.Presses.NoteDrag();
        if (scroller is RichLines lines) lines.ScrollBy(way);
        else if (scroller is ScrollViewer viewer) viewer.Offset += new Vector(0, way);
    }

    /// <summary>The innermost list or text that holds more than it shows. Sliders and scroll bars are drawn themselves.</summary>
    static Control? ScrollerUnder(Visual? touched)
    {
        foreach (var each in touched?.GetSelfAndVisualAncestors() ?? [])
            switch (each)
            {
                case RangeBase: return null;
                case RichLines { CanScroll: true } lines: return lines;
                case ScrollViewer viewer when viewer.Extent.Height > viewer.Viewport.Height + 1: return viewer;
            }
        return null;
    }
}
