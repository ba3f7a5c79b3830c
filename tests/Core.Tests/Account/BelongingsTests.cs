/*
 * Checks how server messages change what an account owns, and which events they raise. The tests
 * feed messages through rig.Hear and then compare Owned, a text form of the inventory, with what
 * is expected, or read a value from User. The listeners set up in the constructor write to told,
 * so its order is the order of the events. xUnit builds a new instance for each case, so the
 * inventory and the list start afresh.
 */
using System.Xml.Linq;

namespace Hollowmere.Core.Tests;

public sealed class BelongingsTests : IDisposable
{
    readonly ServiceRig rig = new();
    readonly List<string> told = [];

    public BelongingsTests()
    {
        // Notes the new total, not the gain.
        User.OnCurrencyUpdated.Listen((_, total) => told.Add($"{total}"));
        User.OnRedeemSucceeded.Listen((_, _) => told.Add("redeemed"));
        User.OnInventoryUpdated.Listen(() => told.Add("inventory"));
    }

    IUserService User => rig.Services.UserService;

    /// <summary>
    /// Writes kind, id and, above 1, the count: 60 of scroll 5 become "Scroll5x60", a single pet 9
    /// "Pet9". Counts of 0 are left out, and sorting makes the text independent of the order in
    /// which things were added.
    /// </summary>
    string Owned => string.Join(" ",
        from kind in User.Inventory.Items
        from item in kind.Value
        where item.Value > 0
        orderby kind.Key, item.Key
        select $"{kind.Key}{item.Key}{(item.Value > 1 ? $"x{item.Value}" : "")}");

    public void Dispose() => rig.Dispose();

    /// <summary>
    /// The result is Success in each row, so only kind and id decide. A currency total is told
    /// before "redeemed", and the inventory after it. Rows without events show that a kind or id
    /// which gives nothing is not reported as redeemed either; kind 7 is told although nothing is
    /// added to the inventory.
    /// </summary>
    [Theory]
    [InlineData(4, 3, "Pet3", "redeemed inventory")]
    [InlineData(6, 500, "", "500 redeemed")]
    [InlineData(10, 0, "Character24 House18 Background9 Pet16 Pack1 LobbyIcon2", "2760 redeemed inventory")]
    [InlineData(18, 0, "Character37 Character38 Scroll62x30 Scroll63x30", "redeemed inventory")]
    [InlineData(7, 214, "", "redeemed")]
    [InlineData(25, 0, "Character73 Pet51", "7000 redeemed inventory")]
    [InlineData(28, 1, "", "")]
    [InlineData(23, 2, "AccountItem2", "redeemed")]
    [InlineData(23, 9, "", "")]
    [InlineData(24, 1, "", "")]
    public void A_code_gives_what_its_kind_says(int kind, int id, string owned, string events)
    {
        rig.Hear(new Server.RedeemMessage { Result = RedeemResult.Success, ItemType = kind, ItemId = id });

        Assert.Equal((owned, events), (Owned, string.Join(" ", told)));
    }

    [Theory]
    [InlineData(ProductPurchaseResult.ResultCode.Eligible, "Character7 Scroll5x60")]
    [InlineData(ProductPurchaseResult.ResultCode.InsufficientFunds, "")]
    public void Purchases_stack_only_what_is_used_up(ProductPurchaseResult.ResultCode code, string owned)
    {
        var purchase = new Server.ProductPurchaseResultMessage
        {
            Result = new()
            {
                Code = code, Quantity = 3, Source = ProductPurchaseResult.ResultSource.Shop,
                Category = ProductPurchaseResult.ResultCategory.Item,
                Items = [new(ItemType.Scroll, 5, 10), new(ItemType.Character, 7, 1), new(ItemType.Currency, 1, 100)],
            },
        };
        // The same purchase is heard twice: scrolls add up to 10 x 3 x 2 = 60, while the character
        // stays at one.
        rig.Hear(purchase, purchase);

        Assert.Equal(owned, Owned);
    }

    [Fact]
    public void Using_up_never_goes_below_what_remains_and_a_full_list_corrects_all()
    {
        User.Inventory.AddItem(ItemType.AccountItem, 2, 3);
        User.Inventory.AddItem(ItemType.Pet, 9, 1);

        // The remaining count wins over the consumed one: 3 less 5 would be -2, but 1 is kept. The
        // scroll was never owned and stays at 0. The pet list replaces what was there, so pet 9
        // goes, and pet 1, listed twice, counts once.
        rig.Hear(
            new Server.AccountItemConsumedMessage { AccountItemId = 2, QuantityConsumed = 5, QuantityRemaining = 1 },
            new Server.ScrollConsumedMessage { ScrollId = 4 },
            new Server.PurchasedPetsMessage { pets = [1, 1] });

        Assert.Equal("Pet1 AccountItem2", Owned);
        Assert.Equal(0, User.Inventory.GetOwnedCountOfItem(ItemType.Scroll, 4));
    }

    /// <summary>
    /// The last row gives and counts nothing, yet an award is still shown. With 0 points in the
    /// message 1300 are shown, though the purse gets none.
    /// </summary>
    [Theory]
    [InlineData(3, 0, "Pet23", 1, 0, 1300)]
    [InlineData(1, 200, "", 1, 200, 200)]
    [InlineData(6, 0, "", 0, 0, 1300)]
    public void Referrals_are_rewarded(int award, int points, string owned, int counted, int total, int shown)
    {
        rig.Hear(new Server.ReferAFriendUpdateMessage { awardType = award, townpointsAwarded = points });

        Assert.Equal((owned, counted), (Owned, User.Statistics.FriendsReferred));
        Assert.Equal(
            (total, shown), (User.UserInfo.CurrencyTotal[CurrencyType.TownPoints], User.CurrentFriendReferralAward!.TownPointsAwarded));
    }

    [Fact]
    public void The_daily_bonus_counts_down_from_the_last_win()
    {
        rig.Hear(new Server.LastBonusWinTimeMessage { LastBonusWinTime = 3600 });
        // No second message follows, so the remaining time has to move with the clock alone.
        rig.Clock.Turn(200);

        Assert.Equal(79_000, User.DailyBonusWinTimeRemaining);
    }

    /// <summary>
    /// Each award is two of id 3. Taunts and scrolls stack to 2, whereas pets and packs stay at
    /// one, even when the pet comes twice. Four awards raise one event, and awards that leave the
    /// inventory as it was raise none.
    /// </summary>
    [Theory]
    [InlineData(new[] { ItemType.Taunt, ItemType.Currency }, "Taunt3x2", "inventory")]
    [InlineData(new[] { ItemType.Pack, ItemType.Pet, ItemType.Pet, ItemType.Scroll }, "Pet3 Pack3 Scroll3x2", "inventory")]
    [InlineData(new[] { ItemType.AccountItem, ItemType.Currency, ItemType.Potion }, "", "")]
    [InlineData(new ItemType[0], "", "")]
    public void A_cauldrons_awards_are_taken_and_told_once(ItemType[] kinds, string owned, string events)
    {
        rig.Hear(new Server.CauldronStatusMessage { Awards = [.. kinds.Select(kind => new ProductItem(kind, 3, 2))] });

        Assert.Equal((owned, events), (Owned, string.Join(" ", told)));
    }

    /// <summary>
    /// Town points pay the 500 and merit points the 600, so 1000 buy two or one. The largest
    /// quantity guards against overflow: 500 times int.MaxValue wraps to -500 in 32 bits, which
    /// would seem affordable. The ware has no price in USD, so that is refused.
    /// </summary>
    [Theory]
    [InlineData(CurrencyType.TownPoints, 2, true)]
    [InlineData(CurrencyType.TownPoints, 3, false)]
    [InlineData(CurrencyType.TownPoints, int.MaxValue, false)]
    [InlineData(CurrencyType.MeritPoints, 1, true)]
    [InlineData(CurrencyType.MeritPoints, 2, false)]
    [InlineData(CurrencyType.USD, 1, false)]
    public void Each_price_is_paid_from_its_own_purse(CurrencyType currency, int quantity, bool isAffordable)
    {
        var ware = XElement.Parse("<Pet><PaidCurrency>500</PaidCurrency><FreeCurrency>600</FreeCurrency></Pet>");
        rig.Hear(new Server.UpdateTownPointsMessage { TownPoints = 1000 }, new Server.UpdateMeritPointsMessage { MeritPoints = 1000 });

        Assert.Equal(isAffordable, User.HasEnoughCurrencyForPurchase(new(ware, ItemKind.Of(ItemType.Pet)), currency, quantity));
    }

    /// <summary>
    /// Four scrolls are full at a limit of 4 but not at 5, and a house that is not owned is not
    /// full at 1. A limit of 0 means none, except that an account item which is not consumable is
    /// full once it is owned.
    /// </summary>
    [Theory]
    [InlineData(ItemType.Pet, 1, false, true)]
    [InlineData(ItemType.Pet, 0, false, false)]
    [InlineData(ItemType.House, 1, false, false)]
    [InlineData(ItemType.Scroll, 4, true, true)]
    [InlineData(ItemType.Scroll, 5, true, false)]
    [InlineData(ItemType.AccountItem, 1, true, true)]
    [InlineData(ItemType.AccountItem, 0, true, false)]
    [InlineData(ItemType.AccountItem, 0, false, true)]
    public void A_category_says_how_many_may_be_owned(ItemType type, int most, bool isConsumable, bool isFull)
    {
        foreach (var owned in (ItemType[])[ItemType.Pet, ItemType.Scroll, ItemType.AccountItem]) User.Inventory.Add(owned, 3, 4);
        var category = new XElement("Category", new XElement("MaxQuantity", most));
        var ware = new XElement("Ware", new XElement("id", 3), new XElement("Consumable", isConsumable));

        Assert.Equal(isFull, User.IsMaxOwned(new(category), new(ware, ItemKind.Of(type))));
    }

    [Fact]
    public void Achievements_are_told_whole_and_only_if_one_is_new()
    {
        User.OnEarnedAchievements.Listen(ids => told.Add(string.Join(",", ids)));

        // The second list holds nothing new and is silent. The third is told with the 2 that was
        // already known, while EarnedAchievements keeps each id once.
        foreach (var ids in (List<int>[])[[1, 2], [2], [2, 3]]) rig.Hear(new Server.EarnedAchievementsMessage { achievements = ids });

        Assert.Equal(["1,2", "2,3"], told);
        Assert.Equal([1, 2, 3], User.EarnedAchievements);
    }
}
