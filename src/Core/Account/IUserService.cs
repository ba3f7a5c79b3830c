namespace Hollowmere.Core;

/// <summary>
/// All that belongs to the player's account, mirrored from the server. The records are the live ones and outlast a lost line, so that open
/// screens keep what they show; <see cref="ForgetVisit"/> replaces them before somebody else logs in.
/// </summary>
public abstract class IUserService
{
    internal AccountState Account { get; private set; } = new();

    // The way in.

    public bool IsLoggedIn { get => Account.IsLoggedIn; set => Account.IsLoggedIn = value; }

    /// <summary>No message carries account flags: they are known as soon as the login is complete.</summary>
    public bool IsAccountFlagsReceived => IsLoggedIn;

    /// <summary>Empty when no question is open.</summary>
    public string CaptchaActiveQuestion => Account.CaptchaQuestion;
    public int CaptchaMaxTries => Server.CaptchaQuestion.Tries;

    public bool IsNameChangeRequired { get => Account.IsNameChangeRequired; set => Account.IsNameChangeRequired = value; }

    /// <summary>The name that the player would like next, also while a change of name is still to be bought.</summary>
    public string RequestedNewAccountName { get => Account.RequestedName; set => Account.RequestedName = value; }

    /// <summary>The server could not be reached, with the reason.</summary>
    public Signal<string> OnSendMessageToServerFailed { get; } = new();

    /// <summary>A login or registration was not sent: the profile's PublicKey cannot seal it.</summary>
    public Signal OnPublicKeyUnusable { get; } = new();

    /// <summary>The server is letting the player in, and has yet to send what home needs.</summary>
    public Signal OnLoginUnderWay { get; } = new();

    /// <summary>A login was refused.</summary>
    public Signal<LoginStatus> OnLoginStatusReceived { get; } = new();
    public Signal OnLoginCompleted { get; } = new();
    public Signal OnAccountFlagsChanged { get; } = new();

    /// <summary>Raised with false if the Facebook identity has no account yet.</summary>
    public Signal<bool> OnFacebookLogin { get; } = new();
    public Signal OnSteamLoginAccountNotLinked { get; } = new();
    public Signal<Server.ConnectionStatusMessage> OnConnectionStatusReceived { get; } = new();
    public Signal<RegistrationStatus> OnRegistrationStatus { get; } = new();
    public Signal<LinkingFailure> OnLinkingFailed { get; } = new();
    public Signal OnAccountCreationOrLinkingSucceeded { get; } = new();
    public Signal<string> OnCaptchaQuestion { get; } = new();

    /// <summary>Whether the answer was right, and how many were wrong since the question.</summary>
    public Signal<bool, int> OnCaptchaResult { get; } = new();
    public Signal OnNameChangeRequired { get; } = new();

    /// <summary>The name that was asked about, and whether it is free.</summary>
    public Signal<string, bool> OnCheckUsernameResult { get; } = new();
    public Signal<NameChangeResultCode> OnNameChangeResult { get; } = new();
    public Signal<UpdatePasswordResultCode> OnUpdatePasswordResult { get; } = new();

    public abstract void Login(string username, string password, Client.LoginType loginType, int buildId,
        string steamId = "", string loginKey = "");
    public abstract void LoginMessageMobileWithFBToken(string username, string password, Client.LoginType loginType, int buildId,
        string fbToken, string loginKey);
    public abstract void LoginViaFacebook(string facebookId, string facebookToken, Client.LoginType loginType, int buildId,
        string loginKey);
    public abstract void LoginViaSteamUsername(ulong steamId, string username, string password, Client.LoginType loginType, int buildId);
    public abstract void LoginViaSteamIdAndAuthTicket(ulong steamId, string ticket, Client.LoginType loginType, int buildId);
    public abstract void RegisterStandardUser(string username, string password, string email, string referer);
    public abstract void RegisterSteamUser(string username, string password, string email, string referer,
        string steamId, string steamAuthTicket);
    public abstract void RegisterFacebookUser(string username, string password, string email, string referer,
        string facebookId, string facebookAuthToken);
    public abstract void LinkSteamUser(string steamAuthTicket);
    public abstract void LinkSteamUser(string username, string password, string steamAuthTicket);

    public abstract void AnswerCaptcha(string answer);
    public abstract void CheckUserNameAvailability(string username);
    public abstract void ChangeUserName(string username);
    public abstract void UpdatePassword(string username, string oldPassword, string newPassword);

    /// <summary>The account goes by another name: first the old one, then the new.</summary>
    public Signal<string, string> OnRenamed { get; } = new();

    /// <summary>Forgets the account before somebody else logs in.</summary>
    public void ForgetVisit() => Account = new();

    // Settings.

    /// <summary>The settings in force, to be read only. The server's copy replaces the record, so do not hold on to it.</summary>
    public abstract UserSettings Settings { get; }

    /// <summary>To change a setting or listen to it: <c>Preferences.MusicVolume.Set(0.3f)</c>, <c>….MusicVolume.OnChanged</c>.</summary>
    public abstract Preferences Preferences { get; }

    /// <summary>Any setting has changed; raised after that setting's own event.</summary>
    public Signal OnUserSettingsChanged { get; } = new();
    public Signal OnUserSettingsInformationReceived { get; } = new();

    /// <summary>Changes reach the device and the server only through this.</summary>
    public abstract void SaveSettings();

    /// <summary>Empties the device's store, logins included. The settings in use stay as they are until the next start.</summary>
    public abstract void ClearStoredSettings();

    // Belongings.

    public UserInventory Inventory => Account.Inventory;
    public List<int> EarnedAchievements => Account.EarnedAchievements;

    /// <summary>What the player is choosing; <see cref="SaveSelections"/> sends it.</summary>
    public UserSelections Selections => Account.Selections;

    /// <summary>What the server last said was chosen.</summary>
    public UserSelections RemoteSelections => Account.RemoteSelections;

    public Signal OnInventoryUpdated { get; } = new();
    public Signal<ProductPurchaseResult> OnInventoryUpdatedWithPurchaseResult { get; } = new();

    /// <summary>The code's kind of gift, and its id.</summary>
    public Signal<int, int> OnRedeemSucceeded { get; } = new();
    public Signal<RedeemResult> OnRedeemFailed { get; } = new();

    /// <summary>With the new total.</summary>
    public Signal<CurrencyType, int> OnCurrencyUpdated { get; } = new();

    /// <summary>Raised if at least one achievement is new, with the ids of all that the message names.</summary>
    public Signal<IReadOnlyList<int>> OnEarnedAchievements { get; } = new();
    public Signal<UserSelections> OnSelectionsReceived { get; } = new();

    public abstract void SaveSelections();

    internal void SetTotal(CurrencyType currency, int total)
    {
        UserInfo.CurrencyTotal[currency] = total;
        OnCurrencyUpdated.Raise(currency, total);
    }

    /// <summary>Adds what was bought. The shop hears of it first, and calls this before it tells anybody.</summary>
    public abstract void TakePurchase(ProductPurchaseResult result);

    /// <summary>Adds what a brew has yielded. The cauldron calls this before it tells anybody.</summary>
    public abstract void TakeAwards(IReadOnlyList<ProductItem> awards);

    public abstract bool HasEnoughCurrencyForPurchase(Shop.CommonItemData? data, CurrencyType currencyType, int quantity);

    /// <summary>Whether no more of it can be bought.</summary>
    public abstract bool IsMaxOwned(Shop.Category category, Shop.CommonItemData ware);

    // Standing and news.

    public GameRules ActiveGameRules { get; private set; } = new();
    public UserInformation UserInfo => Account.Info;
    public UserStatistics Statistics => Account.Statistics;

    /// <summary>By game mode.</summary>
    public Dictionary<int, RankedInformation> RankedInfoMap => Account.RankedInfoMap;
    public List<int> ActiveGameModes => Account.ActiveGameModes;
    public IReadOnlyList<SpecialEvent> SpecialEvents => Account.SpecialEvents;
    public bool IsSpecialEventsReceived { get => Account.HasSpecialEvents; set => Account.HasSpecialEvents = value; }
    public IReadOnlyList<FriendReferral> ReferralCodes => Account.ReferralCodes;
    public FriendReferralAward? CurrentFriendReferralAward { get => Account.ReferralAward; set => Account.ReferralAward = value; }
    public FriendReferralFeedback? CurrentFriendReferralFeedback
    {
        get => Account.ReferralFeedback;
        set => Account.ReferralFeedback = value;
    }

    /// <summary>Reads the seconds until the daily bonus (zero or less: it is there); takes the seconds since it was last won.</summary>
    public abstract int DailyBonusWinTimeRemaining { get; set; }

    /// <summary>Which family of game modes the home screen offers.</summary>
    public PermissionLevel CurrentBrand
    {
        get => Account.Brand;
        set
        {
            if (Account.Brand == value) return;
            Account.Brand = value;
            OnBrandChanged.Raise(value);
        }
    }

    public Signal<PermissionLevel> OnBrandChanged { get; } = new();
    public Signal<UserInformation> OnUserInformationChanged { get; } = new();
    public Signal<RankedInformation> OnRankedInformationChanged { get; } = new();
    public Signal<IReadOnlyList<int>> OnPlayerStatisticsReceived { get; } = new();
    public Signal OnActiveGameModesChanged { get; } = new();
    public Signal<IReadOnlyList<SpecialEvent>> OnActiveSpecialEvents { get; } = new();

    /// <summary>Raised with the seconds until the daily bonus can be won again.</summary>
    public Signal<int> OnLastBonusWinTimeChanged { get; } = new();
    public Signal OnFriendReferralCodesUpdated { get; } = new();
    public Signal<FriendReferralFeedback> OnFriendReferralFeedbackReceived { get; } = new();
    public Signal<FriendReferralAward> OnReferAFriendPopup { get; } = new();
    public Signal<Server.GeneralNotificationMessage> OnGeneralNotification { get; } = new();

    public void SetGameRules(GameRules gameRules) => ActiveGameRules = gameRules;

    /// <summary>Forgets the special events. No screen needs to call this, as they are forgotten with their account.</summary>
    public abstract void ClearSpecialEvents();
    public abstract void RequestPlayerStatistics();
    public abstract void RequestReferralCodes();
    public abstract void NotifySharedWinToFacebook();
    public abstract void NotifySharedAchievementToFacebook();
}
