using Avalonia.VisualTree;

namespace Hollowmere.Stage;

/// <summary>
/// A double click on a button of the class "once" is one click. It is for buttons that go away, and leave another under the pointer.
/// </summary>
public sealed class DoubleClickRule
{
    public const string Once = "once";
    public const double Seconds = 0.4;

    const double Reach = 8;

    Point spot;
    double until;

    internal void Watch(Control stage) => stage.AddHandler(InputElement.PointerPressedEvent, (_, press) =>
    {
        var (here, now) = (press.GetPosition(stage), Frames.Clock.Time);
        if (now < until && Point.Distance(here, spot) <= Reach) press.Handled = true;
        else if ((press.Source as Visual)?.FindAncestorOfType<Button>(includeSelf: true)?.Classes.Contains(Once) == true)
            (spot, until) = (here, now + Seconds);
    }, RoutingStrategies.Tunnel);
}
