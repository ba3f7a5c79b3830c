namespace Hollowmere.Game;

/// <summary>Stands on its lower edge, and grows upwards.</summary>
public sealed class VerticalPanelSizer : Decorator
{
    public const double SlideTime = 0.35;

    Routine? slide;

    public VerticalPanelSizer() => VerticalAlignment = VerticalAlignment.Bottom;

    public double NormalHeight { get; set => Height = field = value; }
    public double ExpandedHeight { get; set; }

    public bool IsExpanded
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            var (from, to) = (Height, value ? ExpandedHeight : NormalHeight);
            slide?.Stop();
            slide = Frames.Clock.Run(Frames.Clock.Over(SlideTime, t => Height = Math.Round(double.Lerp(from, to, t))));
        }
    }
}
