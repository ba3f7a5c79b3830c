namespace Hollowmere.PracticeServer;

/// <summary>
/// "Hang 2, I mean 3" and "2 is good, I meant evil" say only what was meant: it takes the place of the last word of its kind. Elsewhere "I
/// mean" begins an objection, as "but" does.
/// </summary>
sealed class Corrections(List<Cue> cues)
{
    public void Make()
    {
        for (var at = 0; at < cues.Count; at++)
        {
            if (IsMeantBehind(at)) (cues[at], cues[After(at)]) = (cues[After(at)], cues[at]);
            if (!Corrects(at)) continue;
            var next = After(at);
            while (SenseAt(next) is Sense.Comma or Sense.Meant or Sense.TakenBack) next = After(next);
            // "Wrong one!" and "just kidding, lol" only take back.
            if (cues.ElementAtOrDefault(next) is not { } right || !IsEnd(After(next)) || !CanReplace(right, right)) continue;
            var wrong = cues.FindLastIndex(at, at + 1, cue => CanReplace(right, cue));
            // It may correct the line before.
            if (wrong < 0) cues[at] = cues[at] with { Sense = Sense.Meant };
            // "2 isn't evil, I mean good" says one thing twice.
            if (wrong < 0 || (right.Seat is null && wrong > 0 && cues[wrong - 1].IsNot)) continue;
            cues[wrong] = right;
            cues.RemoveAt(next);
            // "Sorry, wrong one, 3" corrects once.
            for (var word = next - 1; word >= at; word--)
                if (word == at || cues[word].Sense is Sense.Meant or Sense.TakenBack) cues.RemoveAt(word);
        }
    }

    static bool CanReplace(Cue right, Cue wrong) => right.Seat is not null ? wrong.Seat is not null
        : right.Role is not null ? wrong.Role is not null : right.IsVerdict && wrong.IsVerdict;

    /// <summary>"I mean 3", "wrong one, 3", "no 3"</summary>
    bool Corrects(int at) => cues[at].Sense is Sense.Meant or Sense.TakenBack
        || (cues[at].Sense == Sense.No && IsEnd(Before(at)) && cues.ElementAtOrDefault(After(at))?.Seat is not null);

    /// <summary>"3 I mean"</summary>
    bool IsMeantBehind(int at) => (cues[at].Seat is not null || cues[at].IsVerdict) && IsEnd(Before(at))
        && SenseAt(After(at)) == Sense.Meant && IsEnd(After(After(at)));

    /// <summary>The next that says anything: "no, 3 lol" is "no, 3".</summary>
    int After(int at)
    {
        do at++; while (SaysNothing(at));
        return at;
    }

    int Before(int at)
    {
        do at--; while (SaysNothing(at));
        return at;
    }

    bool SaysNothing(int at) => SenseAt(at) is Sense.Small or Sense.Aside or Sense.Plan;

    Sense? SenseAt(int at) => cues.ElementAtOrDefault(at)?.Sense;

    bool IsEnd(int at) => SenseAt(at) is null or Sense.Comma or Sense.But or Sense.Meant or Sense.Stop;
}
