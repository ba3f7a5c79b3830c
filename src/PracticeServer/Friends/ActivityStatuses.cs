namespace Hollowmere.PracticeServer;

/// <summary>What each visitor is doing. Their friends hear of every change.</summary>
public sealed class ActivityStatuses
{
    readonly TownBase town;
    readonly Dictionary<Account, ActivityStatus> statuses = [];

    internal ActivityStatuses(TownBase town)
    {
        this.town = town;
        town.OnLoggingIn.Listen(visitor => Set(visitor.Account, ActivityStatus.Online));
        town.OnLeft.Listen(visitor => Set(visitor.Account, ActivityStatus.Offline));
        town.On<Client.AFKMessage>((visitor, idle) =>
        {
            if (idle.Status == AFKStatus.Timeout) visitor.Close();
            else if (IsAtHome(visitor.Account))
                Set(visitor.Account, idle.Status == AFKStatus.AFK ? ActivityStatus.AFK : ActivityStatus.Online);
        });
    }

    public ActivityStatus Of(Account account) => statuses.GetValueOrDefault(account, ActivityStatus.Offline);

    public bool IsAtHome(Account account) => Of(account) is ActivityStatus.Online or ActivityStatus.Active or ActivityStatus.AFK;

    internal void Set(Account account, ActivityStatus status)
    {
        if (Of(account) == status) return;
        statuses[account] = status;
        var news = new Server.FriendUpdateMessage { AccountID = account.Id, Status = status, OwnsVethra = account.OwnsVethra };
        foreach (var id in account.Knows.Friends) town.Accounts.Find(id)?.Send(news);
    }
}
