namespace Hollowmere.Core;

/// <summary>How many of each thing the player owns. Only scrolls and taunts are owned more than once.</summary>
public sealed class UserInventory
{
    public Dictionary<UserItemType, Dictionary<int, int>> Items { get; } = [];

    /// <summary>The counts of one kind, by id.</summary>
    public Dictionary<int, int> this[UserItemType type]
    {
        get => GetItems(type) ?? (Items[type] = []);
        set => Items[type] = value;
    }

    public Dictionary<int, int>? GetItems(UserItemType type) => Items.GetValueOrDefault(type);

    public int GetOwnedCountOfItem(UserItemType type, int id) => this[type].GetValueOrDefault(id);

    public bool OwnsItem(UserItemType type, int id) => GetOwnedCountOfItem(type, id) > 0;

    public void AddItem(UserItemType type, int id, int numberToAdd) => this[type][id] = GetOwnedCountOfItem(type, id) + numberToAdd;

    public void AddIfNotOwned(UserItemType type, params ReadOnlySpan<int> ids)
    {
        foreach (var id in ids)
            if (!OwnsItem(type, id)) this[type][id] = 1;
    }

    public void RemoveItem(UserItemType type, int id)
    {
        if (GetItems(type)?.GetValueOrDefault(id) > 0) this[type][id]--;
    }

    public void ResetInventory() => Items.Clear();
}
