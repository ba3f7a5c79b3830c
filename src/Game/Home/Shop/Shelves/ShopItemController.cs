/*
 * Fills one reusable tile with a ware and passes clicks on to the shelves. Load hands the ware to
 * the preview, then sets the name, up to three prices and a status. StatusOf picks that status and
 * also decides whether the prices are seen at all. A tile may be loaded again and again, so each
 * Load with a ware overwrites what the last one left.
 */
namespace Hollowmere.Game;

/// <summary>A ware on the shelf, and the tag under it: its name, and its prices or why it has none.</summary>
public sealed partial class ShopItemController : UIController
{
    /// <summary>A ware is shown no higher than this, so that it stands on its plank however tall the shelf is.</summary>
    const double TallestWare = 250;

    public ShopItemController()
    {
        InitializeComponent();
        // Height beyond the ware's limit becomes padding at the top, which pushes the ware down. A
        // tile 400 high with a bottom margin of 50 gets 400 - 50 - 250 = 100, and a low tile gets
        // 0.
        SizeChanged += (_, size) => Padding = new(0, Math.Max(0, size.NewSize.Height - Preview.Margin.Bottom - TallestWare), 0, 0);
        Tile.Click += (_, _) =>
        {
            // Item is not null here, because a tile without a ware is hidden and cannot be
            // clicked.
            Logger.Log($"Clicked on {Item!.Name}");
            OnClicked.Raise(Item);
        };
    }

    public Shop.CommonItemData? Item { get; private set; }

    public Signal<Shop.CommonItemData> OnClicked { get; } = new();

    /// <summary>Without a ware the tile is hidden.</summary>
    public void Load(Shop.CommonItemData? item)
    {
        // The same ware loaded again keeps its running preview, while the tag below is still
        // written anew, since ownership may have changed.
        if (item != Item) Preview.Show(item);
        (Item, IsVisible) = (item, item is not null);
        if (item is null) return;
        Tile.Classes.Replace(["bare", $"{item.ItemCategoryType}"]);
        (NameLabel.Text, ThemeFlag.IsVisible) = (item.Name, item.IsPack);
        var sold = item.SoldAs;
        // Without a SoldAs the tile still appears, but all three price panels are hidden.
        if (sold is null) Logger.LogError($"Unable to retrieve parent theme pack data for shop item id: {item.id}");
        ShowPrice(sold?.OfferIn(CurrencyType.TownPoints), TPPanel, TPCost);
        ShowPrice(sold?.OfferIn(CurrencyType.MeritPoints), MPPanel, MPCost);
        ShowPrice(Wares.IsMoneyTaken ? sold?.OfferIn(CurrencyType.USD) : null, USDPanel, USDCost);
        var (glyph, text, colour, hasPrice) = StatusOf(item);
        (StatusCoin.Glyph, StatusLabel.Text) = (glyph, text);
        StatusCoin.Background = StatusLabel.Foreground = Palette.Brush(colour);
        (StatusPanel.IsVisible, CostPanel.IsVisible) = (text is not null, hasPrice);
    }

    /// <summary>
    /// The first match wins, so the order matters: a name change that is owned offers its use even
    /// if it is also at its maximum, and an owned ware says so even if it is no longer available.
    /// </summary>
    static (string? Glyph, string? Text, string Colour, bool HasPrice) StatusOf(Shop.CommonItemData item) => item switch
    {
        { IsNameChange: true, OwnedCount: > 0 } => ("stall-records", l10n("GUI_SHOP_USE"), "Brick", false),
        { IsMaxOwned: true } => ("shop-owned", l10n("GUI_SHOP_OWNED"), "Pine", false),
        { IsReferAFriend: true } => ("stall-friend",
            $"{l10n("GUI_SHOP_RAFITEM_INFO")} {Services.UserService.Statistics.FriendsReferred}/{item.ReferralsNeeded}", "Violet", false),
        { SoldAs.IsUnavailable: true } => ("close", l10n("GUI_SHOP_UNAVAILABLE"), "Faded", false),
        { PromotionalItemType: 2 } => ("star", l10n("GUI_SHOP_STEAM_POWERED"), "River", true),
        { PromotionalItemType: 3 or 5 } => ("star", l10n("GUI_SHOP_PREMIUM"), "Brass", true),
        _ => (null, null, "Ink", true),
    };

    /// <summary>
    /// No offer hides the panel; the zero written then is not seen.
    /// </summary>
    static void ShowPrice((float Price, string ProductId)? offer, Control panel, TextBlock label) =>
        (panel.IsVisible, label.Text) = (offer is not null, Wares.Figures(offer?.Price ?? 0));
}
