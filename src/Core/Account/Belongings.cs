/*
 * Keeps the inventory, currencies and selections of the account in step with the server's
 * messages. Follow subscribes to them: full lists overwrite a kind, while notices of use go
 * through UseUp or UseUpAccountItem, which end by raising OnInventoryUpdated.
 */
namespace Hollowmere.Core;

/// <summary>What the player owns and wears. A full list replaces its kind and so corrects any drift; notices of use take from it.</summary>
sealed class Belongings(IUserService user, INetworkService network, IGameService game, ServiceLogger logger)
{
    public void Follow()
    {
        // Kinds without an Owned list are passed over.
        foreach (var kind in ItemKind.All) kind.Owned?.Listen(network, owned => user.Inventory[kind.Type] = owned);
        game.Heard<Server.ScrollConsumedMessage>().Listen(message =>
        {
            logger.Log($"Consuming scroll id: {message.ScrollId}");
            UseUp(ItemType.Scroll, message.ScrollId);
        });
        network.RegisterCallback<Server.TauntConsumedMessage>(message => UseUp(ItemType.Taunt, message.TauntId));
        network.RegisterCallback<Server.AccountItemConsumedMessage>(UseUpAccountItem);
        network.RegisterCallback<Server.UpdateTownPointsMessage>(message => user.SetTotal(CurrencyType.TownPoints, message.TownPoints));
        network.RegisterCallback<Server.UpdateMeritPointsMessage>(message => user.SetTotal(CurrencyType.MeritPoints, message.MeritPoints));
        network.RegisterCallback<Server.CurrencyMultiplierMessage>(message =>
        {
            user.UserInfo.CurrencyMultiplier[CurrencyType.TownPoints] = message.TownPoints;
            user.UserInfo.CurrencyMultiplier[CurrencyType.MeritPoints] = message.MeritPoints;
        });
        network.RegisterCallback<Server.SelectionSettingsMessage>(message =>
        {
            // Two separate clones, so that a change to the player's selections leaves the server's
            // version as it was, and the two can differ.
            user.Account.Selections = message.Selections.Clone();
            user.Account.RemoteSelections = message.Selections.Clone();
            // Set before the event, so that its listeners already find the selections marked as
            // known.
            user.Account.HasSelections = true;
            user.OnSelectionsReceived.Raise(user.RemoteSelections);
        });
    }

    void UseUp(ItemType type, int id)
    {
        user.Inventory.RemoveItem(type, id);
        user.OnInventoryUpdated.Raise();
    }

    void UseUpAccountItem(Server.AccountItemConsumedMessage message)
    {
        var owned = user.Inventory.GetOwnedCountOfItem(ItemType.AccountItem, message.AccountItemId);
        // Takes no more than was consumed and no more than the gap to the server's remainder,
        // which counts as 0 when negative. Owning 5 with 3 remaining and 1 consumed takes 1.
        // Owning 3 with 3 remaining takes nothing, as when a full list has already left the used
        // item out.
        var used = Math.Min(owned - Math.Max(0, message.QuantityRemaining), message.QuantityConsumed);
        if (used > 0) user.Inventory.AddItem(ItemType.AccountItem, message.AccountItemId, -used);
        // Raised even when nothing was taken away.
        user.OnInventoryUpdated.Raise();
    }
}
