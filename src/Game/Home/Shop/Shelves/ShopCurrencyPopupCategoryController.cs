/*
 * Narrows a category to the packs that cover a shortfall.
 */
namespace Hollowmere.Game;

/// <summary>The purses that hold more town points than are missing, the smallest first.</summary>
public sealed class ShopCurrencyPopupCategoryController : ShopCategoryController
{
    int paidCurrencyNeeded;

    public void Load(int paidCurrencyNeeded, Shop.Category category, int page)
    {
        // Stored first, because the base Load runs ApplyFilter, which reads it.
        this.paidCurrencyNeeded = paidCurrencyNeeded;
        Load(category, page);
    }

    protected override IEnumerable<Shop.CommonItemData> ApplyFilter(IEnumerable<Shop.CommonItemData> all)
    {
        // With 100 missing, a pack of exactly 100 is left out. At zero or less, every pack stays.
        var enough = all.Where(pack => paidCurrencyNeeded <= 0 || pack.PaidCurrencyValue > paidCurrencyNeeded).ToList();
        // The cast to int? makes Min give null for an empty list instead of throwing.
        var least = enough.Min(pack => (int?)pack.PaidCurrencyValue);
        // False sorts before true, so the smallest value leads. The others follow by ManualSortId,
        // not by size.
        return enough.OrderBy(pack => (pack.PaidCurrencyValue != least, pack.ManualSortId));
    }
}
