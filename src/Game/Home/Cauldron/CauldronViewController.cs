using static Hollowmere.Game.CauldronConstants;

namespace Hollowmere.Game;

/// <summary>
/// The cauldron's view. Each showing asks for the cauldron's status, sets the stage from the served tiles, and runs the states of the
/// show, beginning with <see cref="WarmupState"/>.
/// </summary>
public sealed partial class CauldronViewController : HomeViewController
{
    public CauldronViewController()
    {
        InitializeComponent();
        Order = new(this);
    }

    /// <summary>
    /// Tells the purse its new total while this view is shown. For merit points it is raised only when their coin is seen.
    /// </summary>
    public Signal<CurrencyType, int> OnCurrencyChanged { get; } = new();

    public StateMachine? CauldronFSM { get; private set; }

    /// <summary>
    /// What the view waits for from the server. All balloons share it, so nothing is ordered while the status or another order is awaited.
    /// </summary>
    internal ServerRequest Order { get; }

    static Cauldron Cauldron => Services.CauldronService.CurrentCauldron;

    public static string GetCauldronName() => l10n($"GUI_BREW_NAME_{Cauldron.CauldronType}");

    public static int GetLastCurrencyAward(CurrencyType type) => Cauldron.Awards
        .Where(award => award.Type == ItemType.Currency && award.Id == (int)type).Sum(award => award.Quantity);

    public void UpdateCurrencyTotal(CurrencyType type) => OnCurrencyChanged.Raise(type, Wares.Purse(type));

    internal void NavigateToShop() => Scene.ShowView(HomeSceneController.View.Shop);

    /// <summary>Puts a tile on the stage, hidden, and begins to load it.</summary>
    internal CauldronPanel AddPanel(string name, string id, string filter = "")
    {
        var panel = new CauldronPanel { Name = name };
        InnerPanel.Children.Add(panel);
        panel.Load(GetTile(id, filter));
        return panel;
    }

    /// <summary>Shows the bar until these have loaded.</summary>
    internal IEnumerable<Wait> Preload(params XmlAssetLoader[] loaders)
    {
        var total = loaders.Sum(loader => loader.TotalCount);
        LoadingBar.SetProgress(0, total, shouldInterpolate: false);
        LoadingBar.IsVisible = true;
        var done = 0;
        while (done < total)
        {
            yield return Wait.Until(() => GetLoadProgress() > done);
            done = GetLoadProgress();
            LoadingBar.SetProgress(done, total, shouldInterpolate: true);
        }
        LoadingBar.IsVisible = false;

        int GetLoadProgress() => loaders.Sum(loader => loader.LoadedCount + loader.FailedCount);
    }

    protected override void Start()
    {
        Logger.Log("Starting Cauldron. Requesting Cauldron Status.");
        var hasStatus = false;
        Shelf.IsVisible = false;
        Cauldron.ForgetPotionChoice();
        Listen(OnCurrencyChanged, Scene.CurrencyController.UpdateCurrencyDisplay);
        Listen(Services.CauldronService.OnCauldronStatus, _ =>
        {
            hasStatus = true;
            Order.Settle();
        });
        Listen(Services.ShopService.OnProductPurchaseResult, _ => Order.Settle());
        Listen(Services.UserService.OnCurrencyUpdated, (type, _) =>
        {
            if (type == CurrencyType.TownPoints) UpdateCurrencyTotal(type);
        });
        Lifetime.Register(CleanupCauldron);
        Order.Send(() => Services.CauldronService.RequestCauldronStatus(isCooldownRequest: false));
        AudioController.StopMusic();
        AudioController.PlayMusic(CauldronSound.Music, loop: true);
        PreloadSounds(CauldronSound.Bubbling);
        After(Wait.Until(() => hasStatus), () => Run(RunTheShow()));
    }

    IEnumerable<Wait> RunTheShow()
    {
        var background = new XmlAssetLoader();
        Backdrop.Child = background;
        background.OnActivate.Listen((_, click) =>
        {
            Logger.Log($"Cauldron : Handle event '{click.action}'");
            if (click.action == "Help") Scene.PopupController.ShowCauldronHelpPopup();
        });
        background.Load(XmlAsset.AssetList.OfTile(GetTile(ASSET_Background)?.Assets, Logger));
        yield return Wait.For(Preload(background));
        background.ShowAllAssets();
        background.ScaleAndPositionElements(1);

        var (witch, dazzle) = (AddPanel("Witch", ASSET_Witch, "CauldronEmptyIdle"), AddPanel("PresummonDazzle", ASSET_PreSummonDazzle));
        yield return Wait.For(Preload(witch.Loader, dazzle.Loader));
        CauldronFSM = new(Clock);
        CauldronFSM.Start(new WarmupState(this, new(new(witch, dazzle, AudioController))));
        while (true)
        {
            yield return Wait.Frame;
            CauldronFSM.Advance();
        }
    }

    CauldronTile? GetTile(string id, string filter = "")
    {
        var found = Services.CauldronService.CauldronXml.LastOrDefault(tile => tile.id == id && (filter == "" || tile.filter == filter));
        if (found is null) Logger.LogError($"Cauldron.xml has no tile '{id}' with the filter '{filter}'. The show goes on without it.");
        return found?.CauldronTile;
    }

    void CleanupCauldron()
    {
        Logger.Log("Cleaning up Cauldron.");
        AudioController.StopMusic();
        CauldronFSM?.SendInterrupt(BaseCauldronState.KILL_CAULDRON_TOKEN);
        CauldronFSM = null;
        Backdrop.Child = null;
        LoadingBar.IsVisible = false;
        InnerPanel.Children.Clear();
    }
}
