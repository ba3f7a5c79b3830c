/*
 * Draws a burst of paper scraps from one number, flown, which runs from 0 to 1. Throw picks the
 * scraps and starts the routine that advances flown and asks for a repaint; Paint works out each
 * scrap's place and pose from it afresh, so nothing is kept between frames.
 */
namespace Hollowmere.Game;

/// <summary>Scraps of paper that are thrown from the middle of the control, and flutter down.</summary>
public sealed class Confetti : UIController
{
    const double Seconds = 1.8, Fall = 90;

    static readonly string[] Papers = ["Lamp", "Chalk", "Dusk", "Brick"];

    (Vector Reach, double Spin, IBrush Paper)[] scraps = [];
    /// <summary>
    /// At 1 the flight is over and Paint draws nothing, which is also the state before the first
    /// Throw.
    /// </summary>
    double flown = 1;
    Routine? flight;

    public Confetti() => (IsHitTestVisible, ClipToBounds) = (false, true);

    public void Throw()
    {
        scraps = [.. Enumerable.Range(0, 60).Select(index => (Reach(), 30 * Random.NextDouble() - 15, Palette.Brush(Papers[index % 4])))];
        // Two routines at once would both write flown, and the scraps would jump to and fro.
        flight?.Stop();
        flight = Run(Clock.Over(Seconds, t =>
        {
            flown = t;
            InvalidateVisual();
        }));
    }

    public override void Render(DrawingContext context) => Frames.Clock.Guard(() => Paint(context));

    void Paint(DrawingContext context)
    {
        if (flown >= 1) return;
        // Full size until flown is 0.8, then shrinking: 0.5 at 0.9, nothing at 1.
        var size = Math.Min(1, 5 * (1 - flown));
        foreach (var (reach, spin, paper) in scraps)
        {
            // The burst is quick and then brakes: at a quarter of the flight a scrap has covered
            // about 90% of its reach.
            var place = new Rect(Bounds.Size).Center + reach * (1 - Math.Exp(-9 * flown)) + new Vector(0, Fall * Ease.In(flown));
            var pose = Matrix.CreateScale(size, size * Math.Cos(spin * flown)) * Matrix.CreateRotation(spin * (1 + flown / 2));
            using (context.PushTransform(pose * Matrix.CreateTranslation(place))) context.FillRectangle(paper, new(-6, -4, 12, 8));
        }
    }

    Vector Reach()
    {
        var (sin, cos) = Math.SinCos(Random.NextDouble() * Math.Tau);
        // Between 0.2 and 0.48 of the width sideways, and three quarters of that share of the
        // height. Bounds are read at the throw, so the control needs its size by then.
        return new Vector(cos * Bounds.Width, sin * Bounds.Height * 0.75) * (0.2 + 0.28 * Random.NextDouble());
    }
}
