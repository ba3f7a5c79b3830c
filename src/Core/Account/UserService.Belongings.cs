/*
 * Holds the player's inventory, currency totals and chosen look in step with the server, and
 * answers whether a purchase is affordable or already at its limit. ListenForBelongings registers
 * the handlers; full lists replace a kind's counts, and notices of use go through UseUp or
 * UseUpAccountItem, which lower a count and raise OnInventoryUpdated. The look travels both ways:
 * it is received into Selections and sent back by SaveSelections, but not before it has been
 * received once.
 */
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
        // A currency without an entry counts as a total of zero. The casts to long below keep
        // large orders from overflowing int: 100000 pieces at 30000 each cost 3000000000.
        var total = UserInfo.CurrencyTotal.GetValueOrDefault(currencyType);
        return currencyType switch
        {
            CurrencyType.TownPoints => total >= (long)quantity * data.PaidCurrency,
            CurrencyType.MeritPoints => total >= (long)quantity * data.FreeCurrency,
            _ => Refuse($"Invalid Currency Type {currencyType}"),
        };
    }

    public override bool IsMaxOwned(Shop.Category category, Shop.CommonItemData ware)
    {
        var owned = Inventory.GetOwnedCountOfItem(ware.Kind.Type, ware.id);
        // The account's shelf has no limit, yet what is not used up need not be bought twice.
        if (ware.Kind.Type == ItemType.AccountItem) return category.MaxQuantity > 0 || (!ware.IsConsumable && owned > 0);
        // A MaxQuantity of zero or less means no limit. With a limit of 5, owning 4 still allows a
        // purchase and owning 5 does not.
        return category.MaxQuantity > 0 && owned >= category.MaxQuantity;
    }

    /// <summary>
    /// Returns false so that a refusal can be logged and answered in one expression, as in the
    /// switch above.
    /// </summary>
    bool Refuse(string warning)
    {
        logger.LogWarning(warning);
        return false;
    }

    void ListenForBelongings()
    {
        // Kinds without an Owned source are skipped, so no list replaces their counts here.
        foreach (var kind in ItemKind.All) kind.Owned?.Listen(network, owned => Inventory[kind.Type] = owned);
        game.Heard<Server.ScrollConsumedMessage>().Listen(message =>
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
            // Cloned twice so that Selections and RemoteSelections are separate objects, and
            // replacing a choice in one does not alter the other.
            Selections = message.Selections.Clone();
            RemoteSelections = message.Selections.Clone();
            // Set before the event, so a listener may already call SaveSelections.
            hasSelections = true;
            OnSelectionsReceived.Raise(RemoteSelections);
        });
    }

    void UseUp(ItemType type, int id)
    {
        Inventory.RemoveItem(type, id);
        OnInventoryUpdated.Raise();
    }

    void UseUpAccountItem(Server.AccountItemConsumedMessage message)
    {
        var owned = Inventory.GetOwnedCountOfItem(ItemType.AccountItem, message.AccountItemId);
        // Takes off no more than brings the count down to what the server says remains. Owning 5
        // with 4 remaining and 1 consumed gives 1; if a full list has already lowered the count to
        // 4, it gives 0 and nothing is taken twice. A negative remainder counts as zero, so the
        // count cannot fall below zero here.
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
