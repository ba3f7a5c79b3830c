namespace Hollowmere.Core;

/// <summary>Payment on a web page, which only a client in a browser can open.</summary>
public sealed class PaymentWallStore(ServiceLogger logger) : IStore
{
    bool isInitialized;

    public override void Initialize()
    {
        logger.Log("Initializing PaymentWallStore.");
        if (isInitialized) return;
        isInitialized = true;
        OnStoreIsInitialized.Raise();
    }

    public override void PurchaseProduct(string productId, int quantity)
    {
        logger.Log($"PaymentWallStore - PurchaseProduct {productId} x {quantity}");
        logger.LogWarning("Attempted to purchase via Payment Wall when not on WebGL platform.");
    }

    public override bool IsInitialized() => isInitialized;
    public override void AddProduct(string productId, bool isConsumable) { }
    public override void AddProductRuntime(string productId, bool isConsumable, Action onSuccess, Action<string> onFail) { }
    public override void SetUsername(string username) { }
    public override void SetEnvironment(string environment) { }
}
