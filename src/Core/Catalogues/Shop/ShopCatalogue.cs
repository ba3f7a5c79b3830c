using System.Xml;
using System.Xml.Linq;
using static Hollowmere.Core.Shop;

namespace Hollowmere.Core;

/// <summary>Shop.xml, read. The practice server takes its prices from the same class.</summary>
public sealed class ShopCatalogue
{
    /// <summary>An empty shop.</summary>
    public ShopCatalogue() { }

    public ShopCatalogue(XDocument document)
    {
        var shop = document.RootNamed("Shop");
        Categories.AddRange(shop.Elements("Categories").Elements("Category").Select(category => new Category(category)));
        foreach (var kind in ItemKind.All.Where(kind => kind.IsSold))
            Items[kind.Shelf] = shop.Required(kind.ShopList).Elements(kind.ShopElement)
                .Select(item => ReadItem(item, kind)).ToDictionary(item => item.id);
        foreach (var item in Wares)
            foreach (var productId in (string[])[item.FreeProductId, item.PaidProductId, item.USDProductId])
                if (productId != "") Products.TryAdd(productId, item);
        Promotions.AddRange(shop.Required("Promotions").Elements("Promotion").Select(promotion => promotion.Value));
    }

    public List<Category> Categories { get; } = [];

    /// <summary>By category and id, in the file's order.</summary>
    public Dictionary<CategoryType, Dictionary<int, CommonItemData>> Items { get; } = [];

    public IEnumerable<CommonItemData> Wares => Items.Values.SelectMany(kind => kind.Values);

    /// <summary>By product id; of two items with the same, the first.</summary>
    public Dictionary<string, CommonItemData> Products { get; } = [];

    /// <summary>The store's product ids of timed offers.</summary>
    public List<string> Promotions { get; } = [];

    /// <summary>What comes with a pack, in the order of the market's shelves; nothing for any other ware.</summary>
    public IEnumerable<CommonItemData> PartsOf(CommonItemData ware) => Wares
        .Where(other => ware.ItemCategoryType == CategoryType.Pack && other != ware && other.IsPack && other.PackId == ware.id)
        .OrderBy(part => Categories.FindIndex(category => category.Type == part.ItemCategoryType));

    CommonItemData ReadItem(XElement item, ItemKind kind)
    {
        if (kind.Movies is not { } movies) return new(item, kind) { Images = [.. kind.Pictures.Select(name => item.TextOf(name))] };
        var category = Categories.Find(one => one.Type == kind.Shelf)
            ?? throw new XmlException($"The shop has no category of type {kind.Shelf:D}.");
        var (onTile, inPanel) = movies(item);
        return new(item, kind)
        {
            LWFName = item.TextOf("File"),
            PreviewLWFAnimation = onTile,
            LWFAnimation = inPanel,
            PreviewFitBehavior = category.PreviewFitBehavior,
            FitBehavior = category.FitBehavior,
        };
    }
}
