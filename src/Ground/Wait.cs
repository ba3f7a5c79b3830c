namespace Hollowmere.Ground;

/// <summary>What a routine yields to say when it wants to go on.</summary>
public readonly struct Wait
{
    internal double Duration { get; private init; }
    internal Func<bool>? Condition { get; private init; }
    internal IEnumerable<Wait>? Steps { get; private init; }
    internal bool IsEndOfFrame { get; private init; }

    public static Wait Frame => default;

    /// <summary>The next frame, whenever it comes: a resting window is not woken for it.</summary>
    public static Wait AnyFrame => Seconds(double.Epsilon);

    /// <summary>Goes on after the frame's layout.</summary>
    public static Wait EndOfFrame => new() { IsEndOfFrame = true };

    /// <summary>Always at least until the next frame.</summary>
    public static Wait Seconds(double seconds) => new() { Duration = seconds };

    /// <summary>Does not wait at all if the condition holds already.</summary>
    public static Wait Until(Func<bool> condition) => new() { Condition = condition };

    /// <summary>Until the task has ended, well or badly.</summary>
    public static Wait For(Task task) => Until(() => task.IsCompleted);

    public static Wait For(Routine other) => Until(() => !other.IsRunning);

    /// <summary>Runs other steps to their end, as a part of this routine.</summary>
    public static Wait For(IEnumerable<Wait> steps) => new() { Steps = steps };
}
