namespace Hollowmere.Stage;

/// <summary>A typewriter: <c>Run(new TextBlitter { interval = 0.03, duration = -1 }.Reveal(label))</c>. Times are seconds.</summary>
public sealed record TextBlitter
{
    /// <summary>Before the first letter.</summary>
    public double delay { get; init; }

    /// <summary>From one letter to the next; with none, all come at once.</summary>
    public double interval { get; init; } = 0.1;

    /// <summary>Seconds until it all begins again. If they are 0 or fewer, the routine ends with the last letter.</summary>
    public double duration { get; init; } = 6;

    public IEnumerable<Wait> Reveal(RichText label)
    {
        var start = Frames.Clock.Time;
        while (true)
        {
            var letters = LettersAt(Frames.Clock.Time - start);
            var isComplete = letters >= label.LetterCount;
            label.VisibleLetters = isComplete ? int.MaxValue : letters;
            if (isComplete && duration <= 0) yield break;
            yield return isComplete ? Wait.AnyFrame : Wait.Frame;
        }
    }

    public int LettersAt(double seconds)
    {
        var typing = (duration > 0 ? seconds % duration : seconds) - delay;
        return typing <= 0 ? 0 : interval <= 0 ? int.MaxValue : (int)(typing / interval);
    }
}
