namespace Hollowmere.Game;

/// <summary>A countdown that shows nothing. Put it into the markup, so that it ends with its screen.</summary>
public sealed class PopupTimer : TimedBehavior
{
    public Signal<double> OnTimerUpdate { get; } = new();
    public Signal OnCountdownComplete { get; } = new();

    protected override void OnTimerUpdated(double timeRemaining) => OnTimerUpdate.Raise(timeRemaining);

    protected override void OnTimerFinished() => OnCountdownComplete.Raise();
}
