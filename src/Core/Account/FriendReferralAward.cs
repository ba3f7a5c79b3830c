namespace Hollowmere.Core;

/// <summary>The thanks for having brought a friend to town.</summary>
public sealed record FriendReferralAward(int AwardType, int TownPointsAwarded);
