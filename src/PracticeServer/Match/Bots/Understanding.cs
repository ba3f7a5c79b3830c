namespace Hollowmere.PracticeServer;

/// <summary>Makes what sense it can of a human's line, from the names, roles and telling words in it.</summary>
static class Understanding
{
    public static Remark Of(string line, Seat speaker, Village village)
    {
        var lines = village.Setup.BotLines;
        var words = Words(line);
        var about = village.Living.Without(speaker).Select(seat => (Seat: seat, At: PlaceOf(seat, words)))
            .Where(named => named.At >= 0).OrderBy(named => named.At).FirstOrDefault().Seat;
        var role = Abilities.Roles.Where(id => Has(lines.RoleName(id))).OrderByDescending(id => lines.RoleName(id).Length)
            .Select(id => village.Rules.Roles[id]).FirstOrDefault();
        var isClaim = role is not null && (Says("hear.claim") || (about is null && !line.Contains('?') && words.Count(' ') <= 4));
        var isEvil = Says("hear.accuse") || (role is not null && !isClaim && Sides.Of(role).IsEvil());
        var gist = about is null ? Says("hear.greeting") ? Gist.Greeting : Says("hear.ask") ? Gist.Question : Gist.Nothing
            : isEvil && Says("hear.not") ? Gist.Vouch
            : isEvil ? Says("hear.proof") || isClaim ? Gist.Proof : Gist.Suspicion
            : Says("hear.vouch") ? Says("hear.not") ? Gist.Suspicion : Gist.Vouch
            : Says("hear.greeting") ? Gist.Greeting
            : Says("hear.ask") ? Gist.Question : Gist.Mention;
        return new("", about, gist) { Claim = isClaim ? role!.Id : null };

        bool Has(string phrase) => words.Contains(Words(phrase));

        bool Says(string topic) => lines[topic].Any(Has);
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
