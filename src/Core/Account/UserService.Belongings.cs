namespace Hollowmere.Core;

// What the player owns and wears. A full list replaces its kind and so corrects any drift; notices of use take from it.
public partial class UserService
{
    bool hasSelections;

    public override void SaveSelections()
    {
        // Until the server has told this account's look, sending would replace it with an empty one.
        if (hasSelections && network.IsConnected) network.SendMessage(new Client.SendCustomizationSettingsMessage(Selections));
    }

    public override bool HasEnoughCurrencyForPurchase(Shop.CommonItemData? data, CurrencyType currencyType, int quantity)
    {
        if (data is null) return Refuse("CommonItemData was null.");
        var total = UserInfo.CurrencyTotal.GetValueOrDefault(currencyType);
        return currencyType switch
        {
            CurrencyType.TownPoints => total >= (long)quantity * data.PaidCurrency,
            CurrencyType.MeritPoints => total >= (long)quantity * data.FreeCurrency,
            _ => Refuse($"Invalid Currency Type {currencyType}"),
        };
    }

    public override bool IsMaxOwned(Shop.Category category, Shop.CategoryType categoryType, int id)
    {
        if (category.MaxQuantity <= 0) return false;
        var type = ConvertShopCategoryTypeToUserItemType(categoryType);
        if (type == ItemType.Undefined) return Refuse($"Unable to convert Shop CategoryType {categoryType} to a ItemType.");
        return categoryType == Shop.CategoryType.Account || Inventory.GetOwnedCountOfItem(type, id) >= category.MaxQuantity;
    }

    public override ItemType ConvertShopCategoryTypeToUserItemType(Shop.CategoryType categoryType)
    {
        var type = categoryType switch
        {
            Shop.CategoryType.Character => ItemType.Character,
            Shop.CategoryType.House => ItemType.House,
            Shop.CategoryType.Background => ItemType.Background,
            Shop.CategoryType.Pet => ItemType.Pet,
            Shop.CategoryType.Pack => ItemType.Pack,
            Shop.CategoryType.TownPoints => ItemType.Currency,
            Shop.CategoryType.Scroll => ItemType.Scroll,
            Shop.CategoryType.LobbyIcon => ItemType.LobbyIcon,
            Shop.CategoryType.DeathAnimation => ItemType.DeathAnimation,
            Shop.CategoryType.Account => ItemType.AccountItem,
            Shop.CategoryType.Taunt => ItemType.Taunt,
            Shop.CategoryType.Potion => ItemType.Potion,
            _ => ItemType.Undefined,
        };
        if (type == ItemType.Undefined) logger.LogWarning($"Unrecognized Shop.CategoryType: {categoryType}");
        return type;
    }

    bool Refuse(string warning)
    {
        logger.LogWarning(warning);
        return false;
    }

    void ListenForBelongings()
    {
        network.RegisterCallback<Server.PurchasedCharactersMessage>(message => Own(ItemType.Character, message.characters));
        network.RegisterCallback<Server.PurchasedHousesMessage>(message => Own(ItemType.House, message.houses));
        network.RegisterCallback<Server.PurchasedBackgroundsMessage>(message => Own(ItemType.Background, message.backgrounds));
        network.RegisterCallback<Server.PurchasedDeathAnimationsMessage>(
            message => Own(ItemType.DeathAnimation, message.deathAnimations));
        network.RegisterCallback<Server.PurchasedLobbyIconsMessage>(message => Own(ItemType.LobbyIcon, message.lobbyIcons));
        network.RegisterCallback<Server.PurchasedPacksMessage>(message => Own(ItemType.Pack, message.packs));
        network.RegisterCallback<Server.PurchasedPetsMessage>(message => Own(ItemType.Pet, message.pets));
        network.RegisterCallback<Server.PurchasedAccountItemsMessage>(message => Own(ItemType.AccountItem, message.items));
        network.RegisterCallback<Server.PurchasedThemesMessage>(message => Own(ItemType.UITheme, message.themes));
        network.RegisterCallback<Server.PurchasedScrollsMessage>(message => Inventory[ItemType.Scroll] = new(message.scrolls));
        network.RegisterCallback<Server.PurchasedTauntsMessage>(message => Inventory[ItemType.Taunt] = new(message.taunts));
        network.RegisterCallback<Server.ScrollConsumedMessage>(message =>
        {
            logger.Log($"Consuming scroll id: {message.ScrollId}");
            UseUp(ItemType.Scroll, message.ScrollId);
        });
        network.RegisterCallback<Server.TauntConsumedMessage>(message => UseUp(ItemType.Taunt, message.TauntId));
        network.RegisterCallback<Server.AccountItemConsumedMessage>(UseUpAccountItem);
        network.RegisterCallback<Server.UpdateTownPointsMessage>(message => SetTotal(CurrencyType.TownPoints, message.TownPoints));
        network.RegisterCallback<Server.UpdateMeritPointsMessage>(message => SetTotal(CurrencyType.MeritPoints, message.MeritPoints));
        network.RegisterCallback<Server.CurrencyMultiplierMessage>(message =>
        {
            UserInfo.CurrencyMultiplier[CurrencyType.TownPoints] = message.TownPoints;
            UserInfo.CurrencyMultiplier[CurrencyType.MeritPoints] = message.MeritPoints;
        });
        network.RegisterCallback<Server.SelectionSettingsMessage>(message =>
        {
            (Selections, RemoteSelections, hasSelections) = (message.Selections.Clone(), message.Selections.Clone(), true);
            OnSelectionsReceived.Raise(RemoteSelections);
        });
    }

    void Own(ItemType type, IEnumerable<int> ids) => Inventory[type] = ids.Distinct().ToDictionary(id => id, _ => 1);

    void UseUp(ItemType type, int id)
    {
        Inventory.RemoveItem(type, id);
        OnInventoryUpdated.Raise();
    }

    void UseUpAccountItem(Server.AccountItemConsumedMessage message)
    {
        var owned = Inventory.GetOwnedCountOfItem(ItemType.AccountItem, message.AccountItemId);
        var used = Math.Min(owned - Math.Max(0, message.QuantityRemaining), message.QuantityConsumed);
        if (used > 0) Inventory.AddItem(ItemType.AccountItem, message.AccountItemId, -used);
        OnInventoryUpdated.Raise();
    }

    void SetTotal(CurrencyType currency, int total)
    {
        UserInfo.CurrencyTotal[currency] = total;
        OnCurrencyUpdated.Raise(currency, total);
    }
}
