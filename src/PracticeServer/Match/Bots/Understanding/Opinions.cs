namespace Hollowmere.PracticeServer;

/// <summary>"Not 3" is the opposite of what was said before, whatever that was.</summary>
enum View { Blame, Praise, Opposite }

/// <param name="IsCharge">Whether the speaker calls for the rope, or for the league's knife.</param>
sealed record Opinion(Seat About, View View, bool IsCharge = false);

/// <summary>
/// Whom the speaker accuses or defends in one clause. Each word that does so is a verb here, and concerns those whom the words around it
/// name, or else the topic: whoever was named last.
/// </summary>
sealed class Opinions(Clause clause, Seat? topic)
{
    readonly IReadOnlyList<Cue> cues = clause.Cues;

    List<Seat> Topic => topic is null || clause.Named.Any() ? [] : [topic];

    public IEnumerable<Opinion> All()
    {
        if (clause.Mood != Mood.Stated) yield break;
        var verbs = Enumerable.Range(0, cues.Count).Where(IsVerb).ToList();
        foreach (var (turn, at) in verbs.Index())
        {
            var (from, to) = (turn == 0 ? 0 : verbs[turn - 1] + 1, turn == verbs.Count - 1 ? cues.Count : verbs[turn + 1]);
            // "I am not the Fool I am the Constable 2 is evil"
            var isDenied = IsDenied(at, Math.Max(from, Last(at, am => cues[am].Sense == Sense.Am) ?? 0), to);
            foreach (var seat in Concerned(at))
                yield return new(seat, IsBlame(cues[at]) != isDenied ? View.Blame : View.Praise, cues[at].Sense == Sense.Against);
        }
        if (IsDenial)
            foreach (var seat in clause.Named.Concat(Topic)) yield return new(seat, View.Opposite);
        if (First(0, cues.Count, IsContrast) is not { } contrast) yield break;
        // "2 instead of 3" has no verb, and calls for 2.
        if (contrast > 0 && cues.Take(contrast).All(cue => cue is { SaysLittle: true, IsNot: false }))
            foreach (var seat in Together(contrast - 1)) yield return new(seat, View.Blame, IsCharge: true);
        if (cues[contrast].IsNot)
            foreach (var seat in Together(contrast + 1)) yield return new(seat, View.Opposite);
    }

    /// <summary>"2 isn't", "he isn't", and in German "2 nicht"</summary>
    bool IsDenial => cues[^1].IsNot && (cues[0].Sense == Sense.Them
        ? cues.Skip(1).All(cue => cue.IsNot || cue.Sense is Sense.Is or Sense.Small)
        : clause.Named.Any() && cues.All(cue => cue.SaysLittle || cue.Sense == Sense.Plan));

    static bool IsBlame(Cue verb) => verb.IsEvil || verb.Sense is Sense.Blame or Sense.Immune or Sense.Against or Sense.Its or Sense.Crime;

    bool IsVerb(int at) => cues[at].Sense switch
    {
        Sense.Immune or Sense.Praise or Sense.Against or Sense.For or Sense.Rescue => true,
        // "2 killed the Cutthroat"
        Sense.Crime => cues.Skip(at + 1).FirstOrDefault(IsWeighty)?.IsEvil != true,
        Sense.Believe or Sense.Its => clause.Named.Any() && cues.Skip(at + 1).All(cue => cue.SaysLittle),
        _ => (cues[at].IsEvil || cues[at].Sense == Sense.Blame) && !IsSomebodyElse(at),
    };

    /// <summary>
    /// Whether the evil one is not the one who is named. So it is in "2 was attacked by the Mafia", "2 found the killer" and "2 hates the
    /// Mafia", but not in "2, last night, Mafia" and "2 is surely Mafia".
    /// </summary>
    bool IsSomebodyElse(int evil) => Last(evil, at => IsWeighty(cues[at])) is { } before && cues[before].Sense switch
    {
        Sense.By or Sense.Crime => true,
        Sense.Proof => cues[evil - 1].Sense == Sense.Small && cues.Take(evil).Any(cue => cue.Seat is not null),
        Sense.Unknown or Sense.Opens => cues[evil].IsEvil && Last(before, IsNamed) is not null
            && cues[before - 1].Sense is not (Sense.Is or Sense.Them),
        _ => false,
    };

    static bool IsWeighty(Cue cue) => cue.Sense != Sense.Small;

    /// <summary>"2 is not evil", "hang 2 and we lose", and in German "2 verdächtig ist er nicht"</summary>
    bool IsDenied(int verb, int from, int to) => (cues[verb].Sense == Sense.Against && WhatFollows(verb) == Sense.Cost)
        || First(from, verb, not => Denies(not) && !IsOfTheOneBefore(not, verb)) is not null
        || First(verb, to, not => Denies(not) && cues[not].Sense == Sense.NotBehind && !IsOfAnother(verb, not)) is not null;

    bool Denies(int at) => cues[at].IsNot && !IsContrast(at)
        && (cues[at].Sense != Sense.No || cues.ElementAtOrDefault(at + 1)?.Sense is not (Sense.Name or Sense.Them));

    /// <summary>"2 nothing 3 suspicious" denies nothing of 3, nor does "instead of 2 hang 3".</summary>
    bool IsOfTheOneBefore(int not, int verb) => (not > 0 && cues[not - 1].Seat is not null && First(not + 1, verb, IsNamed) is not null)
        || (cues[verb].Sense == Sense.Against && cues[not + 1].Seat is not null && First(verb, cues.Count, IsNamed) is not null);

    /// <summary>In German, "2 verdächtig 3 nicht" denies nothing of 2.</summary>
    bool IsOfAnother(int verb, int not) => cues[verb].Sense is not (Sense.Against or Sense.For or Sense.Believe or Sense.Its)
        && cues[not - 1].Seat is not null && First(0, verb, IsNamed) is not null;

    /// <summary>"Hang 2, not 3" turns nothing round but what is said of 3, and "hang 2 rather than 3" not even that.</summary>
    bool IsContrast(int at) => cues[at].Sense is Sense.Not or Sense.NotBehind or Sense.Than && cues.ElementAtOrDefault(at + 1)?.Seat is not null
        && cues.Skip(at + 2).TakeWhile(cue => cue.Sense is not (Sense.Them or Sense.Its)).All(cue => cue.SaysLittle);

    List<Seat> Concerned(int verb) => IsDoneByOthers(verb) ? [] : cues[verb].Sense switch
    {
        Sense.Crime => Doer(verb),
        // "There was an attack on 2, I saved him"
        Sense.Rescue => clause.Has(Sense.Them) && !clause.Named.Any() ? Topic : NamedAfter(0),
        Sense.Against when WhatFollows(verb) == Sense.Is => [],
        Sense.Against or Sense.For or Sense.Believe or Sense.Its => IsReport(verb) ? [] : Target(verb),
        _ => Bearer(verb),
    };

    /// <summary>"The killer attacked 2" and "they want to hang 2" speak against nobody.</summary>
    bool IsDoneByOthers(int verb) => First(0, cues.Count, at => cues[at].Sense is Sense.Crime or Sense.Against) is { } deed
        && First(0, deed, at => cues[at].Seat is not null || cues[at].Sense == Sense.Others || cues[at].IsEvil) is { } doer
        && cues[doer].Seat is null && verb >= doer;

    /// <summary>"2 wants to hang 3" is what 2 wants, but "don't hang 2 hang 3" and "not 2, hang 3" are not.</summary>
    bool IsReport(int verb) => (!clause.Has(Sense.I) || clause.Has(Sense.That))
        && First(0, verb, at => cues[at].IsPerson) is { } doer && cues[doer].Seat is not null && !(doer > 0 && cues[doer - 1].IsNot)
        && First(0, verb, IsVerb) is null
        && First(doer + 1, cues.Count, at => cues[at].Sense == Sense.Others
            || (cues[at].IsPerson && (cues[at].Seat is not { } other || (IsNamed(at) && !Together(doer).Contains(other))))) is not null;

    /// <summary>"Hanging 2 is what they want" and "hang 2 and we lose" judge the deed, and do not call for it.</summary>
    Sense? WhatFollows(int deed) =>
        cues.Skip(deed + 1).FirstOrDefault(cue => cue.Sense is not (Sense.Name or Sense.And or Sense.Small))?.Sense;

    /// <summary>"2 attacked me" and "I was attacked by 2", but not "2 was attacked" or "I attacked 2".</summary>
    List<Seat> Doer(int verb)
    {
        if (First(1, cues.Count, at => IsNamed(at) && cues[at - 1].Sense == Sense.By) is { } named) return Together(named);
        if (clause.Has(Sense.Suffered) || First(0, verb, at => cues[at].IsPerson) is not { } doer) return [];
        // "N1 2 attacked" is short for "2 was attacked".
        if (cues[doer].Seat is not null && verb == cues.Count - 1
            && First(doer + 1, verb, at => cues[at].Sense is not (Sense.Small or Sense.Is)) is null) return [];
        return cues[doer].Sense == Sense.Me ? NamedAfter(doer) : Together(doer);
    }

    /// <summary>
    /// "Hang 2 before 3"; in German the name may come first. "Trust nobody" is about nobody, and "2 votes him" not about 2.
    /// </summary>
    List<Seat> Target(int verb) => cues.ElementAtOrDefault(verb + 1)?.Sense switch
    {
        Sense.Them when clause.Named.Any() && First(0, verb, IsVerb) is null => [],
        Sense.Not when !clause.Named.Any() => [],
        _ => (First(verb, cues.Count, IsNamed) ?? Last(verb, IsNamed)) is { } target ? Together(target) : Topic,
    };

    /// <summary>
    /// Of whom the word is said. In "2 says 3 is lying" it is 3, the nearest before it, and in "2 thinks I am evil" nobody.
    /// </summary>
    List<Seat> Bearer(int verb)
    {
        for (var at = verb - 1; at >= 0; at--)
        {
            if (IsNamed(at)) return Together(at);
            // "2 says he is innocent", but "the letter says he is innocent"
            if (cues[at].Sense == Sense.Hearsay)
                return First(at, verb, IsThem) is null ? NamedAfter(verb) : First(0, at, IsThem) is null ? Topic : [];
            if (!cues[at].IsPerson) continue;
            var others = Together(at);
            return cues[at].Sense == Sense.Am ? [] : others.Count > 0 || !IsClose(verb) ? others : NamedAfter(verb);
        }
        return IsClose(verb) ? clause.Named.Any() ? NamedAfter(verb) : Topic : First(0, verb, IsThem) is not null ? Topic : [];
    }

    /// <summary>"Killer: 2" and "innocent last night" are about 2, but not "the Mafia wants 2 dead".</summary>
    bool IsClose(int verb) => cues[verb].Sense == Sense.Blame
        || First(verb + 1, cues.Count, at => cues[at].Sense is not (Sense.Small or Sense.Is or Sense.Are or Sense.By)) is not { } next
        || cues[next].Seat is not null || cues[next].Sense == Sense.Date
        || (next == cues.Count - 1 && cues[next].Sense is Sense.Proof or Sense.Others);

    bool IsThem(int at) => cues[at].Sense == Sense.Them;

    List<Seat> NamedAfter(int start) => First(start, cues.Count, IsNamed) is { } at ? Together(at) : [];

    bool IsNamed(int at) => cues[at].Seat is not null && (at == 0 || !IsContrast(at - 1));

    /// <summary>The living among this one and all who are joined to them by an "and".</summary>
    List<Seat> Together(int at)
    {
        var (first, last) = (at, at);
        while (first > 1 && cues[first - 1].Sense == Sense.And && cues[first - 2].IsPerson) first -= 2;
        while (last < cues.Count - 2 && cues[last + 1].Sense == Sense.And && cues[last + 2].IsPerson) last += 2;
        return [.. cues.Skip(first).Take(last - first + 1).Select(cue => cue.Seat).OfType<Seat>().Where(seat => seat.IsAlive)];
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
