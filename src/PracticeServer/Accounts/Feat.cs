using System.Xml.Linq;

namespace Hollowmere.PracticeServer;

/// <summary>
/// What a statistic or an achievement measures, read from elements of its catalogue entry that only the town looks at: "counts" (one of
/// <see cref="Measure"/>; without it the value stays 0) and, for an achievement, "needs". A "role" narrows the count to matches in that role.
/// </summary>
public sealed class Feat(XElement entry)
{
    public enum Measure { Nothing, Played, Won, Lost, Drawn, Left, Rating }

    readonly Measure counts = entry.TextOf("counts") is { Length: > 0 } name ? Enum.Parse<Measure>(name, ignoreCase: true) : Measure.Nothing;
    readonly int role = (int?)entry.Element("role") ?? -1;
    readonly int needs = (int?)entry.Element("needs") ?? 1;

    public int Id { get; } = entry.IntOf("id");

    public bool IsAchievedBy(Account account) => ValueOf(account) >= needs;

    public int ValueOf(Account account)
    {
        var matches = role < 0 ? account.Matches : account.MatchesByRole.GetValueOrDefault(role) ?? new();
        return counts switch
        {
            Measure.Played => matches.Played,
            Measure.Won => matches.Won,
            Measure.Lost => matches.Played - matches.Won - matches.Drawn,
            Measure.Drawn => matches.Drawn,
            Measure.Left => matches.Left,
            Measure.Rating => account.Ranks.Values.Select(rank => rank.CareerHighRating).DefaultIfEmpty().Max(),
            _ => 0,
        };
    }
}
