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
        if (type == UserItemType.Undefined) return Refuse($"Unable to convert Shop CategoryType {categoryType} to a UserItemType.");
        return categoryType == Shop.CategoryType.Account || Inventory.GetOwnedCountOfItem(type, id) >= category.MaxQuantity;
    }

    public override UserItemType ConvertShopCategoryTypeToUserItemType(Shop.CategoryType categoryType)
    {
        var type = categoryType switch
        {
            Shop.CategoryType.Character => UserItemType.Character,
            Shop.CategoryType.House => UserItemType.House,
            Shop.CategoryType.Background => UserItemType.Background,
            Shop.CategoryType.Pet => UserItemType.Pet,
            Shop.CategoryType.Pack => UserItemType.Pack,
            Shop.CategoryType.TownPoints => UserItemType.Currency,
            Shop.CategoryType.Scroll => UserItemType.Scroll,
            Shop.CategoryType.LobbyIcon => UserItemType.LobbyIcon,
            Shop.CategoryType.DeathAnimation => UserItemType.DeathAnimation,
            Shop.CategoryType.Account => UserItemType.AccountItem,
            Shop.CategoryType.Taunt => UserItemType.Taunt,
            Shop.CategoryType.Potion => UserItemType.Potion,
            _ => UserItemType.Undefined,
        };
        if (type == UserItemType.Undefined) logger.LogWarning($"Unrecognized Shop.CategoryType: {categoryType}");
        return type;
    }

    bool Refuse(string warning)
    {
        logger.LogWarning(warning);
        return false;
    }

    void ListenForBelongings()
    {
        network.RegisterCallback<Server.PurchasedCharactersMessage>(message => Own(UserItemType.Character, message.characters));
        network.RegisterCallback<Server.PurchasedHousesMessage>(message => Own(UserItemType.House, message.houses));
        network.RegisterCallback<Server.PurchasedBackgroundsMessage>(message => Own(UserItemType.Background, message.backgrounds));
        network.RegisterCallback<Server.PurchasedDeathAnimationsMessage>(
            message => Own(UserItemType.DeathAnimation, message.deathAnimations));
        network.RegisterCallback<Server.PurchasedLobbyIconsMessage>(message => Own(UserItemType.LobbyIcon, message.lobbyIcons));
        network.RegisterCallback<Server.PurchasedPacksMessage>(message => Own(UserItemType.Pack, message.packs));
        network.RegisterCallback<Server.PurchasedPetsMessage>(message => Own(UserItemType.Pet, message.pets));
        network.RegisterCallback<Server.PurchasedAccountItemsMessage>(message => Own(UserItemType.AccountItem, message.items));
        network.RegisterCallback<Server.PurchasedThemesMessage>(message => Own(UserItemType.UITheme, message.themes));
        network.RegisterCallback<Server.PurchasedScrollsMessage>(message => Inventory[UserItemType.Scroll] = new(message.scrolls));
        network.RegisterCallback<Server.PurchasedTauntsMessage>(message => Inventory[UserItemType.Taunt] = new(message.taunts));
        network.RegisterCallback<Server.ScrollConsumedMessage>(message =>
        {
            logger.Log($"Consuming scroll id: {message.ScrollId}");
            UseUp(UserItemType.Scroll, message.ScrollId);
        });
        network.RegisterCallback<Server.TauntConsumedMessage>(message => UseUp(UserItemType.Taunt, message.TauntId));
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

    void Own(UserItemType type, IEnumerable<int> ids) => Inventory[type] = ids.Distinct().ToDictionary(id => id, _ => 1);

    void UseUp(UserItemType type, int id)
    {
        Inventory.RemoveItem(type, id);
        OnInventoryUpdated.Raise();
    }

    void UseUpAccountItem(Server.AccountItemConsumedMessage message)
    {
        var owned = Inventory.GetOwnedCountOfItem(UserItemType.AccountItem, message.AccountItemId);
        var used = Math.Min(owned - Math.Max(0, message.QuantityRemaining), message.QuantityConsumed);
        if (used > 0) Inventory.AddItem(UserItemType.AccountItem, message.AccountItemId, -used);
        OnInventoryUpdated.Raise();
    }

    void SetTotal(CurrencyType currency, int total)
    {
        UserInfo.CurrencyTotal[currency] = total;
        OnCurrencyUpdated.Raise(currency, total);
    }
}
