/*
 * Gives IHouseService a concrete class, with no members added.
 */
namespace Hollowmere.Core;

public sealed class HouseService : IHouseService;
