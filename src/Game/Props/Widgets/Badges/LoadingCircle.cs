namespace Hollowmere.Game;

/// <summary>A ring of lamps that turns while something is awaited. Hidden, it draws nothing.</summary>
public sealed class LoadingCircle : UIController
{
    const int Lamps = 8;
    const double DegreesASecond = 200;

    int brightest;

    public LoadingCircle() => (Width, Height) = (40, 40);

    public override void Render(DrawingContext context) => Frames.Clock.Guard(() => Paint(context));

    void Paint(DrawingContext context)
    {
        var (middle, reach) = (new Rect(Bounds.Size).Center, Math.Min(Bounds.Width, Bounds.Height) / 2);
        for (var lamp = 0; lamp < Lamps; lamp++)
        {
            var (sin, cos) = Math.SinCos((brightest - lamp) * Math.Tau / Lamps);
            var radius = reach * (0.22 - 0.02 * lamp);
            context.DrawEllipse(Palette.Brush("Lamp"), null, middle + new Point(sin, -cos) * reach * 0.76, radius, radius);
        }
    }

    protected override void Start() => Run(Turn());

    // From lamp to lamp, not smoothly: a few frames a second are enough for waiting.
    IEnumerable<Wait> Turn()
    {
        while (true)
        {
            if (IsEffectivelyVisible) InvalidateVisual();
            yield return Wait.Seconds(360.0 / Lamps / DegreesASecond);
            brightest = (brightest + 1) % Lamps;
        }
    }
}
