namespace Hollowmere.PracticeServer;

/// <summary>
/// Whom the speaker accuses or defends in one clause. Each word that does so is a verb here, and concerns those whom the words around it
/// name. Null is whoever was named last.
/// </summary>
sealed class Opinions(Clause clause)
{
    static readonly Seat?[] WhoeverWasNamedLast = [null];

    readonly IReadOnlyList<Cue> cues = clause.Cues;

    /// <returns>IsBlame is null for "not 3", which means the opposite of what was said before.</returns>
    public IEnumerable<(Seat? About, bool? IsBlame, bool IsCharge)> All()
    {
        if (clause.Mood != Mood.Stated) yield break;
        var verbs = Enumerable.Range(0, cues.Count).Where(IsVerb).ToList();
        foreach (var (turn, at) in verbs.Index())
        {
            var (before, after) = (turn == 0 ? 0 : verbs[turn - 1] + 1, turn == verbs.Count - 1 ? cues.Count : verbs[turn + 1]);
            var isBlame = cues[at].IsEvil || cues[at].Sense is Sense.Blame or Sense.Immune or Sense.Against or Sense.Its or Sense.Crime;
            // "I am not the Fool I am the Constable 2 is evil"
            var isDenied = First(Math.Max(before, Last(at, other => cues[other].Sense == Sense.Am) ?? 0), at, Denies) is not null
                || First(at, after, other => Denies(other) && cues[other].Sense == Sense.NotBehind) is not null;
            foreach (var seat in Concerned(at)) yield return (seat, isBlame != isDenied, cues[at].Sense == Sense.Against);
        }
        // In German, "2 nicht" is "not 2".
        if (cues[^1].Sense == Sense.NotBehind && cues.All(cue => cue.SaysLittle || cue.Sense == Sense.Plan))
            foreach (var seat in clause.Named) yield return (seat, null, false);
        if (First(0, cues.Count, IsContrast) is not { } contrast) yield break;
        // "2 instead of 3" has no verb, and calls for 2.
        if (contrast > 0 && cues.Take(contrast).All(cue => cue is { SaysLittle: true, IsNot: false }))
            foreach (var seat in Together(contrast - 1)) yield return (seat, true, true);
        if (cues[contrast].IsNot)
            foreach (var seat in Together(contrast + 1)) yield return (seat, null, false);
    }

    bool IsVerb(int at) => (cues[at].IsEvil && !IsSomebodyElse(at))
        || cues[at].Sense is Sense.Blame or Sense.Immune or Sense.Praise or Sense.Against or Sense.For or Sense.Rescue
        || (cues[at].Sense == Sense.Crime && cues.Skip(at + 1).FirstOrDefault(IsWeighty)?.IsEvil != true)
        || (cues[at].Sense is Sense.Believe or Sense.Its && clause.Named.Any() && cues.Skip(at + 1).All(cue => cue.SaysLittle));

    /// <summary>
    /// Whether the evil one is not the one who is named. So it is in "2 was attacked by the Mafia", "2 shot the killer" and "2 found a
    /// killer", but not in "2, last night, Mafia".
    /// </summary>
    bool IsSomebodyElse(int evil) => cues.Take(evil).LastOrDefault(IsWeighty)?.Sense switch
    {
        Sense.By or Sense.Crime => true,
        Sense.Proof => cues[evil - 1].Sense == Sense.Small && cues.Take(evil).Any(cue => cue.Seat is not null),
        _ => false,
    };

    static bool IsWeighty(Cue cue) => cue.Sense != Sense.Small;

    bool Denies(int at) => cues[at].IsNot && !IsContrast(at) && cues.ElementAtOrDefault(at + 1)?.Sense != Sense.Me;

    /// <summary>"Hang 2, not 3" turns nothing round but what is said of 3, and "hang 2 rather than 3" not even that.</summary>
    bool IsContrast(int at) => (cues[at].IsNot || cues[at].Sense == Sense.Than) && cues.ElementAtOrDefault(at + 1)?.Seat is not null
        && cues.Skip(at + 2).TakeWhile(cue => cue.Sense is not (Sense.Them or Sense.Its)).All(cue => cue.SaysLittle);

    IReadOnlyList<Seat?> Concerned(int verb) => IsDoneByOthers(verb) ? [] : cues[verb].Sense switch
    {
        Sense.Crime => Doer(verb),
        Sense.Rescue => NamedAfter(0),
        Sense.Against or Sense.For or Sense.Believe or Sense.Its => IsReport(verb) ? [] : Target(verb),
        _ => Bearer(verb),
    };

    /// <summary>"The killer attacked 2" and "they want to hang 2" speak against nobody.</summary>
    bool IsDoneByOthers(int verb) => First(0, cues.Count, at => cues[at].Sense is Sense.Crime or Sense.Against) is { } deed
        && First(0, deed, at => cues[at].Seat is not null || cues[at].Sense == Sense.Others || cues[at].IsEvil) is { } doer
        && cues[doer].Seat is null && verb >= doer;

    /// <summary>"2 wants to hang 3" is what 2 wants, but "don't hang 2 hang 3" is not.</summary>
    bool IsReport(int verb) => (!clause.Has(Sense.I) || clause.Has(Sense.That))
        && First(0, verb, at => cues[at].IsPerson) is { } doer && cues[doer].Seat is not null && First(0, verb, IsVerb) is null
        && First(doer + 1, cues.Count, at => cues[at].Sense == Sense.Others
            || (cues[at].IsPerson && !Together(doer).Contains(cues[at].Seat))) is not null;

    /// <summary>"2 attacked me" and "I was attacked by 2", but not "2 was attacked" or "I attacked 2".</summary>
    IReadOnlyList<Seat?> Doer(int verb)
    {
        if (First(1, cues.Count, at => IsNamed(at) && cues[at - 1].Sense == Sense.By) is { } named) return Together(named);
        if (clause.Has(Sense.Suffered) || First(0, verb, at => cues[at].IsPerson) is not { } doer) return [];
        return cues[doer].Sense == Sense.Me ? NamedAfter(doer) : Together(doer);
    }

    /// <summary>
    /// "Hang 2 before 3"; in German the name may come first. "Trust nobody" is about nobody, and "2 votes him" not about 2.
    /// </summary>
    IReadOnlyList<Seat?> Target(int verb)
    {
        var next = cues.ElementAtOrDefault(verb + 1)?.Sense;
        if (next == Sense.Them && clause.Named.Any() && First(0, verb, IsVerb) is null) return [];
        return (First(verb, cues.Count, IsNamed) ?? Last(verb, IsNamed)) is { } target ? Together(target)
            : clause.Named.Any() || next == Sense.Not ? [] : WhoeverWasNamedLast;
    }

    /// <summary>
    /// Of whom the word is said. In "2 says 3 is lying" it is 3, the nearest before it, and in "2 thinks I am evil" nobody.
    /// </summary>
    IReadOnlyList<Seat?> Bearer(int verb)
    {
        // "Killer: 2", but not "the Mafia wants 2 dead"
        var next = First(verb + 1, cues.Count, at => cues[at].Sense is not (Sense.Small or Sense.Is or Sense.Are or Sense.By));
        var isClose = next is null || cues[next.Value].Seat is not null || cues[verb].Sense == Sense.Blame;
        for (var at = verb - 1; at >= 0; at--)
        {
            if (IsNamed(at)) return Together(at);
            // "2 says he is innocent", but "the letter says he is innocent"
            if (cues[at].Sense == Sense.Hearsay && First(at, verb, other => cues[other].Sense == Sense.Them) is not null)
                return clause.Named.Any() ? [] : WhoeverWasNamedLast;
            if (!cues[at].IsPerson) continue;
            var others = Together(at);
            return cues[at].Sense == Sense.Am ? [] : others.Count > 0 || !isClose ? others : NamedAfter(verb);
        }
        if (clause.Named.Any()) return isClose ? NamedAfter(verb) : [];
        return isClose || First(0, verb, at => cues[at].Sense == Sense.Them) is not null ? WhoeverWasNamedLast : [];
    }

    IReadOnlyList<Seat?> NamedAfter(int start) => First(start, cues.Count, IsNamed) is { } at ? Together(at) : [];

    bool IsNamed(int at) => cues[at].Seat is not null && (at == 0 || !IsContrast(at - 1));

    /// <summary>The living among this one and all who are joined to them by an "and".</summary>
    List<Seat?> Together(int at)
    {
        var (first, last) = (at, at);
        while (first > 1 && cues[first - 1].Sense == Sense.And && cues[first - 2].IsPerson) first -= 2;
        while (last < cues.Count - 2 && cues[last + 1].Sense == Sense.And && cues[last + 2].IsPerson) last += 2;
        return [.. cues.Skip(first).Take(last - first + 1).Select(cue => cue.Seat).Where(seat => seat is { IsAlive: true })];
    }

    static int? Last(int before, Predicate<int> fits)
    {
        for (var at = before - 1; at >= 0; at--)
            if (fits(at)) return at;
        return null;
    }

    static int? First(int from, int to, Predicate<int> fits)
    {
        for (var at = from; at < to; at++)
            if (fits(at)) return at;
        return null;
    }
}
