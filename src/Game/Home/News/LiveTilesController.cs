namespace Hollowmere.Game;

/// <summary>The notices of the board, one at a time. They turn by themselves until the player turns one.</summary>
public partial class LiveTilesController : UIController
{
    const double DisplayTimeSeconds = 12;

    List<LiveTile> tiles = [];
    Routine? cycling;
    int shown;

    public LiveTilesController()
    {
        InitializeComponent();
        PagingContainer.OnPageWanted.Listen(page => TurnByHand(page - 1));
        Loader.OnActivate.Listen((_, click) => HandleXmlAssetActivation(click));
        Loader.OnComplete.Listen(() =>
        {
            Loader.ShowAllAssets();
            Loader.ScaleAndPositionElements(percentFill: 1);
        });
    }

    public string LiveTileDefinitionId { get; set; } = "";

    /// <summary>Opens the purchase panel of a ware that a notice praises.</summary>
    public Func<Shop.CommonItemData, PurchaseProductController?>? ShowFeaturedItem { get; set; }

    protected override void Start()
    {
        Logger.Log($"Initializing live tile controller for tile {LiveTileDefinitionId}.");
        if (tiles.Count == 0) TitleText.Text = l10n("GUI_HOME_NO_ITEMS");
        // The loader starts after this controller, and builds nothing before that.
        After(Wait.Frame, InitializeTiles);
        Listen(Services.UserService.OnActiveSpecialEvents, _ => InitializeTiles());
        Listen(Services.UserService.OnAccountFlagsChanged, InitializeTiles);
        Listen(Services.ShopService.OnProductPurchaseResult, HandleOnProductPurchaseResult);
    }

    /// <param name="filters">The tags of the special events, and "Default".</param>
    protected virtual List<LiveTile> Filter(List<LiveTile> all, List<string> filters) =>
        all.FindAll(tile => tile.Filter == "" || filters.Contains(tile.Filter));

    void InitializeTiles()
    {
        var user = Services.UserService;
        if (!user.IsSpecialEventsReceived || !user.IsAccountFlagsReceived) return;
        var definition = Services.LiveTilesService.GetLiveTilesData().liveTileDefinitions.FindLast(one => one.id == LiveTileDefinitionId);
        var wanted = Filter(definition?.liveTiles ?? [],
            [.. user.SpecialEvents.Select(one => one.Data).Where(tag => tag != ""), "Default"]);
        if (wanted.Count == 0) return;
        tiles = wanted;
        if (shown >= tiles.Count) Logger.LogWarning("Warning: Live Tiles page count has changed. Reverting to default page.");
        ShowLiveTile(shown < tiles.Count ? shown : 0);
        cycling?.Stop();
        if (tiles.Count > 1) cycling = Run(CycleLiveTiles());
    }

    /// <summary>Shows one notice after the other, each for its own time, but the last one for as long as the first.</summary>
    IEnumerable<Wait> CycleLiveTiles()
    {
        var timed = tiles[0];
        while (true)
        {
            yield return Wait.Seconds(timed.Duration > 0.1f ? timed.Duration : DisplayTimeSeconds);
            ShowLiveTile((shown + 1) % tiles.Count);
            timed = tiles[shown < tiles.Count - 1 ? shown : 0];
        }
    }

    void TurnByHand(int index)
    {
        cycling?.Stop();
        if (index != shown) ShowLiveTile(index);
    }

    void ShowLiveTile(int index)
    {
        var tile = tiles[index];
        shown = index;
        PagingContainer.Show(index + 1, tiles.Count);
        TitleText.Text = tile.Title;
        ExternalBackgroundImage.File = tile.ExternalBackground == "" ? null : $"pictures/news/{tile.ExternalBackground}.webp";
        LiveTileContainer.Opacity = 0;
        LiveTileContainer.FadeIn(0.3);
        Loader.Load(XmlAsset.AssetList.OfTile(tile.Assets, Logger));
    }
}
