namespace Hollowmere.PracticeServer;

enum Mood { Stated, Asked, Supposed }

/// <summary>A part of a line that says one thing. What is only asked or supposed is no statement.</summary>
sealed record Clause(IReadOnlyList<Cue> Cues, Mood Mood)
{
    /// <summary>All that was said in it, with the asides, as in "2 is evil, I think".</summary>
    public string Words { get; init; } = "";

    /// <summary>"But he is innocent"</summary>
    public bool IsObjection { get; init; }

    /// <summary>"No wait, he is innocent"</summary>
    public bool IsCorrection { get; init; }

    /// <summary>"Zeb is evil lol just kidding", but not "I am not kidding": nothing of it holds, nor what was said before.</summary>
    public bool IsTakenBack => Cues.Where(cue => cue.Sense != Sense.Small).ToList() is [.. var before, { Sense: Sense.TakenBack }]
        && before is not [.., { IsNot: true }];

    public bool EndsSentence { get; init; }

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

    /// <summary>"Evil", "is not evil", "was a killer": the name is left out.</summary>
    public static bool BeginsWithAVerdict(IEnumerable<Cue> cues) =>
        cues.FirstOrDefault(cue => !cue.IsNot && cue.Sense is not (Sense.Small or Sense.Is or Sense.Suffered)) is { IsVerdict: true };

    public static List<Clause> Of(string line, Vocabulary vocabulary)
    {
        var cues = new Reading(vocabulary).Of(line);
        List<Clause> clauses = [];
        for (var start = 0; start < cues.Count;)
        {
            var end = cues.FindIndex(start, cue => cue.Sense is Sense.Stop or Sense.QuestionMark);
            if (end < 0) end = cues.Count;
            var isQuestion = end < cues.Count && cues[end].Sense == Sense.QuestionMark;
            // The last word counts: whatever stands on a later line objects to what was said before.
            var isLater = cues.Take(start).Any(cue => cue.Text == "\n");
            clauses.AddRange(new Sentence(cues[start..end]).Cut(isQuestion)
                .Select(clause => clause with { IsObjection = clause.IsObjection || isLater }));
            start = end + 1;
        }
        return clauses;
    }
}
