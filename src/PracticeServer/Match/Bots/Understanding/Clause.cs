namespace Hollowmere.PracticeServer;

enum Mood { Stated, Asked, Supposed }

/// <summary>A part of a line that says one thing. What is only asked or supposed is no statement.</summary>
sealed record Clause(IReadOnlyList<Cue> Cues, Mood Mood)
{
    /// <summary>All that was said in it, with the asides, as in "2 is evil, I think".</summary>
    public string Words { get; private init; } = "";

    public bool EndsSentence { get; private init; }

    public string Text => string.Join(' ', Cues.Select(cue => cue.Text));

    public IEnumerable<Seat> Named => Cues.Where(cue => cue.Seat is { IsAlive: true }).Select(cue => cue.Seat!);

    /// <summary>"7" or "7 tonight": it depends on the hour whether that asks for something.</summary>
    public bool IsBareName => Cues.All(cue => cue is { SaysLittle: true, IsNot: false } or { Sense: Sense.Plan or Sense.Later });

    public bool Has(params ReadOnlySpan<Sense> senses)
    {
        foreach (var cue in Cues)
            if (senses.Contains(cue.Sense)) return true;
        return false;
    }

    public static List<Clause> Of(string line, Vocabulary vocabulary)
    {
        var cues = vocabulary.Read(line);
        List<Clause> clauses = [];
        List<Cue> current = [];
        var (mood, part) = (Mood.Stated, 0);
        var (at, firstWord) = (0, 0);
        for (; at < cues.Count; at++)
        {
            var (cue, next) = (cues[at], cues.ElementAtOrDefault(at + 1)?.Sense ?? Sense.Stop);
            switch (cue.Sense)
            {
                // "Ich glaube nicht, dass" goes on across its comma.
                case Sense.Comma when next == Sense.That:
                case Sense.Aside: break;
                // "Innocent: 2"
                case Sense.Comma when next == Sense.Name && IsOnlyAVerdict(current): break;
                case Sense.Comma when IsListHere(): current.Add(new(Sense.And)); break;
                case Sense.And when IsOnlyAName(current) || IsOnlyAName(NextPart()): current.Add(cue); break;
                case Sense.And: Close(); break;
                case Sense.Comma: Close(); Begin(mood == Mood.Supposed ? mood : Mood.Stated); break;
                case Sense.QuestionMark:
                    // "Are you sure, 2?"
                    if (IsOnlyAName(current) && clauses.Count > 0) part = Math.Min(part, clauses.Count - 1);
                    // "Doctor, and you?"
                    if (current is [{ Sense: Sense.Them }]) part = clauses.Count;
                    Close();
                    // In "I am the Doctor why vote for me?" only the end asks.
                    if (!clauses.Skip(part).Any(clause => clause.Mood == Mood.Asked))
                        for (var asked = part; asked < clauses.Count; asked++) clauses[asked] = clauses[asked] with { Mood = Mood.Asked };
                    EndSentence();
                    break;
                case Sense.Stop: Close(); EndSentence(); break;
                case Sense.Asks when IsRelativeHere(): current.Add(new(Sense.Them)); break;
                case Sense.Asks or Sense.If:
                    Close();
                    mood = cue.Sense == Sense.If ? Mood.Supposed : Mood.Asked;
                    current.Add(cue);
                    break;
                default:
                    // "The town should", an aside and an opening, asks nothing.
                    if (cue.Opens && current.Count == 0 && mood == Mood.Stated && cues.ElementAtOrDefault(at - 1)?.Sense != Sense.Aside
                        && !IsVerdictNext())
                        mood = Mood.Asked;
                    current.Add(cue);
                    break;
            }
        }
        Close();
        EndSentence();
        return clauses;

        void Close()
        {
            // "Obed told me Mabel killed him": a Medium passes on what a ghost says.
            var ghost = current.FindIndex(cue => cue.Seat is { IsAlive: false });
            if (ghost >= 0 && current.ElementAtOrDefault(ghost + 1)?.Sense == Sense.Hearsay) current.RemoveRange(ghost, 2);
            if (current.Count == 0) return;
            clauses.Add(new(current, mood) { Words = WordsSoFar() });
            (current, firstWord) = ([], at);
        }

        void EndSentence()
        {
            if (clauses.Count > 0) clauses[^1] = clauses[^1] with { Words = $"{clauses[^1].Words} {WordsSoFar()}", EndsSentence = true };
            firstWord = at;
            Begin();
        }

        string WordsSoFar() => string.Join(' ', cues.Take(at).Skip(firstWord).Select(cue => cue.Text));

        void Begin(Mood next = Mood.Stated) => (mood, part) = (next, clauses.Count);

        List<Cue> NextPart() =>
            [.. cues.Skip(at + 1).TakeWhile(cue => cue.Sense is not (Sense.And or Sense.Comma or Sense.Stop or Sense.QuestionMark))];

        // In "I checked 2, is evil" the name is left out, and in "I checked 2, who is evil" nothing is asked either.
        bool IsVerdictNext() =>
            cues.Skip(at + 1).FirstOrDefault(cue => !cue.IsNot && cue.Sense is not (Sense.Small or Sense.Is or Sense.Suffered)) is { } word
            && (word.IsEvil || word.Sense is Sense.Blame or Sense.Praise);

        bool IsRelativeHere() => at > 1 && cues[at - 1].Sense == Sense.Comma && cues[at - 2].Seat is not null
            && clauses.Count > 0 && Testimony.IsFinding(clauses[^1]) && IsVerdictNext();

        // "2, 3 and 4 are evil", "not 2, 3, 4" and "innocent: 2, 3"
        bool IsListHere() => current is [.. var before, { Sense: Sense.Name }] && cues.ElementAtOrDefault(at + 1)?.Sense == Sense.Name
            && (cues.ElementAtOrDefault(at + 2)?.Sense is Sense.And or Sense.Comma
                || (before is [.., { Sense: Sense.And }] && current.TrueForAll(cue => cue.SaysLittle))
                || (cues.ElementAtOrDefault(at + 2)?.Sense is null or Sense.Stop && IsOnlyAVerdict(before)));
    }

    static bool IsOnlyAVerdict(List<Cue> part) => part is [.., var last] && (last.IsEvil || last.Sense is Sense.Blame or Sense.Praise)
        && part.SkipLast(1).All(cue => cue.IsNot || cue.Sense == Sense.Small);

    /// <summary>"2", "2 and 3", "both 2"</summary>
    static bool IsOnlyAName(List<Cue> part) => part is [{ Sense: Sense.Name }] or [.., { Sense: Sense.And }, { Sense: Sense.Name }]
        or [{ Sense: Sense.Doubt }, { Sense: Sense.Name }];
}
