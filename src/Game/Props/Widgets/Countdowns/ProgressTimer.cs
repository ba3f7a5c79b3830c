/*
 * Turns each update of the inherited countdown into the bar's value, and signals the end.
 */
namespace Hollowmere.Game;

/// <summary>A bar that drains as the time runs out.</summary>
public sealed class ProgressTimer : TimedBehavior
{
    public ProgressTimer() => Content = Bar;

    public ProgressBar Bar { get; } = new() { Maximum = 1 };

    public Signal OnCountdownComplete { get; } = new();

    /// <summary>
    /// With 15 of 60 seconds left the bar stands at 0.25.
    /// </summary>
    protected override void OnTimerUpdated(double timeRemaining) => Bar.Value = TotalTime > 0 ? timeRemaining / TotalTime : 0;

    protected override void OnTimerFinished() => OnCountdownComplete.Raise();
}
