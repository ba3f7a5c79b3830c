using static Hollowmere.Game.DialogDetails;
using static Hollowmere.Protocol.ProductPurchaseResult;

namespace Hollowmere.Game;

/// <summary>Says how a purchase has ended.</summary>
/// <param name="offerTownPoints">Is told how many are missing.</param>
public sealed class PurchaseResultPopupController(UIController scene, Action<int> offerTownPoints, Action useNameChange)
{
    public const string PurchaseSound = "Sound/Home/PurchaseSound";

    /// <summary>
    /// Shows how an order has ended. What was ordered is read from the answer, because other orders may have followed since.
    /// </summary>
    public void ShowPopup(ProductPurchaseResult result)
    {
        var data = Services.ShopService.GetCommonData($"{result.ProductId}");
        if (result.Code == ResultCode.Eligible) ShowSuccess(result, data);
        else if (result.Code == ResultCode.InsufficientFunds && data is not null) ShowShortfall(result, data);
        else if (Enum.IsDefined(result.Code)) ShowFailurePopup(result);
    }

    public void ShowInternalFailurePopup(ProductPurchaseInternalFailureReason reason) =>
        ShowFailure("GUI_ERROR", $"GUI_INTERNAL_FAILURE_PURCHASE_{(int)reason}");

    static string Shining(object what) => $"<b><color=yellow>{what}</color></b>";

    /// <summary>
    /// What to say of the wares that were bought. Empty where something else speaks for the purchase: the cauldron, or the name change.
    /// </summary>
    string TextForItems(ProductPurchaseResult result, Shop.CommonItemData? data)
    {
        var hasPotion = false;
        foreach (var item in result.Items)
        {
            if (item is { Type: ItemType.AccountItem, Id: Shop.NAME_CHANGE_ID })
            {
                useNameChange();
                return "";
            }
            if (item.Type == ItemType.Potion) hasPotion = true;
            else if (TextFor(item, result.Quantity, data) is { } text) return hasPotion ? "" : text;
        }
        return hasPotion ? "" : l10n("GUI_SUCCESS_PURCHASE_0");
    }

    /// <summary>What to say of one ware. Null for a kind that has no words of its own.</summary>
    static string? TextFor(ProductItem item, int quantity, Shop.CommonItemData? data)
    {
        var (key, kind) = ($"GUI_SUCCESS_PURCHASE_{item.Type:D}", ItemKind.Find(item.Type));
        if (kind is { IsCounted: true }) return l10n(key, ("quantity", item.Quantity * quantity));
        if (item.Type != ItemType.Promotion && kind is not { IsSold: true, Choice: not null }) return null;
        return data is { Name: not "" } ? l10n("GUI_SUCCESS_PURCHASE_BY_NAME", ("name", Shining(data.Name))) : l10n(key);
    }

    void ShowSuccess(ProductPurchaseResult result, Shop.CommonItemData? data)
    {
        var text = result.Category switch
        {
            ResultCategory.Pack => l10n($"GUI_SUCCESS_PURCHASE_{ItemType.Pack:D}"),
            ResultCategory.Currency when data is null => l10n("GUI_SUCCESS_PURCHASE_0"),
            ResultCategory.Currency => l10n("GUI_SUCCESS_PURCHASE_CURRENCY", ("quantity", Shining(data.PaidCurrencyValue))),
            ResultCategory.Promotion => l10n("GUI_SUCCESS_PURCHASE_PROMOTION"),
            _ => TextForItems(result, data),
        };
        PlaySound(PurchaseSound);
        if (text != "") scene.Tell(l10n("GUI_CONGRATULATIONS"), text, IconType.DEFAULT);
    }

    /// <summary>Says which purse held too little.</summary>
    void ShowShortfall(ProductPurchaseResult result, Shop.CommonItemData data)
    {
        if (data.CurrencyOf($"{result.ProductId}") == CurrencyType.MeritPoints)
            ShowFailure("GUI_NOT_ENOUGH_MERIT_POINTS", "GUI_NOT_ENOUGH_MERIT_POINTS_EXT");
        else if (data.PaidCurrency * result.Quantity - Wares.Purse(CurrencyType.TownPoints) is > 0 and var missing)
        {
            PlaySound(CommonSound.Error);
            offerTownPoints(missing);
        }
        else ShowFailurePopup(result);
    }

    void ShowFailurePopup(ProductPurchaseResult result) => ShowFailure("GUI_ERROR", $"GUI_FAILURE_PURCHASE_{(int)result.Code}");

    void ShowFailure(string titleKey, string textKey)
    {
        PlaySound(CommonSound.Error);
        scene.Tell(l10n(titleKey), l10n(textKey), IconType.ERROR);
    }
}
