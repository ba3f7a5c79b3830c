/*
 * Adds no members or state to its abstract base.
 */
namespace Hollowmere.Core;

public sealed class AchievementService : IAchievementService;
