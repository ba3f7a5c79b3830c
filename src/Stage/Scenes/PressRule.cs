using Avalonia.Controls.Primitives;
using Avalonia.VisualTree;

namespace Hollowmere.Stage;

/// <summary>
/// One press is one deed, on every button of every scene. The second half of a double click presses nothing, whatever lies there by then;
/// and what has come or moved by itself takes no press until it can have been seen, since that was meant for what lay there before.
/// </summary>
public sealed class PressRule
{
    /// <summary>The class of a button that is meant to be pressed quickly in a row. Switches and ticks are so by themselves.</summary>
    public const string Quick = "quick";

    /// <summary>A press that comes sooner after another is its second half.</summary>
    internal const double DoubleClickSeconds = 0.5;

    const double MouseReach = 8, FingerReach = 24;

    /// <summary>What comes later than this after the player's last act was not brought by it. Panels slide for a little less.</summary>
    const double AskedSeconds = 0.4;

    /// <summary>How long a control that came by itself takes no press. A hand needs less to stop, and more to answer.</summary>
    const double UnseenSeconds = 0.3;

    /// <summary>When a control was last shown, or laid somewhere else.</summary>
    static readonly AttachedProperty<double> CameAtProperty =
        AvaloniaProperty.RegisterAttached<PressRule, Control, double>("CameAt", double.NegativeInfinity);

    /// <summary>Stands for a press beside all buttons: a button that has gone for good must not pass for one.</summary>
    static readonly object NoButton = new();

    /// <summary>What was pressed last. Weak, or the last button would keep the scene that it belonged to.</summary>
    readonly WeakReference pressed = new(NoButton);

    Point? spot;
    double pressedAt = double.NegativeInfinity, actedAt = double.NegativeInfinity;
    bool hasRefused;

    static PressRule()
    {
        // The toolkit makes a tap even of a press that was refused.
        InputElement.TappedEvent.AddClassHandler<Control>((control, tap) =>
            tap.Handled |= control.FindAncestorOfType<SceneHost>()?.Presses.hasRefused == true);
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

    /// <summary>
    /// Marks a control as new: no press counts before the player can have seen it. Call it also when a row now shows somebody else.
    /// </summary>
    public static void NoteArrival(Control control) => control.SetValue(CameAtProperty, Now);

    /// <summary>Whether a press would count.</summary>
    /// <param name="where">The pressed spot on the stage; null for a key.</param>
    public bool Takes(Visual? target, Point? where, bool isFinger = false)
    {
        var (control, isKey) = (PressedBy(target), where is null);
        if (!IsSecond(where, isFinger)) return isKey || control is null || !IsUnseen(control);
        var isSameAgain = ReferenceEquals(control ?? NoButton, pressed.Target);
        if (isSameAgain) return control is not Button button || IsQuick(button);
        // Enter is aimed at no spot: pressed again, it answers what the player was led to.
        return isKey;
    }

    internal void Watch(Control stage)
    {
        stage.AddHandler(InputElement.PointerPressedEvent, (_, press) => press.Handled |=
            !Press(press.Source as Visual, press.GetPosition(stage), press.Pointer.Type == PointerType.Touch), RoutingStrategies.Tunnel);
        stage.AddHandler(InputElement.PointerReleasedEvent, (_, _) => actedAt = Now, RoutingStrategies.Tunnel);
        stage.AddHandler(InputElement.PointerWheelChangedEvent, (_, _) => actedAt = Now, RoutingStrategies.Tunnel);
        stage.AddHandler(InputElement.KeyDownEvent, (_, _) => actedAt = Now, RoutingStrategies.Tunnel);
    }

    /// <summary>A finger scrolls: its touch was no press, and what it moves has not moved by itself.</summary>
    internal void NoteDrag()
    {
        pressedAt = double.NegativeInfinity;
        actedAt = Now;
    }

    /// <summary>Notes a press, and tells whether it counts.</summary>
    internal bool Press(Visual? target, Point? where, bool isFinger = false)
    {
        var counts = Takes(target, where, isFinger);
        // Whoever goes on clicking is heard again after the time of one double click.
        if (counts || !IsSecond(where, isFinger)) (pressed.Target, spot, pressedAt) = (PressedBy(target) ?? NoButton, where, Now);
        hasRefused = !counts;
        return counts;
    }

    static Control? PressedBy(Visual? target) =>
        target?.GetSelfAndVisualAncestors().OfType<Control>().FirstOrDefault(each => each is Button or ListBoxItem);

    static bool IsQuick(Button button) => button is CheckBox or ToggleSwitch or RepeatButton || button.Classes.Contains(Quick);

    /// <summary>Whether a press comes soon after the last one and on the same spot, or by a key as that one did.</summary>
    bool IsSecond(Point? where, bool isFinger)
    {
        if (Now - pressedAt >= DoubleClickSeconds) return false;
        if (where is { } here && spot is { } there) return Point.Distance(here, there) <= (isFinger ? FingerReach : MouseReach);
        return where is null && spot is null;
    }

    bool IsUnseen(Control control) => control.GetSelfAndVisualAncestors().OfType<Control>()
        .Select(each => each.GetValue(CameAtProperty)).Any(cameAt => Now - cameAt < UnseenSeconds && cameAt - actedAt > AskedSeconds);
}
