/*
 * Declares an abstract base class, without members, for live tiles.
 */
namespace Hollowmere.Core;

public abstract class ILiveTilesService;
