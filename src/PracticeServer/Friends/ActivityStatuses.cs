namespace Hollowmere.PracticeServer;

/// <summary>What each visitor is doing. Their friends hear of every change.</summary>
public sealed class ActivityStatuses
{
    readonly TownBase town;
    readonly Dictionary<Account, (ActivityStatus Status, double Since)> statuses = [];

    internal ActivityStatuses(TownBase town)
    {
        (this.town, OnTurnedAway) = (town, new(town.Clock.Guard));
        town.OnLoggingIn.Listen(visitor => Set(visitor.Account, ActivityStatus.Online));
        town.OnLeft.Listen(visitor => Set(visitor.Account, ActivityStatus.Offline));
        town.On<Client.AFKMessage>((visitor, idle) =>
        {
            if (idle.Status == AFKStatus.Timeout) visitor.Close();
            else if (IsAtHome(visitor.Account))
                Set(visitor.Account, idle.Status == AFKStatus.AFK ? ActivityStatus.AFK : ActivityStatus.Online);
        });
    }

    /// <summary>Somebody who was awake in the square has left it, or the keyboard, after so many seconds.</summary>
    internal Signal<Account, double> OnTurnedAway { get; }

    public ActivityStatus Of(Account account) => statuses.TryGetValue(account, out var now) ? now.Status : ActivityStatus.Offline;

    public bool IsAtHome(Account account) => Of(account) is ActivityStatus.Online or ActivityStatus.Active or ActivityStatus.AFK;

    /// <summary>In the square, and not known to be idle.</summary>
    internal bool IsAwake(Account account) => Of(account) is ActivityStatus.Online or ActivityStatus.Active;

    internal void Set(Account account, ActivityStatus status)
    {
        if (Of(account) == status) return;
        var (wasAwake, since) = (IsAwake(account), statuses.GetValueOrDefault(account).Since);
        statuses[account] = (status, town.Clock.Time);
        if (wasAwake && !IsAwake(account)) OnTurnedAway.Raise(account, town.Clock.Time - since);
        var news = new Server.FriendUpdateMessage { AccountID = account.Id, Status = status, OwnsVethra = account.OwnsVethra };
        foreach (var id in account.Knows.Friends) town.Accounts.Find(id)?.Send(news);
    }
}
