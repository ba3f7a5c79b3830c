namespace Hollowmere.PracticeServer;

/// <summary>
/// "Hang 2, I mean 3" and "2 is good, I meant evil" say only what was meant. Elsewhere "I mean" begins an objection, as "but" does.
/// </summary>
static class Corrections
{
    public static void Make(List<Cue> cues)
    {
        for (var at = 0; at < cues.Count; at++)
        {
            if (cues[at].Sense != Sense.Meant) continue;
            if (IsBehind(cues, at)) (cues[at - 1], cues[at]) = (cues[at--], cues[at]);
            cues[at] = cues[at] with { Sense = Sense.But };
            if (cues.ElementAtOrDefault(at + 1)?.Sense == Sense.Comma) cues.RemoveAt(at + 1);
            if (cues.ElementAtOrDefault(at + 1) is not { } right || !IsEnd(cues, at + 2)) continue;
            var wrong = cues.FindLastIndex(at, at + 1, cue => right.Seat is not null ? cue.Seat is not null
                : right.Role is not null ? cue.Role is not null : right.IsVerdict && cue.IsVerdict);
            // "2 isn't evil, I mean good" says one thing twice.
            if (wrong < 0 || (right.Seat is null && wrong > 0 && cues[wrong - 1].IsNot)) continue;
            cues[wrong] = right;
            cues.RemoveAt(at + 1);
        }
    }

    /// <summary>"3 I mean"</summary>
    static bool IsBehind(List<Cue> cues, int at) => at > 0 && cues[at - 1].Seat is not null && IsEnd(cues, at + 1)
        && (IsEnd(cues, at - 2) || cues[at - 2].Sense == Sense.Meant);

    static bool IsEnd(List<Cue> cues, int at) =>
        cues.ElementAtOrDefault(at)?.Sense is null or Sense.Comma or Sense.But or Sense.Stop;
}
