/*
 * Holds the ItemKind table against the enums, the string tables and the inventory, so that a new
 * item type cannot be added by halves. The tests walk through ItemKind.All and pick rows by what
 * they offer: IsSold, Owned or Choice. A new row is therefore checked without a change here, but a
 * new type or shelf without a row must be listed as an exception.
 */
namespace Hollowmere.Core.Tests;

public sealed class ItemKindTests
{
    // What is granted without being a thing of its own: an empty line, an offer, and a feature that comes with a pack.
    static readonly ItemType[] WithoutARow = [ItemType.Default, ItemType.Promotion, ItemType.AccountFeature];

    [Fact]
    public void Every_type_has_one_row_and_every_shelf_one_kind()
    {
        // Both sides are sorted but not made distinct, so a type with two rows fails just as one
        // with none does.
        Assert.Equal(Enum.GetValues<ItemType>().Except(WithoutARow).Order(), ItemKind.All.Select(kind => kind.Type).Order());
        Assert.Equal(
            Enum.GetValues<Shop.CategoryType>()
                .Except([Shop.CategoryType.Undefined, Shop.CategoryType.RedeemCode, Shop.CategoryType.DailyDeal]).Order(),
            ItemKind.All.Where(kind => kind.IsSold).Select(kind => kind.Shelf).Order());
    }

    [Theory]
    [InlineData("en")]
    [InlineData("de")]
    public void Every_ware_can_be_named_and_what_is_kept_is_celebrated(string language)
    {
        var texts = StringTable.Read(ContentFolder.Find().Read($"XMLData/StringTable.{language}.xml")!).Texts;
        var sold = ItemKind.All.Where(kind => kind.IsSold).ToList();

        // The D format writes the number of the type, so the text keys end in numbers and not in
        // names.
        Assert.All(sold, kind => Assert.Contains($"GUI_PRODUCT_TYPE_NAME_{kind.Type:D}", texts.Keys));
        Assert.All(sold.Where(kind => kind.IsCounted || kind.Choice is not null),
            kind => Assert.Contains($"GUI_SUCCESS_PURCHASE_{kind.Type:D}", texts.Keys));
    }

    [Fact]
    public void Every_list_of_belongings_is_heard_as_it_is_written()
    {
        using var rig = new ServiceRig();
        var inventory = rig.Services.UserService.Inventory;
        foreach (var kind in ItemKind.All.Where(kind => kind.Owned is not null))
        {
            // A counted kind carries 5 to show that amounts survive the trip; the others only tell
            // owned from not owned, which is 1.
            Dictionary<int, int> owned = new() { [3] = kind.IsCounted ? 5 : 1, [4] = 1 };
            rig.Hear(kind.Owned!.Write(owned));

            Assert.Equal(owned, inventory[kind.Type]);
        }
    }

    [Fact]
    public void What_is_worn_has_a_place_of_its_own_and_a_name()
    {
        using var rig = new ServiceRig();
        var (worn, drawers) = (new UserSelections(), ItemKind.All.Where(kind => kind.Choice is not null).ToList());
        // Choice gives a reference into the selections, so it can be assigned to. All are written
        // before any is read: two kinds sharing one field would both show the later index.
        foreach (var (index, kind) in drawers.Index()) kind.Choice!(worn) = index;

        Assert.Equal(Enumerable.Range(0, drawers.Count), drawers.Select(kind => kind.Choice!(worn)));
        Assert.All(drawers, kind => Assert.NotEmpty(kind.Heading));
        Assert.All(drawers, kind => Assert.NotNull(kind.Customization));
    }
}
