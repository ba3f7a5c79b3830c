namespace Hollowmere.PracticeServer;

/// <summary>What a line tells of a night: who was at whose house, and which roles somebody may have.</summary>
sealed class Testimony(HumanLine line)
{
    readonly List<Clause> clauses = line.Clauses;

    /// <summary>Those who were at the house of somebody who was found dead after that night.</summary>
    public List<Seat> CallersAtABody(Clause clause) => clause.IsFinding ? AtABody(CallIn(clause)) : [];

    /// <summary>The same from a Watchman's notes, "N1 Obed: Mabel, Ida": first the house, then the callers.</summary>
    public List<Seat> CallersInNotes()
    {
        var cues = clauses.SelectMany(clause => clause.Cues).ToList();
        var seats = cues.Select(cue => cue.Seat).OfType<Seat>().ToList();
        return cues.TrueForAll(IsNote) && cues.Count(cue => IsNight(cue.Text)) < 2 ? AtABody([.. seats.Skip(1), .. seats.Take(1)]) : [];

        static bool IsNote(Cue cue) => (cue.SaysLittle && !cue.IsNot) || cue.Role is not null || cue.Sense is Sense.Am or Sense.Proof
            || cue.Text.All(char.IsDigit);
    }

    List<Seat> AtABody(List<Seat> call) => call is [.. var callers, { Death: { WasLynched: false } death }] && death.Hour == 2 * Night + 1
        ? callers.FindAll(caller => caller.IsAlive && !clauses.Exists(clause => IsOfTheTown(caller, clause))) : [];

    /// <summary>"2 visited 3, but 2 is the Doctor" tells why 2 was there.</summary>
    static bool IsOfTheTown(Seat caller, Clause clause) =>
        Claim.ToldIn(clause) is ({ } who, { Faction: Factions.Town }) && (who.Seat == caller || who.Sense == Sense.Them);

    /// <summary>"2: Doctor, Witch or Cutthroat, 3: Mayor" tells something of each.</summary>
    public List<Remark> Clues =>
        [.. line.Named.Select(seat => new Remark("", seat, Gist.News) { Choice = ChoiceFor(seat) }).Where(clue => clue.Choice.Count > 0)];

    /// <summary>The roles that stand after this name, and before the next.</summary>
    IReadOnlyList<int> ChoiceFor(Seat seat) => clauses.SkipWhile(clause => !clause.Named.Contains(seat))
        .TakeWhile((clause, turn) => clause.Mood == Mood.Stated && (turn == 0 || !clause.Named.Any()))
        .SelectMany(clause => clause.Cues).FirstOrDefault(cue => cue.Choice.Count > 0)?.Choice ?? [];

    /// <summary>
    /// The callers, and last their host: "Mabel visited Obed", "Obed was visited by Mabel" and "I saw Mabel at Obed's". A name that is left
    /// out, as in "I watched Obed, Mabel came by", has been said before.
    /// </summary>
    List<Seat> CallIn(Clause clause)
    {
        var seats = clause.Cues.Select(cue => cue.Seat).OfType<Seat>().ToList();
        if (clause.Has(Sense.Hearsay, Sense.Against)) return [];
        // "I watched Obed, saw Mabel"
        if (clause.Has(Sense.Saw) && seats is [var caller] && NamedBefore(clause) is { } house
            && clauses.TakeWhile(other => other != clause).Any(other => other.Has(Sense.Proof))
            && clause.Cues.All(cue => cue.SaysLittle || cue.Seat is not null || cue.Sense == Sense.Saw)) return [caller, house];
        if (clause.Has(Sense.Call))
        {
            // "I visited Obed" and "somebody visited Obed" name no caller.
            if (clause.Cues.Any(cue => cue.IsEvil || cue.Sense is Sense.I or Sense.Me or Sense.Am or Sense.Others or Sense.Role)) return [];
            var isHostLast = clause.Cues.SkipWhile(cue => cue.Sense != Sense.Call).Any(cue => cue.Seat is not null);
            if (seats.Count == 1 && !clause.Has(Sense.Unknown) && NamedBefore(clause) is { } other) seats.Insert(isHostLast ? 0 : 1, other);
            if (clause.Has(Sense.By)) seats.Reverse();
        }
        return seats.Count > 1 && (clause.Has(Sense.Call) || line.Says(clause, "hear.visit")) ? seats : [];
    }

    Seat? NamedBefore(Clause clause) =>
        clauses.TakeWhile(other => other != clause).SelectMany(other => other.Cues).LastOrDefault(cue => cue.Seat is not null)?.Seat;

    static bool IsNight(string text) => text is ['n', >= '1' and <= '9'];

    /// <summary>The night that the line tells of, as in "N2" or "night 2", or else the last.</summary>
    int Night
    {
        get
        {
            var cues = clauses.SelectMany(clause => clause.Cues).ToList();
            return cues.Select(cue => cue.Text).FirstOrDefault(IsNight) is { } night
                ? night[1] - '0' : line.Village.Day - 1;
        }
    }
}
