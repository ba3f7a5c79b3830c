/*
 * Abstract base of SteamService, the type by which callers can hold it.
 */
namespace Hollowmere.Core;

public abstract class ISteamService;
