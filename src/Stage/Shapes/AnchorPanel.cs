namespace Hollowmere.Stage;

/// <summary>
/// Lays each child out between two anchors and round a pivot (all from 0 to 1), at a position and in a size beyond the anchors.
/// The vertical axis points upwards. The panel's own size comes from its Width and Height, or from its parent.
/// </summary>
public sealed class AnchorPanel : Panel
{
    public static readonly AttachedProperty<Vector> MinProperty =
        AvaloniaProperty.RegisterAttached<AnchorPanel, Control, Vector>("Min", Centre);
    public static readonly AttachedProperty<Vector> MaxProperty =
        AvaloniaProperty.RegisterAttached<AnchorPanel, Control, Vector>("Max", Centre);
    public static readonly AttachedProperty<Vector> PivotProperty =
        AvaloniaProperty.RegisterAttached<AnchorPanel, Control, Vector>("Pivot", Centre);
    public static readonly AttachedProperty<Vector> PosProperty =
        AvaloniaProperty.RegisterAttached<AnchorPanel, Control, Vector>("Pos");
    public static readonly AttachedProperty<Vector> DeltaProperty =
        AvaloniaProperty.RegisterAttached<AnchorPanel, Control, Vector>("Delta", new(100, 100));

    static AnchorPanel() => AffectsParentMeasure<AnchorPanel>(MinProperty, MaxProperty, PivotProperty, PosProperty, DeltaProperty);

    static Vector Centre => new(0.5, 0.5);

    // Markup sets the properties through these.
    public static void SetMin(Control child, Vector min) => child.SetValue(MinProperty, min);
    public static void SetMax(Control child, Vector max) => child.SetValue(MaxProperty, max);
    public static void SetPivot(Control child, Vector pivot) => child.SetValue(PivotProperty, pivot);
    public static void SetPos(Control child, Vector position) => child.SetValue(PosProperty, position);
    public static void SetDelta(Control child, Vector delta) => child.SetValue(DeltaProperty, delta);

    /// <summary>Where a child lies in a panel of this size, hidden or not. Here the vertical axis points downwards.</summary>
    public static Rect Place(Control child, Size panel)
    {
        var min = child.GetValue(MinProperty);
        var max = child.GetValue(MaxProperty);
        var pivot = child.GetValue(PivotProperty);
        var position = child.GetValue(PosProperty);
        var delta = child.GetValue(DeltaProperty);
        var left = min.X * panel.Width + position.X - delta.X * pivot.X;
        var right = max.X * panel.Width + position.X + delta.X * (1 - pivot.X);
        var bottom = min.Y * panel.Height + position.Y - delta.Y * pivot.Y;
        var top = max.Y * panel.Height + position.Y + delta.Y * (1 - pivot.Y);
        return new(left, panel.Height - top, Math.Max(0, right - left), Math.Max(0, top - bottom));
    }

    protected override Size MeasureOverride(Size available)
    {
        var panel = new Size(Finite(available.Width), Finite(available.Height));
        foreach (var child in Children) child.Measure(Place(child, panel).Size);
        return default;

        static double Finite(double length) => double.IsInfinity(length) ? 0 : length;
    }

    protected override Size ArrangeOverride(Size panel)
    {
        foreach (var child in Children) child.Arrange(Place(child, panel));
        return panel;
    }
}
