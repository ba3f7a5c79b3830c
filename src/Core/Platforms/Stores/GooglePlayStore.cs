/*
 * Sorts the purchases that Android's store reports: unknown ids are dropped, owned items are only
 * confirmed, and the rest go to MobileStore.
 */
namespace Hollowmere.Core;

/// <summary>Android's store, which also hands over purchases of earlier visits.</summary>
public sealed class GooglePlayStore(StoreSurroundings around) : MobileStore(around)
{
    const string NameChangeProduct = "22300000";

    protected override void ProcessPurchase(StorePurchase purchase)
    {
        var id = purchase.Product.Id;
        Logger.Log($"Purchase OK: {id}");
        var item = ShopService.GetCommonData(id);
        if (item is null && !ShopService.IsPromo(id)) return;
        // A promo without shop data cannot be checked for ownership, and a purchase under way is
        // processed even if the item is owned.
        if (item is null || ShopService.IsActivelyPurchasing || OwnedAlready(item) is not { } what) base.ProcessPurchase(purchase);
        else
        {
            Logger.Log($"User already owns {what}. Skipping store refresh.");
            Around.Platform!.Confirm(purchase);
        }
    }

    /// <summary>
    /// Gives the owned item's name for the log, or null. A consumable pack does not match the first
    /// case.
    /// </summary>
    string? OwnedAlready(Shop.CommonItemData item) => item switch
    {
        { ItemCategoryType: Shop.CategoryType.Pack, IsConsumable: false } when Around.User.Inventory.OwnsItem(ItemType.Pack, item.id) =>
            $"pack {item.Name}",
        { USDProductId: NameChangeProduct } when Around.User.Inventory.OwnsItem(ItemType.AccountItem, Shop.NAME_CHANGE_ID) =>
            "Name Change",
        _ => null,
    };
}
