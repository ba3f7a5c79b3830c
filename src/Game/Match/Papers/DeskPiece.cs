namespace Hollowmere.Game;

/// <summary>Something that lies on the desk until the player puts it away. Several can, and the last one touched is on top.</summary>
public abstract class DeskPiece : MatchPanel
{
    /// <summary>How much of a piece stays in sight when it has sunk: the heading of a paper.</summary>
    const double HeadingHeight = 66;

    bool isAway;

    protected DeskPiece()
    {
        AddHandler(PointerPressedEvent, (_, _) => Sink(false), RoutingStrategies.Tunnel, handledEventsToo: true);
        // Where a key has led to must be in sight before the next one presses it.
        GotFocus += (_, change) =>
        {
            if (change.NavigationMethod is NavigationMethod.Tab or NavigationMethod.Directional) Sink(false);
        };
    }

    /// <summary>The desk lies between the chat and the townsfolk, so one can always talk and vote.</summary>
    public static (double Left, double Right) Edges => IsMobilePlatform ? (390, 944) : (400, 972);

    public bool IsOpen => Parent is not null;

    public DeskPiece LayOn(Panel desk, double left)
    {
        (HorizontalAlignment, VerticalAlignment) = (HorizontalAlignment.Left, VerticalAlignment.Top);
        Margin = new(Math.Min(left, Edges.Right - Width), Margin.Top, 0, 0);
        Layers.SetOf(this, Layer.Papers);
        desk.Children.Add(this);
        Layers.Raise(this);
        this.SlideTo(default, 0.2, from: new(0, IsMobilePlatform ? 120 : 40));
        return this;
    }

    /// <summary>Makes way for something that everybody should see, or comes back. Whoever touches it has it back at once.</summary>
    public void Sink(bool isAway)
    {
        if (this.isAway == isAway) return;
        this.isAway = isAway;
        this.SlideTo(new(0, isAway ? Theatre.StageSize.Height - HeadingHeight - Margin.Top : 0), 0.4);
    }

    public virtual void PutAway()
    {
        if (Parent is not Panel desk) return;
        desk.Children.Remove(this);
        OnClosed.Raise();
    }

    protected override bool HandleEscape()
    {
        PutAway();
        return true;
    }
}
