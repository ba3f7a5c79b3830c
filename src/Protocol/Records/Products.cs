/*
 * Describes how a purchase or a redeemed code ended, where it came from and which items it
 * granted.
 */
namespace Hollowmere.Protocol;

public enum RedeemResult { Failed = 1, AlreadyUsed, Success }

/// <summary>One line of what was granted.</summary>
public record struct ProductItem(ItemType Type, int Id, int Quantity)
{
    /// <summary>
    /// Declared as fields in place of the record's own properties, because Fields passes them by
    /// ref, which a property does not allow.
    /// </summary>
    public ItemType Type = Type;
    public int Id = Id;
    public int Quantity = Quantity;

    internal static void Fields(ref Wire pieces, ref ProductItem item)
    {
        pieces.Number(ref item.Type);
        pieces.Number(ref item.Id);
        pieces.Number(ref item.Quantity);
    }
}

public sealed class ProductPurchaseResult
{
    public enum ResultSource { Shop = 1, Promo, Redeem, Gift }

    /// <summary>Eligible means that the purchase went through.</summary>
    public enum ResultCode
    {
        /// <summary>
        /// The unused member holds the value 3, which keeps InsufficientFunds at 4 and Eligible at
        /// 5.
        /// </summary>
        AlreadyOwned = 1, UnknownProduct, _UNUSED_InvalidPrice, InsufficientFunds, Eligible, MaxQuantity, NotAvailable,
    }

    public enum ResultCategory { Item = 1, Pack, Currency, Promotion, Potion }

    public int ProductId;
    public int Quantity;
    public ResultSource Source;
    public int SourceData;
    public ResultCode Code;
    public ResultCategory Category;
    public List<ProductItem> Items = [];
}
