namespace Hollowmere.PracticeServer;

/// <summary>
/// Cuts a sentence into clauses: at its commas, at an "and" that joins more than names, and where a question or a condition begins.
/// </summary>
sealed class Sentence(List<Cue> cues)
{
    readonly List<Clause> clauses = [];

    /// <summary>The clause that is being read, and all that was said in it, with what says nothing.</summary>
    List<Cue> current = [], said = [];

    Mood mood;

    /// <summary>How many clauses stand before the last comma.</summary>
    int settled;

    int at;

    public List<Clause> Cut(bool isQuestion)
    {
        for (at = 0; at < cues.Count; at++)
        {
            Read(cues[at]);
            said.Add(cues[at]);
        }
        if (isQuestion) Ask();
        Close();
        if (clauses.Count > 0) clauses[^1] = clauses[^1] with { Words = $"{clauses[^1].Words} {WordsOf(said)}", EndsSentence = true };
        return clauses;
    }

    void Read(Cue cue)
    {
        switch (cue.Sense)
        {
            case Sense.Small: break;
            case Sense.Comma when IsPassedOver(cue): break;
            case Sense.Comma or Sense.And when JoinsNames(cue): current.Add(cue with { Sense = Sense.And }); break;
            case Sense.Comma or Sense.But or Sense.Meant:
                Close();
                settled = clauses.Count;
                if (mood == Mood.Asked) mood = Mood.Stated;
                break;
            case Sense.And: Close(); break;
            case Sense.Asks when IsRelative(): current.Add(new(Sense.Them)); break;
            case Sense.Asks or Sense.If:
                Close();
                mood = cue.Sense == Sense.If ? Mood.Supposed : Mood.Asked;
                current.Add(cue);
                break;
            default:
                if (IsNextResult(cue)) Close();
                // "2 3 and 4 are good"
                if (cue.Sense == Sense.Name && current is [.., { Sense: Sense.Name }]
                    && (Next(1)?.Sense, Next(2)?.Sense) == (Sense.And, Sense.Name)) current.Add(new(Sense.And));
                if (cue.OpensAQuestion && IsBeginning && !IsVerdictNext()) mood = Mood.Asked;
                current.Add(cue);
                break;
        }
    }

    void Close()
    {
        if (current.Count == 0) return;
        // "No, 3 is lying" answers somebody.
        var opening = current.Exists(cue => cue.Sense == Sense.Deceit) ? null
            : said.Find(cue => cue.Sense is not (Sense.Comma or Sense.And or Sense.Small));
        clauses.Add(new(current, mood)
        {
            Words = WordsOf(said),
            IsObjection = opening is { Sense: Sense.But } or { IsCorrection: true },
            IsCorrection = opening is { IsCorrection: true },
        });
        (current, said) = ([], []);
    }

    /// <summary>Only what follows the last comma is asked, and of "I am the Doctor why vote for me?" only the end.</summary>
    void Ask()
    {
        // "I am the Doctor and you?"
        if (current is [{ Sense: Sense.Them }]) settled = clauses.Count;
        Close();
        if (clauses.Skip(settled).Any(clause => clause.Mood == Mood.Asked)) return;
        for (var asked = settled; asked < clauses.Count; asked++) clauses[asked] = clauses[asked] with { Mood = Mood.Asked };
    }

    /// <summary>"Is 2 evil", but not "the town should hang 2" or "I checked 2 and is a fine neighbour".</summary>
    bool IsBeginning => current.Count == 0 && clauses.Count == settled && mood == Mood.Stated;

    /// <summary>3, in "2: suspicious 3: innocent".</summary>
    bool IsNextResult(Cue cue) => cue.Sense == Sense.Name && Next(1)?.Text == ":" && IsOnlyAVerdict(current)
        && clauses is [.., { IsBareName: true }];

    Cue? Next(int steps) => cues.ElementAtOrDefault(at + steps);

    /// <summary>"Ich glaube nicht, dass", "lol, 2 is evil" and "Innocent: 2" go on.</summary>
    bool IsPassedOver(Cue comma) => Next(1)?.Sense == Sense.That || current.Count == 0
        || (comma.Text == ":" && Next(1)?.Sense == Sense.Name && IsOnlyAVerdict(current));

    /// <summary>"2 and 3 are evil", "hang 2 and 3", but not "2 and I am innocent"</summary>
    bool JoinsNames(Cue cue) => cue.Sense == Sense.Comma ? IsList() : (IsOnlyAName(current) && Next(1)?.Sense != Sense.Am)
        || IsOnlyAName([.. cues.Skip(at + 1).TakeWhile(next => next.Sense is not (Sense.And or Sense.Comma or Sense.But or Sense.Meant))]);

    /// <summary>"2, 3 and 4 are evil", "not 2, 3, 4" and "innocent: 2, 3"</summary>
    bool IsList() => cues[at].Text == "," && current is [.. var before, { Sense: Sense.Name }] && Next(1)?.Sense == Sense.Name
        && (Next(2)?.Sense is Sense.And or Sense.Comma or Sense.Are
            || (before is [.., { Sense: Sense.And }] && current.TrueForAll(cue => cue.SaysLittle))
            || (Next(2) is null && IsOnlyAVerdict(before)));

    /// <summary>"I checked 2, who is evil" asks nothing.</summary>
    bool IsRelative() => Next(-1)?.Sense == Sense.Comma && Next(-2)?.Seat is not null
        && clauses.Count > 0 && clauses[^1].IsFinding && IsVerdictNext();

    /// <summary>"I checked 2, is evil": the name is left out.</summary>
    bool IsVerdictNext() => cues.Skip(at + 1)
        .FirstOrDefault(cue => !cue.IsNot && cue.Sense is not (Sense.Small or Sense.Is or Sense.Suffered)) is { IsVerdict: true };

    static bool IsOnlyAVerdict(List<Cue> part) => part is [.. var before, { IsVerdict: true }]
        && before.TrueForAll(cue => cue.IsNot);

    /// <summary>"2", "2 and 3", "both 2"</summary>
    static bool IsOnlyAName(List<Cue> part) => part is [{ Sense: Sense.Name }] or [.., { Sense: Sense.And }, { Sense: Sense.Name }]
        or [{ Sense: Sense.Disputes }, { Sense: Sense.Name }];

    static string WordsOf(List<Cue> said) => string.Join(' ', said.Select(cue => cue.Text));
}
