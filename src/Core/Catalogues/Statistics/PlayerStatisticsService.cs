/*
 * Keeps the catalogue's genres and statistics, with the server's numbers held in the statistics
 * themselves. Load rebuilds both lists from the XML and then puts the old values back through
 * UpdateStatisticsValues, which also takes fresh numbers. Values are matched by position, not by
 * id.
 */
using System.Xml.Linq;

namespace Hollowmere.Core;

public sealed class PlayerStatisticsService : IPlayerStatisticsService
{
    List<PlayerStatistics.Genre> genres = [];
    List<PlayerStatistics.PlayerStatistic> statistics = [];

    public override void Load(XDocument data)
    {
        var root = data.RootNamed("PlayerStatistics");
        genres = [.. root.Elements("Genre").Select(one =>
                new PlayerStatistics.Genre((int?)one.Attribute("id") ?? 0, one.TextOf("name"), one.AttributeText("color"),
                    one.IntOf("priority")))
            .OrderBy(one => one.priority)];
        // The values come from the server, and a change of language is no reason to ask for them again.
        var values = statistics.ConvertAll(one => one.value);
        // Left in document order, unlike the genres, because sorting would give values to the
        // wrong counters.
        statistics = [.. root.Elements("PlayerStatistic").Select(one => new PlayerStatistics.PlayerStatistic(
            one.IntOf("id"), one.TextOf("title"), one.IntOf("priority"), one.TextOf("icon"), one.IntOf("genre"), one.IntOf("role")))];
        UpdateStatisticsValues(values);
    }

    public override bool UpdateStatisticsValues(IReadOnlyList<int> stats)
    {
        // Zip stops at the shorter list: with three statistics, [5, 7] sets two and leaves the
        // third as it was.
        foreach (var (statistic, value) in statistics.Zip(stats)) statistic.value = value;
        return stats.Count > 0 && statistics.Count > 0;
    }

    public override List<PlayerStatistics.Genre> GetGenres() => genres;

    public override List<PlayerStatistics.PlayerStatistic> GetPlayerStatistics() => statistics;
}
