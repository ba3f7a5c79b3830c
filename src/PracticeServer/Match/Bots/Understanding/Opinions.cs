namespace Hollowmere.PracticeServer;

/// <summary>"Not 3" is the opposite of what was said before, whatever that was.</summary>
enum View { Blame, Praise, Opposite }

/// <param name="IsCharge">Whether the speaker calls for the rope, or for the league's knife.</param>
sealed record Opinion(Seat About, View View, bool IsCharge = false);

/// <summary>
/// Whom the speaker accuses or defends in one clause. Each word that does so concerns somebody beside it: what people are stands behind
/// their name ("2 is evil"), what is to be done to them before it ("hang 2"). Where that place is empty, the other one counts, and then
/// whoever was named last.
/// </summary>
sealed class Opinions
{
    readonly Clause clause;
    readonly List<Seat> topic;

    /// <summary>The words that weigh, with "2 and 3" as one.</summary>
    readonly List<Word> words = [];

    /// <summary>3, in "hang 2, not 3" and "hang 2 rather than 3".</summary>
    readonly Word? contrast;

    readonly bool isContrastDenied;

    public Opinions(Clause clause, Seat? topic)
    {
        (this.clause, this.topic) = (clause, topic is null ? [] : [topic]);
        foreach (var cue in clause.Cues.Where(cue => cue.Sense != Sense.Small)) Add(cue);
        var at = Enumerable.Range(0, words.Count).FirstOrDefault(at => (words[at].IsNot || words[at].Sense == Sense.Than) && Next(at)?.Sense == Sense.Name, -1);
        if (at < 0 || Next(at) is not { } other
            || !words.Skip(at + 2).TakeWhile(word => word.Sense is not (Sense.Them or Sense.Its)).All(word => word.Cue.SaysLittle)) return;
        (contrast, isContrastDenied) = (other, words[at].IsNot);
        words.RemoveRange(at, 2);
    }

    void Add(Cue cue)
    {
        IReadOnlyList<Seat> who = cue.Seat is { IsAlive: true } seat ? [seat]
            : cue.Sense == Sense.Them ? words.FindLast(word => word.Sense == Sense.Name)?.Who ?? topic : [];
        if (cue.IsPerson && words is [.., { Cue.IsPerson: true } first, { Sense: Sense.And }])
        {
            words.RemoveAt(words.Count - 1);
            words[^1] = first with { Who = [.. first.Who, .. who] };
        }
        else words.Add(new(cue, who));
    }

    public IEnumerable<Opinion> All()
    {
        if (clause.Mood != Mood.Stated) yield break;
        var verbs = Enumerable.Range(0, words.Count).Where(IsVerb).ToList();
        foreach (var (turn, verb) in verbs.Index())
        {
            var isDenied = IsDenied(verb, turn == 0 ? 0 : verbs[turn - 1] + 1, turn == verbs.Count - 1 ? words.Count : verbs[turn + 1]);
            foreach (var seat in Concerned(verb))
                yield return new(seat, words[verb].IsBlame != isDenied ? View.Blame : View.Praise, words[verb].Sense == Sense.Against);
        }
        // "2 isn't", "he isn't", and in German "2 nicht"
        if (words is [{ Who: var denied }, .. var rest] && rest is [.., { IsNot: true }] && rest.TrueForAll(word => word.IsNot || word.Sense == Sense.Plan))
            foreach (var seat in denied) yield return new(seat, View.Opposite);
        if (contrast is null) yield break;
        // "2 instead of 3" has no verb, and calls for 2.
        if (words is [{ Sense: Sense.Name } wanted])
            foreach (var seat in wanted.Who) yield return new(seat, View.Blame, IsCharge: true);
        if (isContrastDenied)
            foreach (var seat in contrast.Who) yield return new(seat, View.Opposite);
    }

    bool IsVerb(int at) => words[at].Sense switch
    {
        Sense.Immune or Sense.Praise or Sense.Against or Sense.For or Sense.Rescue => true,
        // "2 killed the Cutthroat"
        Sense.Crime => Next(at)?.Cue.IsEvil != true,
        Sense.Believe or Sense.Its => clause.Named.Any() && words.Skip(at + 1).All(word => word.Cue.SaysLittle),
        _ => (words[at].Cue.IsEvil || words[at].Sense == Sense.Blame) && !IsSomebodyElse(at),
    };

    /// <summary>
    /// Whether the evil one is not the one who is named, as in "2 was attacked by the Mafia" and "2 hates the Mafia". In "2 is surely Mafia"
    /// it is.
    /// </summary>
    bool IsSomebodyElse(int evil) => evil > 0 && (words[evil - 1].Sense is Sense.By or Sense.Crime
        || (words[evil - 1].Sense is Sense.Unknown or Sense.Opens && words[evil].Cue.IsEvil && words.Take(evil - 1).Any(word => word.Sense == Sense.Name)
            && words[evil - 2].Sense is not (Sense.Is or Sense.Them)));

    /// <summary>"2 is not evil", "hang 2 and we lose", and in German "2 verdächtig ist er nicht"</summary>
    bool IsDenied(int verb, int from, int to) =>
        (words[verb].Sense == Sense.Against && words.Skip(verb + 1).FirstOrDefault(word => word.Sense != Sense.Name)?.Sense == Sense.Cost)
        || Enumerable.Range(from, verb - from).Any(not => Denies(not) && !IsOfAnother(not, verb))
        || Enumerable.Range(verb, to - verb).Any(not => words[not].Sense == Sense.NotBehind);

    /// <summary>"No evil", but "no 2 is evil" only disagrees.</summary>
    bool Denies(int at) => words[at].IsNot && (words[at].Sense != Sense.No || Next(at)?.Sense is not (Sense.Name or Sense.Them));

    /// <summary>"2 nothing 3 suspicious" denies nothing of 3, nor does "instead of 2 hang 3".</summary>
    bool IsOfAnother(int not, int verb) => (not > 0 && words[not - 1].Sense == Sense.Name && words[not..verb].Exists(word => word.Sense == Sense.Name))
        || (words[verb].Sense == Sense.Against && Next(not)?.Sense == Sense.Name && words.Skip(verb).Any(word => word.Sense == Sense.Name));

    IReadOnlyList<Seat> Concerned(int verb) => IsDoneByOthers(verb) ? [] : words[verb].Sense switch
    {
        Sense.Crime => Doer(verb),
        // "There was an attack on 2, I saved him"
        Sense.Rescue => words.Find(word => word.Who.Count > 0)?.Who ?? [],
        Sense.Against when Next(verb)?.Sense == Sense.Is => [],
        Sense.Against or Sense.For or Sense.Believe or Sense.Its => IsReport(verb) ? [] : Target(verb),
        _ => Bearer(verb),
    };

    /// <summary>"The killer attacked 2" and "they want to hang 2" speak against nobody.</summary>
    bool IsDoneByOthers(int verb) => words.FindIndex(word => word.Sense is Sense.Crime or Sense.Against) is >= 0 and var deed
        && words.FindIndex(word => word.Sense is Sense.Name or Sense.Others || word.Cue.IsEvil) is >= 0 and var doer
        && doer < deed && words[doer].Sense != Sense.Name && verb >= doer;

    /// <summary>"2 wants to hang 3" is what 2 wants.</summary>
    bool IsReport(int verb) => (!clause.Has(Sense.I) || clause.Has(Sense.That))
        && words.FindIndex(word => word.Cue.IsPerson) is >= 0 and var doer && doer < verb && words[doer].Sense == Sense.Name
        && !(doer > 0 && words[doer - 1].IsNot) && !Enumerable.Range(0, verb).Any(IsVerb)
        && (Next(verb)?.Sense == Sense.Them || words.Skip(doer + 1).Any(word => word.Sense == Sense.Others || word.Cue.IsPerson));

    /// <summary>"2 attacked me" and "I was attacked by 2", but not "2 was attacked" or "I attacked 2".</summary>
    IReadOnlyList<Seat> Doer(int verb)
    {
        if (words.FindIndex(word => word.Sense == Sense.By) is >= 0 and var by && Next(by) is { Sense: Sense.Name } named) return named.Who;
        if (clause.Has(Sense.Suffered) || words.Take(verb).FirstOrDefault(word => word.Cue.IsPerson) is not { } doer) return [];
        // "N1 2 attacked" is short for "2 was attacked".
        if (verb == words.Count - 1 && words[words.IndexOf(doer)..verb].TrueForAll(word => word == doer || word.Sense == Sense.Is)) return [];
        return doer.Sense == Sense.Me ? NamedAfter(words.IndexOf(doer)) : doer.Who;
    }

    /// <summary>"Hang 2"; in German the name may come first. "Trust nobody" is about nobody.</summary>
    IReadOnlyList<Seat> Target(int verb) => Next(verb)?.Sense == Sense.Not && !clause.Named.Any() ? []
        : (words.Skip(verb + 1).FirstOrDefault(word => word.Who.Count > 0) ?? words.Take(verb).LastOrDefault(word => word.Who.Count > 0))?.Who
            ?? (clause.Named.Any() ? [] : topic);

    /// <summary>
    /// Of whom the word is said. In "2 says 3 is lying" it is 3, the nearest before it, and in "2 thinks I am evil" nobody.
    /// </summary>
    IReadOnlyList<Seat> Bearer(int verb)
    {
        var before = words.Take(verb).LastOrDefault(word => word.Cue.IsPerson || word.Sense is Sense.Them or Sense.Hearsay);
        if (before is null) return !IsClose(verb) ? [] : clause.Named.Any() ? NamedAfter(verb) : topic;
        if (before.Sense == Sense.Hearsay) return NamedAfter(verb);
        if (before.Sense == Sense.Them && words.FindIndex(word => word.Sense == Sense.Hearsay) is > 0 and var said && said < verb && words[said - 1].Sense is Sense.Name or Sense.Them) return [];
        if (before.Who.Count > 0 || before.Sense == Sense.Am || !IsClose(verb)) return before.Who;
        return NamedAfter(verb);
    }

    /// <summary>"Killer: 2" and "innocent last night" are about 2, but not "the Mafia wants 2 dead".</summary>
    bool IsClose(int verb) => words[verb].Sense == Sense.Blame || words.Skip(verb + 1).FirstOrDefault(word => word.Sense is not (Sense.Is or Sense.Are or Sense.By)) is not { } next || next.Sense is Sense.Name or Sense.Date
        || (next == words[^1] && next.Sense is Sense.Proof or Sense.Others);

    IReadOnlyList<Seat> NamedAfter(int at) => words.Skip(at + 1).FirstOrDefault(word => word.Sense == Sense.Name)?.Who ?? [];

    Word? Next(int at) => words.ElementAtOrDefault(at + 1);

    sealed record Word(Cue Cue, IReadOnlyList<Seat> Who)
    {
        public Sense Sense => Cue.Sense;
        public bool IsNot => Cue.IsNot;
        public bool IsBlame => Cue.IsEvil || Sense is Sense.Blame or Sense.Immune or Sense.Against or Sense.Its or Sense.Crime;
    }
}
