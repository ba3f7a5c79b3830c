/*
 * Stacks a disc, a track, an arc and a number, and sets the last two at each update of the
 * inherited countdown.
 */
using Avalonia.Controls.Shapes;

namespace Hollowmere.Game;

/// <summary>The paper clock beside a banner: the seconds that are left, in a ring that runs down with them.</summary>
public sealed class RingTimer : TimedBehavior
{
    /// <summary>
    /// Angles count from three o'clock, so -90 starts the arc at the top.
    /// </summary>
    readonly Arc ring = new() { StartAngle = -90, StrokeThickness = 4, Margin = new(3), Stroke = Palette.Brush("Brick") };
    readonly TextBlock label = new() { FontSize = 21, FontWeight = FontWeight.Bold, Foreground = Palette.Brush("Ink") };

    public RingTimer()
    {
        (Width, Height) = (52, 52);
        (label.HorizontalAlignment, label.VerticalAlignment) = (HorizontalAlignment.Center, VerticalAlignment.Center);
        var track = new Ellipse { StrokeThickness = 4, Margin = new(3), Stroke = Palette.Brush("Thread") };
        Content = new Panel { Children = { new Ellipse { Fill = Palette.Brush("Paper") }, track, ring, label } };
    }

    public IBrush? Stroke { set => ring.Stroke = value; }

    protected override void OnTimerUpdated(double timeRemaining)
    {
        // Rounded up, so "0" appears only when no time is left. With 9.2 of 30 seconds left it
        // shows 10 and sweeps 120 degrees.
        var seconds = Math.Ceiling(timeRemaining);
        (label.Text, ring.SweepAngle) = ($"{seconds}", 360 * seconds / Math.Max(1, Math.Ceiling(TotalTime)));
    }
}
