using System.Xml.Linq;

namespace Hollowmere.Core;

public sealed class ShopService : IShopService
{
    readonly ServiceLogger logger;

    public ShopService(SharedInfoProfile profile, ServiceLogger logger)
    {
        this.logger = logger;
        logger.IsEnabled = profile.ShopDebugEnabled;
    }

    public override void Load(XDocument data)
    {
        Catalogue = new(data);
        foreach (var (type, items) in Catalogue.Items) logger.Log($"Loaded {items.Count} of {type}.");
    }

    public override Shop.CategoryType ConvertProductItemTypeToShopCategoryType(ProductItem.ItemType type)
    {
        var category = type switch
        {
            ProductItem.ItemType.Character or ProductItem.ItemType.House or ProductItem.ItemType.Background or ProductItem.ItemType.Pet
                or ProductItem.ItemType.Pack or ProductItem.ItemType.LobbyIcon or ProductItem.ItemType.DeathAnimation
                => (Shop.CategoryType)type,
            ProductItem.ItemType.Scroll => Shop.CategoryType.Scroll,
            ProductItem.ItemType.AccountItem or ProductItem.ItemType.AccountFeature => Shop.CategoryType.Account,
            ProductItem.ItemType.Currency => Shop.CategoryType.TownPoints,
            ProductItem.ItemType.Taunt => Shop.CategoryType.Taunt,
            ProductItem.ItemType.Potion => Shop.CategoryType.Potion,
            _ => Shop.CategoryType.Undefined,
        };
        if (category == Shop.CategoryType.Undefined) logger.LogWarning($"Unrecognized ProductItem.ItemType: {type}");
        return category;
    }
}
