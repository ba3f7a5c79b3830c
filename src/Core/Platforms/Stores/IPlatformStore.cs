namespace Hollowmere.Core;

/// <summary>A payment that the platform's store has taken. It is reported again and again until it has been confirmed.</summary>
public sealed record StorePurchase(StoreProduct Product, string Receipt);

/// <summary>What a <see cref="MobileStore"/> needs of its platform: the till, and the way of a receipt to the game's server.</summary>
public interface IPlatformStore
{
    Signal OnInitialized { get; }
    Signal<StorePurchase> OnPurchased { get; }
    Signal<StoreProduct, PurchaseFailureDescription> OnPurchaseFailed { get; }

    /// <summary>The payment waits for a guardian's approval.</summary>
    Signal<StoreProduct> OnDeferred { get; }

    bool CanMakePayments { get; }

    void Initialize();

    /// <summary>Sets the account whose payments are taken and reported. It is told by its id, because its name can change.</summary>
    void SetBuyer(int accountId);

    void AddProduct(StoreProduct product);
    StoreProduct? FindProduct(string productId);
    void InitiatePurchase(StoreProduct product);

    /// <summary>A routine that hands the receipt to the server, and confirms the purchase once that has answered.</summary>
    IEnumerable<Wait> Credit(StorePurchase purchase, Action onFail);

    void Confirm(StorePurchase purchase);
}
