namespace Hollowmere.Game;

/// <summary>What the market's screens ask about a ware.</summary>
static class Wares
{
    extension(Shop.CommonItemData item)
    {
        public Shop.Category? Category => Services.ShopService.GetCategory(item.ItemCategoryType);

        /// <summary>
        /// The name by which a ware is known everywhere. On the scrolls' own shelf, a scroll is called by its role alone.
        /// </summary>
        public string FullName =>
            item.ItemCategoryType == Shop.CategoryType.Scroll ? l10nItem($"{ItemType.Scroll:D}", item.id) : item.Name;

        public bool IsNameChange => item is { ItemCategoryType: Shop.CategoryType.Account, id: Shop.NAME_CHANGE_ID };

        /// <summary>Whether the market sells it. Of all promotions, those are only the gifts for bringing friends.</summary>
        public bool IsForTheMarket => item.PromotionalItemType <= (int)Shop.PromotionType.ReferAFriend;

        public int OwnedCount => Services.UserService.Inventory.GetOwnedCountOfItem(item.Kind.Type, item.id);

        /// <summary>There is nothing left to buy of it, as of a pack whose parts the player owns one by one.</summary>
        public bool IsMaxOwned => (item.Category is { } category && Services.UserService.IsMaxOwned(category, item))
            || (Services.ShopService.PartsOf(item).ToList() is { Count: > 0 } parts && parts.TrueForAll(part => part.IsMaxOwned));

        /// <summary>The ware itself, or the pack that is sold in its place; null if the catalogue lacks that pack.</summary>
        public Shop.CommonItemData? SoldAs => item.IsPack ? Find(Shop.CategoryType.Pack, item.PackId) : item;

        /// <summary>It is sold for nothing but real money, which nobody here takes.</summary>
        public bool IsUnavailable => !IsMoneyTaken && item.OfferIn(CurrencyType.USD) is not null
            && (item.OfferIn(CurrencyType.TownPoints) ?? item.OfferIn(CurrencyType.MeritPoints)) is null;
    }

    public static bool IsMoneyTaken => Services.ShopService.Store is { TakesPayments: true } store && store.IsInitialized();

    public static Shop.CommonItemData? Find(Shop.CategoryType category, int id) =>
        Services.ShopService.GetCommonData(category)?.GetValueOrDefault(id);

    public static int Purse(CurrencyType currency) => Services.UserService.UserInfo.CurrencyTotal.GetValueOrDefault(currency);

    /// <summary>The number alone: 2.99, or 2,99 in German.</summary>
    public static string Figures(float price) => WithItsMark(price.ToString(System.Globalization.CultureInfo.InvariantCulture));

    /// <summary>To the cent: $2.24, or 2,24 $ in German.</summary>
    public static string Dollars(float price, float discount = 0) =>
        l10n("GUI_DOLLARS", ("amount", WithItsMark(StringUtils.GetCurrencyString(price, discount).TrimStart('$'))));

    static string WithItsMark(string number) => number.Replace(".", l10n("GUI_DECIMAL_MARK"));
}
