using System.Xml.Linq;

namespace Hollowmere.Core;

/// <summary>What is for sale, and the way of every purchase: to the server for points, to the store for real money.</summary>
public abstract class IShopService : ILoaded<XDocument>
{
    public abstract IStore Store { get; }

    /// <summary>Whether the player has begun a purchase since the login. Only then are they shown results.</summary>
    public bool IsActivelyPurchasing { get; set; }

    public Signal<string> OnExternalPurchaseResponse { get; } = new();

    /// <summary>The ware and how many of it; none and 0 for an offer. No screen needs it: each result says what was ordered.</summary>
    public Signal<Shop.CommonItemData?, int> OnProductPurchaseAttempt { get; } = new();

    /// <summary>The store has taken a payment, which the server has yet to credit.</summary>
    public Signal OnProductPurchasePending { get; } = new();

    public Signal<ProductPurchaseResult> OnProductPurchaseResult { get; } = new();
    public Signal<StoreProduct, PurchaseFailureDescription> OnProductPurchaseFailedAtStore { get; } = new();
    public Signal<ProductPurchaseInternalFailureReason> OnProductPurchaseFailedInternal { get; } = new();

    /// <summary>A payment was not credited.</summary>
    public Signal OnProductPurchaseFailedAtOVMServer { get; } = new();

    public Signal OnProductPurchaseAskToBuyPendingApproval { get; } = new();

    protected ShopCatalogue Catalogue { get; set; } = new();

    public abstract void Load(XDocument data);

    /// <summary>Forgets the purchases of this visit before somebody else logs in.</summary>
    public void ForgetVisit() => IsActivelyPurchasing = false;

    public abstract bool IsPromo(string? productId);

    /// <summary>Orders a ware by any of its three product ids. The server decides whether the player can afford it.</summary>
    public abstract void PurchaseStoreProduct(string productId, int quantity);

    public abstract void PurchasePromo(string? productId, int quantity);

    /// <summary>The answer comes through the user service.</summary>
    public abstract void Redeem(string code);

    public List<Shop.Category> GetCategory() => Catalogue.Categories;

    public Shop.Category? GetCategory(Shop.CategoryType category) => Catalogue.Categories.Find(one => one.Type == category);

    public bool HasCategory(int category) => GetCategory((Shop.CategoryType)category) is not null;

    public IReadOnlyDictionary<int, Shop.CommonItemData>? GetCommonData(Shop.CategoryType cat) => Catalogue.Items.GetValueOrDefault(cat);

    /// <summary>The item must exist: ask <see cref="ItemExists"/> about ids that come from the server.</summary>
    public Shop.CommonItemData GetCommonData(Shop.CategoryType cat, int id) => Catalogue.Items[cat][id];

    public Shop.CommonItemData? GetCommonData(string productId) => Catalogue.Products.GetValueOrDefault(productId);

    public IEnumerable<Shop.CommonItemData> PartsOf(Shop.CommonItemData ware) => Catalogue.PartsOf(ware);

    public bool ItemExists(Shop.CategoryType cat, int id) => GetCommonData(cat)?.ContainsKey(id) ?? false;
}
