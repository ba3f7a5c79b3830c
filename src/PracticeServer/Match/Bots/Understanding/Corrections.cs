namespace Hollowmere.PracticeServer;

/// <summary>
/// "Hang 2, I mean 3" and "2 is good, I meant evil" say only what was meant: it takes the place of the last word of its kind. Elsewhere "I
/// mean" begins an objection, as "but" does.
/// </summary>
sealed class Corrections(List<Cue> cues)
{
    public void Make()
    {
        DropTheWrongOne();
        for (var at = 0; at < cues.Count; at++)
        {
            if (IsMeantBehind(at)) (cues[at], cues[After(at)]) = (cues[After(at)], cues[at]);
            if (cues[at].IsCorrection || IsNoBeforeAName(at)) Correct(at);
        }
    }

    void Correct(int at)
    {
        // "Sorry, wrong one, 3" corrects once.
        var next = cues.FindIndex(at + 1, cue => !SaysNothing(cue) && !cue.IsCorrection && cue.Sense != Sense.Comma);
        // "Wrong one!" only takes back.
        if (next < 0 || !CanReplace(cues[next], cues[next]) || !IsEnd(After(next))) return;
        if (IsAddress(next))
        {
            PassOver(at, next - 1);
            return;
        }
        var wrong = cues.FindLastIndex(at, cue => CanReplace(cues[next], cue));
        // It may correct the line before.
        if (wrong < 0) cues[at] = cues[at] with { Sense = Sense.Meant };
        // "2 isn't evil, I mean good" says one thing twice.
        if (wrong < 0 || (cues[next].Seat is null && cues.ElementAtOrDefault(wrong - 1) is { IsNot: true })) return;
        cues[wrong] = cues[next];
        // "No, I think 3" is still a guess.
        PassOver(at, next);
    }

    void PassOver(int first, int last)
    {
        for (var at = first; at <= last; at++) cues[at] = new(Sense.Small) { Text = cues[at].Text };
    }

    /// <summary>"Sorry, 3, not 2" and "not 2, I mean 3" name the wrong one, too. It is enough to know the right one.</summary>
    void DropTheWrongOne()
    {
        for (var wrong = cues.Count - 1; wrong > 0; wrong--)
        {
            if (cues[wrong].Seat is null || !cues[wrong - 1].IsNot || !IsAllCorrection(wrong)) continue;
            cues.RemoveAt(wrong);
            // "Sorry, 3, no, not 2"
            while (wrong > 0 && cues[wrong - 1].IsNot) cues.RemoveAt(--wrong);
        }
    }

    /// <summary>Whether the sentence says nothing but who was meant, and who was not.</summary>
    bool IsAllCorrection(int at)
    {
        var words = SentenceFrom(cues.FindLastIndex(at, EndsSentence) + 1).Where(cue => !SaysNothing(cue)).ToList();
        return words.Exists(cue => cue.IsCorrection) && words.Count(cue => cue.Seat is not null) == 2
            && words.TrueForAll(cue => cue.IsCorrection || cue.Sense == Sense.Comma || cue.IsNot || cue.Seat is not null);
    }

    /// <summary>"No, 3, I am the Constable!" and "no 3, that's a lie" are said to 3, but not "no, 3, he is evil".</summary>
    bool IsAddress(int at) => cues[at].Seat is not null
        && SentenceFrom(After(at)).ToList() is [{ Sense: Sense.Comma }, .. { Count: > 0 } more]
        && more.TrueForAll(cue => cue.Seat is null && !cue.IsCorrection && (cue.Sense == Sense.Deceit || !cue.IsVerdict));

    IEnumerable<Cue> SentenceFrom(int start) => cues.Skip(start).TakeWhile(cue => !EndsSentence(cue));

    /// <summary>Only a name takes the place of a name, a role that of a role, and a verdict that of a verdict.</summary>
    static bool CanReplace(Cue right, Cue wrong) => right.Seat is not null ? wrong.Seat is not null
        : right.Role is not null ? wrong.Role is not null : right.IsVerdict && wrong.IsVerdict;

    /// <summary>"No 3"</summary>
    bool IsNoBeforeAName(int at) => cues[at].Sense == Sense.No && cues.ElementAtOrDefault(After(at))?.Seat is not null;

    /// <summary>"3 I mean", "innocent I mean"</summary>
    bool IsMeantBehind(int at) => (cues[at].Seat is not null || cues[at].IsVerdict) && IsEnd(Before(at))
        && SenseAt(After(at)) == Sense.Meant && IsEnd(After(After(at)));

    /// <summary>The next that says anything.</summary>
    int After(int at) => cues.FindIndex(at + 1, cue => !SaysNothing(cue)) is >= 0 and var next ? next : cues.Count;

    int Before(int at) => at == 0 ? -1 : cues.FindLastIndex(at - 1, cue => !SaysNothing(cue));

    /// <summary>"No, 3 lol", "no, 3 please"</summary>
    static bool SaysNothing(Cue cue) => cue.Sense is Sense.Small or Sense.Plan;

    static bool EndsSentence(Cue cue) => cue.Sense is Sense.Stop or Sense.QuestionMark;

    Sense? SenseAt(int at) => cues.ElementAtOrDefault(at)?.Sense;

    bool IsEnd(int at) => SenseAt(at) is null or Sense.Comma or Sense.But or Sense.Meant or Sense.Stop;
}
