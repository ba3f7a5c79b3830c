namespace Hollowmere.PracticeServer;

/// <summary>
/// Whether what a line says against somebody is proof. Only what has been found out is: by a role that finds things out, or by somebody who
/// tells how. All else is a hunch, and so is all that the speaker calls one.
/// </summary>
sealed class Evidence(HumanLine line)
{
    /// <summary>An Eavesdropper learns what befalls people, and never who is evil.</summary>
    public bool IsFromASleuth { get; } = line.Role is { } role && role.Id != RoleIds.Spy && Abilities.FindsOut(role.Id);

    public Gist BlameIn(Clause clause) => IsFoundOut && IsFirm(clause) ? Gist.Proof : Gist.Suspicion;

    /// <summary>"2 or 3 is evil", "one of them is evil": that speaks a little against each. A Seer never learns more.</summary>
    public bool IsAChoice(Clause clause) => line.Named.Count > 1 && (line.Role?.Id == RoleIds.Psychic
        || (LastNamed(clause).Count() > 1 && line.Says(clause, "hear.choice")));

    /// <summary>"I'll check 2 tonight, he is suspicious" and "no result yet, but 2 is evil" are guesses, even a Constable's.</summary>
    public bool IsUnchecked(Seat seat) => !IsFound(seat)
        && line.Clauses.Exists(clause => line.Says(clause, "hear.unchecked") && (clause.Named.Contains(seat) || !clause.Named.Any()));

    /// <summary>Nobody can tell who "he" is after "2 was right about 3". After "I checked 2 for 3", "hang 2" and "2:" it is 2.</summary>
    public bool IsUnclear(Seat seat, Clause clause) => !clause.Named.Any() && !IsFound(seat)
        && line.Clauses.TakeWhile(before => before != clause).SelectMany(before => before.Named).Distinct().Count() > 1
        && !line.Clauses.Exists(other => other.Named.Contains(seat) && (other.IsBareName || other.Has(Sense.I, Sense.Against)));

    /// <summary>Those whom this clause names, or else the last before it that names anybody.</summary>
    IEnumerable<Seat> LastNamed(Clause clause) =>
        line.Clauses.Take(line.Clauses.IndexOf(clause) + 1).LastOrDefault(other => other.Named.Any())?.Named ?? [];

    bool IsFoundOut => IsFromASleuth || line.Clauses.Exists(clause => line.Role is null ? clause.TellsHow : clause.IsEyewitness);

    /// <summary>Whether it is stated as a fact, and is no guess or rumour.</summary>
    /// <remarks>
    /// Whoever is known as the Constable calls many a liar who contradicts them. Only beside the claim, or the check, is it a result.
    /// </remarks>
    bool IsFirm(Clause clause) => !IsAChoice(clause) && !IsAlternative(clause) && !clause.IsHearsay
        && !line.Says(clause, "hear.hunch") && (IsFromASleuth || !clause.Has(Sense.Its))
        && (line.ClaimedRole is not null || !clause.Has(Sense.Deceit) || line.Clauses.Exists(other => other.TellsHow));

    bool IsFound(Seat seat) => line.Clauses.Exists(clause => clause.Named.Contains(seat) && clause.TellsHow);

    /// <summary>"2 is innocent, or the Ringleader"</summary>
    bool IsAlternative(Clause clause) =>
        line.Village.Setup.BotLines["hear.choice"].Contains(Phrases.Plain(clause.Words).Trim().Split(' ')[0]);
}
