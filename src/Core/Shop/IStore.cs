namespace Hollowmere.Core;

/// <summary>A platform's way of selling things for real money. It reports through the shop service's signals.</summary>
public abstract class IStore
{
    public Signal OnStoreIsInitialized { get; } = new();

    /// <summary>False for a store that takes an order and never answers.</summary>
    public virtual bool TakesPayments => false;

    public abstract void Initialize();
    public abstract bool IsInitialized();
    public abstract void AddProduct(string productId, bool isConsumable);

    /// <summary>For a product that becomes known after the store has opened.</summary>
    public abstract void AddProductRuntime(string productId, bool isConsumable, Action onSuccess, Action<string> onFail);
    public abstract void PurchaseProduct(string productId, int quantity);
    public abstract void SetUsername(string username);
    public abstract void SetEnvironment(string environment);
}
