using System.Xml.Linq;

namespace Hollowmere.Core;

/// <summary>The rows of the leaderboard page that was fetched last.</summary>
public abstract class ILeaderboardService : ILoaded<XDocument>
{
    public abstract void Load(XDocument data);

    public abstract List<LeaderboardStatistics.Statistic> GetLeaderboardStatistics();
}

public static class LeaderboardStatistics
{
    public sealed record Statistic(string StatisticValue, string AccountName, string Rank);
}
