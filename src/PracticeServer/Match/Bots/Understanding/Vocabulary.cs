using System.Collections.Concurrent;
using System.Text.RegularExpressions;

namespace Hollowmere.PracticeServer;

/// <summary>The words and phrases that bots know: those of one language, and in a match the names and roles too.</summary>
sealed partial class Vocabulary
{
    static readonly ConcurrentDictionary<BotLines, Vocabulary> Languages = new();

    readonly Vocabulary? language;
    readonly List<Role> roles = [];
    readonly IReadOnlyCollection<string> articles = [], choices = [];
    readonly Dictionary<string, List<(List<string> Words, Cue Cue)>> byFirstWord = [];

    Vocabulary(BotLines lines)
    {
        foreach (var topic in lines.Topics.Where(topic => topic.StartsWith("word.")))
            foreach (var phrase in lines[topic])
            {
                if (Knows(phrase)) throw new InvalidDataException($"The bots' word '{phrase}' has two senses.");
                Add(phrase, new(Enum.Parse<Sense>(topic["word.".Length..], ignoreCase: true)));
            }
    }

    public Vocabulary(Village village, Seat speaker)
    {
        var lines = village.Setup.BotLines;
        language = Of(lines);
        // "My kill is 2" is an order in a league.
        articles = village.IsPlotting(speaker) ? [] : [.. lines["hear.article"]];
        choices = lines["hear.choice"];
        AddEither("word.thisnight", village.Phase == Phase.Night ? Sense.Plan : Sense.Proof);
        AddEither("word.target", village.IsPlotting(speaker) ? Sense.Against : Sense.Small);
        AddEither("word.strike", village.IsPlotting(speaker) ? Sense.Against : Sense.Crime);
        AddEither("word.gain", village.IsPlotting(speaker) ? Sense.Small : Sense.Cost);
        AddEither("word.immune", village.IsPlotting(speaker) ? Sense.Praise : Sense.Immune);
        foreach (var seat in village.Seats)
            foreach (var name in language.NamesOf(seat)) Add(name, seat == speaker ? new(Sense.Me) : new(Sense.Name, seat));
        roles = [.. Abilities.Roles.Select(id => village.Rules.Roles[id])];
        foreach (var role in roles)
            foreach (var name in lines.NicknamesOf(role.Id).Append(lines.RoleName(role.Id))) Add(name, new(Sense.Role, Role: role));

        void AddEither(string topic, Sense sense)
        {
            foreach (var phrase in lines[topic]) Add(phrase, new(sense));
        }
    }

    public static Vocabulary Of(BotLines lines) => Languages.GetOrAdd(lines, lines => new(lines));

    /// <summary>
    /// People are called by any longer word of their name, or by their seat's number. But a word that means something by itself is
    /// nobody's name: "the" does not call The Baker.
    /// </summary>
    public IEnumerable<string> NamesOf(Seat seat) =>
        seat.Name.Split(' ').Where(part => part.Length > 2).Append(seat.Name).Append($"{seat.Position + 1}")
            .SelectMany(name => new[] { name, $"{name}s" }).Where(name => !Knows(name));

    public List<Cue> Read(string line)
    {
        var cues = CuesOf(WordsOf(Quotes().Replace(line, " ")));
        // "I healed 2, he was attacked" is more than care.
        if (cues.Exists(cue => cue.Sense == Sense.Crime))
            cues = cues.ConvertAll(cue => cue.Sense == Sense.Care ? cue with { Sense = Sense.Rescue } : cue);
        PutRight(cues);
        JudgeOkay(cues);
        JoinClues(cues);
        // "Obed told me Mabel killed him": a Medium passes on what a ghost says.
        for (var at = cues.Count - 2; at >= 0; at--)
            if (cues[at].Seat is { IsAlive: false } && cues[at + 1].Sense == Sense.Hearsay) cues.RemoveRange(at, 2);
        return cues;
    }

    List<Cue> CuesOf(List<string> words)
    {
        List<Cue> cues = [];
        var tellsOfAFight = false;
        for (var at = 0; at < words.Count;)
        {
            if (DateAt(at) is (var date, > 0 and var span))
            {
                cues.Add(Find([date], 0).Cue with { Text = date });
                at += span;
                continue;
            }
            var (length, cue) = Find(words, at);
            if (cue.Sense is Sense.Name or Sense.Me && char.IsDigit(words[at][0]) && IsAmount(cues, Find(words, at + 1).Cue))
                cue = new(Sense.Unknown);
            // "Guys" counts nobody.
            if (cue.Sense == Sense.Counted && !(at > 0 && words[at - 1].All(char.IsDigit))) cue = new(Sense.Small);
            tellsOfAFight |= cue.Sense is Sense.Crime or Sense.Against;
            // "An attack on 2" and "the vote" are no orders.
            if (cue.Sense == Sense.Against && at > 0 && articles.Contains(words[at - 1])) cue = new(Sense.Small);
            cues.Add(cue with { Text = string.Join(' ', words[at..(at + length)]) });
            at += length;
        }
        // "2 is immune" alone only repeats what 2 says of themselves.
        if (!tellsOfAFight) cues.RemoveAll(cue => cue.Sense == Sense.Immune);
        return cues;

        // "Night 2" is "n2", and so is, in German, "2. Nacht".
        (string Date, int Span) DateAt(int at) => IsDate(at) && IsNumber(at + 1) ? ($"{words[at][0]}{words[at + 1]}", 2)
            : IsNumber(at) && words.ElementAtOrDefault(at + 1) == "." && IsDate(at + 2) ? ($"{words[at + 2][0]}{words[at]}", 3) : ("", 0);

        bool IsDate(int at) => Find(words, at).Cue.Sense == Sense.Date;

        bool IsNumber(int at) => words.ElementAtOrDefault(at)?.All(char.IsDigit) == true;
    }

    /// <summary>
    /// "Hang 2, I mean 3" and "2 is good, I meant evil" say only what was meant. Elsewhere "I mean" begins an objection, as "but" does.
    /// </summary>
    static void PutRight(List<Cue> cues)
    {
        for (var at = 0; at < cues.Count; at++)
        {
            if (cues[at].Sense != Sense.Meant) continue;
            // "3 I mean"
            if (EndsPart(at + 1) && at > 0 && cues[at - 1].Seat is not null && (at == 1 || EndsPart(at - 2) || cues[at - 2].Sense == Sense.Meant))
                (cues[at - 1], cues[at]) = (cues[at--], cues[at]);
            cues[at] = cues[at] with { Sense = Sense.But };
            if (cues.ElementAtOrDefault(at + 1)?.Sense == Sense.Comma) cues.RemoveAt(at + 1);
            if (cues.ElementAtOrDefault(at + 1) is not { } right || !EndsPart(at + 2)) continue;
            var wrong = cues.GetRange(0, at).FindLastIndex(cue => right.Seat is not null ? cue.Seat is not null
                : right.Role is not null ? cue.Role is not null : right.IsVerdict && cue.IsVerdict);
            // "2 isn't evil, I mean good" says one thing twice.
            if (wrong < 0 || (right.Seat is null && wrong > 0 && cues[wrong - 1].IsNot)) continue;
            cues[wrong] = right;
            cues.RemoveAt(at + 1);
        }

        bool EndsPart(int at) => cues.ElementAtOrDefault(at)?.Sense is null or Sense.Comma or Sense.But or Sense.Stop;
    }

    /// <summary>"I checked 2: ok", but not "ok, hang 2" and "ok so 2 is evil"</summary>
    static void JudgeOkay(List<Cue> cues)
    {
        for (var at = 0; at < cues.Count; at++)
            if (cues[at].Sense == Sense.Okay)
                cues[at] = cues[at] with { Sense = at > 0 && (cues[at - 1].IsNot || EndsClause(cues.Skip(at + 1))) ? Sense.Praise : Sense.Small };

        static bool EndsClause(IEnumerable<Cue> rest) => rest.FirstOrDefault(cue => cue.Sense is not (Sense.Small or Sense.Aside or Sense.Proof))
            is null or { Sense: Sense.Comma or Sense.Stop or Sense.And or Sense.But };
    }

    /// <summary>
    /// Makes one word of "Doctor, Witch or Cutthroat", as an Investigator learns it. It accuses nobody: who has one of these roles may well
    /// be harmless.
    /// </summary>
    void JoinClues(List<Cue> cues)
    {
        for (var first = 0; first < cues.Count; first++)
        {
            if (cues[first].Role is not { } known) continue;
            // "Eaves, Slanderer or Fool": a short name that nobody knows may be among them.
            var clue = cues.Skip(first).TakeWhile(cue => cue.Role is not null
                || cue.Sense is Sense.Comma or Sense.But or Sense.And or Sense.Small or Sense.Unknown).ToList();
            var isChoice = clue.Exists(cue => choices.Contains(cue.Text));
            clue = clue[..(clue.FindLastIndex(cue => cue.Role is not null) + 1)];
            var named = clue.Select(cue => cue.Role).OfType<Role>().ToList();
            var isOfOneKind = known.Clue != 0 && named.TrueForAll(role => role.Clue == known.Clue) && cues.Take(first).Any(cue => cue.Seat is not null);
            if (named.Count < 2 || !(isOfOneKind || ((isChoice || named.Count > 2) && named.Exists(role => role.Faction == Factions.Town)))) continue;
            var isWhole = !isOfOneKind || (named.Exists(role => role.Faction == Factions.Town) && !clue.Exists(cue => cue.Sense == Sense.Unknown)
                && cues.Take(first).LastOrDefault(cue => cue.Sense is not (Sense.Comma or Sense.But or Sense.And or Sense.Small))?.Sense != Sense.Unknown);
            var choice = isWhole ? named : roles.FindAll(role => role.Clue == known.Clue);
            cues.RemoveRange(first, clue.Count);
            cues.Insert(first, new(Sense.Role) { Choice = [.. choice.Select(role => role.Id)] });
        }
    }

    /// <summary>"2 votes", "there are 2 killers" and "2 are evil" name nobody, but "2, 3 are evil" does.</summary>
    static bool IsAmount(List<Cue> before, Cue after) => after.Sense == Sense.Counted
        || (before.LastOrDefault()?.Sense == Sense.Count && after.IsVerdict)
        || (after.Sense == Sense.Are && before is not ([.., { Sense: Sense.And }] or [.., { Sense: Sense.Name }, { Sense: Sense.Comma }]));

    bool Knows(string phrase) => WordsOf(phrase) is var words && PhrasesAt(words, 0).Any(known => known.Words.Count == words.Count);

    void Add(string phrase, Cue cue)
    {
        if (WordsOf(phrase) is not [var first, ..] words) return;
        if (!byFirstWord.TryGetValue(first, out var known)) byFirstWord[first] = known = [];
        known.Add((words, cue));
    }

    IEnumerable<(List<string> Words, Cue Cue)> PhrasesAt(List<string> words, int at) => at >= words.Count ? []
        : byFirstWord.GetValueOrDefault(words[at], []).Where(known => words.Skip(at).Take(known.Words.Count).SequenceEqual(known.Words))
            .Concat(language?.PhrasesAt(words, at) ?? []);

    /// <summary>The longest phrase that begins here.</summary>
    (int Length, Cue Cue) Find(List<string> words, int at)
    {
        var (phrase, cue) = PhrasesAt(words, at).OrderByDescending(known => known.Words.Count).FirstOrDefault();
        return phrase is not null ? (phrase.Count, cue) : (1, Misspelt(words.ElementAtOrDefault(at) ?? "") ?? new(words.ElementAtOrDefault(at) switch
        {
            "," or ":" or "(" or ")" or "-" or "–" or "—" => Sense.Comma,
            "?" => Sense.QuestionMark,
            "&" or "+" or "/" => Sense.And,
            "*" => Sense.Meant,
            "." or "!" or ";" or "\n" or null => Sense.Stop,
            _ => Sense.Unknown,
        }));
    }

    /// <summary>"Suspicous" and "innocnet": only roles and verdicts are looked for, since most other words are better not known at all.</summary>
    Cue? Misspelt(string word) => word.Length < 6 ? null
        : byFirstWord.Where(entry => entry.Key[0] == word[0] && IsSlip(word, entry.Key)).SelectMany(entry => entry.Value)
            .FirstOrDefault(known => known.Words.Count == 1 && (known.Cue.Role is not null || known.Cue.IsVerdict)).Cue
            ?? language?.Misspelt(word);

    /// <summary>
    /// Inside the word a letter is missing or too many, or two have changed places. Any other difference may make another word.
    /// </summary>
    static bool IsSlip(string typed, string word)
    {
        var start = typed.Zip(word).TakeWhile(pair => pair.First == pair.Second).Count();
        return (typed[start..], word[start..]) switch
        {
            ([var a, var b, .. var rest], [var c, var d, .. var end]) when (a, b) == (d, c) => rest == end,
            ([_, .. { Length: > 0 } rest], var end) when rest == end => true,
            (var rest, [_, .. { Length: > 0 } end]) => rest == end,
            _ => false,
        };
    }

    static List<string> WordsOf(string text) => [.. Words().Matches(Phrases.Fold(text)).Select(match => match.Value)];

    /// <summary>What stands in quotes somebody else says.</summary>
    [GeneratedRegex("[\"“”„«»][^\"“”„«»]*[\"“”„«»]")]
    private static partial Regex Quotes();

    /// <summary>A score like 3:2 is one word.</summary>
    [GeneratedRegex(@"\d+([:/.-]\d+)+|[\p{L}\p{N}]+|[.,:;!?&+/*()\n]|(?<= )[-–—](?=[ >])")]
    private static partial Regex Words();
}
