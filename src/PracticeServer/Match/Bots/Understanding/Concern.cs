namespace Hollowmere.PracticeServer;

/// <summary>
/// Whom the verbs of a clause concern. What people are stands behind their name ("2 is evil"), what is to be done to them before it
/// ("hang 2"). Where that place is empty the other one counts, and where nobody is named, whoever was named last.
/// </summary>
sealed class Concern(List<Word> words, IReadOnlyList<Seat> topic)
{
    readonly bool hasName = words.Exists(word => word.Who.Count > 0 && word.IsName);

    public IEnumerable<int> Verbs => Enumerable.Range(0, words.Count).Where(IsVerb);

    public IReadOnlyList<Seat> Of(int verb) => IsDoneByOthers ? [] : words[verb].Sense switch
    {
        Sense.Crime => Doer(verb),
        // "There was an attack on 2, I saved him"
        Sense.Rescue => words.Find(word => word.Who.Count > 0)?.Who ?? [],
        // "Voting is open, 2!", and in German "to hang 2 is right"
        Sense.Against when Next(verb)?.Sense == Sense.Is && Next(verb + 1) is not { IsName: true } => [],
        Sense.Against or Sense.For or Sense.Believe or Sense.Its => IsWishOfAnother(verb) ? [] : Target(verb),
        _ => Bearer(verb),
    };

    bool IsVerb(int at) => words[at].Sense switch
    {
        Sense.Immune or Sense.Praise or Sense.Against or Sense.For or Sense.Rescue => true,
        // "2 killed the Cutthroat"
        Sense.Crime => Next(at)?.Cue.IsEvil != true,
        Sense.Believe => EndsWithNames(at),
        // "It is 2"
        Sense.Its => EndsWithNames(at),
        _ => (words[at].Cue.IsEvil || words[at].Cue.IsBlame) && !IsSomebodyElse(at),
    };

    /// <summary>"I believe 2", "it is him"</summary>
    bool EndsWithNames(int verb) => words.Exists(word => word.Who.Count > 0)
        && words.Skip(verb + 1).All(word => word.Cue.SaysLittle || word.Sense == Sense.Them);

    /// <summary>Whether the evil one is not the one who is named, but only has to do with them.</summary>
    bool IsSomebodyElse(int evil)
    {
        var (before, first) = (words.ElementAtOrDefault(evil - 1), words.ElementAtOrDefault(evil - 2));
        return before?.Sense switch
        {
            // "2 killed the Mafia"
            Sense.Crime => true,
            // "2 was attacked by the Mafia" and "2 voted guilty", but in German "2 von der Mafia" is evil.
            Sense.By => !words[evil].Cue.IsEvil || first is { IsName: false },
            // "2 hates the Mafia", but not "2 is surely Mafia"
            Sense.Unknown or Sense.Opens => words[evil].Cue.IsEvil && first is not null && first.Sense is not (Sense.Is or Sense.Them)
                && words.Take(evil - 1).Any(word => word.IsName),
            _ => false,
        };
    }

    /// <summary>"The killer attacked 2" and "they want to hang 2" speak against nobody.</summary>
    bool IsDoneByOthers => words.FindIndex(word => word.Sense is Sense.Crime or Sense.Against) is > 0 and var deed
        && words.Take(deed).FirstOrDefault(word => word.IsName || word.Sense == Sense.Others || word.Cue.IsEvil) is { IsName: false };

    /// <summary>
    /// "2 wants to hang 3", "2 wants to hang him": another is named first, and then somebody else. But "not 2, hang 3" is the speaker's own
    /// wish, and so is, in German, "3 I would not trust".
    /// </summary>
    bool IsWishOfAnother(int verb)
    {
        var who = words.FindIndex(0, verb, word => word.Cue.IsPerson);
        if (who < 0 || !words[who].IsName || (who > 0 && words[who - 1].IsNot) || Verbs.First() != verb) return false;
        var isOwn = words.Exists(word => word.Sense == Sense.I) && !words.Exists(word => word.Sense == Sense.That);
        return !isOwn && (Next(verb)?.Sense == Sense.Them
            || words.Skip(who + 1).Any(word => word.Sense == Sense.Others || word.Cue.IsPerson));
    }

    /// <summary>"2 attacked me" and "I was attacked by 2", but not "2 was attacked" or "I attacked 2".</summary>
    IReadOnlyList<Seat> Doer(int verb)
    {
        if (words.FindIndex(word => word.Sense == Sense.By) is >= 0 and var by && Next(by) is { IsName: true } named) return named.Who;
        var doer = words.FindIndex(0, verb, word => word.Cue.IsPerson);
        if (doer < 0 || words.Exists(word => word.Sense == Sense.Suffered)) return [];
        // "N1 2 attacked" is short for "2 was attacked".
        if (verb == words.Count - 1 && words[(doer + 1)..verb].TrueForAll(word => word.Sense == Sense.Is)) return [];
        return words[doer].Sense == Sense.Me ? NamedAfter(doer) : words[doer].Who;
    }

    /// <summary>"Hang 2"; in German the name may come first. "Trust nobody" is about nobody.</summary>
    IReadOnlyList<Seat> Target(int verb) => Next(verb)?.Sense == Sense.Not && !hasName ? []
        : (words.Skip(verb).FirstOrDefault(word => word.Who.Count > 0) ?? words.FindLast(word => word.Who.Count > 0))?.Who ?? topic;

    /// <summary>The nearest before the word ("2 is evil"), or else whoever stands right behind it ("evil: 2").</summary>
    IReadOnlyList<Seat> Bearer(int verb)
    {
        var before = words.Take(verb).LastOrDefault(word => word.Cue.IsPerson || word.Sense == Sense.Them);
        // "I am evil"
        if (before?.Sense == Sense.Am) return [];
        return before?.Who.Count > 0 ? before.Who : !IsAboutTheNext(verb) ? [] : hasName || before is not null ? NamedAfter(verb) : topic;
    }

    /// <summary>
    /// "Killer: 2", "innocent" and "innocent, all of them" are about whoever is named next or was named last, but not "the Mafia wants 2
    /// dead", where more is said of the evil ones.
    /// </summary>
    bool IsAboutTheNext(int verb)
    {
        var rest = words.Skip(verb + 1).SkipWhile(word => word.Sense is Sense.Is or Sense.Are or Sense.By).ToList();
        return words[verb].Cue.IsBlame || rest is [] or [{ IsName: true }, ..] or [{ Sense: Sense.Proof or Sense.Others }];
    }

    IReadOnlyList<Seat> NamedAfter(int at) => words.Skip(at + 1).FirstOrDefault(word => word.IsName)?.Who ?? [];

    Word? Next(int at) => words.ElementAtOrDefault(at + 1);
}
