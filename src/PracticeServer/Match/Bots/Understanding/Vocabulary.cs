using System.Collections.Concurrent;
using System.Text.RegularExpressions;

namespace Hollowmere.PracticeServer;

/// <summary>The words and phrases that bots know: those of one language, and in a match the names and roles too.</summary>
sealed partial class Vocabulary
{
    static readonly ConcurrentDictionary<BotLines, Vocabulary> Languages = new();

    readonly Vocabulary? language;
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
        AddEither("word.thisnight", village.Phase == Phase.Night ? Sense.Plan : Sense.Proof);
        AddEither("word.target", village.IsPlotting(speaker) ? Sense.Against : Sense.Small);
        AddEither("word.immune", village.IsPlotting(speaker) ? Sense.Praise : Sense.Immune);
        foreach (var seat in village.Seats)
            foreach (var name in language.NamesOf(seat)) Add(name, seat == speaker ? new(Sense.Me) : new(Sense.Name, seat));
        foreach (var role in Abilities.Roles.Select(id => village.Rules.Roles[id]))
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
        List<Cue> cues = [];
        var words = WordsOf(Quotes().Replace(line, " "));
        for (var at = 0; at < words.Count;)
        {
            var (length, cue) = Find(words, at);
            if (cue.Sense == Sense.Name && char.IsDigit(words[at][0]) && IsAmount(cues, Find(words, at + 1).Cue))
                cue = new(Sense.Unknown);
            cues.Add(cue with { Text = string.Join(' ', words[at..(at + length)]) });
            at += length;
        }
        JoinClues(cues);
        // "2 is immune" alone only repeats what 2 says of themselves.
        if (!cues.Exists(cue => cue.Sense is Sense.Crime or Sense.Against)) cues.RemoveAll(cue => cue.Sense == Sense.Immune);
        return cues;
    }

    /// <summary>
    /// Makes one word of "Doctor, Witch or Cutthroat", as an Investigator learns it. It accuses nobody: who has one of these roles may well
    /// be harmless.
    /// </summary>
    static void JoinClues(List<Cue> cues)
    {
        for (var first = 0; first < cues.Count; first++)
        {
            if (cues[first].Role is null || !cues.Take(first).Any(cue => cue.Seat is not null)) continue;
            if (cues.Take(first).LastOrDefault(cue => cue.Sense != Sense.Small)?.Sense == Sense.Am) continue;
            var clue = cues.Skip(first)
                .TakeWhile(cue => cue.Role is not null || cue.Sense is Sense.Comma or Sense.And or Sense.Small).ToList();
            if (!clue.Exists(cue => cue.IsEvil) || !clue.Exists(cue => cue.Role is { Faction: Factions.Town })) continue;
            cues.RemoveRange(first, clue.FindLastIndex(cue => cue.Role is not null) + 1);
            cues.Insert(first, new(Sense.Role) { Choice = [.. clue.Select(cue => cue.Role).OfType<Role>().Select(role => role.Id)] });
        }
    }

    /// <summary>"Night 2", "2 votes", "there are 2 killers" and "2 are evil" name nobody, but "2, 3 are evil" does.</summary>
    static bool IsAmount(List<Cue> before, Cue after) => before.LastOrDefault()?.Sense == Sense.Date || after.Sense == Sense.Counted
        || (before.LastOrDefault()?.Sense == Sense.Count && after.Sense is Sense.Evil or Sense.Blame or Sense.Praise or Sense.Role)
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
        return phrase is not null ? (phrase.Count, cue) : (1, new(words.ElementAtOrDefault(at) switch
        {
            "," or ":" => Sense.Comma,
            "?" => Sense.QuestionMark,
            "&" or "+" => Sense.And,
            "." or "!" or ";" or "\n" or null => Sense.Stop,
            _ => Sense.Unknown,
        }));
    }

    static List<string> WordsOf(string text) => [.. Words().Matches(text.ToLowerInvariant()).Select(match => match.Value)];

    /// <summary>What stands in quotes somebody else says.</summary>
    [GeneratedRegex("[\"“”„«»][^\"“”„«»]*[\"“”„«»]")]
    private static partial Regex Quotes();

    /// <summary>A score like 3:2 is one word.</summary>
    [GeneratedRegex(@"\d+([:/.-]\d+)+|[\p{L}\p{N}]+|[.,:;!?&+\n]")]
    private static partial Regex Words();
}
