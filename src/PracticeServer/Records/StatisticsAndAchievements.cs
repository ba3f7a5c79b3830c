using System.Xml.Linq;

namespace Hollowmere.PracticeServer;

/// <summary>The catalogues' statistics and achievements for each account, and the leaderboard of each statistic.</summary>
public sealed class StatisticsAndAchievements
{
    public const string Page = "/leaderboard";

    const int Rows = 100;

    readonly TownBase town;

    // Replaced whole and never changed, because pages are written on the shelf's threads.
    volatile Dictionary<string, (string Name, int Value)[]> boards = [];

    internal StatisticsAndAchievements(TownBase town, MatchRecords matchRecords)
    {
        this.town = town;
        matchRecords.OnBooked.Listen(Honour);
        // Also for who has gone home dead, and asks for no results.
        matchRecords.OnBooked.Listen(SendStatistics);
        town.Shelf?.AddPage(Page, query => Write(boards.GetValueOrDefault(query["statistic"] ?? "", [])));
        town.On<Client.RequestPlayerStatisticsMessage>((visitor, _) =>
        {
            RankAll();
            SendStatistics(visitor.Account);
        });
        town.OnLoggingIn.Listen(visitor => Announce(visitor.Account, visitor.Account.Achievements, Server.MessageType.EarnedAchievements));
    }

    /// <summary>Hands out the achievements that the account has newly earned.</summary>
    public void Honour(Account account)
    {
        var earned = town.Catalogues.Achievements.Where(goal => goal.IsAchievedBy(account)).Select(goal => goal.Id)
            .Except(account.Achievements).ToList();
        account.Achievements.AddRange(earned);
        Announce(account, earned, Server.MessageType.EarnedAchievement);
    }

    /// <summary>False if there is no such achievement, or the account has it.</summary>
    internal bool Bestow(Account account, int achievement)
    {
        if (account.Achievements.Contains(achievement) || !town.Catalogues.Achievements.Exists(goal => goal.Id == achievement))
            return false;
        account.Achievements.Add(achievement);
        Announce(account, [achievement], Server.MessageType.EarnedAchievement);
        return true;
    }

    static void Announce(Account account, List<int> achievements, Server.MessageType type)
    {
        if (achievements.Count > 0) account.Send(new Server.EarnedAchievementsMessage { MessageType = type, achievements = achievements });
    }

    /// <summary>
    /// A client asks for its statistics whenever it shows them, so this is also the moment to bring the boards up to date.
    /// </summary>
    void RankAll() => boards = town.Catalogues.Statistics.DistinctBy(goal => goal.Id).ToDictionary(goal => $"{goal.Id}", goal =>
        town.Accounts.All.Select(account => (account.Name, Value: goal.ValueOf(account)))
            .OrderByDescending(row => row.Value).Take(Rows).ToArray());

    void SendStatistics(Account account)
    {
        var values = town.Catalogues.Statistics.Select(goal => goal.ValueOf(account));
        account.Send(new Server.PlayerStatisticsMessage { stats = [.. values.DefaultIfEmpty()] });
    }

    static string Write((string Name, int Value)[] board) =>
        new XElement("LeaderBoardStatistics", board.Select(row => new XElement("Statistic",
            new XElement("StatisticValue", row.Value),
            new XElement("AccountName", row.Name),
            new XElement("Rank", row.Value > 0 ? $"{1 + board.Count(other => other.Value > row.Value)}" : "–")))).ToString();
}
