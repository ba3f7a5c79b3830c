/*
 * Takes orders and leaves the payment itself to the platform store in its surroundings. The
 * constructor listens to that store's signals, Initialize starts it, and its OnInitialized signal
 * leads to Open. After that PurchaseProduct checks an order and passes it on without waiting for
 * the outcome. The outcome comes back as a signal, either to ProcessPurchase, which runs the
 * crediting routine on the clock, or to OnPurchaseFailed, which tells the shop. SetUsername has to
 * come before the first order, because an order under a blank name is refused.
 */
using static Hollowmere.Core.InitializationFailureReason;
using static Hollowmere.Core.ProductPurchaseInternalFailureReason;

namespace Hollowmere.Core;

/// <summary>Sells through the platform's own store: checks an order, passes it on, and has the payment credited.</summary>
public abstract class MobileStore : IStore
{
    string username = "";

    protected MobileStore(StoreSurroundings around)
    {
        Around = around;
        // Listening begins before Initialize can be called, because a platform may report both its
        // opening and old unconfirmed payments from within that call.
        around.Platform?.OnInitialized.Listen(OnInitialized);
        around.Platform?.OnPurchased.Listen(ProcessPurchase);
        around.Platform?.OnPurchaseFailed.Listen(OnPurchaseFailed);
    }

    public override bool TakesPayments => true;

    protected StoreSurroundings Around { get; }
    protected IShopService ShopService => Around.Shop;
    protected ServiceLogger Logger => Around.Logger;

    protected virtual bool CanMakePayments => true;

    public override void Initialize()
    {
        // Without a platform nobody raises OnInitialized, so Open is not reached from here. The
        // methods that use Around.Platform! rely on their IsInitialized check for this reason.
        if (Around.Platform is { } platform) platform.Initialize();
        else Logger.LogWarning($"MobileStore Initialization Failed: {PurchasingUnavailable}");
    }

    public override void AddProduct(string productId, bool isConsumable)
    {
        Logger.Log($"Adding Product {productId}, Consumable: {isConsumable}");
        // The title falls back to the product id when the shop has no data for it.
        Around.Platform?.AddProduct(new(productId, isConsumable, ShopService.GetCommonData(productId)?.Name ?? productId));
    }

    public override void AddProductRuntime(
        string productId, bool isConsumable, Action onSuccess, Action<InitializationFailureReason, string> onFail)
    {
        if (!IsInitialized())
        {
            onFail(PurchasingUnavailable, "The store is not open.");
            return;
        }
        AddProduct(productId, isConsumable);
        // Adding a product does not prove that it can be sold, so it is looked up again and must
        // be marked available.
        if (Around.Platform!.FindProduct(productId) is { IsAvailable: true }) onSuccess();
        else onFail(NoProductsAvailable, $"The store does not sell {productId}.");
    }

    /// <summary>The platform sells one at a time, whatever the quantity.</summary>
    public override void PurchaseProduct(string productId, int quantity)
    {
        if (!IsInitialized())
        {
            Logger.Log("PurchaseProduct FAIL. Store not initialized.");
            ShopService.OnProductPurchaseFailedInternal.Raise(StoreNotInitialized);
            return;
        }
        ShopService.IsActivelyPurchasing = true;
        var product = Around.Platform!.FindProduct(productId);
        // The first check that fails gives the reason, and the missing product has to be ruled out
        // before its availability is read.
        if (!CanMakePayments) Refuse(CannotMakePayments, ". Device is restricted from making payments.");
        else if (product is null) Refuse(ProductNotFound, ". Product was not found.");
        else if (!product.IsAvailable) Refuse(ProductUnavailableForPurchase, ". Product is not available for purchase.");
        else if (username.Trim() == "") Refuse(UsernameEmpty, $", username was empty. Product: {productId}");
        else
        {
            Logger.Log($"Purchasing product asychronously: '{product.Id}'");
            Around.Platform.InitiatePurchase(product);
        }
    }

    public override void SetUsername(string username)
    {
        this.username = username;
        // The name is only tested for being blank. The platform is given the account id from
        // UserInfo, which must therefore be that of the new user by now.
        Around.Platform?.SetBuyer(Around.User.UserInfo.AccountId);
    }

    protected virtual void ProcessPurchase(StorePurchase purchase)
    {
        Logger.Log($"Process purchase for store id: {purchase.Product.Id}|{purchase.Product.Title}");
        ShopService.OnProductPurchasePending.Raise();
        // Nothing is confirmed here, as that is the routine's part. Until then the platform may
        // report the same purchase again, and this method runs once for each report.
        Around.Clock.Run(Around.Platform!.Credit(purchase, ShopService.OnProductPurchaseFailedAtOVMServer.Raise));
    }

    protected virtual void OnPurchaseFailed(StoreProduct product, PurchaseFailureDescription failure)
    {
        Logger.LogWarning($"Purchase of {product.Title} Failed: {failure.Reason} | {failure.Message}");
        ShopService.OnProductPurchaseFailedAtStore.Raise(product, failure);
    }

    void OnInitialized()
    {
        Logger.Log("MobileStore Initialized");
        Open();
    }

    void Refuse(ProductPurchaseInternalFailureReason reason, string why)
    {
        Logger.Log($"PurchaseProduct: FAIL. Not purchasing product{why}");
        ShopService.OnProductPurchaseFailedInternal.Raise(reason);
    }
}
