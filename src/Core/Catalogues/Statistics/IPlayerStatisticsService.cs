using System.Xml.Linq;

namespace Hollowmere.Core;

/// <summary>The player's counters: what they are comes from the catalogue, how high they stand from the server.</summary>
public abstract class IPlayerStatisticsService : ILoaded<XDocument>
{
    public abstract void Load(XDocument data);

    /// <summary>The values come in the catalogue's order; false if there was nothing to set.</summary>
    public abstract bool UpdateStatisticsValues(IReadOnlyList<int> stats);

    /// <summary>Sets all counters to 0 before somebody else logs in.</summary>
    public void ForgetVisit() => GetPlayerStatistics().ForEach(one => one.value = 0);

    /// <summary>Sorted by priority.</summary>
    public abstract List<PlayerStatistics.Genre> GetGenres();

    public abstract List<PlayerStatistics.PlayerStatistic> GetPlayerStatistics();

    public List<PlayerStatistics.PlayerStatistic> GetPlayerStatistics(PlayerStatistics.Genre genre) =>
        GetPlayerStatistics().FindAll(one => one.genre == genre.id);

    public PlayerStatistics.PlayerStatistic? GetPlayerStatistic(int id) => GetPlayerStatistics().FindLast(one => one.id == id);
}

/// <summary>The records of PlayerStatistics.xml.</summary>
public static class PlayerStatistics
{
    /// <summary>The ids of the statistics that count the wins with each role from the Crusader to Medusa.</summary>
    static readonly int[] LaterWins = [94, 96, 97, 95, 99, 98, 103, 101, 100, 102, 104, 108, 105, 109, 107, 106];

    /// <summary>The id of the statistic that counts the matches won with a role. All servers agree on it.</summary>
    public static int WinsWith(int roleId) => roleId switch
    {
        <= RoleIds.Witch => 5 + roleId,
        >= RoleIds.Crusader and <= RoleIds.Medusa => LaterWins[roleId - RoleIds.Crusader],
        _ => 200 + roleId,
    };

    public sealed record PlayerStatistic(int id, string title, int priority, string icon, int genre, int role)
    {
        public int value { get; set; }
    }

    public sealed record Genre(int id, string name, string color, int priority);
}
