using System.Text.RegularExpressions;

namespace Hollowmere.PracticeServer;

/// <summary>Turns a line into cues. What a word does depends on those beside it: "2 is ok", but "ok, hang 2".</summary>
sealed partial class Reading(Vocabulary vocabulary)
{
    readonly List<Cue> cues = [];
    List<string> words = [];
    bool tellsOfAFight;

    public List<Cue> Of(string line)
    {
        words = Vocabulary.WordsOf(Quotes().Replace(line, " "));
        for (var at = 0; at < words.Count;) at += ReadDate(at) is > 0 and var span ? span : ReadPhrase(at);
        // "2 is immune" alone only repeats what 2 says of themselves.
        if (!tellsOfAFight) cues.RemoveAll(cue => cue.Sense == Sense.Immune);
        // "I healed 2, he was attacked" is more than care.
        if (cues.Exists(cue => cue.Sense == Sense.Crime)) Change(Sense.Care, _ => Sense.Rescue);
        Change(Sense.Okay, at => IsVerdict(at) ? Sense.Praise : Sense.Small);
        new Corrections(cues).Make();
        JoinClues();
        // "Obed told me Mabel killed him": a Medium passes on what a ghost says.
        for (var at = cues.Count - 2; at >= 0; at--)
            if (cues[at].Seat is { IsAlive: false } && cues.ElementAtOrDefault(at + 1)?.Sense == Sense.Hearsay) cues.RemoveRange(at, 2);
        return cues;
    }

    /// <summary>"Night 2" is "n2", and so is, in German, "2. Nacht". The number is no seat.</summary>
    /// <returns>How many words the date has; none if there is no date.</returns>
    int ReadDate(int at)
    {
        var isOrdinal = IsNumber(at) && words.ElementAtOrDefault(at + 1) == ".";
        var (night, number) = isOrdinal ? (at + 2, at) : (at, at + 1);
        if (vocabulary.Find(words, night).Cue.Sense != Sense.Date || !IsNumber(number)) return 0;
        var date = $"{words[night][0]}{words[number]}";
        cues.Add(vocabulary.Find([date], 0).Cue with { Text = date });
        return isOrdinal ? 3 : 2;
    }

    /// <returns>How many words the phrase has.</returns>
    int ReadPhrase(int at)
    {
        var (length, cue) = vocabulary.Find(words, at);
        tellsOfAFight |= cue.Sense is Sense.Crime or Sense.Against;
        var sense = cue.Sense switch
        {
            Sense.Name or Sense.Me when IsNumber(at) && IsAmount(vocabulary.Find(words, at + 1).Cue) => Sense.Unknown,
            // "Guys" counts nobody.
            Sense.Counted when !IsNumber(at - 1) => Sense.Small,
            Sense.Against when at > 0 && vocabulary.IsArticle(words[at - 1]) => Sense.Small,
            _ => cue.Sense,
        };
        cues.Add((sense == cue.Sense ? cue : new(sense)) with { Text = string.Join(' ', words[at..(at + length)]) });
        return length;
    }

    bool IsNumber(int at) => words.ElementAtOrDefault(at)?.All(char.IsDigit) == true;

    /// <summary>"2 votes", "there are 2 killers" and "2 are evil" name nobody, but "2, 3 are evil" does.</summary>
    bool IsAmount(Cue after) => after.Sense == Sense.Counted || (cues.LastOrDefault()?.Sense == Sense.Count && after.IsVerdict)
        || (after.Sense == Sense.Are && cues is not ([.., { Sense: Sense.And }] or [.., { Sense: Sense.Name }, { Sense: Sense.Comma }]));

    void Change(Sense from, Func<int, Sense> to)
    {
        for (var at = 0; at < cues.Count; at++)
            if (cues[at].Sense == from) cues[at] = cues[at] with { Sense = to(at) };
    }

    /// <summary>"2 is ok", and "2" and then "ok", but "ok, 2 is evil" only begins.</summary>
    bool IsVerdict(int okay)
    {
        var before = cues.Take(okay).LastOrDefault(cue => cue.Sense is not (Sense.Small or Sense.Comma));
        var next = cues.Skip(okay + 1).FirstOrDefault(cue => cue.Sense is not (Sense.Small or Sense.Proof));
        return before is not null && (before.IsNot || next?.Sense is null or Sense.Stop
            || (next.Sense is Sense.Comma or Sense.And or Sense.But or Sense.Meant
                && before.Sense is not (Sense.Stop or Sense.Meant or Sense.TakenBack)));
    }

    /// <summary>
    /// Makes one word of "Doctor, Witch or Cutthroat", as an Investigator learns it. It accuses nobody: who has one of these roles may well
    /// be harmless.
    /// </summary>
    void JoinClues()
    {
        for (var first = 0; first < cues.Count; first++)
        {
            if (cues[first].Role is not { } role) continue;
            // "Eavesdropper, Slan or Fool": a short name that nobody knows may be among them.
            var list = cues.Skip(first).TakeWhile(cue => cue.Role is not null
                || cue.Sense is Sense.Comma or Sense.But or Sense.And or Sense.Small or Sense.Unknown).ToList();
            var named = list.Select(cue => cue.Role).OfType<Role>().ToList();
            if (named.Count < 2 || !(named.Count > 2 || list.Exists(cue => vocabulary.IsChoice(cue.Text)))) continue;
            // Some leave out what nobody can be.
            if (role.Clue != 0 && named.TrueForAll(other => other.Clue == role.Clue)) named = vocabulary.RolesWith(role.Clue);
            if (!named.Exists(other => other.Faction == Factions.Town)) continue;
            cues.RemoveRange(first, list.FindLastIndex(cue => cue.Role is not null) + 1);
            cues.Insert(first, new(Sense.Role) { Choice = [.. named.Select(other => other.Id)] });
        }
    }

    /// <summary>What stands in quotes somebody else says.</summary>
    [GeneratedRegex("[\"“”„«»][^\"“”„«»]*[\"“”„«»]")]
    private static partial Regex Quotes();
}
