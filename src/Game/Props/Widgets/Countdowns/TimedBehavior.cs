using Avalonia.LogicalTree;

namespace Hollowmere.Game;

/// <summary>A countdown to a moment of the calendar, so that slow frames cannot make it late. It counts while hidden, too.</summary>
public abstract class TimedBehavior : UIController
{
    const double RecentSeconds = 1;

    DateTime endTimeUtc;
    Routine? counting;

    /// <summary>It has been scheduled, and not stopped; it may have finished.</summary>
    public bool IsRunning { get; private set; }

    public double TimeRemaining { get; private set; }
    public double TotalTime { get; private set; }

    public double Seconds { get => TimeRemaining; set => ScheduleFor(value); }

    /// <summary>A countdown that is over already does not tick; it finishes when it is next put on stage.</summary>
    public void ScheduleFor(double seconds)
    {
        endTimeUtc = Clock.UtcNow.AddSeconds(seconds);
        TimeRemaining = seconds;
        TotalTime = seconds;
        IsRunning = true;
        counting?.Stop();
        if (seconds <= 0) return;
        counting = Run(Count());
        OnTimerUpdated(seconds);
    }

    /// <summary>A local time is converted; any other is taken as UTC.</summary>
    public void ScheduleAt(DateTime time) =>
        ScheduleFor(Clock.SecondsUntil(time.Kind == DateTimeKind.Local ? time.ToUniversalTime() : time));

    public void Stop()
    {
        IsRunning = false;
        counting?.Stop();
    }

    protected virtual void OnTimerUpdated(double timeRemaining) { }

    /// <summary>Comes before <see cref="OnTimerFinished"/>, unless the end passed a while ago, off stage.</summary>
    protected virtual void OnTimerRecentlyFinished() { }

    protected virtual void OnTimerFinished() { }

    protected override void OnAttachedToLogicalTree(LogicalTreeAttachmentEventArgs e)
    {
        base.OnAttachedToLogicalTree(e);
        if (IsRunning && counting?.IsRunning != true)
            counting = Run(Count(isLongOver: Clock.UtcNow > endTimeUtc.AddSeconds(RecentSeconds)));
    }

    IEnumerable<Wait> Count(bool isLongOver = false)
    {
        do
        {
            yield return Wait.AnyFrame;
            TimeRemaining = Math.Max(0, Clock.SecondsUntil(endTimeUtc));
            OnTimerUpdated(TimeRemaining);
        }
        while (TimeRemaining > 0);
        if (!isLongOver) OnTimerRecentlyFinished();
        OnTimerFinished();
    }
}
