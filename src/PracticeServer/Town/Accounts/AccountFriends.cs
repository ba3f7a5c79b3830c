namespace Hollowmere.PracticeServer;

/// <summary>Whom an account knows, by account id. Friendship is always mutual; the rest is one-sided.</summary>
public sealed class AccountFriends
{
    public List<int> Friends { get; set; } = [];
    public List<int> BestFriends { get; set; } = [];

    /// <summary>Those who have asked to be friends and wait for an answer.</summary>
    public List<int> Askers { get; set; } = [];
    public List<int> Blocked { get; set; } = [];

    /// <summary>What friends wrote and the player may not have read yet.</summary>
    public List<MissedChatLine> Letters { get; set; } = [];

    /// <summary>Whether the player's lists show that account.</summary>
    public bool KeepsNameOf(int accountId) => Friends.Contains(accountId) || Askers.Contains(accountId) || Blocked.Contains(accountId);
}

/// <param name="SecondsSeen">
/// How long the player has sat in the square with it, in all their stays. One that came while they sat there counts as read at once, and
/// is kept only in case they have left the keyboard.
/// </param>
public sealed record MissedChatLine(int From, string Text, double SecondsSeen = 0);
