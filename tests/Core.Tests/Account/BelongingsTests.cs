namespace Hollowmere.Core.Tests;

public sealed class BelongingsTests : IDisposable
{
    readonly ServiceRig rig = new();
    readonly List<string> told = [];

    public BelongingsTests()
    {
        User.OnCurrencyUpdated.Listen((_, total) => told.Add($"{total}"));
        User.OnRedeemSucceeded.Listen((_, _) => told.Add("redeemed"));
        User.OnInventoryUpdated.Listen(() => told.Add("inventory"));
    }

    IUserService User => rig.Services.UserService;

    string Owned => string.Join(" ",
        from kind in User.Inventory.Items
        from item in kind.Value
        where item.Value > 0
        orderby kind.Key, item.Key
        select $"{kind.Key}{item.Key}{(item.Value > 1 ? $"x{item.Value}" : "")}");

    public void Dispose() => rig.Dispose();

    [Theory]
    [InlineData(4, 3, "Pet3", "redeemed inventory")]
    [InlineData(6, 500, "", "500 redeemed")]
    [InlineData(10, 0, "Character24 House18 Background9 Pet16 Pack1 LobbyIcon2", "2760 redeemed inventory")]
    [InlineData(18, 0, "Character37 Character38 Scroll62x30 Scroll63x30", "redeemed inventory")]
    [InlineData(23, 2, "AccountItem2", "redeemed")]
    [InlineData(23, 9, "", "")]
    [InlineData(24, 1, "", "")]
    public void ACodeGivesWhatItsKindSays(int kind, int id, string owned, string events)
    {
        rig.Hear(new Server.RedeemMessage { Result = RedeemResult.Success, ItemType = kind, ItemId = id });

        Assert.Equal((owned, events), (Owned, string.Join(" ", told)));
    }

    [Theory]
    [InlineData(ProductPurchaseResult.ResultCode.Eligible, "Character7 Scroll5x60")]
    [InlineData(ProductPurchaseResult.ResultCode.InsufficientFunds, "")]
    public void PurchasesStackOnlyWhatIsUsedUp(ProductPurchaseResult.ResultCode code, string owned)
    {
        var purchase = new Server.ProductPurchaseResultMessage
        {
            Result = new()
            {
                Code = code, Quantity = 3, Source = ProductPurchaseResult.ResultSource.Shop,
                Category = ProductPurchaseResult.ResultCategory.Item, Items = [new(16, 5, 10), new(1, 7, 1), new(24, 1, 100)],
            },
        };
        rig.Hear(purchase, purchase);

        Assert.Equal(owned, Owned);
    }

    [Fact]
    public void UsingUpNeverGoesBelowWhatRemainsAndAFullListCorrectsAll()
    {
        User.Inventory.AddItem(UserItemType.AccountItem, 2, 3);
        User.Inventory.AddItem(UserItemType.Pet, 9, 1);

        rig.Hear(
            new Server.AccountItemConsumedMessage { AccountItemId = 2, QuantityConsumed = 5, QuantityRemaining = 1 },
            new Server.ScrollConsumedMessage { ScrollId = 4 },
            new Server.PurchasedPetsMessage { pets = [1, 1] });

        Assert.Equal("Pet1 AccountItem2", Owned);
        Assert.Equal(0, User.Inventory.GetOwnedCountOfItem(UserItemType.Scroll, 4));
    }

    [Theory]
    [InlineData(3, 0, "Pet23", 1, 0, 1300)]
    [InlineData(1, 200, "", 1, 200, 200)]
    [InlineData(6, 0, "", 0, 0, 1300)]
    public void ReferralsAreRewarded(int award, int points, string owned, int counted, int total, int shown)
    {
        rig.Hear(new Server.ReferAFriendUpdateMessage { awardType = award, townpointsAwarded = points });

        Assert.Equal((owned, counted), (Owned, User.Statistics.FriendsReferred));
        Assert.Equal(
            (total, shown), (User.UserInfo.CurrencyTotal[CurrencyType.TownPoints], User.CurrentFriendReferralAward!.TownPointsAwarded));
    }

    [Fact]
    public void TheDailyBonusCountsDownFromTheLastWin()
    {
        rig.Hear(new Server.LastBonusWinTimeMessage { LastBonusWinTime = 3600 });
        rig.Clock.Turn(200);

        Assert.Equal(79_000, User.DailyBonusWinTimeRemaining);
    }
}
