namespace Hollowmere.Game;

/// <summary>The toolkit puts a switch's handle in its new place at once; this one slides there, on the clock.</summary>
public sealed class SwitchHandle : Panel
{
    const double SlideSeconds = 0.15;

    protected override void OnPropertyChanged(AvaloniaPropertyChangedEventArgs change)
    {
        base.OnPropertyChanged(change);
        if (change.Property != Canvas.LeftProperty || !IsLoaded || !IsEffectivelyVisible) return;
        var (from, to) = change.GetOldAndNewValue<double>();
        if (double.IsFinite(from - to)) this.SlideTo(default, SlideSeconds, from: new(from - to, 0));
    }
}
