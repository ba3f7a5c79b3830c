namespace Hollowmere.PracticeServer;

enum Mood { Stated, Asked, Supposed }

/// <summary>A part of a line that says one thing. What is only asked or supposed is no statement.</summary>
sealed record Clause(IReadOnlyList<Cue> Cues, Mood Mood)
{
    public IEnumerable<Seat> Named => Cues.Where(cue => cue.Seat is { IsAlive: true }).Select(cue => cue.Seat!);

    public string Text => string.Join(' ', Cues.Select(cue => cue.Text));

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
        for (var at = 0; at < cues.Count; at++)
        {
            var (cue, next) = (cues[at], cues.ElementAtOrDefault(at + 1)?.Sense ?? Sense.Stop);
            switch (cue.Sense)
            {
                // "Ich glaube nicht, dass" goes on across its comma.
                case Sense.Comma when next == Sense.That:
                case Sense.Aside: break;
                case Sense.Comma when IsListAt(at): current.Add(new(Sense.And)); break;
                case Sense.And when IsOnlyAName(current) || IsOnlyAName(PartAfter(at)): current.Add(cue); break;
                case Sense.And: Close(); break;
                case Sense.Comma: Close(); Begin(mood == Mood.Supposed ? mood : Mood.Stated); break;
                case Sense.QuestionMark:
                    // "Are you sure, 2?"
                    if (IsOnlyAName(current) && clauses.Count > 0) part = Math.Min(part, clauses.Count - 1);
                    Close();
                    // In "I am the Doctor why vote for me?" only the end asks.
                    if (!clauses.Skip(part).Any(clause => clause.Mood == Mood.Asked))
                        for (var asked = part; asked < clauses.Count; asked++) clauses[asked] = clauses[asked] with { Mood = Mood.Asked };
                    Begin();
                    break;
                case Sense.Stop: Close(); Begin(); break;
                case Sense.Asks or Sense.If:
                    Close();
                    mood = cue.Sense == Sense.If ? Mood.Supposed : Mood.Asked;
                    current.Add(cue);
                    break;
                default:
                    // "The town should", an aside and an opening, asks nothing.
                    if (cue.Opens && current.Count == 0 && mood == Mood.Stated && cues.ElementAtOrDefault(at - 1)?.Sense != Sense.Aside)
                        mood = Mood.Asked;
                    current.Add(cue);
                    break;
            }
        }
        Close();
        return clauses;

        void Close()
        {
            if (current.Count > 0) clauses.Add(new(current, mood));
            current = [];
        }

        void Begin(Mood next = Mood.Stated) => (mood, part) = (next, clauses.Count);

        List<Cue> PartAfter(int at) =>
            [.. cues.Skip(at + 1).TakeWhile(cue => cue.Sense is not (Sense.And or Sense.Comma or Sense.Stop or Sense.QuestionMark))];

        // "2, 3 and 4 are evil"
        bool IsListAt(int at) => current is [.., { Sense: Sense.Name }] && cues.ElementAtOrDefault(at + 1)?.Sense == Sense.Name
            && cues.ElementAtOrDefault(at + 2)?.Sense is Sense.And or Sense.Comma;
    }

    static bool IsOnlyAName(List<Cue> part) => part is [{ Sense: Sense.Name }] or [.., { Sense: Sense.And }, { Sense: Sense.Name }];
}
