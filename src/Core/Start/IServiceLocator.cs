namespace Hollowmere.Core;

/// <summary>Builds every service and hands each what it needs. Nothing else creates a service, and no service sees the locator.</summary>
public abstract class IServiceLocator
{
    /// <summary>
    /// Each service is handed earlier ones, or a function that asks a later one when the time comes. No server message is heard by two:
    /// one hears it, and tells the other.
    /// </summary>
    protected IServiceLocator(Surroundings around, Func<INetworkService, ServiceLogger, IGameService> makeGameService,
        Func<INetworkService, IGameService, IUserService>? makeUserService = null)
    {
        var (profile, config, clock, log, settings, random, scenes) = around;
        NetworkService = new VYXNetworkService(profile, clock, log.For("Network"), around.Socket);
        GameRulesService = new GameRulesService(log.For("GameRulesService"), profile.Pace);
        GameService = makeGameService(NetworkService, log.For("GameService"));
        LocalizationService = new LocalizationService(settings, log.For("LocalizationService"));
        AchievementService = new AchievementService();
        CharacterService = new CharacterService(log.For("CharacterService"));
        CustomizationService = new CustomizationService(log.For("CustomizationService"));
        PetService = new PetService(log.For("PetService"));
        BackgroundService = new BackgroundService(log.For("BackgroundService"));
        HouseService = new HouseService(log.For("HouseService"));
        UserService = makeUserService?.Invoke(NetworkService, GameService)
            ?? new UserService(NetworkService, GameService, config, settings, clock, log.For("User"));
        PracticeStore = profile.IsPractice ? new(NetworkService, settings, clock, random) : null;
        ShopService = new ShopService(NetworkService, UserService, profile, shop => Stores.For(config.Platform,
            new(shop, UserService, PracticeStore, clock, log.For("Store")), () => SteamService!), log.For("Shop"));
        AssetService = new AssetService(profile, config, clock, log.For("AssetService"));
        Reachability = new(profile, AssetService, NetworkService, clock, log.For("Reachability"));
        ApplicationService = new ApplicationService(config, NetworkService, scenes, log.For("ApplicationService"));
        // This listens before anybody else, so that whatever others save on a disconnect waits for the next login.
        ApplicationService.OnDisconnected.Listen(() => UserService.IsLoggedIn = false);
        LobbyService = new LobbyService(
            NetworkService, ApplicationService, GameService, () => FriendService!.MutedPartyMembers, clock, log.For("LobbyService"));
        ChatService = new ChatService(NetworkService, () => GameService.ActiveGameState.Players, log.For("ChatService"));
        PromotionsService = new PromotionService(NetworkService, log.For("PromotionService"));
        FriendService = new FriendService(NetworkService, UserService, clock, log.For("FriendService"));
        CauldronService = new CauldronService(NetworkService, UserService, clock, log.For("CauldronService"));
        LiveTilesService = new LiveTilesService();
        TauntService = new TauntService(log.For("TauntService"));
        PlayerStatisticsService = new PlayerStatisticsService();
        LeaderboardService = new LeaderboardService();
        ThemeService = new ThemeService(CustomizationService, clock, log.For("ThemeService"));
        // No server but the practice town is ever sent a made-up identity.
        if (profile.IsPractice && !config.IsSteamPlatform())
            PracticeFacebook = PracticeFacebookClient.UnlessAbsent(clock, settings, random);
        FacebookService = new FacebookService(PracticeFacebook, log.For("Facebook"));
        SteamService = profile.IsPractice && config.IsSteamPlatform()
            ? new PracticeSteamService(UserService, NetworkService, settings, random, log.For("Steam"))
            : new SteamService(log.For("Steam"));

        UserService.OnSelectionsReceived.Listen(selections => ThemeService.LoadTheme(selections.uiTheme, transition: false));
        UserService.OnPlayerStatisticsReceived.Listen(stats => PlayerStatisticsService.UpdateStatisticsValues(stats));
    }

    /// <summary>Called when the gate opens, so that whoever logs in next finds nothing of the last visit.</summary>
    public void ForgetVisit()
    {
        UserService.ForgetVisit();
        LocalizationService.AccountQueueLanguage = 0;
        FriendService.ClearLists();
        ShopService.ForgetVisit();
        PromotionsService.ClearCurrentPromotion();
        ChatService.ForgetVisit();
        LobbyService.ForgetVisit();
        GameService.ForgetVisit();
        CauldronService.ResetCauldron();
        PlayerStatisticsService.ForgetVisit();
        ThemeService.LoadTheme(0, transition: false);
    }

    public INetworkService NetworkService { get; }
    public IGameRulesService GameRulesService { get; }
    public IGameService GameService { get; }
    public ILocalizationService LocalizationService { get; }
    public IAchievementService AchievementService { get; }
    public ICharacterService CharacterService { get; }
    public ICustomizationService CustomizationService { get; }
    public IPetService PetService { get; }
    public IBackgroundService BackgroundService { get; }
    public IHouseService HouseService { get; }
    public IUserService UserService { get; }
    public IShopService ShopService { get; }

    /// <summary>What stands in for the platform's store. Only with the practice town.</summary>
    public PracticeStore? PracticeStore { get; }

    public IAssetService AssetService { get; }
    public Reachability Reachability { get; }
    public IApplicationService ApplicationService { get; }
    public ILobbyService LobbyService { get; }
    public IChatService ChatService { get; }
    public IPromotionService PromotionsService { get; }
    public IFriendService FriendService { get; }
    public ICauldronService CauldronService { get; }
    public ILiveTilesService LiveTilesService { get; }
    public ITauntService TauntService { get; }
    public IPlayerStatisticsService PlayerStatisticsService { get; }
    public ILeaderboardService LeaderboardService { get; }
    public IThemeService ThemeService { get; }
    public IFacebookService FacebookService { get; }
    public ISteamService SteamService { get; }

    /// <summary>The made-up Facebook behind <see cref="FacebookService"/>, if any. The gate asks for it who is signing in.</summary>
    public PracticeFacebookClient? PracticeFacebook { get; }
}

public sealed class StandardServiceLocator(Surroundings around)
    : IServiceLocator(around, (network, logger) => new GameService(network, around.Clock, logger));
