namespace Hollowmere.Core;

/// <summary>How many of each thing the player owns. Only scrolls and taunts are owned more than once.</summary>
public sealed class UserInventory
{
    public Dictionary<ItemType, Dictionary<int, int>> Items { get; } = [];

    /// <summary>The counts of one kind, by id.</summary>
    public Dictionary<int, int> this[ItemType type]
    {
        get => GetItems(type) ?? (Items[type] = []);
        set => Items[type] = value;
    }

    public Dictionary<int, int>? GetItems(ItemType type) => Items.GetValueOrDefault(type);

    public int GetOwnedCountOfItem(ItemType type, int id) => this[type].GetValueOrDefault(id);

    public bool OwnsItem(ItemType type, int id) => GetOwnedCountOfItem(type, id) > 0;

    public void AddItem(ItemType type, int id, int numberToAdd) => this[type][id] = GetOwnedCountOfItem(type, id) + numberToAdd;

    /// <summary>Adds to what the player owns. Of a thing that is not used up, there is never more than one.</summary>
    public void Add(ItemType type, int id, int count)
    {
        if (ItemKind.Of(type).IsCounted) AddItem(type, id, count);
        else AddIfNotOwned(type, id);
    }

    public void AddIfNotOwned(ItemType type, params ReadOnlySpan<int> ids)
    {
        foreach (var id in ids)
            if (!OwnsItem(type, id)) this[type][id] = 1;
    }

    public void RemoveItem(ItemType type, int id)
    {
        if (GetItems(type)?.GetValueOrDefault(id) > 0) this[type][id]--;
    }

    public void ResetInventory() => Items.Clear();
}
