using System.Collections.Concurrent;
using System.Text.RegularExpressions;

namespace Hollowmere.PracticeServer;

/// <summary>The words and phrases that bots know: those of one language, and in a match the names and roles too.</summary>
sealed partial class Vocabulary
{
    static readonly ConcurrentDictionary<BotLines, Vocabulary> Languages = new();

    readonly Vocabulary? language;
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
        // "The kill tonight: 2" is an order in a league.
        articles = village.IsPlotting(speaker) ? [] : [.. lines["hear.article"]];
        choices = lines["hear.choice"];
        // By day this is the night that has passed, and by night the one that goes on.
        AddEither("either.thisnight", village.Phase == Phase.Night ? Sense.Plan : Sense.Proof);
        // A league names its victims, spares whom it cannot kill, and loses nothing if the Mafia wins.
        AddEither("either.target", village.IsPlotting(speaker) ? Sense.Against : Sense.Small);
        AddEither("either.strike", village.IsPlotting(speaker) ? Sense.Against : Sense.Crime);
        AddEither("either.immune", village.IsPlotting(speaker) ? Sense.Praise : Sense.Immune);
        AddEither("either.gain", village.IsPlotting(speaker) ? Sense.Small : Sense.Cost);
        foreach (var seat in village.Seats)
            foreach (var name in language.NamesOf(seat)) Add(name, seat == speaker ? new(Sense.Me) : new(Sense.Name, seat));
        // "The dead guy"
        if (village.Seats.Where(seat => seat.Death is { WasLynched: false } death && death.Hour == 2 * village.Day - 1).ToList()
            is [var victim])
            foreach (var phrase in lines["hear.victim"]) Add(phrase, new(Sense.Name, victim));
        foreach (var role in Abilities.Roles.Select(id => village.Rules.Roles[id]))
            foreach (var name in lines.NicknamesOf(role.Id).Append(lines.RoleName(role.Id))) Add(name, new(Sense.Role, Role: role));

        void AddEither(string topic, Sense sense)
        {
            foreach (var phrase in lines[topic]) Add(phrase, new(sense));
        }
    }

    /// <summary>Whether it makes a thing of the next word: "an attack" and "the vote" are no orders.</summary>
    public bool IsArticle(string word) => articles.Contains(word);

    /// <summary>The roles of which an Investigator has this clue.</summary>
    public List<Role> RolesWith(Notice clue) => [.. byFirstWord.Values.SelectMany(phrases => phrases).Select(known => known.Cue.Role)
        .OfType<Role>().Where(role => role.Clue == clue).Distinct()];

    /// <summary>"Or"</summary>
    public bool IsChoice(string word) => choices.Contains(word);

    public static Vocabulary Of(BotLines lines) => Languages.GetOrAdd(lines, lines => new(lines));

    /// <summary>
    /// People are called by any longer word of their name, or by their seat's number. But a word that means something by itself is
    /// nobody's name: "the" does not call The Baker.
    /// </summary>
    public IEnumerable<string> NamesOf(Seat seat) =>
        seat.Name.Split(' ').Where(part => part.Length > 2).Append(seat.Name).Append($"{seat.Position + 1}")
            .SelectMany(name => new[] { name, $"{name}s" }).Where(name => !Knows(name));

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
    public (int Length, Cue Cue) Find(List<string> words, int at)
    {
        var (phrase, cue) = PhrasesAt(words, at).OrderByDescending(known => known.Words.Count).FirstOrDefault();
        return phrase is not null ? (phrase.Count, cue) : (1, words.ElementAtOrDefault(at) switch
        {
            "," or ":" or "(" or ")" or "-" or "–" or "—" => new(Sense.Comma),
            "?" => new(Sense.QuestionMark),
            "&" or "+" or "/" => new(Sense.And),
            "*" => new(Sense.Meant),
            "." or "!" or ";" or "\n" or null => new(Sense.Stop),
            var word => Misspelt(word) ?? new(Sense.Unknown),
        });
    }

    /// <summary>"Suspicous" and "innocnet". Only roles and verdicts are looked for: most other words are better not known at all.</summary>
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

    public static List<string> WordsOf(string text) => [.. Words().Matches(Phrases.Fold(text)).Select(match => match.Value)];

    /// <summary>A score like 3:2 is one word, and so is a heart.</summary>
    [GeneratedRegex(@"<3|\d+([:/.-]\d+)+|[\p{L}\p{N}]+|[.,:;!?&+/*()\n]|(?<= )[-–—](?=[ >])")]
    private static partial Regex Words();
}
