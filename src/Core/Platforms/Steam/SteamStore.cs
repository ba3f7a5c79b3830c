namespace Hollowmere.Core;

/// <summary>Without Steam on this platform, a store that opens and sells nothing.</summary>
public sealed class SteamStore(ServiceLogger logger) : IStore
{
    public override void Initialize()
    {
        logger.Log("SteamStore - Initialize");
        if (!IsInitialized()) Open();
    }

    public override void PurchaseProduct(string productId, int quantity) =>
        logger.Log($"SteamStore - PurchaseProduct {productId} x {quantity}");
}
