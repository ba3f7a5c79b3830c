namespace Hollowmere.PracticeServer;

/// <summary>The themes of the town in which moderators can give orders.</summary>
sealed record ModeratedThemes(
    GameCalendar Calendar, MatchRecords MatchRecords, NoticesAndCaptchas Notices, Matches Matches, Lobbies Lobbies,
    StatisticsAndAchievements Achievements, PromotionsAndCodes Promotions, Cauldrons Cauldrons);
