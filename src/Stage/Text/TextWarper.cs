namespace Hollowmere.Stage;

public readonly record struct CurveKey(double Time, double Value, double InSlope, double OutSlope);

/// <summary>A label whose letters stand on a curve that spans its width. They are lifted out of its bounds: leave room above.</summary>
public sealed class TextWarper : RichText
{
    const double Step = 0.0001;

    /// <summary>The curve's points from the left edge, at time 0, to the right edge, at time 1. At first they make an arch.</summary>
    public IReadOnlyList<CurveKey> VertexCurve { get; set { field = value; InvalidateVisual(); } } =
        [new(0, 0, 3.7, 3.7), new(0.5, 1, 0, 0), new(1, 0, -3.7, -3.7)];

    public double CurveScale { get; set { field = value; InvalidateVisual(); } } = 100;

    public double LiftAt(double time)
    {
        if (VertexCurve.Count == 0) return 0;
        var passed = VertexCurve.TakeWhile(key => key.Time <= time).Count();
        if (passed == 0 || passed == VertexCurve.Count) return VertexCurve[Math.Max(0, passed - 1)].Value * CurveScale;
        var (left, right) = (VertexCurve[passed - 1], VertexCurve[passed]);
        var span = right.Time - left.Time;
        var t = (time - left.Time) / span;
        var slopes = span * t * (1 - t) * ((1 - t) * left.OutSlope - t * right.InSlope);
        return (double.Lerp(left.Value, right.Value, Ease.InOut(t)) + slopes) * CurveScale;
    }

    protected override Func<Point, Matrix> Bend => foot =>
    {
        var time = foot.X / Math.Max(1, Bounds.Width);
        var slope = Math.Atan2(LiftAt(time + Step) - LiftAt(time), Step * Bounds.Width);
        return Matrix.CreateRotation(-slope, foot) * Matrix.CreateTranslation(0, -LiftAt(time));
    };
}
