/*
 * Declares an abstract base class, without members, for the leaderboard service.
 */
namespace Hollowmere.Core;

public abstract class ILeaderboardService;
