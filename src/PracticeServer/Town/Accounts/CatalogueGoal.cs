using System.Xml.Linq;

namespace Hollowmere.PracticeServer;

/// <summary>
/// What a statistic or an achievement measures, read from elements of its catalogue entry that only the town looks at: "counts" (one of
/// <see cref="Measure"/>) and, for an achievement, "needs". A "role" narrows the count to that role, and by itself counts its wins.
/// </summary>
public sealed class CatalogueGoal(XElement entry)
{
    public enum Measure { Played, Won, Lost, Drawn, Left }

    readonly Measure? counts = entry.TextOf("counts") is { Length: > 0 } name ? Enum.Parse<Measure>(name, ignoreCase: true) : null;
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
            _ => role < 0 ? 0 : matches.Won,
        };
    }
}
