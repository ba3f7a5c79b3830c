/*
 * Declares an abstract base type that has no members yet.
 */
namespace Hollowmere.Core;

public abstract class IBackgroundService;
