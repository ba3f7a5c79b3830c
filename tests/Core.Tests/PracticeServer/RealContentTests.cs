namespace Hollowmere.Core.Tests;

/// <summary>The town and the content that comes with the program must fit each other.</summary>
public sealed class RealContentTests : IDisposable
{
    readonly TownRig rig = new();

    public void Dispose() => rig.Dispose();

    [Fact]
    public void EveryProductCanBeOrderedAndEveryGiftExists()
    {
        var (ann, account, shop) = (rig.LogIn("Ann"), rig.AccountOf("Ann"), rig.Town.Catalogues.Shop);
        (account.TownPoints, account.MeritPoints) = (1_000_000, 1_000_000);
        foreach (var code in Offers.Codes.Keys) ann.Ask<Server.RedeemMessage>(new Client.RedeemCodeMessage(code));
        foreach (var id in shop.Products.Keys) ann.Ask<Server.ProductPurchaseResultMessage>(new Client.PurchaseProductMessage(id, 1));

        var listed = shop.Items.SelectMany(kind => kind.Value.Keys.Select(id => (Market.KindOf(kind.Key), id)));
        var owned = account.Belongings.SelectMany(kind => kind.Value.Keys.Select(id => (kind.Key, id)));
        var keepsakes = shop.Products.Values
            .Where(ware => ware.ItemCategoryType is not (Shop.CategoryType.TownPoints or Shop.CategoryType.Potion));
        Assert.Empty(owned.Except(listed));
        Assert.All(keepsakes, ware => Assert.True(account.Owns(Market.KindOf(ware.ItemCategoryType), ware.id)));
    }

    [Fact]
    public void AFirstWinIsCountedAndHonoured()
    {
        var ann = rig.LogIn("Ann");
        rig.Town.Chronicle.Book(rig.AccountOf("Ann"), rig.Town.Rules.GameModes[GameModeIds.Classic], EndGameResult.Win, RoleIds.Doctor);

        Assert.Equal([1, 1, 0, 0, 0, 0, 1],
            ann.Ask<Server.PlayerStatisticsMessage>(new Client.RequestPlayerStatisticsMessage()).stats.Take(7));
        Assert.Equal([1, 2, 101], ann.Last<Server.EarnedAchievementsMessage>().achievements);
    }
}
