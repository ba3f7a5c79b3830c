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
    public override bool IsCloudEnabledForApp() => false;
    public override void Update() { }
    public override void Destroy() { }
    public override void ShowSteamStoreAppPage() { }
    public override void SaveSettingsToSteamCloud() { }
    public override void GetSettingsFromSteamCloud() { }
    public override void GrantSteamAchievement(string achievementSteamId, bool apply) { }
    public override void ShowSteamLinkPopup(bool ignoreSuppress) { }
}
