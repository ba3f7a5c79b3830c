/*
 * Opens as soon as it is initialized, since there is no platform to wait for, and answers the
 * other calls with a log line. AddProductRuntime calls neither of its callbacks, and
 * PurchaseProduct raises no signal.
 */
namespace Hollowmere.Core;

/// <summary>For a platform without a store: it only keeps a log.</summary>
public sealed class NullStore(ServiceLogger logger) : IStore
{
    public override void Initialize()
    {
        logger.LogWarning("NullStore - Initialize");
        Open();
    }

    public override void PurchaseProduct(string productId, int quantity) =>
        logger.LogWarning($"NullStore - PurchaseProduct {productId} x {quantity}");
    public override void AddProductRuntime(
        string productId, bool isConsumable, Action onSuccess, Action<InitializationFailureReason, string> onFail) =>
        logger.LogWarning("NullStore - AddProductRuntime");
    public override void SetUsername(string username) => logger.Log($"NullStore - SetUsername: {username}");
}
