using System.Xml.Linq;

namespace Hollowmere.Core;

/// <summary>What is for sale.</summary>
public abstract class IShopService : ILoaded<XDocument>
{
    protected ShopCatalogue Catalogue { get; set; } = new();

    public abstract void Load(XDocument data);

    public List<Shop.Category> GetCategory() => Catalogue.Categories;

    public Shop.Category? GetCategory(Shop.CategoryType category) => Catalogue.Categories.Find(one => one.Type == category);

    public bool HasCategory(int category) => GetCategory((Shop.CategoryType)category) is not null;

    public IReadOnlyDictionary<int, Shop.CommonItemData>? GetCommonData(Shop.CategoryType cat) => Catalogue.Items.GetValueOrDefault(cat);

    /// <summary>The item must exist: ask <see cref="ItemExists"/> about ids that come from the server.</summary>
    public Shop.CommonItemData GetCommonData(Shop.CategoryType cat, int id) => Catalogue.Items[cat][id];

    public Shop.CommonItemData? GetCommonData(string productId) => Catalogue.Products.GetValueOrDefault(productId);

    public bool ItemExists(Shop.CategoryType cat, int id) => GetCommonData(cat)?.ContainsKey(id) ?? false;

    public abstract Shop.CategoryType ConvertProductItemTypeToShopCategoryType(ProductItem.ItemType type);
}
