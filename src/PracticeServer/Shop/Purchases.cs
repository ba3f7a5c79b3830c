using static Hollowmere.Protocol.ProductPurchaseResult;

namespace Hollowmere.PracticeServer;

/// <summary>Sells what the shop's catalogue lists, at its prices. What would cost real money is free here.</summary>
public sealed class Purchases
{
    const int MostAtOnce = 99, LongestReceipt = 16;

    readonly TownBase town;
    readonly PromotionsAndCodes promotions;
    readonly Cauldrons cauldrons;

    internal Purchases(TownBase town, PromotionsAndCodes promotions, Cauldrons cauldrons)
    {
        (this.town, this.promotions, this.cauldrons) = (town, promotions, cauldrons);
        town.On<Client.PurchaseProductMessage>((visitor, order) => Sell(visitor, order));
    }

    /// <summary>Adds a thing or some money to an account. Only money is told to the client here.</summary>
    public static void Grant(Account account, ProductItem item)
    {
        if (item.Type != ItemType.Currency) account.Give(item.Type, item.Id, item.Quantity);
        else account.Earn((CurrencyType)item.Id, item.Quantity);
    }

    public static ProductItem Money(CurrencyType currency, int amount) => new(ItemType.Currency, (int)currency, amount);

    void Sell(Visitor visitor, Client.PurchaseProductMessage order)
    {
        var result = new ProductPurchaseResult { Quantity = order.Quantity, Source = ResultSource.Shop, Category = ResultCategory.Item };
        var (productId, receipt) =
            order.ProductId.Split(PracticeStore.ReceiptMark) is [var id, var number] ? (id, number) : (order.ProductId, null);
        result.ProductId = StringUtils.TryParseNullable(productId) ?? 0;
        var isBooked = town.Succeeds(() => town.Accounts.Book(visitor, () => result.Code = receipt is null
            ? Fill(visitor.Account, productId, result) : Honour(receipt, visitor.Account, productId, result)));
        if (!isBooked) result.Code = ResultCode.NotAvailable;
        // Any answer would end the receipt. Without one the payment is credited at a later visit.
        if (isBooked || receipt is null) visitor.Send(new Server.ProductPurchaseResultMessage { Result = result });
    }

    /// <summary>The store hands a receipt in again if it has not heard the answer. So it is kept, but only if it has bought something.</summary>
    ResultCode Honour(string receipt, Account account, string productId, ProductPurchaseResult result)
    {
        if (receipt.Length is < 1 or > LongestReceipt || !receipt.All(char.IsAsciiHexDigit)) return ResultCode.UnknownProduct;
        if (account.Receipts.Contains(receipt)) return ResultCode.AlreadyOwned;
        var code = Fill(account, productId, result);
        if (code == ResultCode.Eligible) account.Receipts.Add(receipt);
        return code;
    }

    ResultCode Fill(Account account, string productId, ProductPurchaseResult result)
    {
        if (result.Quantity is < 1 or > MostAtOnce) return ResultCode.MaxQuantity;
        if (productId == Cauldrons.FreePotion)
        {
            result.Category = ResultCategory.Potion;
            if (!cauldrons.PourFreePotion(account)) return ResultCode.NotAvailable;
            result.Items.Add(new(ItemType.Potion, town.Catalogues.Shop.Products.GetValueOrDefault(productId)?.id ?? 0, 1));
            return ResultCode.Eligible;
        }
        var offered = promotions.WareBehind(account, productId);
        var ware = town.Catalogues.Shop.Products.GetValueOrDefault(productId) ?? offered;
        if (ware is null) return ResultCode.UnknownProduct;

        result.Category = ware.Kind.ResultCategory;
        if (ware == offered) (result.Source, result.Category) = (ResultSource.Promo, ResultCategory.Promotion);
        if (Objection(account, ware, result.Quantity) is { } objection) return objection;
        if (!Charge(account, ware, productId, result.Quantity)) return ResultCode.InsufficientFunds;
        result.Items.AddRange(Contents(ware));
        if (ware.Kind.Type == ItemType.Potion) cauldrons.Specialise(account, ware.id);
        else foreach (var item in result.Items) Grant(account, item with { Quantity = item.Quantity * result.Quantity });
        return ResultCode.Eligible;
    }

    ResultCode? Objection(Account account, Shop.CommonItemData ware, int quantity)
    {
        var kind = ware.Kind;
        var most = town.Catalogues.Shop.Categories.Find(category => category.Type == ware.ItemCategoryType)?.MaxQuantity ?? 0;
        if (kind.IsCounted) return most > 0 && account.CountOf(kind.Type, ware.id) + quantity > most ? ResultCode.MaxQuantity : null;
        if (quantity > 1) return ResultCode.MaxQuantity;
        if (kind.Type == ItemType.Potion) return cauldrons.PotionsFor(account).Contains(ware.id) ? null : ResultCode.NotAvailable;
        return town.Catalogues.HasNothingNewFor(account, ware) ? ResultCode.AlreadyOwned : null;
    }

    static bool Charge(Account account, Shop.CommonItemData ware, string productId, int quantity)
    {
        var currency = ware.CurrencyOf(productId);
        if (account.BuysForNothing || currency == CurrencyType.USD) return true;
        var (price, purse) = currency == CurrencyType.MeritPoints
            ? (ware.FreeCurrency * quantity, account.MeritPoints) : (ware.PaidCurrency * quantity, account.TownPoints);
        if (price <= purse) Grant(account, Money(currency, -price));
        return price <= purse;
    }

    IEnumerable<ProductItem> Contents(Shop.CommonItemData ware)
    {
        if (ware.ItemCategoryType == Shop.CategoryType.TownPoints) return [Money(CurrencyType.TownPoints, ware.PaidCurrencyValue)];
        return town.Catalogues.Shop.PartsOf(ware).Prepend(ware).Select(one => new ProductItem(one.Kind.Type, one.id, 1));
    }
}
