using static Hollowmere.Game.DialogDetails;

namespace Hollowmere.Game;

/// <summary>One ware up close, with a button for each purse that buys it. It tells what was chosen; its opener places the order.</summary>
public sealed partial class PurchaseProductController : UIController
{
    readonly Shop.CommonItemData item;
    readonly int maxQuantity, currentQuantity;
    int quantity = 1;

    public PurchaseProductController(Shop.CommonItemData item)
    {
        InitializeComponent();
        this.item = item;
        maxQuantity = item.Category?.MaxQuantity ?? 1;
        currentQuantity = maxQuantity > 1 ? item.OwnedCount : 0;
        CloseButton.Click += (_, _) => Close();
        QuantityInput.TextChanged += (_, _) => HandleOnValueChanged(QuantityInput.Text ?? "");
        foreach (var button in PurchaseButtons) button.Click += (_, _) => HandleClickPurchaseButton(button.Currency);
        SetData();
    }

    /// <summary>The product id and the quantity.</summary>
    public Signal<string, int> OnPurchaseClicked { get; } = new();

    IEnumerable<ShopPurchaseButtonController> PurchaseButtons => ButtonsPanel.Children.Cast<ShopPurchaseButtonController>();

    protected override void Start()
    {
        if (IsMobilePlatform || maxQuantity <= 1 || item.IsMaxOwned) return;
        QuantityInput.SelectAll();
        FocusSoon(QuantityInput);
    }

    void SetData()
    {
        if (item.IsHorizontalLayout) (Showcase.Width, Playhouse.File) = (524, "pictures/shop/showcase-wide.webp");
        // A movie has air around its figure.
        if (item.LWFName != "") Preview.Margin = new(50, 130, 50, 66);
        (NameLabel.Text, ThemeFlag.IsVisible) = (item.Name, item.IsPack);
        var contents = PackContents();
        (ContentsLabel.Text, ContentsLabel.IsVisible) = (l10n("GUI_SHOP_PACK_HOLDS", ("items", contents)), contents != "");
        QuantityPanel.IsVisible = maxQuantity > 1;
        OwnedLabel.Text = l10n("GUI_SHOP_OWNED_XOF_Y", ("x", currentQuantity), ("y", maxQuantity));
        AlreadyOwnedLabel.IsVisible = item.IsMaxOwned;
        ButtonsPanel.IsVisible = QuantityRow.IsVisible = !item.IsMaxOwned;
        NoStoreLabel.IsVisible = !item.IsMaxOwned && !Wares.IsMoneyTaken && item.OfferIn(CurrencyType.USD) is not null;
        Preview.Show(item);
        ShowPrices();
    }

    string PackContents() => item.ItemCategoryType != Shop.CategoryType.Pack ? "" : string.Join(", ", Services.ShopService.GetCategory()
        .SelectMany(category => Services.ShopService.GetCommonData(category.Type)?.Values ?? [])
        .Where(other => other != item && other.IsPack && other.PackId == item.id).Select(other => $"<b>{other.Name}</b>"));

    /// <summary>A platform's store sells one at a time.</summary>
    int QuantityFor(CurrencyType currency) => currency == CurrencyType.USD ? 1 : quantity;

    void ShowPrices()
    {
        foreach (var button in PurchaseButtons)
        {
            var offer = item.OfferIn(button.Currency);
            (button.IsVisible, button.Price) = (offer is not null, (offer?.Price ?? 0) * QuantityFor(button.Currency));
            button.IsEnabled = !string.IsNullOrEmpty(QuantityInput.Text);
        }
        MoneyButton.IsVisible &= Wares.IsMoneyTaken;
    }

    void HandleOnValueChanged(string text)
    {
        if (text != "")
        {
            quantity = Math.Clamp(StringUtils.TryParseNullable(text) ?? 1, 1, Math.Max(1, maxQuantity - currentQuantity));
            if (text != $"{quantity}") (QuantityInput.Text, QuantityInput.CaretIndex) = ($"{quantity}", QuantityInput.MaxLength);
        }
        ShowPrices();
    }

    void HandleClickPurchaseButton(CurrencyType currency)
    {
        if (item.OfferIn(currency) is not var (price, productId) || Lifetime.IsCancellationRequested) return;
        if (currency == CurrencyType.MeritPoints && Wares.Purse(currency) < price * quantity)
        {
            PlaySound(CommonSound.Error);
            this.Tell(l10n("GUI_NOT_ENOUGH_MERIT_POINTS"), l10n("GUI_NOT_ENOUGH_MERIT_POINTS_EXT"), IconType.ERROR);
            return;
        }
        Close();
        OnPurchaseClicked.Raise(productId, QuantityFor(currency));
    }
}
