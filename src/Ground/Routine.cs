/*
 * Runs nested iterators as one routine, the innermost on top of a stack. Advance drives them until
 * one yields a pause or a condition that does not hold yet, and ResumeIfDue decides when to try
 * again. When inner steps end, the outer ones go on at once, in the same frame.
 */
namespace Hollowmere.Ground;

/// <summary>Steps that go on over several frames. <see cref="Clock.Run"/> starts one.</summary>
public sealed class Routine
{
    // Rounding: sixty frames of a sixtieth of a second do not quite add up to one second.
    const double Rounding = 1e-6;

    readonly Clock clock;
    readonly CancellationToken lifetime;
    readonly Stack<IEnumerator<Wait>> nesting = [];
    Wait wait;
    double waitingSince;
    long waitingSinceFrame;

    internal Routine(Clock clock, IEnumerable<Wait> steps, CancellationToken lifetime)
    {
        this.clock = clock;
        this.lifetime = lifetime;
        nesting.Push(steps.GetEnumerator());
    }

    public bool IsRunning => nesting.Count > 0 && !lifetime.IsCancellationRequested;

    internal bool WantsNextFrame => IsRunning && wait is { Condition: null, Duration: <= 0 };

    public void Stop() => nesting.Clear();

    internal void ResumeIfDue(bool atEndOfFrame)
    {
        if (!IsRunning || wait.IsEndOfFrame != atEndOfFrame) return;
        // A condition has no duration, so any later frame lets it through here, and Advance then
        // asks it again.
        if (atEndOfFrame || (clock.Frame > waitingSinceFrame && clock.Time - waitingSince >= wait.Duration - Rounding)) Advance();
    }

    internal void Advance()
    {
        try
        {
            while (IsRunning && wait.Condition?.Invoke() != false && !ReachesAPause()) { }
        }
        catch (Exception failure)
        {
            Stop();
            if (!clock.OnFailure.HasListeners) throw;
            clock.OnFailure.Raise(failure);
        }
    }

    bool ReachesAPause()
    {
        var steps = nesting.Peek();
        wait = default;
        if (!steps.MoveNext())
        {
            // The step may have called Stop, which empties the stack. Pop would throw then.
            nesting.TryPop(out _);
            return false;
        }
        wait = steps.Current;
        waitingSince = clock.Time;
        waitingSinceFrame = clock.Frame;
        // If the step has stopped its own routine, pushing more steps would set it running again.
        if (wait.Steps is not null && IsRunning) nesting.Push(wait.Steps.GetEnumerator());
        return wait.Steps is null && wait.Condition is null;
    }
}
