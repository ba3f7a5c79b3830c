namespace Hollowmere.Stage;

/// <summary>Lays children out by two anchors and a pivot in 0..1, a position and a size; y upwards.</summary>
public sealed class AnchorPanel : Panel
{
    static readonly Vector Half = new(.5, .5);
    public static readonly AttachedProperty<Vector> MinProperty =
        AvaloniaProperty.RegisterAttached<AnchorPanel, Control, Vector>("Min", Half);
    public static readonly AttachedProperty<Vector> MaxProperty =
        AvaloniaProperty.RegisterAttached<AnchorPanel, Control, Vector>("Max", Half);
    public static readonly AttachedProperty<Vector> PivotProperty =
        AvaloniaProperty.RegisterAttached<AnchorPanel, Control, Vector>("Pivot", Half);
    public static readonly AttachedProperty<Vector> PosProperty =
        AvaloniaProperty.RegisterAttached<AnchorPanel, Control, Vector>("Pos");
    public static readonly AttachedProperty<Vector> DeltaProperty =
        AvaloniaProperty.RegisterAttached<AnchorPanel, Control, Vector>("Delta", new(100, 100));

    public static void SetMin(Control c, Vector v) => c.SetValue(MinProperty, v);   // XAML needs these
    public static void SetMax(Control c, Vector v) => c.SetValue(MaxProperty, v);
    public static void SetPivot(Control c, Vector v) => c.SetValue(PivotProperty, v);
    public static void SetPos(Control c, Vector v) => c.SetValue(PosProperty, v);
    public static void SetDelta(Control c, Vector v) => c.SetValue(DeltaProperty, v);

    static AnchorPanel() => AffectsParentMeasure<AnchorPanel>(MinProperty, MaxProperty, PivotProperty, PosProperty, DeltaProperty);

    /// <summary>Where a child lies in a panel of this size, hidden or not; y downwards.</summary>
    public static Rect Place(Control c, Size s)
    {
        Vector min = c.GetValue(MinProperty), max = c.GetValue(MaxProperty), pivot = c.GetValue(PivotProperty);
        Vector pos = c.GetValue(PosProperty), delta = c.GetValue(DeltaProperty);
        double left = min.X * s.Width + pos.X - delta.X * pivot.X, right = max.X * s.Width + pos.X + delta.X * (1 - pivot.X);
        double low = min.Y * s.Height + pos.Y - delta.Y * pivot.Y, high = max.Y * s.Height + pos.Y + delta.Y * (1 - pivot.Y);
        return new Rect(left, s.Height - high, Math.Max(0, right - left), Math.Max(0, high - low));
    }

    protected override Size MeasureOverride(Size s)
    {
        s = new Size(double.IsInfinity(s.Width) ? 0 : s.Width, double.IsInfinity(s.Height) ? 0 : s.Height);
        foreach (var c in Children) c.Measure(Place(c, s).Size);
        return default;   // the size comes from Width/Height or from the parent
    }

    protected override Size ArrangeOverride(Size s)
    {
        foreach (var c in Children) c.Arrange(Place(c, s));
        return s;
    }
}
