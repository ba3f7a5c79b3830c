/*
 * Gives the abstract base a concrete type and adds no members.
 */
namespace Hollowmere.Core;

public sealed class BackgroundService : IBackgroundService;
