namespace Hollowmere.Ground;

/// <summary>
/// Steps a clock by hand, for tests, the gallery and benchmarks. Game time stands still while background work is under way.
/// </summary>
public static class HandCrank
{
    public const double FrameSeconds = 1 / 60.0;

    static readonly TimeSpan Patience = TimeSpan.FromSeconds(60);

    public static void Turn(this Clock clock, double seconds = FrameSeconds)
    {
        if (!SpinWait.SpinUntil(() => !clock.IsWorkingInBackground, Patience))
            throw new TimeoutException($"Background work has not ended after {Patience.TotalSeconds} real seconds.");
        clock.Step(seconds);
    }

    public static void Pass(this Clock clock, double seconds, double frameSeconds = FrameSeconds)
    {
        for (var frames = (int)Math.Round(seconds / frameSeconds); frames > 0; frames--) clock.Turn(frameSeconds);
    }

    /// <summary>Steps until the condition holds; throws if it does not within so many seconds of game time.</summary>
    public static void PassUntil(this Clock clock, Func<bool> condition, double within = 30, double frameSeconds = FrameSeconds,
        [System.Runtime.CompilerServices.CallerArgumentExpression(nameof(condition))] string what = "")
    {
        for (var limit = clock.Time + within; !condition(); clock.Turn(frameSeconds))
            if (clock.Time > limit) throw new TimeoutException($"Still not so after {within} seconds of game time: {what}");
    }

    /// <summary>Steps until the task has ended, and gives its result or throws its failure.</summary>
    public static T Finish<T>(this Clock clock, Task<T> task)
    {
        clock.PassUntil(() => task.IsCompleted);
        return task.GetAwaiter().GetResult();
    }
}
