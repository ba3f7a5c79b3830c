using static Hollowmere.Protocol.ProductPurchaseResult;

namespace Hollowmere.Core.Tests;

/// <summary>What is bought for real money comes with a receipt.</summary>
public sealed class ReceiptTests : IDisposable
{
    readonly TownRig rig = new();

    public void Dispose() => rig.Dispose();

    [Fact]
    public void A_receipt_buys_once_a_made_up_one_is_not_kept_and_a_full_purse_stays_full()
    {
        var ann = rig.LogIn("Ann");
        var purse = rig.Town.Catalogues.Shop.Products.First(ware => ware.Value.ItemCategoryType == Shop.CategoryType.TownPoints).Key;
        var account = rig.AccountOf("Ann");
        account.TownPoints = int.MaxValue - 1;

        string[] orders = [$"{purse}#1f", $"{purse}#1f", $"{purse}#xyz", $"{purse}#{new string('a', 17)}", "nothing#2f", $"{purse}#"];
        var codes = orders.Select(order =>
            ann.Ask<Server.ProductPurchaseResultMessage>(new Client.PurchaseProductMessage(order, 1)).Result.Code);

        Assert.Equal([ResultCode.Eligible, ResultCode.AlreadyOwned, .. Enumerable.Repeat(ResultCode.UnknownProduct, 4)], codes);
        Assert.Equal("1f", Assert.Single(account.Receipts));
        Assert.Equal(int.MaxValue, account.TownPoints);
    }
}
