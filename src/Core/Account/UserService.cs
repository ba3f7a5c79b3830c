/*
 * Gives the rest of the program one service for login, settings, belongings and standing, and
 * sends the player's requests to the server. The constructor builds the helpers and has each
 * register its handlers through Follow; they write what the server tells into the Account that
 * this class reads. Requests that may need a new connection go through entrance, the others
 * straight to network. Settings live in ledger, which Settings, Preferences and the helpers share.
 */
using static Hollowmere.Protocol.Client.RegisterAccountMessage;

namespace Hollowmere.Core;

/// <summary>Asks for what the player wants. What the server tells is followed by one small class per theme.</summary>
public class UserService : IUserService
{
    /// <summary>
    /// The first is the distance from one bonus win to the next; the second is the countdown shown
    /// while no win time is known.
    /// </summary>
    static readonly TimeSpan BetweenDailyBonuses = TimeSpan.FromHours(23), BonusWaitUntilTold = TimeSpan.FromSeconds(23);

    readonly INetworkService network;
    readonly PlatformConfig config;
    readonly Clock clock;
    readonly ServiceLogger logger;
    readonly SettingsLedger ledger;
    readonly Entrance entrance;
    /// <summary>
    /// Kept, like entrance, because public methods call it later; the helpers without a field are
    /// only needed for the handlers they register.
    /// </summary>
    readonly Rewards rewards;

    /// <summary>
    /// The order matters: the plain fields come first, then ledger, because Preferences and
    /// entrance are given it and Settings reads from it. The helpers receive this service while it
    /// is still being built, so what they use of it must be set before they are made.
    /// </summary>
    public UserService(
        INetworkService network, IGameService game, PlatformConfig config, StoredSettings device, Clock clock, ServiceLogger logger)
    {
        (this.network, this.config, this.clock, this.logger) = (network, config, clock, logger);
        logger.Log("Constructing UserService...");
        ledger = new(device, OnUserSettingsChanged);
        Preferences = new(ledger);
        entrance = new(this, network, ledger, logger);
        rewards = new(this, network, logger);
        entrance.Follow();
        new AccountChores(this, network).Follow();
        new Belongings(this, network, game, logger).Follow();
        rewards.Follow();
        new Standing(this, network, game, logger).Follow();
        // Started last, when every helper has had its Follow call.
        ledger.StartUp();
    }

    public override UserSettings Settings => ledger.Current;

    public override Preferences Preferences { get; }

    public override int DailyBonusWinTimeRemaining
    {
        // The first read without a known time fixes a moment 23 seconds ahead and stores it, so
        // later reads count down towards it instead of starting anew. The result turns negative
        // once the moment has passed.
        get => (int)Math.Round(clock.SecondsUntil(Account.DailyBonusAt ??= clock.UtcNow + BonusWaitUntilTold));
        // Expects the seconds since the last win, although the getter returns the seconds until
        // the next. Setting 7200 means 2 of the 23 hours are over, and the getter then returns
        // 75600.
        set => Account.DailyBonusAt = clock.UtcNow - TimeSpan.FromSeconds(value) + BetweenDailyBonuses;
    }

    // The way in.

    public override void Login(string username, string password, Client.LoginType loginType, int buildId, string steamId, string loginKey)
    {
        // Under local testing a Steam build logs in as IOS; the log line shows the platform sent,
        // not the configured one.
        var platform = config is { Platform: Client.Platform.STEAM, IsLocalTesting: true } ? Client.Platform.IOS : config.Platform;
        logger.Log($"Logging in. username: {username}, loginType: {loginType}, platform: {platform}, build: {buildId}, steamID {steamId}");
        entrance.ConnectAndSend(new Client.LoginMessage(username, password, loginType, platform, buildId, steamId, loginKey));
    }

    public override void LoginMessageMobileWithFBToken(string username, string password, Client.LoginType loginType, int buildId,
        string fbToken, string loginKey)
    {
        // Neither the password nor the token or login key goes into the log.
        logger.Log($"Logging in. username: {username}, {Describe(loginType, buildId)}");
        entrance.ConnectAndSend(
            new Client.LoginMessageMobileWithFBTokenMessage(username, password, loginType, config.Platform, buildId, fbToken, loginKey));
    }

    public override void LoginViaFacebook(string facebookId, string facebookToken, Client.LoginType loginType, int buildId, string loginKey)
    {
        logger.Log($"Logging in via Facebook. facebookId: {facebookId}, {Describe(loginType, buildId)}");
        entrance.ConnectAndSend(new Client.LoginFacebookMessage(facebookId, facebookToken, loginType, config.Platform, buildId, loginKey));
    }

    public override void LoginViaSteamUsername(ulong steamId, string username, string password, Client.LoginType loginType, int buildId)
    {
        logger.Log($"Logging in. username: {username}, password: ******, steamID {steamId}, {Describe(loginType, buildId)}");
        // The log line above prints a fixed mask for the password, and the real one goes only into
        // the message.
        entrance.ConnectAndSend(new Client.LoginSteamWithUsernameMessage(steamId, username, password, loginType, config.Platform, buildId));
    }

    public override void LoginViaSteamIdAndAuthTicket(ulong steamId, string ticket, Client.LoginType loginType, int buildId)
    {
        logger.Log($"Logging in. steamID {steamId}, {Describe(loginType, buildId)}");
        entrance.ConnectAndSend(new Client.LoginSteamWithIDAndAuthTicket(steamId, ticket, loginType, config.Platform, buildId));
    }

    public override void RegisterStandardUser(string username, string password, string email, string referer) =>
        entrance.ConnectAndSend(new Client.RegisterStandardAccountMessage(username, password, email, referer));

    /// <summary>
    /// Differs from the Facebook registration only in the id, the token and the PlatformType that
    /// says how to read them.
    /// </summary>
    public override void RegisterSteamUser(string username, string password, string email, string referer,
        string steamId, string steamAuthTicket) => entrance.ConnectAndSend(
            new Client.RegisterAccountMessage(username, password, email, referer, steamId, steamAuthTicket, PlatformType.Steam));

    public override void RegisterFacebookUser(string username, string password, string email, string referer,
        string facebookId, string facebookAuthToken) => entrance.ConnectAndSend(
            new Client.RegisterAccountMessage(username, password, email, referer, facebookId, facebookAuthToken, PlatformType.Facebook));

    public override void LinkSteamUser(string steamAuthTicket)
    {
        logger.Log("Linking Steam User. SteamToken ******");
        network.SendMessage(new Client.SteamHomeLinkAccountMessage(steamAuthTicket));
    }

    public override void LinkSteamUser(string username, string password, string steamAuthTicket)
    {
        logger.Log($"Linking Steam User. username: {username}, password: ******, SteamToken ******");
        var request = new Client.SteamLinkAccount(username, password, steamAuthTicket);
        // Linking with credentials does not need a connection beforehand: an open one is used at
        // once, otherwise entrance opens one for it. The overload with only a ticket relies on the
        // open connection.
        if (network.IsConnected) network.SendMessage(request);
        else entrance.ConnectAndSend(request);
    }

    public override void AnswerCaptcha(string answer) => network.SendMessage(new Client.CaptchaAnswerMessage(answer));

    public override void CheckUserNameAvailability(string username)
    {
        // Queued before sending, so that the name is already waiting when its answer comes.
        Account.CheckedNames.Enqueue(username);
        network.SendMessage(new Client.CheckUsernameMessage(username));
    }

    public override void ChangeUserName(string username)
    {
        // Holds the latest wish only, while the queue keeps each name that is still unanswered, in
        // the order of asking.
        RequestedNewAccountName = username;
        Account.WantedNames.Enqueue(username);
        network.SendMessage(new Client.NameChangeMessage(username));
    }

    public override void UpdatePassword(string username, string oldPassword, string newPassword) =>
        network.SendMessage(new Client.UpdatePasswordMessage(username, oldPassword, newPassword));

    // Settings.

    public override void SaveSettings()
    {
        // Sending and storing both read the pending changes, so they come before ForgetChanges.
        // Without a login the changes are stored on the device but stay pending, and a save after
        // login sends them.
        if (IsLoggedIn) ledger.SendChanges(network);
        if (ledger.HasChanges) logger.Log($"Saving settings to local storage: {ledger.Changes}");
        ledger.StoreChanges();
        if (IsLoggedIn) ledger.ForgetChanges();
    }

    /// <summary>Once logged in, what the device has stored wins over the server's copy, and the server hears of it.</summary>
    public void UpdateSettingsFromLocal()
    {
        // Before login there is no server copy to settle with, so the call does nothing.
        if (!IsLoggedIn) return;
        // Must come before SaveSettings, which passes on the changes that the stored values bring.
        ledger.ApplyStored();
        SaveSettings();
    }

    public override void ClearStoredSettings()
    {
        // Saves first so that pending changes still reach the server when logged in; after the
        // wipe, the save would write them back to the device.
        SaveSettings();
        ledger.ClearDevice();
    }

    // Belongings.

    public override void SaveSelections()
    {
        // If either condition fails, the call does nothing: the selections are not queued, and the
        // caller has to save again later.
        if (Account.HasSelections && network.IsConnected) network.SendMessage(new Client.SendCustomizationSettingsMessage(Selections));
    }

    public override void TakePurchase(ProductPurchaseResult result) => rewards.TakePurchase(result);

    public override void TakeAwards(IReadOnlyList<ProductItem> awards) => rewards.TakeAwards(awards);

    public override bool HasEnoughCurrencyForPurchase(Shop.CommonItemData? data, CurrencyType currencyType, int quantity)
    {
        // Missing data and unknown currencies are logged and count as not affordable; neither
        // throws.
        if (data is null) return Refuse("CommonItemData was null.");
        // No entry for the currency means zero. Multiplying as long keeps a cost such as 100000
        // times 30000 from wrapping round to a small or negative int that would seem affordable.
        var total = UserInfo.CurrencyTotal.GetValueOrDefault(currencyType);
        return currencyType switch
        {
            CurrencyType.TownPoints => total >= (long)quantity * data.PaidCurrency,
            CurrencyType.MeritPoints => total >= (long)quantity * data.FreeCurrency,
            _ => Refuse($"Invalid Currency Type {currencyType}"),
        };
    }

    public override bool IsMaxOwned(Shop.Category category, Shop.CommonItemData ware)
    {
        var owned = Inventory.GetOwnedCountOfItem(ware.Kind.Type, ware.id);
        // The account's shelf has no limit, yet what is not used up need not be bought twice.
        if (ware.Kind.Type == ItemType.AccountItem) return category.MaxQuantity > 0 || (!ware.IsConsumable && owned > 0);
        // Only a positive MaxQuantity limits anything: at 3, a player with 3 has reached it, and
        // at 0 the answer is false whatever is owned.
        return category.MaxQuantity > 0 && owned >= category.MaxQuantity;
    }

    // Standing and news.

    public override void ClearSpecialEvents() => (Account.SpecialEvents, Account.HasSpecialEvents) = ([], false);

    /// <summary>
    /// Returns at once; the figures come later in a message of their own and are announced by
    /// OnPlayerStatisticsReceived.
    /// </summary>
    public override void RequestPlayerStatistics() => network.SendMessage(new Client.RequestPlayerStatisticsMessage());

    public override void RequestReferralCodes() => network.SendMessage(new Client.RequestCodesMessage());

    public override void NotifySharedWinToFacebook() => network.SendMessage(new Client.FBWinShareMessage());

    public override void NotifySharedAchievementToFacebook() => network.SendMessage(new Client.FBAchievementShareMessage());

    string Describe(Client.LoginType loginType, int buildId) => $"loginType: {loginType}, platform: {config.Platform}, build: {buildId}";

    /// <summary>
    /// The constant false lets a switch arm or a return statement log its reason and refuse in one
    /// step.
    /// </summary>
    bool Refuse(string warning)
    {
        logger.LogWarning(warning);
        return false;
    }
}
