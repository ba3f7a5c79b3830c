/*
 * Concrete, sealed form of IPlayerStatisticsService, adding no members of its own.
 */
namespace Hollowmere.Core;

public sealed class PlayerStatisticsService : IPlayerStatisticsService;
