namespace Hollowmere.PracticeServer;

/// <summary>Invites players to share a win or a new achievement, and thanks them once for each invitation that they follow.</summary>
sealed class Sharing
{
    public const int MeritsForSharing = 10;

    readonly HashSet<Account> withWin = [], withAchievement = [];

    public Sharing(TownBase town)
    {
        town.On<Client.FBWinShareMessage>((visitor, _) => Thank(visitor.Account, withWin));
        town.On<Client.FBAchievementShareMessage>((visitor, _) => Thank(visitor.Account, withAchievement));
    }

    public void InviteForWin(Account account, int winningGroup)
    {
        withWin.Add(account);
        account.Send(new Server.FacebookShareWinMessage { WinningGroupId = winningGroup });
    }

    public void InviteForAchievement(Account account, int achievement)
    {
        withAchievement.Add(account);
        account.Send(new Server.FacebookShareAchievementMessage { AchievementId = achievement });
    }

    static void Thank(Account account, HashSet<Account> invited)
    {
        if (invited.Remove(account)) account.Earn(CurrencyType.MeritPoints, MeritsForSharing);
    }
}
