/*
 * Chooses and orders the market's wares. A new value for the search, the owned switch or the order
 * reloads the category from page 1, and the base class then calls back into ApplyFilter for the
 * new list.
 */
namespace Hollowmere.Game;

/// <summary>The market's shelves: what the player has searched for, in the order that he has chosen.</summary>
public sealed class ShopCommonCategoryController : ShopCategoryController
{
    public enum SortOrder { Alphabetical = 1, Chronological }

    public string Filter { get; set => Change(ref field, value); } = "";
    public bool HideOwned { get; set => Change(ref field, value); }
    public SortOrder Sorting { get; set => Change(ref field, value); } = SortOrder.Chronological;

    protected override IEnumerable<Shop.CommonItemData> ApplyFilter(IEnumerable<Shop.CommonItemData> all)
    {
        // A ware with a blank name passes whatever is searched for.
        var kept = all.Where(item => item.IsForTheMarket && !(HideOwned && item.IsMaxOwned)
            && (string.IsNullOrWhiteSpace(item.Name) || Alphabet.Finds(Filter, item.Name)));
        // The category's own order overrules Sorting. Load sets Category before it filters, so it
        // is not null here.
        if (Category!.ManualSort) return kept.OrderBy(item => item.ManualSortId);
        // By time, the promotional type weighs more than the id: (3, 10) stands before (2, 99).
        return Sorting == SortOrder.Alphabetical
            ? kept.OrderBy(item => item.Name, Alphabet.Order)
            : kept.OrderByDescending(item => (item.PromotionalItemType, item.id));
    }

    void Change<T>(ref T choice, T value)
    {
        // Before the first Load a choice is only stored, and that Load applies it.
        if (Equals(choice, value)) return;
        choice = value;
        if (Category is not null) Load(Category, page: 1);
    }
}
