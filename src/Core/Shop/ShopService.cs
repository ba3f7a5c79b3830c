/*
 * Loads the catalogue and sends a purchase one of two ways: USD wares and promotions to the
 * platform's store, other wares to the server as a message. The constructor connects the answers,
 * passing server results to the user service and on to listeners. Load can run again and replaces
 * the catalogue, while knownToStore is kept. Before the first Load the catalogue is empty, so
 * every ware counts as unknown.
 */
using System.Xml.Linq;

namespace Hollowmere.Core;

public sealed class ShopService : IShopService
{
    readonly INetworkService network;
    readonly ServiceLogger logger;

    // The catalogue is loaded anew in every language; the store is told of each product once.
    readonly HashSet<string> knownToStore = [];

    public ShopService(
        INetworkService network, IUserService user, SharedInfoProfile profile, Func<IShopService, IStore> makeStore, ServiceLogger logger)
    {
        (this.network, this.logger) = (network, logger);
        logger.Log("Constructing ShopService...");
        logger.IsEnabled = profile.ShopDebugEnabled;
        // The store receives this service before construction ends. The signals exist by now, but
        // Store is still null while makeStore runs.
        Store = makeStore(this);
        // The user service takes the purchase first, so listeners to the result signal find it
        // already applied.
        network.RegisterCallback<Server.ProductPurchaseResultMessage>(message =>
        {
            user.TakePurchase(message.Result);
            OnProductPurchaseResult.Raise(message.Result);
        });
        user.OnUserInformationChanged.Listen(info => Store.SetUsername(info.Username));
        network.RegisterCallback<Server.PaymentWallShowExternalPageMessage>(message => OnExternalPurchaseResponse.Raise(message.Url));
    }

    public override IStore Store { get; }

    public override void Load(XDocument data)
    {
        Catalogue = new(data);
        foreach (var (type, items) in Catalogue.Items) logger.Log($"Loaded {items.Count} of {type}.");
        // Products also lists free and paid ids, and only the USD id concerns the store: an item
        // with three ids leads to one AddProduct.
        foreach (var (id, item) in Catalogue.Products)
            if (id == item.USDProductId && knownToStore.Add(id)) Store.AddProduct(id, item.IsConsumable);
        foreach (var id in Catalogue.Promotions)
            if (knownToStore.Add(id)) Store.AddProduct(id, isConsumable: true);
        logger.Log($"Loaded {Catalogue.Promotions.Count} Promotion Items.");
    }

    /// <summary>
    /// A part of a promotion's id is enough: "sale" matches "week_sale_1". Empty ids are refused
    /// first because every string contains the empty one.
    /// </summary>
    public override bool IsPromo(string? productId) =>
        IsNamed(productId) && Catalogue.Promotions.Exists(id => id.Contains(productId!, StringComparison.Ordinal));

    public override void PurchaseStoreProduct(string productId, int quantity)
    {
        if (quantity <= 0) logger.LogWarning($"Quantity must be greater than zero. Quantity: {quantity}");
        else if (GetCommonData(productId) is not { } item) logger.LogError($"Unknown Product Id: {productId}");
        else if (item.CurrencyOf(productId) == CurrencyType.USD) PurchaseAtStore(productId, quantity, item);
        else
        {
            // Set before the message goes out, so that it is already true when the result arrives.
            IsActivelyPurchasing = true;
            OnProductPurchaseAttempt.Raise(item, quantity);
            network.SendMessage(new Client.PurchaseProductMessage(productId, quantity));
        }
    }

    public override void PurchasePromo(string? productId, int quantity)
    {
        if (IsNamed(productId)) PurchaseAtStore(productId!, quantity, item: null);
    }

    public override void Redeem(string code) => network.SendMessage(new Client.RedeemCodeMessage(code));

    /// <summary>
    /// A null item means a promotion: listeners are told none and 0, but the store gets the real
    /// quantity.
    /// </summary>
    void PurchaseAtStore(string productId, int quantity, Shop.CommonItemData? item)
    {
        OnProductPurchaseAttempt.Raise(item, item is null ? 0 : quantity);
        Store.PurchaseProduct(productId, quantity);
        // Such a store never answers, so the failure is raised here to end the attempt.
        if (!Store.TakesPayments) OnProductPurchaseFailedInternal.Raise(ProductPurchaseInternalFailureReason.StoreNotInitialized);
    }

    /// <summary>
    /// Logs a warning as well as answering, so merely asking IsPromo about an empty id leaves a log
    /// entry.
    /// </summary>
    bool IsNamed(string? productId)
    {
        if (string.IsNullOrEmpty(productId)) logger.LogWarning($"Unknown Product Id: {productId}");
        return !string.IsNullOrEmpty(productId);
    }
}
