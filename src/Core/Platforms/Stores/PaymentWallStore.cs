namespace Hollowmere.Core;

/// <summary>Payment on a web page, which only a client in a browser can open.</summary>
public sealed class PaymentWallStore(ServiceLogger logger) : IStore
{
    public override void Initialize()
    {
        logger.Log("Initializing PaymentWallStore.");
        if (!IsInitialized()) Open();
    }

    public override void PurchaseProduct(string productId, int quantity)
    {
        logger.Log($"PaymentWallStore - PurchaseProduct {productId} x {quantity}");
        logger.LogWarning("Attempted to purchase via Payment Wall when not on WebGL platform.");
    }
}
