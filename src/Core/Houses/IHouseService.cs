/*
 * Declares an abstract base class, without members, for the house service.
 */
namespace Hollowmere.Core;

public abstract class IHouseService;
