/*
 * Gives ILiveTilesService a concrete class, with no members added.
 */
namespace Hollowmere.Core;

public sealed class LiveTilesService : ILiveTilesService;
