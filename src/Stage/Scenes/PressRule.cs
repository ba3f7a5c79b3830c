using Avalonia.Controls.Primitives;
using Avalonia.VisualTree;

namespace Hollowmere.Stage;

/// <summary>
/// One press is one deed, on every button of every scene. The second half of a double click presses nothing, whatever lies there by then;
/// and what has come or moved under the pointer by itself takes no press that was meant for what lay there before.
/// </summary>
public sealed class PressRule
{
    /// <summary>The class of a button that is meant to be pressed quickly in a row. Switches and ticks are so by themselves.</summary>
    public const string Quick = "quick";

    const double DoubleClickSeconds = 0.5, MouseReach = 8, FingerReach = 24;

    /// <summary>What comes later than this after the player's last act was not brought by it, and needs so long to be seen.</summary>
    const double AskedSeconds = 0.2, UnseenSeconds = 0.3;

    /// <summary>When a control was last shown, or laid somewhere else.</summary>
    static readonly AttachedProperty<double> CameAtProperty =
        AvaloniaProperty.RegisterAttached<PressRule, Control, double>("CameAt", double.NegativeInfinity);

    Control? pressed;
    Point? spot;
    double pressedAt = double.NegativeInfinity, actedAt = double.NegativeInfinity;

    static PressRule()
    {
        Control.LoadedEvent.AddClassHandler<Button>((button, _) => NoteArrival(button));
        Visual.IsVisibleProperty.Changed.AddClassHandler<Control>((control, _) =>
        {
            if (control.IsVisible) NoteArrival(control);
        });
        Visual.BoundsProperty.Changed.AddClassHandler<Control>((control, change) =>
        {
            var (before, now) = change.GetOldAndNewValue<Rect>();
            if (before.Width > 0 && Point.Distance(before.Position, now.Position) > MouseReach) NoteArrival(control);
        });
    }

    static double Now => Frames.Clock.Time;

    /// <summary>Whether a press would count.</summary>
    /// <param name="where">On the stage; null for a key.</param>
    public bool Takes(Visual? target, Point? where, bool isFinger = false)
    {
        var control = PressedBy(target);
        if (Now - pressedAt < DoubleClickSeconds && IsSameSpot(where, isFinger ? FingerReach : MouseReach))
            return control == pressed && (control is not Button button || IsQuick(button));
        return where is null || control is null || !IsUnseen(control);
    }

    internal void Watch(Control stage)
    {
        stage.AddHandler(InputElement.PointerPressedEvent, (_, press) => press.Handled |=
            !Press(press.Source as Visual, press.GetPosition(stage), press.Pointer.Type == PointerType.Touch), RoutingStrategies.Tunnel);
        stage.AddHandler(InputElement.PointerReleasedEvent, (_, _) => actedAt = Now, RoutingStrategies.Tunnel);
        stage.AddHandler(InputElement.PointerWheelChangedEvent, (_, _) => actedAt = Now, RoutingStrategies.Tunnel);
        stage.AddHandler(InputElement.KeyDownEvent, (_, _) => actedAt = Now, RoutingStrategies.Tunnel);
    }

    /// <summary>Notes a press, and tells whether it counts.</summary>
    internal bool Press(Visual? target, Point? where, bool isFinger = false)
    {
        var counts = Takes(target, where, isFinger);
        (pressed, spot, pressedAt) = (PressedBy(target), where, Now);
        return counts;
    }

    /// <summary>The player has chosen another control by key: a press there is no second one here.</summary>
    internal void MoveOn() => pressedAt = double.NegativeInfinity;

    static void NoteArrival(Control control) => control.SetValue(CameAtProperty, Now);

    static Control? PressedBy(Visual? target) =>
        target?.GetSelfAndVisualAncestors().OfType<Control>().FirstOrDefault(each => each is Button or ListBoxItem);

    static bool IsQuick(Button button) => button is CheckBox or ToggleSwitch or RepeatButton || button.Classes.Contains(Quick);

    bool IsSameSpot(Point? where, double reach) =>
        where is { } here && spot is { } there ? Point.Distance(here, there) <= reach : where == spot;

    bool IsUnseen(Control control) => control.GetSelfAndVisualAncestors().OfType<Control>()
        .Select(each => each.GetValue(CameAtProperty)).Any(cameAt => Now - cameAt < UnseenSeconds && cameAt - actedAt > AskedSeconds);
}
