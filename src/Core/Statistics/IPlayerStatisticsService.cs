/*
 * Abstract base of PlayerStatisticsService, the type by which callers can hold it.
 */
namespace Hollowmere.Core;

public abstract class IPlayerStatisticsService;
