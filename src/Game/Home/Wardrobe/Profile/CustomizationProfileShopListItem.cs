/*
 * Draws one card for an item, with its owned count and a buy button. ShowStock works out
 * everything that can change from the inventory and the shop; the constructor calls it once, and
 * the list calls it again after a purchase result.
 */
namespace Hollowmere.Game;

/// <summary>A scroll or a taunt, how many of it the player has, and the way to more.</summary>
public sealed partial class CustomizationProfileShopListItem : UIController
{
    public CustomizationProfileShopListItem(ICustomizationData data, Action<Shop.CommonItemData> buy)
    {
        InitializeComponent();
        (Data, NameText.Text) = (data, data.Name);
        Card.Classes.Add($"{data.CustomizationUserItemType}");
        this.StandsFor(data.Name);
        BuyButton.Click += (_, _) => buy(Ware!);
        // A phone fetches only what is scrolled to.
        if (IsMobilePlatform) EffectiveViewportChanged += HandleViewport;
        else Tile.Show(data);
        ShowStock();
    }

    public ICustomizationData Data { get; }

    /// <summary>
    /// Looked up at each use, not kept, so that ShowStock follows the shop; null means that the
    /// shop has no such ware.
    /// </summary>
    Shop.CommonItemData? Ware => Wares.Find(Data.ShopCategoryType, Data.id);

    public void ShowStock()
    {
        var owned = Services.UserService.Inventory.GetOwnedCountOfItem(Data.CustomizationUserItemType, Data.id);
        var isMaxed = Ware is { IsMaxOwned: true };
        QuantityText.Text = $"{owned}";
        Card.Classes.Set("owned", owned > 0);
        Card.Classes.Set("maxed", isMaxed);
        BuyButton.Content = l10n(Ware is null ? "GUI_SHOP_UNAVAILABLE_ITEM" : isMaxed ? "GUI_SHOP_ITEM_MAXED" : "GUI_SHOP_BUY_ITEM");
        BuyButton.IsEnabled = Ware is not null && !isMaxed;
    }

    void HandleViewport(object? sender, Avalonia.Layout.EffectiveViewportChangedEventArgs view)
    {
        // The event repeats while the list scrolls, and the test for null keeps a filled tile from
        // being loaded again. The viewport is in the card's own coordinates, hence the rectangle
        // at the origin.
        if (Tile.Content is null && view.EffectiveViewport.Intersects(new(Bounds.Size))) Tile.Show(Data);
    }
}
