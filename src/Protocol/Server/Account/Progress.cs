/*
 * Carries a player's record: ranked results, overall statistics, numbered statistics and
 * achievements. The first two messages split the payload into pieces and match them to fields
 * purely by position, while the others are bare lists of numbers. One total, the games lost,
 * doesn't travel and is worked out after the rest.
 */
namespace Hollowmere.Protocol.Server;

public sealed class RankedInfoUpdateMessage() : BaseMessage(MessageType.RankedInfo)
{
    public RankedInformation rankedInfo = new();

    protected override void Fields(ref Wire wire)
    {
        var pieces = wire.Split(',');
        // Career figures come before season figures, and pieces have no names, so a new field
        // can't be slipped in between without shifting the later ones.
        pieces.Number(ref rankedInfo.GameMode);
        pieces.Number(ref rankedInfo.PracticeGamesPlayed);
        pieces.Number(ref rankedInfo.CareerWins);
        pieces.Number(ref rankedInfo.CareerLosses);
        pieces.Number(ref rankedInfo.CareerDraws);
        pieces.Number(ref rankedInfo.CareerLeaves);
        pieces.Number(ref rankedInfo.CareerHighRating);
        pieces.Number(ref rankedInfo.SeasonNumber);
        // The flag travels as a number: any value but 0 reads as true, and writing gives 1 or 0.
        rankedInfo.IsOffseason = pieces.Digits(rankedInfo.IsOffseason ? 1 : 0) != 0;
        pieces.Number(ref rankedInfo.PlacementGamesRequired);
        pieces.Number(ref rankedInfo.SeasonWins);
        pieces.Number(ref rankedInfo.SeasonLosses);
        pieces.Number(ref rankedInfo.SeasonDraws);
        pieces.Number(ref rankedInfo.SeasonLeaves);
        pieces.Number(ref rankedInfo.SeasonHighRating);
        pieces.Number(ref rankedInfo.SeasonRating);
    }
}

public sealed class UserStatisticsMessage() : BaseMessage(MessageType.UserStatistics)
{
    public UserStatistics Statistics;

    protected override void Fields(ref Wire wire)
    {
        var pieces = wire.Split('*');
        pieces.Number(ref Statistics.GamesPlayed);
        pieces.Number(ref Statistics.GamesWon);
        pieces.Number(ref Statistics.GamesDrawn);
        pieces.Number(ref Statistics.GamesDisconnected);
        pieces.Number(ref Statistics.FriendsReferred);
        // With 100 played, 10 drawn and 55 won, 35 are lost. Disconnected games take no part in
        // the sum. This also runs when writing, so a GamesLost set by hand is overwritten.
        Statistics.GamesLost = Statistics.GamesPlayed - Statistics.GamesDrawn - Statistics.GamesWon;
    }
}

public sealed class PlayerStatisticsMessage() : BaseMessage(MessageType.PlayerStatistics)
{
    public List<int> stats = [];

    protected override void Fields(ref Wire wire) => wire.Numbers(stats);
}

/// <summary>Has two ids: all achievements at login, and EarnedAchievement for those that were just earned.</summary>
public sealed class EarnedAchievementsMessage() : BaseMessage(MessageType.EarnedAchievements)
{
    /// <summary>
    /// Parse copies the frame's id into MessageType, which tells the two uses apart. To send
    /// just-earned achievements, set MessageType first, as the constructor picks the login id.
    /// </summary>
    public List<int> achievements = [];

    protected override void Fields(ref Wire wire) => wire.Numbers(achievements);
}
