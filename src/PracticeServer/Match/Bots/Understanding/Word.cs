namespace Hollowmere.PracticeServer;

/// <summary>A word of a clause that weighs, and the living whom it names: both in "2 and 3", and for "he" whoever was named last.</summary>
sealed record Word(Cue Cue, IReadOnlyList<Seat> Who)
{
    public Sense Sense => Cue.Sense;

    public bool IsName => Sense == Sense.Name;

    public bool IsNot => Cue.IsNot;

    /// <param name="clause">What is said.</param>
    /// <param name="topic">Whoever was named last before it.</param>
    public static List<Word> Of(Clause clause, Seat? topic)
    {
        List<Word> words = [];
        foreach (var cue in clause.Cues)
        {
            IReadOnlyList<Seat> who = cue.Seat is { IsAlive: true } seat ? [seat]
                : cue.Sense == Sense.Them ? words.FindLast(word => word.IsName)?.Who ?? (topic is null ? [] : [topic]) : [];
            if (cue.IsPerson && words is [.. var before, { Cue.IsPerson: true } first, { Sense: Sense.And }])
                words = [.. before, first with { Who = [.. first.Who, .. who] }];
            else words.Add(new(cue, who));
        }
        return words;
    }
}
