namespace Hollowmere.PracticeServer;

/// <summary>What a member of a league asks of the others at night, though no word says so.</summary>
sealed class LeagueTalk(List<Clause> clauses)
{
    /// <summary>"Not him!", after a mate has named somebody.</summary>
    public bool IsRefusal => clauses.Exists(clause => clause.Mood == Mood.Stated && clause.Has(Sense.Them)
        && clause.Cues.Any(cue => cue.IsNot) && clause.Cues.All(cue => cue.SaysLittle || cue.Sense is Sense.Them or Sense.Against));

    /// <summary>"2, slander 3 please" sends 2 to 3. "2, 3 suspects you" sends nobody.</summary>
    public IEnumerable<(Seat Mate, Seat Goal)> Orders
    {
        get
        {
            List<Cue> sentence = [];
            foreach (var clause in clauses)
            {
                sentence.AddRange(clause.Cues.Where(cue => cue.Sense is not (Sense.Plan or Sense.Opens or Sense.Them)));
                if (!clause.EndsSentence) continue;
                if (sentence is [{ Seat: { } mate }, .. var verb, { Seat: { } goal }]
                    && verb is [] or [{ Sense: Sense.Unknown or Sense.Call or Sense.Against }]) yield return (mate, goal);
                sentence = [];
            }
        }
    }

    /// <summary>"2 is the Doctor", and 3 in "not 2, take 3". But in "2 is innocent, 3 too" nobody.</summary>
    public Remark? Request(IReadOnlyDictionary<Seat, Remark> verdicts)
    {
        if (verdicts.Count == 0) return clauses.Select(Find).FirstOrDefault(remark => remark is not null);
        var refusal = clauses.FindIndex(clause => clause.Named.Any(verdicts.ContainsKey) && clause.Cues.Any(cue => cue.IsNot));
        return refusal >= 0 && verdicts.Values.All(remark => remark.Gist == Gist.Vouch)
            && clauses.Skip(refusal).Where(clause => clause.IsBareName).SelectMany(clause => clause.Named).Except(verdicts.Keys).ToList()
                is [var other]
            ? Visit(other) : null;
    }

    /// <summary>
    /// Whoever calls on an Old Soldier or a Vampire Hunter dies of it, and a Fool is best left to the town. The rest of the Town is worth
    /// it.
    /// </summary>
    static Remark? Find(Clause clause) => clause.Mood == Mood.Stated && Claim.ToldIn(clause) is ({ Seat: { IsAlive: true } seat }, { } role)
        ? role.Id is RoleIds.Veteran or RoleIds.VampireHunter or RoleIds.Jester ? new("", seat, Gist.Vouch)
            : role.Faction == Factions.Town ? Visit(seat) : null
        : null;

    static Remark Visit(Seat seat) => new("", seat, Gist.Suspicion) { IsCharge = true };
}
