namespace Hollowmere.PracticeServer;

/// <summary>The roles that a line claims for its speaker, or denies to somebody.</summary>
static class Claim
{
    public static Role? In(List<Clause> clauses, GameRules rules, bool isOnTrial) =>
        clauses.Index().Where(entry => entry.Item.Mood == Mood.Stated && !IsReported(clauses, entry.Index))
            .Select(entry => WhatIAm(entry.Item, rules) ?? RoleAlone(clauses, entry.Index, isOnTrial))
            .FirstOrDefault(role => role is not null);

    /// <summary>"Everybody says, I am evil"</summary>
    static bool IsReported(List<Clause> clauses, int turn) =>
        turn > 0 && clauses[turn - 1] is var before && before.Cues[^1].Sense == Sense.Hearsay && !before.Has(Sense.I, Sense.Me);

    /// <summary>"I am the Doctor". Whoever owns up to being evil is taken for an ordinary member of the Mafia.</summary>
    static Role? WhatIAm(Clause clause, GameRules rules)
    {
        var said = WeightyPartOf(clause).TakeWhile(cue => cue.Sense != Sense.Hearsay).ToList();
        var what = said.Zip(said.Skip(1)).Where(pair => pair.First.Sense == Sense.Am).Select(pair => pair.Second)
            .FirstOrDefault(cue => cue.Role is not null || cue.IsEvil);
        return what is { Role: null } ? rules.Roles[RoleIds.Mafioso] : what?.Role;
    }

    /// <summary>A role without "I am". By itself it may as well call for somebody: "Doctor, I was attacked!"</summary>
    static Role? RoleAlone(List<Clause> clauses, int turn, bool isOnTrial) => WeightyPartOf(clauses[turn]) switch
    {
        [{ Role: { } role }, { Sense: Sense.Here }, ..] => role,
        [{ Sense: Sense.I }, { Role: { } role }] => role,
        // "Doctor, don't hang me!", but not "Constable is lying"
        [{ Role: { Faction: Factions.Town } role }, .. [] or [{ IsNot: true }, ..]] when turn == 0 && isOnTrial => role,
        // "Constable 2 evil"
        [{ Role: { Faction: Factions.Town } role }, .. var rest] when turn == 0 && IsResult(clauses[0], rest) => role,
        // "Doctor", "Doctor, healed 2" and "Constable, 2 is evil"
        [{ Role: { Faction: Factions.Town } role }] when turn == 0 && (clauses.Count == 1 || IsWork(clauses[0], clauses[1])) => role,
        // "I am Town, Doctor"
        [{ Role: { Faction: Factions.Town } role }] when clauses[turn].EndsSentence && turn > 0 && clauses[turn - 1].Has(Sense.Am) => role,
        _ => null,
    };

    static bool IsWork(Clause claim, Clause next) => next.Mood == Mood.Stated && (IsResult(claim, WeightyPartOf(next))
        || (next.NamesAnybody && next.Has(Sense.Care, Sense.Rescue, Sense.Proof, Sense.Saw, Sense.Call)
            && !next.Has(Sense.Suffered, Sense.Crime) && !(next.Has(Sense.Care, Sense.Rescue) && next.Named.Count() > 1)));

    /// <summary>"2 is suspicious", after "Constable", but not after "our Constable".</summary>
    static bool IsResult(Clause claim, List<Cue> said) => claim.Cues[0] is { Role: { } role } first && Abilities.FindsOut(role.Id)
        && claim.Words.StartsWith(first.Text)
        && said.SkipWhile(cue => cue.Sense == Sense.Proof).ToList() is [{ Seat: not null }, .. var result]
        && result.Exists(cue => cue.IsVerdict);

    /// <summary>"The Doctor is dead" speaks against whoever says that they are the Doctor.</summary>
    public static Role? DisputedIn(Clause clause)
    {
        if (clause.Mood != Mood.Stated || clause.Has(Sense.Am, Sense.Hearsay)) return null;
        var said = WeightyPartOf(clause);
        var at = said.FindIndex(cue => cue.Role is { Faction: Factions.Town });
        return at >= 0 && (clause.Has(Sense.Disputes) || (at > 0 && said[at - 1].IsNot)) ? said[at].Role : null;
    }

    /// <summary>"2 is the Doctor" and "Doctor is 2", if the clause says no more than that.</summary>
    public static (Cue Who, Role Role)? ToldIn(Clause clause) =>
        clause.Cues.Where(cue => cue.Sense is not (Sense.Is or Sense.Its)).OrderBy(cue => cue.Role is not null).ToList()
            is [var who, { Role: { } role }] ? (who, role) : null;

    static List<Cue> WeightyPartOf(Clause clause) => [.. clause.Cues.Where(cue => cue.Sense != Sense.Count)];
}
