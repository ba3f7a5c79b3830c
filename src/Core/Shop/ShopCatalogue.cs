/*
 * Turns the shop document into categories, items by kind, an index by product id and a list of
 * promotions, all within the constructor. The order of steps matters: categories come first
 * because animated items copy their fit behavior from them, and the product index comes after the
 * items because it walks them. An animated item without its category, or an id repeated within one
 * kind, makes the constructor throw, so the caller gets no partly filled catalogue.
 */
using System.Xml;
using System.Xml.Linq;
using static Hollowmere.Core.Shop;

namespace Hollowmere.Core;

/// <summary>Shop.xml, read. The practice server takes its prices from the same class.</summary>
public sealed class ShopCatalogue
{
    /// <summary>
    /// Each row gives a category, the element that holds its list, and the element name of one
    /// item. A kind without a row here is not read at all.
    /// </summary>
    static readonly (CategoryType Type, string List, string Item)[] Kinds =
    [
        (CategoryType.Character, "ShopCharacters", "Character"), (CategoryType.Pet, "ShopPets", "Pet"),
        (CategoryType.Background, "ShopBackgrounds", "Background"), (CategoryType.House, "ShopHouses", "House"),
        (CategoryType.LobbyIcon, "ShopLobbyIcons", "LobbyIcon"), (CategoryType.DeathAnimation, "ShopDeathAnimations", "DeathAnimation"),
        (CategoryType.Scroll, "ShopScrolls", "Scroll"), (CategoryType.Taunt, "ShopTaunts", "Taunt"),
        (CategoryType.Pack, "ShopPacks", "Pack"),
        (CategoryType.TownPoints, "ShopCurrencyItems", "ShopCurrencyItem"), (CategoryType.Account, "ShopAccountItems", "AccountItem"),
        (CategoryType.Potion, "ShopPotions", "ShopPotion"),
    ];

    /// <summary>An empty shop.</summary>
    public ShopCatalogue() { }

    public ShopCatalogue(XDocument document)
    {
        var shop = document.RootNamed("Shop");
        // A missing Categories element raises no error here; it shows only when the first animated
        // item looks for its category.
        Categories.AddRange(shop.Elements("Categories").Elements("Category").Select(category => new Category(category)));
        // ToDictionary reads the items at once and throws on a repeated id. The same id in two
        // kinds is fine, as each kind has its own dictionary.
        foreach (var (type, list, name) in Kinds)
            Items[type] = shop.Required(list).Elements(name).Select(item => ReadItem(item, type)).ToDictionary(item => item.id);
        // An item with a free and a USD id but an empty paid one gets two entries. TryAdd keeps a
        // clash from throwing or replacing the earlier item.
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

    /// <summary>
    /// A taunt plays different animations on the tile and in the panel, while a death animation
    /// uses the one named in its element for both. Kinds in the last arm get no pictures here.
    /// </summary>
    CommonItemData ReadItem(XElement item, CategoryType type) => type switch
    {
        CategoryType.Character or CategoryType.Pet => Animated(item, type, "TopIdle", "TopIdle"),
        CategoryType.DeathAnimation => Animated(item, type, item.TextOf("DeathAnimationName"), item.TextOf("DeathAnimationName")),
        CategoryType.Taunt => Animated(item, type, "Preview", "FullPreview"),
        CategoryType.House or CategoryType.Background => new(item, type) { Images = [item.TextOf("DayFile"), item.TextOf("NightFile")] },
        CategoryType.LobbyIcon or CategoryType.Scroll => new(item, type) { Images = [item.TextOf("File")] },
        _ => new(item, type),
    };

    CommonItemData Animated(XElement item, CategoryType type, string onTile, string inPanel)
    {
        // Both fit behaviors come from the category, so the item cannot be built without one.
        var category = Categories.Find(one => one.Type == type) ?? throw new XmlException($"The shop has no category of type {(int)type}.");
        return new(item, type)
        {
            LWFName = item.TextOf("File"),
            PreviewLWFAnimation = onTile,
            LWFAnimation = inPanel,
            PreviewFitBehavior = category.PreviewFitBehavior,
            FitBehavior = category.FitBehavior,
        };
    }
}
