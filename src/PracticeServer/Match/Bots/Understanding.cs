using System.Text.RegularExpressions;

namespace Hollowmere.PracticeServer;

/// <summary>Makes what sense it can of a human's line, from the names, roles and telling words in it.</summary>
static class Understanding
{
    const char And = '&';

    static readonly char[] Stops = [.. ",.:;!?"];

    /// <returns>One remark for each who is accused or defended, accusations first; else one, about whoever is named first.</returns>
    public static List<Remark> Of(string line, Seat speaker, Village village)
    {
        var lines = village.Setup.BotLines;
        // The number in "night 2" is no seat, but that in "last night 2 came" is.
        line = Regex.Replace(line, $@"(?<!({AnyOf("hear.last")}) )\b({AnyOf("hear.date")})\s*\d+", "$2", RegexOptions.IgnoreCase);
        // "Ich glaube nicht, dass" goes on across its comma.
        line = Regex.Replace(line, $@",\s*(?=({AnyOf("hear.that")})\b)", " ", RegexOptions.IgnoreCase);
        var words = Words(line);
        var named = NamedIn(words);
        // A "not" reaches only as far as its own clause, and what the speaker says of themselves says nothing of others.
        var clauses = line.Split(Stops).SelectMany(ClausesOf).ToList();
        var own = clauses.FindAll(clause => Says(clause, "hear.claim")
            && (NamedIn(clause) is not [var first, ..] || RoleIn(clause[..(PlaceOf(first, clause) + 1)]) is not null));
        var isBare = named.Count == 0 && !line.Contains('?') && words.Count(' ') <= 4 && !Says(words, "hear.accuse");
        var claim = (isBare ? clauses : own).Where(clause => !Says(clause, "hear.not") && !Says(clause, "hear.dispute"))
            .Select(RoleIn).FirstOrDefault(role => role is not null)
            ?? (Says(words, "hear.confess") ? village.Rules.Roles[RoleIds.Mafioso] : null);
        var unnamed = WithoutAName();
        if (named.Count == 0) return [Meaning(null, unnamed, unnamed == Gist.Nothing ? clauses.Except(own) : [])];
        // "Ursula, what do you think of Mabel?" is about Mabel, but "Ursula, do you trust anybody?" is about nobody yet.
        if (line.EndsWith('?') && unnamed == Gist.Question && Says(words, "hear.opinion") && PlaceOf(named[^1], words) > 0)
            return [Meaning(named[^1], Gist.AsksOpinion, [])];
        if (line.EndsWith('?') && unnamed >= Gist.AsksAdvice) return [Meaning(named[0], unnamed, [])];
        var remarks = ByTopic().Select(topic => Meaning(topic.Key, GistOf(topic.Key, topic.Value), topic.Value)).ToList();
        var opinions = remarks.Where(remark => remark.Gist is Gist.Proof or Gist.Suspicion or Gist.Vouch);
        return [.. opinions.OrderBy(remark => remark.Gist == Gist.Vouch).DefaultIfEmpty(remarks[0])];

        string AnyOf(string topic) => string.Join('|', lines[topic]);

        bool Says(string text, string topic) => PlaceOfAny(text, topic) >= 0;

        int PlaceOfAny(string text, string topic) => lines[topic]
            .Select(phrase => text.IndexOf(Words(phrase), StringComparison.Ordinal)).Where(at => at >= 0).DefaultIfEmpty(-1).Min();

        List<Seat> NamedIn(string text) => [.. village.Living.Without(speaker).Select(seat => (Seat: seat, At: PlaceOf(seat, text)))
            .Where(name => name.At >= 0).OrderBy(name => name.At).Select(name => name.Seat)];

        Role? RoleIn(string clause) => Abilities.Roles.Where(id => clause.Contains(Words(lines.RoleName(id))))
            .OrderByDescending(id => lines.RoleName(id).Length).Select(id => village.Rules.Roles[id]).FirstOrDefault();

        // "2 and 3 are evil" stays together, with a sign between the two.
        List<string> ClausesOf(string sentence)
        {
            List<string> parts = [];
            foreach (var part in Words(sentence).Split([.. lines["hear.and"].Select(Words)], StringSplitOptions.None).Select(Words))
                if (parts.Count > 0 && (IsOnlyAName(part) || IsOnlyAName(parts[^1]))) parts[^1] += And + part;
                else parts.Add(part);
            return parts;
        }

        bool IsOnlyAName(string text) => text.Trim().Count(' ') <= 1 && NamedIn(text).Count == 1;

        // What follows a name is about it until the next one comes.
        Dictionary<Seat, List<string>> ByTopic()
        {
            var topics = named.ToDictionary(seat => seat, _ => new List<string>());
            List<Seat> current = [named[0]];
            foreach (var clause in clauses.Where(clause => !own.Contains(clause) || NamedIn(clause).Count > 0))
            {
                if (NamedIn(clause).Count > 0) current = SubjectsOf(clause);
                current.ForEach(seat => topics[seat].Add(clause));
            }
            return topics;
        }

        // In "Ursula says Mabel lies" it is Mabel who lies, and in "hang Mabel before Ursula" it is Mabel who should hang.
        // "Mabel and I" has nobody after its sign.
        List<Seat> SubjectsOf(string clause)
        {
            var (parts, verb) = (clause.Split(And), Math.Max(PlaceOfAny(clause, "hear.accuse"), PlaceOfAny(clause, "hear.vouch")));
            var last = NamedIn(parts[^1]);
            var subject = last.FindLast(name => PlaceOf(name, clause) < verb) ?? last.FirstOrDefault();
            return [.. parts[..^1].SelectMany(NamedIn), .. subject is null ? [] : (Seat[])[subject]];
        }

        Remark Meaning(Seat? about, Gist gist, IEnumerable<string> said)
        {
            var disputed = said.Select(Disputed).FirstOrDefault(role => role is not null);
            return new("", about, gist == Gist.Nothing && disputed is not null ? Gist.Suspicion : gist)
            {
                Claim = claim?.Id, Disputed = disputed?.Id,
            };
        }

        // "The Doctor is dead" speaks against whoever says that they are the Doctor.
        Role? Disputed(string clause) => Says(clause, "hear.dispute") && RoleIn(clause) is { Faction: Factions.Town } role ? role : null;

        Gist GistOf(Seat seat, List<string> said)
        {
            var isThanked = said.Exists(clause => Says(clause, "hear.thanks"));
            var leanings = said.Where(clause => !isThanked || PlaceOf(seat, clause) >= 0).Select(Leaning).ToList();
            return leanings.Contains(Gist.Suspicion) ? Says(words, "hear.proof") || claim is not null ? Gist.Proof : Gist.Suspicion
                : leanings.Contains(Gist.Vouch) ? Gist.Vouch
                : said.Exists(clause => Disputed(clause) is not null) ? Gist.Suspicion
                : said.Exists(IsAtABody) ? Gist.Proof
                : Says(words, "hear.greeting") ? Gist.Greeting
                : isThanked ? Gist.Nothing
                : Says(words, "hear.ask") ? Gist.Question
                : Says(words, "hear.proof") ? Gist.News : Gist.Mention;
        }

        // "I saw Mabel at Obed's", and Obed was found dead this morning.
        bool IsAtABody(string clause) => Says(clause, "hear.proof") && !Says(clause, "hear.not")
            && village.Seats.Any(seat => seat.Tonight.Fate is not null && PlaceOf(seat, clause) >= 0);

        Gist Leaning(string clause)
        {
            var isBlame = Says(clause, "hear.accuse") || (RoleIn(clause) is { } role && role != claim && Sides.Of(role).IsEvil());
            return !isBlame && !Says(clause, "hear.vouch") ? Gist.Nothing
                : isBlame != Says(clause, "hear.not") ? Gist.Suspicion : Gist.Vouch;
        }

        Gist WithoutAName() => Says(words, "hear.killer") ? Gist.AsksKiller
            : Says(words, "hear.sight") ? Gist.AsksSight
            : Says(words, "hear.whom") ? Gist.AsksWhom
            : Says(words, "hear.why") && !Says(words, "hear.accuse") ? Gist.AsksWhy
            : Says(words, "hear.advice") ? Gist.AsksAdvice
            : Says(words, "hear.greeting") ? Gist.Greeting
            : Says(words, "hear.ask") || line.Contains('?') ? Gist.Question : Gist.Nothing;
    }

    public static bool Says(string line, IEnumerable<string> phrases) => phrases.Any(phrase => Words(line).Contains(Words(phrase)));

    public static bool Names(string line, Seat seat) => PlaceOf(seat, Words(line)) >= 0;

    /// <summary>People are called by any longer word of their name, or by their seat's number.</summary>
    static int PlaceOf(Seat seat, string words) =>
        seat.Name.Split(' ').Where(part => part.Length > 2).Append(seat.Name).Append($"{seat.Position + 1}")
            .Select(name => words.IndexOf(Words(name), StringComparison.Ordinal)).Where(at => at >= 0).DefaultIfEmpty(-1).Min();

    /// <summary>Lower case, with one blank before, between and after the words.</summary>
    static string Words(string text)
    {
        var plain = string.Concat(text.ToLowerInvariant().Select(letter => char.IsLetterOrDigit(letter) ? letter : ' '));
        return $" {string.Join(' ', plain.Split(' ', StringSplitOptions.RemoveEmptyEntries))} ";
    }
}
