/*
 * Holds the records of an account's friends, friend requests and blocked users, with the status
 * values that go with them. Each class can also start out blank, and BlockedUser passes its own
 * fields through a Wire.
 */
namespace Hollowmere.Protocol;

/// <summary>
/// Counts from 1 (Offline) to 6 (InLobby), so a zero names no status.
/// </summary>
public enum ActivityStatus { Offline = 1, Online, Active, AFK, InGame, InLobby }

public enum AFKStatus { Active = 1, AFK, Timeout }

public sealed class Friend(string userName, int accountId, ActivityStatus status, bool ownsVethra, bool bestFriend)
{
    public string UserName = userName;
    public int AccountId = accountId;
    public ActivityStatus Status = status;
    public bool OwnsVethra = ownsVethra;
    public bool BestFriend = bestFriend;

    /// <summary>
    /// Four arguments select the constructor below, so the false is bestFriend, and ownsVethra
    /// becomes false there.
    /// </summary>
    public Friend() : this("", 0, ActivityStatus.Offline, false) { }

    public Friend(string userName, int accountId, ActivityStatus status, bool bestFriend)
        : this(userName, accountId, status, false, bestFriend) { }
}

public sealed class FriendRequest(string username, int accountId)
{
    public string UserName = username;
    public int AccountId = accountId;

    public FriendRequest() : this("", 0) { }
}

public sealed class BlockedUser(string userName, int accountId)
{
    public string UserName = userName;
    public int AccountId = accountId;

    public BlockedUser() : this("", 0) { }

    /// <summary>
    /// The order of the calls is the format: the name, a comma, then the id.
    /// </summary>
    internal void Fields(ref Wire wire)
    {
        var pieces = wire.Split(',');
        pieces.Text(ref UserName);
        pieces.Number(ref AccountId);
    }
}

public static class ActivityStatusExtensions
{
    /// <summary>In a list of friends, those who are offline come last.</summary>
    public static int GetSortingValue(this ActivityStatus status) => status == ActivityStatus.Offline ? 1 : 0;
}
