/*
 * Holds plain data on an account's game counts, a special event with its start and end, and a
 * moderator message.
 */
namespace Hollowmere.Protocol;

public record struct UserStatistics
{
    public int GamesPlayed, GamesWon, GamesLost, GamesDrawn, GamesDisconnected, FriendsReferred;
}

public record struct SpecialEvent(int Type, string Data, int StartTime, int EndTime)
{
    /// <summary>
    /// These fields replace the properties that the record would otherwise generate, and take their
    /// values from the constructor's parameters.
    /// </summary>
    public int Type = Type;
    public string Data = Data;
    public int StartTime = StartTime;
    public int EndTime = EndTime;
}

public sealed class ModeratorMessageInfo
{
    public int MessageId;
    public string Username = "", Message = "";
    public bool IsDeveloperModeOnly, IsSuccess;
    public int AccountId, TownPoints, ELO, Suspensions, UserLevel, SteamId;
    public bool IsOn;
}
