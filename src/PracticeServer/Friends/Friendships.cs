namespace Hollowmere.PracticeServer;

/// <summary>Requests, friends, their conversations, and blocks. A line waits until its reader has had time for it.</summary>
public sealed class Friendships
{
    const int MostLetters = 100;

    /// <summary>
    /// No message says that a letter has been read, and only the square shows any. Whoever answers has read it; whoever leaves the square
    /// after so long with it, in one stay or several, could have.
    /// </summary>
    const double SecondsToRead = 60;

    readonly TownBase town;
    readonly ActivityStatuses activities;

    internal Friendships(TownBase town, Logins logins, ActivityStatuses activities)
    {
        (this.town, this.activities) = (town, activities);
        town.OnLoggingIn.Listen(visitor => SendLists(visitor.Account));
        activities.OnTurnedAway.Listen(ForgetWhatWasRead);
        logins.OnRenamed.Listen(AnnounceNewName);
        town.On<Client.FriendAddMessage>((visitor, wish) =>
            town.Answer(visitor, new Server.AddFriendRequestMessage(),
                () => new Server.AddFriendRequestMessage { Success = Ask(visitor.Account, Named(wish.FriendName)) }));
        town.On<Client.FriendConfirmMessage>((visitor, answer) => Confirm(visitor.Account, answer.AccountId));
        town.On<Client.FriendDeclineMessage>((visitor, answer) =>
        {
            if (visitor.Account.Knows.Askers.Remove(answer.AccountId)) visitor.Send(new Server.DeclinedFriendRequestMessage());
        });
        town.On<Client.FriendRemoveMessage>((visitor, wish) => Part(visitor.Account, town.Accounts.Find(wish.AccountId)));
        town.On<Client.ToggleBestFriendMessage>((visitor, wish) => MarkBest(visitor.Account, Named(wish.FriendName), wish.State));
        town.On<Client.FriendMessage>((visitor, line) => Write(visitor.Account, Named(line.FriendName), Checked.Line(line.Message)));
        town.On<Client.BlockUserMessage>((visitor, wish) => Block(visitor.Account, Named(wish.UserName)));
        town.On<Client.UnblockUserMessage>((visitor, wish) => Unblock(visitor.Account, Named(wish.UserName)));
    }

    /// <summary>Whether either has blocked the other.</summary>
    public static bool AreAtOdds(Account one, Account other) =>
        one.Knows.Blocked.Contains(other.Id) || other.Knows.Blocked.Contains(one.Id);

    Account? Named(string name) => town.Accounts.Find(name.Trim());

    IEnumerable<Account> All(List<int> ids) => ids.Select(town.Accounts.Find).OfType<Account>();

    Friend AsFriendOf(Account owner, Account friend) =>
        new(friend.Name, friend.Id, activities.Of(friend), friend.OwnsVethra, owner.Knows.BestFriends.Contains(friend.Id));

    void SendLists(Account me)
    {
        me.Send(new Server.FriendListMessage { friends = [.. All(me.Knows.Friends).Select(friend => AsFriendOf(me, friend))] });
        var blocked = All(me.Knows.Blocked).Select(foe => new BlockedUser(foe.Name, foe.Id));
        me.Send(new Server.BlockedUserListMessage { blockedUsers = [.. blocked] });
        HandOverMail(me);
    }

    /// <summary>Its reader has had time for it, or sat in the square when it came.</summary>
    static bool CountsAsRead(MissedChatLine letter) => letter.SecondsSeen >= SecondsToRead;

    /// <summary>Whoever is idle now has touched nothing for minutes, and may not have read what came in this stay.</summary>
    void ForgetWhatWasRead(Account reader, double secondsThere)
    {
        var isIdle = activities.Of(reader) == ActivityStatus.AFK;
        if (isIdle) secondsThere = Math.Max(0, secondsThere - Client.AFKMessage.SecondsUntilIdle);
        reader.Knows.Letters = [.. reader.Knows.Letters
            .Select(letter => letter with { SecondsSeen = isIdle && CountsAsRead(letter) ? 0 : letter.SecondsSeen + secondsThere })
            .Where(letter => !CountsAsRead(letter))];
    }

    /// <summary>The requests and lines that have come while the account was away.</summary>
    internal void HandOverMail(Account me)
    {
        // The town has closed under the reader.
        me.Knows.Letters.RemoveAll(CountsAsRead);
        if (All(me.Knows.Askers).Select(asker => new FriendRequest(asker.Name, asker.Id)).ToList() is { Count: > 0 } requests)
            me.Send(new Server.FriendRequestNotificationMessage { notifications = requests });
        foreach (var missed in me.Knows.Letters) me.Send(new Server.FriendMessage { AccountId = missed.From, Message = missed.Text });
    }

    /// <summary>Tells all whose lists show the old name: friends, and whoever has yet to answer the account or has blocked it.</summary>
    void AnnounceNewName(Account account, string oldName)
    {
        foreach (var other in town.Accounts.All.Where(other => other.Knows.KeepsNameOf(account.Id)))
            other.Send(new Server.FriendsNewUsernameMessage { OldUsername = oldName, NewUsername = account.Name });
    }

    bool Ask(Account me, Account? other)
    {
        if (other is null || other == me || AreAtOdds(me, other) || me.Knows.Friends.Contains(other.Id)) return false;
        if (other.Knows.Askers.Contains(me.Id)) return true;
        if (me.Knows.Askers.Remove(other.Id))
        {
            // Each has asked the other.
            Befriend(me, other);
            me.Send(new Server.AddFriendMessage { Friend = AsFriendOf(me, other) });
            return true;
        }
        other.Knows.Askers.Add(me.Id);
        other.Send(new Server.FriendRequestNotificationMessage { notifications = [new(me.Name, me.Id)] });
        return true;
    }

    void Confirm(Account me, int askerId)
    {
        if (!me.Knows.Askers.Remove(askerId) || town.Accounts.Find(askerId) is not { } asker)
        {
            me.Send(new Server.ConfirmFriendRequestMessage { AccountID = askerId });
            return;
        }
        Befriend(me, asker);
        me.Send(new Server.ConfirmFriendRequestMessage
        {
            AccountID = asker.Id, Success = true, Status = activities.Of(asker), OwnsVethra = asker.OwnsVethra,
        });
    }

    void Befriend(Account me, Account asker)
    {
        asker.Knows.Askers.Remove(me.Id);
        me.Knows.Friends.Add(asker.Id);
        asker.Knows.Friends.Add(me.Id);
        asker.Send(new Server.AddFriendMessage { Friend = AsFriendOf(asker, me) });
    }

    static void Part(Account me, Account? other)
    {
        if (other is null) return;
        foreach (var (one, gone) in new[] { (me, other), (other, me) })
        {
            one.Knows.Askers.Remove(gone.Id);
            one.Knows.BestFriends.Remove(gone.Id);
            one.Knows.Letters.RemoveAll(missed => missed.From == gone.Id);
            if (one.Knows.Friends.Remove(gone.Id)) one.Send(new Server.RemoveFriendMessage { AccountId = gone.Id });
        }
    }

    static void MarkBest(Account me, Account? friend, bool isBest)
    {
        if (friend is null || !me.Knows.Friends.Contains(friend.Id)) return;
        me.Knows.BestFriends.Remove(friend.Id);
        if (isBest) me.Knows.BestFriends.Add(friend.Id);
    }

    void Write(Account me, Account? friend, string text)
    {
        if (text == "" || friend is null || !me.Knows.Friends.Contains(friend.Id)) return;
        me.Knows.Letters.RemoveAll(missed => missed.From == friend.Id);
        if (friend.Knows.Letters.Count(missed => missed.From == me.Id) < MostLetters)
            friend.Knows.Letters.Add(new(me.Id, text, friend.IsInTown && activities.IsAwake(friend) ? SecondsToRead : 0));
        // The writer sees that a full letterbox has not taken the line, because there is no echo.
        else if (!friend.IsInTown) return;
        me.Send(new Server.FriendMessage { AccountId = friend.Id, IsSelfMessage = true, Message = text });
        friend.Send(new Server.FriendMessage { AccountId = me.Id, Message = text });
    }

    static void Block(Account me, Account? foe)
    {
        if (foe is null || foe == me || me.Knows.Blocked.Contains(foe.Id))
        {
            me.Send(new Server.BlockedUserAddedMessage());
            return;
        }
        Part(me, foe);
        me.Knows.Blocked.Add(foe.Id);
        me.Send(new Server.BlockedUserAddedMessage { blockedUser = new(foe.Name, foe.Id) });
    }

    static void Unblock(Account me, Account? foe) => me.Send(new Server.BlockedUserRemovedMessage
    {
        blockedUser = foe is not null && me.Knows.Blocked.Remove(foe.Id) ? new(foe.Name, foe.Id) : null,
    });
}
