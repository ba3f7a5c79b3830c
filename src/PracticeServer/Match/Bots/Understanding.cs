using System.Text.RegularExpressions;

namespace Hollowmere.PracticeServer;

/// <summary>Makes what sense it can of a human's line, from the names, roles and telling words in it.</summary>
static class Understanding
{
    static readonly char[] Stops = [.. ",.;!?"];

    public static Remark Of(string line, Seat speaker, Village village)
    {
        var lines = village.Setup.BotLines;
        // The number in "night 2" is no seat, but that in "last night 2 came" is.
        line = Regex.Replace(line, $@"(?<!({AnyOf("hear.last")}) )\b({AnyOf("hear.date")})\s*\d+", "$2", RegexOptions.IgnoreCase);
        // "Ich glaube nicht, dass" goes on across its comma.
        line = Regex.Replace(line, $@",\s*(?=({AnyOf("hear.that")})\b)", " ", RegexOptions.IgnoreCase);
        var words = Words(line);
        var about = village.Living.Without(speaker).Select(seat => (Seat: seat, At: PlaceOf(seat, words)))
            .Where(named => named.At >= 0).OrderBy(named => named.At).FirstOrDefault().Seat;
        // A "not" reaches only as far as its own clause, and what the speaker says of themselves says nothing of the other.
        var clauses = line.Split(Stops).SelectMany(part =>
            Words(part).Split([.. lines["hear.and"].Select(Words)], StringSplitOptions.None)).Select(Words).ToList();
        var own = clauses.FindAll(clause => Says(clause, "hear.claim")
            && (about is null || PlaceOf(about, clause) is var at && (at < 0 || RoleIn(clause[..(at + 1)]) is not null)));
        var rest = clauses.Except(own).ToList();
        var isBare = about is null && !line.Contains('?') && words.Count(' ') <= 4 && !Says(words, "hear.accuse");
        var claim = (isBare ? clauses : own).Where(clause => !Says(clause, "hear.not"))
            .Select(RoleIn).FirstOrDefault(role => role is not null)
            ?? (Says(words, "hear.confess") ? village.Rules.Roles[RoleIds.Mafioso] : null);
        var leanings = (about is not null && rest.Exists(clause => PlaceOf(about, clause) >= 0) ? rest : clauses)
            .Select(Leaning).ToList();
        var gist = about is null ? WithoutAName()
            : line.EndsWith('?') && WithoutAName() is (Gist.AsksWhom or Gist.AsksAdvice) and var question ? question
            : leanings.Contains(Gist.Suspicion) ? Says(words, "hear.proof") || claim is not null ? Gist.Proof : Gist.Suspicion
            : leanings.Contains(Gist.Vouch) ? Gist.Vouch
            : Says(words, "hear.greeting") ? Gist.Greeting
            : Says(words, "hear.thanks") ? Gist.Nothing
            : Says(words, "hear.ask") ? Gist.Question : Gist.Mention;
        return new("", about, gist) { Claim = claim?.Id };

        string AnyOf(string topic) => string.Join('|', lines[topic]);

        bool Says(string text, string topic) => lines[topic].Any(phrase => text.Contains(Words(phrase)));

        Role? RoleIn(string clause) => Abilities.Roles.Where(id => clause.Contains(Words(lines.RoleName(id))))
            .OrderByDescending(id => lines.RoleName(id).Length).Select(id => village.Rules.Roles[id]).FirstOrDefault();

        Gist Leaning(string clause)
        {
            var isBlame = Says(clause, "hear.accuse") || (RoleIn(clause) is { } role && role != claim && Sides.Of(role).IsEvil());
            return !isBlame && !Says(clause, "hear.vouch") ? Gist.Nothing
                : isBlame != Says(clause, "hear.not") ? Gist.Suspicion : Gist.Vouch;
        }

        Gist WithoutAName() => Says(words, "hear.whom") ? Gist.AsksWhom
            : Says(words, "hear.advice") ? Gist.AsksAdvice
            : Says(words, "hear.greeting") ? Gist.Greeting
            : Says(words, "hear.ask") || line.Contains('?') ? Gist.Question : Gist.Nothing;
    }

    public static bool Says(string line, IEnumerable<string> phrases) => phrases.Any(phrase => Words(line).Contains(Words(phrase)));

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
