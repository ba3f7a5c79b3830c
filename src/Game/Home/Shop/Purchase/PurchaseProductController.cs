using static Hollowmere.Game.DialogDetails;

namespace Hollowmere.Game;

/// <summary>The buttons that pay, by the purse that they empty, from the top down.</summary>
public sealed class CurrencyPurchaseButtonDictionary : SerializableDictionary<CurrencyType, ShopPurchaseButtonController>;

/// <summary>One ware up close, with a button for each purse that buys it. It tells what was chosen; its opener places the order.</summary>
public sealed partial class PurchaseProductController : UIController
{
    Shop.CommonItemData? data;
    int maxQuantity, currentQuantity, quantity = 1;

    public PurchaseProductController()
    {
        InitializeComponent();
        CloseButton.Click += (_, _) => Close();
        // A number is typed anew, not behind the one that stands there.
        QuantityInput.Tapped += (_, _) => QuantityInput.SelectAll();
        QuantityInput.TextChanged += (_, _) => HandleOnValueChanged(QuantityInput.Text ?? "");
        foreach (var (currency, button) in PurchaseButtons)
        {
            button.Currency = currency;
            button.Click += (_, _) => HandleClickPurchaseButton(currency);
            ButtonsPanel.Children.Add(button);
        }
    }

    /// <summary>The product id and the quantity.</summary>
    public Signal<string, int> OnPurchaseClicked { get; } = new();

    public CurrencyPurchaseButtonDictionary PurchaseButtons { get; } = [];

    /// <summary>Names the parts of a pack.</summary>
    public bool ListsContents { get; set; }

    /// <summary>Shows a ware. To be called once for each panel, before it is on stage.</summary>
    public void SetData(Shop.CommonItemData item)
    {
        data = item;
        maxQuantity = item.Category?.MaxQuantity ?? 1;
        currentQuantity = maxQuantity > 1 ? item.OwnedCount : 0;
        if (item.IsHorizontalLayout) (Showcase.Width, Playhouse.File) = (524, "pictures/shop/showcase-wide.webp");
        // A movie has air around its figure.
        if (item.LWFName != "") Preview.Margin = new(50, 130, 50, 66);
        (NameLabel.Text, ThemeFlag.IsVisible) = (item.FullName, item.IsPack);
        var contents = ListsContents ? ContentsOf(item) : "";
        (ContentsLabel.Text, ContentsLabel.IsVisible) = (l10n("GUI_SHOP_PACK_HOLDS", ("items", contents)), contents != "");
        QuantityPanel.IsVisible = maxQuantity > 1;
        OwnedLabel.Text = l10n("GUI_SHOP_OWNED_XOF_Y", ("x", currentQuantity), ("y", maxQuantity));
        AlreadyOwnedLabel.IsVisible = item.IsMaxOwned;
        ButtonsPanel.IsVisible = QuantityRow.IsVisible = !item.IsMaxOwned;
        NoStoreLabel.IsVisible = !item.IsMaxOwned && !Wares.IsMoneyTaken && item.OfferIn(CurrencyType.USD) is not null;
        Preview.Show(item);
        ShowPrices();
    }

    protected override void Start()
    {
        var asksHowMany = !IsMobilePlatform && maxQuantity > 1 && QuantityRow.IsVisible;
        if (asksHowMany) QuantityInput.SelectAll();
        // The keyboard begins where an Enter too many buys nothing.
        FocusSoon(asksHowMany ? QuantityInput : CloseButton);
    }

    static string ContentsOf(Shop.CommonItemData pack) => string.Join(", ", Services.ShopService.PartsOf(pack)
        .Select(part => part.IsMaxOwned ? $"<b>{part.Name}</b> ({l10n("GUI_SHOP_OWNED")})" : $"<b>{part.Name}</b>"));

    /// <summary>A platform's store sells one at a time.</summary>
    int QuantityFor(CurrencyType currency) => currency == CurrencyType.USD ? 1 : quantity;

    void ShowPrices()
    {
        foreach (var (currency, button) in PurchaseButtons)
        {
            var offer = data?.OfferIn(currency);
            (button.IsVisible, button.Price) = (offer is not null, (offer?.Price ?? 0) * QuantityFor(currency));
            button.IsEnabled = !string.IsNullOrEmpty(QuantityInput.Text);
        }
        PurchaseButtons[CurrencyType.USD].IsVisible &= Wares.IsMoneyTaken;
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
        if (data?.OfferIn(currency) is not { } offer || Lifetime.IsCancellationRequested) return;
        if (currency == CurrencyType.MeritPoints && Wares.Purse(currency) < offer.Price * quantity)
        {
            PlaySound(CommonSound.Error);
            this.Tell(l10n("GUI_NOT_ENOUGH_MERIT_POINTS"), l10n("GUI_NOT_ENOUGH_MERIT_POINTS_EXT"), IconType.ERROR);
            return;
        }
        Close();
        OnPurchaseClicked.Raise(offer.ProductId, QuantityFor(currency));
    }
}
