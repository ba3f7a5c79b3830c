namespace Hollowmere.PracticeServer;

/// <summary>What a line tells of a night: who was at whose house, and which roles somebody may have.</summary>
sealed class Testimony(HumanLine line)
{
    readonly List<Clause> clauses = line.Clauses;

    /// <summary>Whether it is something that the speaker has found out, and not only thinks or plans.</summary>
    public static bool IsFinding(Clause clause) => clause.Mood == Mood.Stated
        && clause.Has(Sense.Saw, Sense.Proof, Sense.Care, Sense.Call, Sense.Immune)
        && !clause.Has(Sense.Plan, Sense.Later, Sense.Not, Sense.NotBehind);

    /// <summary>
    /// Whether it tells how the speaker has found something out. "2 visited 3" may be what 2 has said, and whoever healed 2 or locked them
    /// up last night knows no more of them.
    /// </summary>
    public static bool TellsHow(Clause clause) => IsFinding(clause) && !clause.Has(Sense.Care)
        && clause.Has(Sense.Saw, Sense.Proof, Sense.Immune);

    /// <summary>Whether it passes on what another says, as in "2 says 3 is evil".</summary>
    public static bool IsHearsay(Clause clause) =>
        clause.Cues.SkipWhile(cue => cue.Sense is not (Sense.Name or Sense.Them)).Any(cue => cue.Sense == Sense.Hearsay);

    /// <summary>3, in "2 checked 3".</summary>
    public static Seat? Examined(Clause clause) => clause.Cues.FirstOrDefault(cue => cue.Sense != Sense.Small)?.Seat is null ? null
        : clause.Cues.SkipWhile(cue => cue.Sense != Sense.Proof).FirstOrDefault(cue => cue.Seat is { IsAlive: true })?.Seat;

    /// <summary>"I saw 2 lying in wait", "I shot 2, and he is immune" and "2 attacked me last night" can be said in any role.</summary>
    public static bool IsEyewitness(Clause clause) => IsFinding(clause)
        && (clause.Has(Sense.Saw, Sense.Immune) || (clause.Has(Sense.Crime) && clause.Has(Sense.Me)));

    /// <summary>Those who were at the house of somebody who was found dead after that night.</summary>
    public List<Seat> CallersAtABody(Clause clause) => IsFinding(clause) ? AtABody(CallIn(clause)) : [];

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
