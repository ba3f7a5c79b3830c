namespace Hollowmere.PracticeServer;

/// <summary>
/// Whom the verbs of a clause concern. What people are stands behind their name ("2 is evil"), what is to be done to them before it
/// ("hang 2"). Where that place is empty the other one counts, and where nobody is named, whoever was named last.
/// </summary>
sealed class Concern(List<Word> words, IReadOnlyList<Seat> topic)
{
    readonly bool hasName = words.Exists(word => word.Who.Count > 0 && word.IsName);

    public IEnumerable<int> Verbs => Enumerable.Range(0, words.Count).Where(IsVerb);

    public IReadOnlyList<Seat> Of(int verb) => IsDoneByOthers(verb) ? [] : words[verb].Sense switch
    {
        Sense.Crime => Doer(verb),
        // "There was an attack on 2, I saved him"
        Sense.Rescue => words.Find(word => word.Who.Count > 0)?.Who ?? [],
        // "Hanging 2 is what they want"
        Sense.Against when Next(verb)?.Sense == Sense.Is => [],
        Sense.Against or Sense.For or Sense.Believe or Sense.Its => IsWishOfAnother(verb) ? [] : Target(verb),
        _ => Bearer(verb),
    };

    bool IsVerb(int at) => words[at].Sense switch
    {
        Sense.Immune or Sense.Praise or Sense.Against or Sense.For or Sense.Rescue => true,
        // "2 killed the Cutthroat"
        Sense.Crime => Next(at)?.Cue.IsEvil != true,
        // "I believe 2", "it is him"
        Sense.Believe => EndsWithNames(at),
        Sense.Its => EndsWithNames(at) && !words.Take(at - 1).Any(word => word.IsName),
        Sense.Blame => !IsObject(at),
        _ => words[at].Cue.IsEvil && !IsObject(at) && !IsObjectOfAName(at),
    };

    bool EndsWithNames(int verb) => words.Exists(word => word.Who.Count > 0)
        && words.Skip(verb + 1).All(word => word.Cue.SaysLittle || word.Sense == Sense.Them);

    /// <summary>"2 was attacked by the Mafia" and "2 voted guilty", but in German "2 von der Mafia" is.</summary>
    bool IsObject(int evil) => evil > 0 && (words[evil - 1].Sense == Sense.Crime
        || (words[evil - 1].Sense == Sense.By && !(words[evil].Cue.IsEvil && (evil == 1 || words[evil - 2].IsName))));

    /// <summary>"2 hates the Mafia", but not "2 is surely Mafia"</summary>
    bool IsObjectOfAName(int evil) => evil > 1 && words[evil - 1].Sense is Sense.Unknown or Sense.Opens
        && words[evil - 2].Sense is not (Sense.Is or Sense.Them) && words[..(evil - 1)].Exists(word => word.IsName);

    /// <summary>"The killer attacked 2" and "they want to hang 2" speak against nobody.</summary>
    bool IsDoneByOthers(int verb) => words.FindIndex(word => word.Sense is Sense.Crime or Sense.Against) is > 0 and var deed
        && words.FindIndex(0, deed, word => word.IsName || word.Sense == Sense.Others || word.Cue.IsEvil) is >= 0 and var doer
        && !words[doer].IsName;

    /// <summary>"2 wants to hang 3", "2 votes him"</summary>
    bool IsWishOfAnother(int verb) => words.FindIndex(0, verb, word => word.Cue.IsPerson) is >= 0 and var who && words[who].IsName
        && !(who > 0 && words[who - 1].IsNot) && Verbs.First() == verb
        && (!words.Exists(word => word.Sense == Sense.I) || words.Exists(word => word.Sense == Sense.That))
        && (Next(verb)?.Sense == Sense.Them || words.Skip(who + 1).Any(word => word.Sense == Sense.Others || word.Cue.IsPerson));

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

    /// <summary>The nearest before the word, or else whoever stands right behind it.</summary>
    IReadOnlyList<Seat> Bearer(int verb)
    {
        var at = words.FindLastIndex(verb, verb + 1, word => word.Cue.IsPerson || word.Sense == Sense.Them);
        if (at < 0) return !IsClose(verb) ? [] : hasName ? NamedAfter(verb) : topic;
        return words[at].Who.Count > 0 || !IsClose(verb) ? words[at].Who : NamedAfter(verb);
    }

    /// <summary>"Killer: 2" and "innocent last night" are about 2, but not "the Mafia wants 2 dead".</summary>
    bool IsClose(int verb) => words[verb].Sense == Sense.Blame
        || words.Skip(verb + 1).FirstOrDefault(word => word.Sense is not (Sense.Is or Sense.Are or Sense.By)) is not { } next
        || next.IsName || (next == words[^1] && next.Sense is Sense.Proof or Sense.Others);

    IReadOnlyList<Seat> NamedAfter(int at) => words.Skip(at + 1).FirstOrDefault(word => word.IsName)?.Who ?? [];

    Word? Next(int at) => words.ElementAtOrDefault(at + 1);
}
