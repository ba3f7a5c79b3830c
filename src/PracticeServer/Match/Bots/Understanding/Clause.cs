namespace Hollowmere.PracticeServer;

enum Mood { Stated, Asked, Supposed }

/// <summary>A part of a line that says one thing. What is only asked or supposed is no statement.</summary>
sealed record Clause(IReadOnlyList<Cue> Cues, Mood Mood)
{
    /// <summary>All that was said in it, with what says nothing: "2 is evil, I think".</summary>
    public string Words { get; init; } = "";

    /// <summary>"But he is innocent"</summary>
    public bool IsObjection { get; init; }

    /// <summary>"No wait, he is innocent"</summary>
    public bool IsCorrection { get; init; }

    /// <summary>
    /// "Zeb is evil lol just kidding", but not "I am not kidding" or "you got the wrong one": nothing of it holds, nor what was said last.
    /// </summary>
    public bool IsTakenBack => Cues is [.., { Sense: Sense.TakenBack }] and not [.., { IsNot: true }, _] && !Has(Sense.Against, Sense.Them);

    public bool EndsSentence { get; init; }

    /// <summary>The living whom it names.</summary>
    public IEnumerable<Seat> Named => Cues.Where(cue => cue.Seat is { IsAlive: true }).Select(cue => cue.Seat!);

    /// <summary>Whether it names one of the living or the dead.</summary>
    public bool NamesAnybody => Cues.Any(cue => cue.Seat is not null);

    /// <summary>"7" or "7 tonight": it depends on the hour whether that asks for something.</summary>
    public bool IsBareName => Cues.All(cue => cue is { SaysLittle: true, IsNot: false } or { Sense: Sense.Plan or Sense.Later });

    public bool Has(params ReadOnlySpan<Sense> senses)
    {
        foreach (var cue in Cues)
            if (senses.Contains(cue.Sense)) return true;
        return false;
    }

    /// <summary>Whether it is something that the speaker has found out, and not only thinks or plans.</summary>
    public bool IsFinding => Mood == Mood.Stated && Has(Sense.Saw, Sense.Proof, Sense.Care, Sense.Call, Sense.Immune)
        && !Has(Sense.Plan, Sense.Later, Sense.Not, Sense.NotBehind);

    /// <summary>
    /// Whether it tells how the speaker has found something out. "2 visited 3" may be what 2 has said, and whoever healed 2 or locked them
    /// up last night knows no more of them.
    /// </summary>
    public bool TellsHow => IsFinding && !Has(Sense.Care) && Has(Sense.Saw, Sense.Proof, Sense.Immune);

    /// <summary>"Evil", "hang him", "I checked him", "3 too", "3 isn't", "3 came": only what was said before tells what it means.</summary>
    public bool RefersBack => Named.Any() ? Has(Sense.Too, Sense.Call) || Cues[^1].IsNot
        : Cues.All(cue => cue.SaysLittle || cue.IsVerdict || cue.Choice.Count > 0
            || cue.Sense is Sense.Is or Sense.Its or Sense.Suffered or Sense.Them or Sense.Proof or Sense.Against);

    /// <summary>"Vote!", but not "hang him"</summary>
    public bool UrgesOn => Has(Sense.Against) && !Has(Sense.Them);

    /// <summary>"2 is evil", "innocent"</summary>
    public bool Judges => Cues.Any(cue => cue.IsVerdict);

    /// <summary>"I checked him", but not "he was quiet last night".</summary>
    public bool IsCheckOfThem => TellsHow && RefersBack && Has(Sense.Them);

    /// <summary>"I checked 2", "I checked him", "2" and "2 is", but not "I healed 2" and "2 is evil".</summary>
    public bool PromisesAResult => !Judges
        && (IsCheckOfThem || (NamesAnybody && (TellsHow || IsBareName || Cues[^1].Sense == Sense.Is)));

    /// <summary>"I went to 2", "picked 2" and "my target was 2", but not "2 visited 3" or "I healed 2".</summary>
    public bool IsOwnDeed => Cues.Count(cue => cue.Seat is not null) == 1 && (Has(Sense.I) || Cues[^1].Seat is not null)
        && !Has(Sense.Care, Sense.Them, Sense.Others, Sense.Hearsay)
        && !Judges && !Cues.Any(cue => cue.IsNot || cue.Choice.Count > 0);

    /// <summary>"I saw 2 lying in wait", "I shot 2, and he is immune" and "2 attacked me last night" can be said in any role.</summary>
    public bool IsEyewitness => IsFinding && (Has(Sense.Saw, Sense.Immune) || (Has(Sense.Crime) && Has(Sense.Me)));

    /// <summary>Whether it passes on what another says, as in "2 says 3 is evil".</summary>
    public bool IsHearsay =>
        Cues.SkipWhile(cue => cue.Sense is not (Sense.Name or Sense.Them)).Any(cue => cue.Sense == Sense.Hearsay);

    /// <summary>3, in "2 checked 3".</summary>
    public Seat? Examined => Cues[0].Seat is null ? null
        : Cues.SkipWhile(cue => cue.Sense != Sense.Proof).FirstOrDefault(cue => cue.Seat is { IsAlive: true })?.Seat;

    public static List<Clause> Of(string line, Vocabulary vocabulary)
    {
        var cues = new Reading(vocabulary).Of(line);
        List<Clause> clauses = [];
        for (var start = 0; start < cues.Count;)
        {
            var end = cues.FindIndex(start, cue => cue.Sense is Sense.Stop or Sense.QuestionMark);
            if (end < 0) end = cues.Count;
            var isQuestion = end < cues.Count && cues[end].Sense == Sense.QuestionMark;
            clauses.AddRange(new Sentence(cues[start..end]).Cut(isQuestion));
            start = end + 1;
        }
        return clauses;
    }
}
