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
            if (IsMeantBehind(at)) (cues[at], cues[at + 1]) = (cues[at + 1], cues[at]);
            if (!Corrects(at)) continue;
            if (cues.ElementAtOrDefault(at + 1)?.Sense == Sense.Comma) cues.RemoveAt(at + 1);
            if (cues.ElementAtOrDefault(at + 1) is not { } right || !IsEnd(at + 2)) continue;
            // "Wrong one!" and "just kidding lol"
            if (right.Seat is null && right.Role is null && !right.IsVerdict) continue;
            var wrong = cues.FindLastIndex(at, at + 1, cue => right.Seat is not null ? cue.Seat is not null
                : right.Role is not null ? cue.Role is not null : right.IsVerdict && cue.IsVerdict);
            // It may correct the line before.
            if (wrong < 0) cues[at] = cues[at] with { Sense = Sense.Meant };
            // "2 isn't evil, I mean good" says one thing twice.
            if (wrong < 0 || (right.Seat is null && wrong > 0 && cues[wrong - 1].IsNot)) continue;
            cues[wrong] = right;
            cues.RemoveRange(at, 2);
        }
    }

    /// <summary>"I mean 3", "wrong one, 3", "no 3"</summary>
    bool Corrects(int at) => cues[at].Sense is Sense.Meant or Sense.TakenBack
        || (cues[at].Sense == Sense.No && IsEnd(at - 1) && cues.ElementAtOrDefault(at + 1)?.Seat is not null);

    /// <summary>"3 I mean"</summary>
    bool IsMeantBehind(int at) => (cues[at].Seat is not null || cues[at].IsVerdict) && IsEnd(at - 1)
        && cues.ElementAtOrDefault(at + 1)?.Sense == Sense.Meant && IsEnd(at + 2);

    bool IsEnd(int at) => cues.ElementAtOrDefault(at)?.Sense is null or Sense.Comma or Sense.But or Sense.Meant or Sense.Stop;
}
