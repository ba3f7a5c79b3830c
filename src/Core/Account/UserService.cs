namespace Hollowmere.Core;

public partial class UserService : IUserService
{
    readonly INetworkService network;
    readonly IGameService game;
    readonly PlatformConfig config;
    readonly Clock clock;
    readonly ServiceLogger logger;

    public UserService(
        INetworkService network, IGameService game, PlatformConfig config, StoredSettings device, Clock clock, ServiceLogger logger)
    {
        (this.network, this.game, this.config, this.clock, this.logger) = (network, game, config, clock, logger);
        logger.Log("Constructing UserService...");
        ledger = new(device, OnUserSettingsChanged);
        Preferences = new(ledger);
        ListenForLogin();
        ListenForAccountChores();
        ListenForSettings();
        ListenForBelongings();
        ListenForRewards();
        ListenForStanding();
        ledger.StartUp();
    }

    public override void ForgetAccount()
    {
        IsLoggedIn = IsNameChangeRequired = false;
        RequestedNewAccountName = "";
        checkedNames.Clear();
        wantedNames.Clear();
        Inventory.ResetInventory();
        Selections = new();
        RemoteSelections = new();
        hasSelections = false;
        EarnedAchievements.Clear();
        RankedInfoMap.Clear();
        ReferralCodes = [];
        CurrentFriendReferralAward = null;
        CurrentFriendReferralFeedback = null;
        ClearSpecialEvents();
    }
}
