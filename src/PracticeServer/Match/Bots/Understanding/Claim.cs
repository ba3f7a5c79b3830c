namespace Hollowmere.PracticeServer;

/// <summary>The roles that a line claims for its speaker, or denies to somebody.</summary>
static class Claim
{
    /// <summary>Whoever owns up to being evil is taken for an ordinary member of the Mafia.</summary>
    public static Role? In(List<Clause> clauses, GameRules rules)
    {
        foreach (var (turn, clause) in clauses.Index())
        {
            // "2 says, I am the killer"
            if (clause.Mood != Mood.Stated || (turn > 0 && IsReport(clauses[turn - 1]))) continue;
            var said = WeightyPartOf(clause);
            foreach (var (am, what) in said.TakeWhile(cue => cue.Sense != Sense.Hearsay).Zip(said.Skip(1)))
            {
                if (am.Sense != Sense.Am) continue;
                if (what.Role is not null) return what.Role;
                if (what.IsEvil) return rules.Roles[RoleIds.Mafioso];
            }
            if (said is [{ Role: { } present }, { Sense: Sense.Here }, ..]) return present;
            // "Doctor", "Doctor, healed 2" and "I am Town, Doctor"
            if (said is [{ Role: { Faction: Factions.Town } only }] && (turn == 0 ? clauses.Count == 1 || TellsADeed(clauses[1])
                : clause.EndsSentence && clauses.Take(turn).All(before => before.Has(Sense.Am) && !before.EndsSentence))) return only;
        }
        return null;
    }

    static bool IsReport(Clause before) => before.Cues[^1].Sense == Sense.Hearsay && !before.Has(Sense.I, Sense.Me);

    /// <summary>"Doctor, healed 2" tells what the speaker did. "Doctor, I was attacked!" only calls the Doctor.</summary>
    static bool TellsADeed(Clause next) => next.Mood == Mood.Stated && next.Cues.Any(cue => cue.Seat is not null)
        && next.Has(Sense.Rescue, Sense.Proof, Sense.Saw, Sense.Call)
        && WeightyPartOf(next)[0].Sense is Sense.I or Sense.Rescue or Sense.Proof or Sense.Saw or Sense.Call
        && !next.Has(Sense.Suffered, Sense.Crime);

    /// <summary>"The Doctor is dead" speaks against whoever says that they are the Doctor.</summary>
    public static Role? DisputedIn(Clause clause)
    {
        if (clause.Mood != Mood.Stated || clause.Has(Sense.Am, Sense.Hearsay)) return null;
        var said = WeightyPartOf(clause);
        var at = said.FindIndex(cue => cue.Role is { Faction: Factions.Town });
        return at >= 0 && (clause.Has(Sense.Doubt) || (at > 0 && said[at - 1].IsNot)) ? said[at].Role : null;
    }

    static List<Cue> WeightyPartOf(Clause clause) => [.. clause.Cues.Where(cue => cue.Sense is not (Sense.Small or Sense.Count))];
}
