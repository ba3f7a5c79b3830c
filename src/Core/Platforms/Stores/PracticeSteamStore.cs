namespace Hollowmere.Core;

/// <summary>In the practice town Steam sells too. A cancelled payment is told through the Steam service, as Steam would.</summary>
public sealed class PracticeSteamStore(StoreSurroundings around, Func<ISteamService> steam) : MobileStore(around)
{
    protected override void OnPurchaseFailed(StoreProduct product, PurchaseFailureDescription failure)
    {
        if (failure.Reason == PurchaseFailureReason.UserCancelled) steam().OnSteamTransactionCancelled.Raise();
        else base.OnPurchaseFailed(product, failure);
    }
}
