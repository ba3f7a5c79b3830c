namespace Hollowmere.PracticeServer;

/// <summary>Why a line is not passed on. The client shows the text GUI_DO_NOT_SPAM_ and this number.</summary>
enum Spam { TooFast = 1, Repeated, Shouted, TooLong, Hogging }

/// <summary>One speaker's manners. A pasted will gets through in one go, but no endless flood.</summary>
sealed class SpamFilter
{
    const int MostInARow = 10, SecondsForOne = 1, MostAlike = 2, MostInAMinute = 30, LongestShout = 20;

    readonly List<(double Time, string Line)> lastMinute = [];
    double spentUntil;

    /// <summary>
    /// Whether the speaker may send something so soon. It is called by itself for what is no line, but could be sent without end.
    /// </summary>
    public bool TakeBreath(Clock clock)
    {
        var then = Math.Max(spentUntil, clock.Time) + SecondsForOne;
        if (then > clock.Time + MostInARow * SecondsForOne) return false;
        spentUntil = then;
        return true;
    }

    /// <summary>Null if the line may be said, and then it counts as said.</summary>
    public Server.DoNotSpamMessage? Objection(Clock clock, string line)
    {
        lastMinute.RemoveAll(said => said.Time < clock.Time - 60);
        Spam? spam = !TakeBreath(clock) ? Spam.TooFast
            : line.Length > Checked.LongestLine ? Spam.TooLong
            : line.Count(char.IsUpper) > LongestShout && !line.Any(char.IsLower) ? Spam.Shouted
            : lastMinute.TakeLast(MostAlike).Count(said => said.Line == line && said.Time > clock.Time - 10) == MostAlike ? Spam.Repeated
            : lastMinute.Count >= MostInAMinute ? Spam.Hogging : null;
        if (spam is null) lastMinute.Add((clock.Time, line));
        return spam is null ? null : new() { SpamType = (int)spam };
    }

    /// <summary>Nobody has heard it, so whoever says it again does not repeat themselves.</summary>
    public void ForgetLastLine()
    {
        if (lastMinute.Count > 0) lastMinute.RemoveAt(lastMinute.Count - 1);
    }
}
