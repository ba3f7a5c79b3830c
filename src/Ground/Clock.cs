using System.Collections.Concurrent;

namespace Hollowmere.Ground;

/// <summary>The one source of time. The window steps it once a frame; tests step it by hand.</summary>
public sealed class Clock
{
    readonly DateTime? startUtc;
    readonly List<Routine> routines = [];
    readonly ConcurrentQueue<Action> finishedWork = [];
    List<Action> endOfFrame = [];
    int workUnderWay;

    /// <summary>A clock whose calendar is the machine's.</summary>
    public Clock() => (OnPoll, OnUpdate, OnLayout) = (new(Guard), new(Guard), new(Guard));

    /// <summary>A clock whose calendar starts at a given moment and moves only when it is stepped.</summary>
    public Clock(DateTime startUtc) : this() => this.startUtc = DateTime.SpecifyKind(startUtc, DateTimeKind.Utc);

    public long Frame { get; private set; }

    /// <summary>Seconds since the first frame.</summary>
    public double Time { get; private set; }

    /// <summary>Seconds since the frame before.</summary>
    public double Delta { get; private set; }

    public DateTime UtcNow => startUtc?.AddSeconds(Time) ?? DateTime.UtcNow;

    /// <summary>The player's local time; a set calendar has no time zone.</summary>
    public DateTime Now => startUtc is null ? DateTime.Now : UtcNow;

    /// <summary>Below zero once that moment, in UTC, has passed.</summary>
    public double SecondsUntil(DateTime moment) => (moment - UtcNow).TotalSeconds;

    public bool IsWorkingInBackground => Volatile.Read(ref workUnderWay) > 0;

    /// <summary>Whether anything wants the very next frame. If not, the clock may be stepped at leisure.</summary>
    public bool IsBusy => NextStepWithin == 0 || IsWorkingInBackground || !finishedWork.IsEmpty || endOfFrame.Count > 0
        || routines.Exists(routine => routine.WantsNextFrame);

    /// <summary>The shortest of the times that this frame has asked for with <see cref="StepWithin"/>.</summary>
    public double NextStepWithin { get; private set; } = double.PositiveInfinity;

    public Signal OnPoll { get; }

    /// <summary>Raised in each frame. Listening brings no frames about: what moves asks for them with <see cref="StepWithin"/>.</summary>
    public Signal OnUpdate { get; }

    public Signal OnLayout { get; }

    /// <summary>
    /// A routine or a listener that throws fails alone, and is reported here. With nobody listening, the exception leaves the frame.
    /// </summary>
    public Signal<Exception> OnFailure { get; } = new();

    /// <summary>One frame, always in this order: finished background work, network, routines, updates, layout, end of frame.</summary>
    public void Step(double seconds)
    {
        Frame++;
        Delta = seconds;
        Time += seconds;
        NextStepWithin = double.PositiveInfinity;
        for (var count = finishedWork.Count; count > 0 && finishedWork.TryDequeue(out var deliver); count--) Guard(deliver);
        OnPoll.Raise();
        ResumeRoutines(atEndOfFrame: false);
        OnUpdate.Raise();
        OnLayout.Raise();
        ResumeRoutines(atEndOfFrame: true);
        RunEndOfFrame();
        routines.RemoveAll(routine => !routine.IsRunning);
    }

    /// <summary>Runs the steps up to their first wait at once, and the rest in later frames, for as long as the lifetime lasts.</summary>
    public Routine Run(IEnumerable<Wait> steps, CancellationToken lifetime = default)
    {
        var routine = new Routine(this, steps, lifetime);
        routines.Add(routine);
        routine.Advance();
        return routine;
    }

    public Routine After(double seconds, Action action, CancellationToken lifetime = default) =>
        After(Wait.Seconds(seconds), action, lifetime);

    public Routine After(Wait wait, Action action, CancellationToken lifetime = default)
    {
        return Run(Steps(), lifetime);

        IEnumerable<Wait> Steps()
        {
            yield return wait;
            action();
        }
    }

    /// <summary>Does it again and again, after so many seconds each time. One time that fails is reported, and the next one comes.</summary>
    public Routine Every(Func<double> seconds, Action action, CancellationToken lifetime = default)
    {
        return Run(Steps(), lifetime);

        IEnumerable<Wait> Steps()
        {
            while (true)
            {
                yield return Wait.Seconds(seconds());
                Guard(action);
            }
        }
    }

    /// <summary>
    /// Calls <paramref name="show"/> now and once a frame with the share of the time that has passed; last with exactly 1.
    /// </summary>
    /// <param name="atLeisure">For what changes slowly: it asks for no frames, and makes do with those that there are.</param>
    public IEnumerable<Wait> Over(double seconds, Action<double> show, bool atLeisure = false)
    {
        for (var start = Time; Time - start < seconds;)
        {
            show((Time - start) / seconds);
            yield return atLeisure ? Wait.AnyFrame : Wait.Frame;
        }
        show(1);
    }

    /// <summary>Asks that the next frame come in so many seconds at the latest. 0 is the display's next.</summary>
    public void StepWithin(double seconds) => NextStepWithin = Math.Min(NextStepWithin, seconds);

    public void AtEndOfFrame(Action action) => endOfFrame.Add(action);

    /// <summary>Does slow work on another thread. The task ends on the main thread, at the start of a later frame.</summary>
    public Task<T> InBackground<T>(Func<Task<T>> work)
    {
        var result = new TaskCompletionSource<T>();
        Interlocked.Increment(ref workUnderWay);
        Task.Run(work).ContinueWith(done =>
        {
            finishedWork.Enqueue(() => result.SetFromTask(done));
            Interlocked.Decrement(ref workUnderWay);
        }, TaskContinuationOptions.ExecuteSynchronously);
        return result.Task;
    }

    public Task<T> InBackground<T>(Func<T> work) => InBackground(() => Task.FromResult(work()));

    void ResumeRoutines(bool atEndOfFrame)
    {
        // The loop goes by index, because a routine may start others.
        for (var i = 0; i < routines.Count; i++) routines[i].ResumeIfDue(atEndOfFrame);
    }

    void RunEndOfFrame()
    {
        while (endOfFrame.Count > 0)
        {
            var due = endOfFrame;
            endOfFrame = [];
            due.ForEach(Guard);
        }
    }

    /// <summary>Does something. If it fails, that is reported, and does not end what goes on around it.</summary>
    public void Guard(Action action)
    {
        try { action(); }
        catch (Exception failure) when (OnFailure.HasListeners) { OnFailure.Raise(failure); }
    }

    /// <summary>
    /// Runs steps until one fails. If it is one of the steps within them, only those end, and the steps around them go on.
    /// </summary>
    public IEnumerable<Wait> Guard(IEnumerable<Wait> steps)
    {
        using var step = steps.GetEnumerator();
        while (true)
        {
            var goesOn = false;
            Guard(() => goesOn = step.MoveNext());
            if (!goesOn) yield break;
            yield return step.Current.Steps is { } inner ? Wait.For(Guard(inner)) : step.Current;
        }
    }
}
