/*
 * Keeps the rows of the last document loaded, in its order and as plain text.
 */
using System.Xml.Linq;

namespace Hollowmere.Core;

public sealed class LeaderboardService : ILeaderboardService
{
    List<LeaderboardStatistics.Statistic> rows = [];

    public override void Load(XDocument data) => rows = [.. data.RootNamed("LeaderBoardStatistics").Elements("Statistic")
        .Select(row => new LeaderboardStatistics.Statistic(row.TextOf("StatisticValue"), row.TextOf("AccountName"), row.TextOf("Rank")))];

    /// <summary>
    /// This is the service's own list; Load puts a new one in its place.
    /// </summary>
    public override List<LeaderboardStatistics.Statistic> GetLeaderboardStatistics() => rows;
}
