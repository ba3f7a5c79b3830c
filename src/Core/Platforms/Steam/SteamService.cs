namespace Hollowmere.Core;

/// <summary>This platform has no Steam; every caller gets a harmless answer.</summary>
public sealed class SteamService : ISteamService
{
    public SteamService(ServiceLogger logger)
    {
        logger.Log("Constructing SteamService...");
        logger.Log("Steam service not supported by the current platform. Skipping Steam service initialization.");
    }

    public override string GetAuthTicket() => "error";
    public override ulong GetUserSteamID() => 0;
}
