/*
 * Declares a memberless abstract class, so implementers must inherit from it.
 */
namespace Hollowmere.Core;

public abstract class IAchievementService;
