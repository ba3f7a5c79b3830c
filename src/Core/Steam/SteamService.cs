/*
 * Concrete, sealed form of ISteamService, adding no members of its own.
 */
namespace Hollowmere.Core;

public sealed class SteamService : ISteamService;
