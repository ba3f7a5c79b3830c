namespace Hollowmere.Core;

/// <summary>The store of iOS, where a device may be barred from paying, and a payment may wait for a guardian.</summary>
public sealed class AppleStore : MobileStore
{
    public AppleStore(StoreSurroundings around) : base(around) => around.Platform?.OnDeferred.Listen(OnDeferred);

    protected override bool CanMakePayments => Around.Platform!.CanMakePayments;

    void OnDeferred(StoreProduct product)
    {
        Logger.Log($"Ask to Buy Purchase deferred: {product.Id}");
        if (ShopService.IsActivelyPurchasing) ShopService.OnProductPurchaseAskToBuyPendingApproval.Raise();
    }
}
