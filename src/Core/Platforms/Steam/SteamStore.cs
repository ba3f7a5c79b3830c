namespace Hollowmere.Core;

/// <summary>Without Steam on this platform, a store that opens and sells nothing.</summary>
public sealed class SteamStore(ServiceLogger logger) : IStore
{
    bool isInitialized;

    public override void Initialize()
    {
        logger.Log("SteamStore - Initialize");
        if (isInitialized) return;
        isInitialized = true;
        OnStoreIsInitialized.Raise();
    }

    public override bool IsInitialized() => isInitialized;
    public override void PurchaseProduct(string productId, int quantity) =>
        logger.Log($"SteamStore - PurchaseProduct {productId} x {quantity}");
    public override void AddProduct(string productId, bool isConsumable) { }
    public override void AddProductRuntime(string productId, bool isConsumable, Action onSuccess, Action<string> onFail) { }
    public override void SetUsername(string username) { }
    public override void SetEnvironment(string environment) { }
}
