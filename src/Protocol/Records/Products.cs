namespace Hollowmere.Protocol;

public enum RedeemResult { Failed = 1, AlreadyUsed, Success }

/// <summary>One line of what was granted. Its type is an <see cref="ItemType"/>.</summary>
public record struct ProductItem(int Type, int Id, int Quantity)
{
    public enum ItemType
    {
        Default = 0, Character = 1, House = 2, Background = 3, Pet = 4, Pack = 5, LobbyIcon = 8, DeathAnimation = 9, Scroll = 16,
        AccountItem = 23, Currency = 24, Taunt = 25, Potion = 26, Promotion = 98, AccountFeature = 99,
    }

    public int Type = Type;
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
