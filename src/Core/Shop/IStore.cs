namespace Hollowmere.Core;

/// <summary>A platform's way of selling things for real money. It reports through the shop service's signals.</summary>
public abstract class IStore
{
    bool isInitialized;

    public Signal OnStoreIsInitialized { get; } = new();

    /// <summary>False for a store that takes an order and never answers.</summary>
    public virtual bool TakesPayments => false;

    public bool IsInitialized() => isInitialized;

    public abstract void Initialize();
    public abstract void PurchaseProduct(string productId, int quantity);
    public virtual void AddProduct(string productId, bool isConsumable) { }

    /// <summary>Adds a product to a store that is open already.</summary>
    public virtual void AddProductRuntime(
        string productId, bool isConsumable, Action onSuccess, Action<InitializationFailureReason, string> onFail) { }

    public virtual void SetUsername(string username) { }

    protected void Open()
    {
        isInitialized = true;
        OnStoreIsInitialized.Raise();
    }
}
