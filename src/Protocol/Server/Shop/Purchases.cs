/*
 * Carries the outcomes of purchases and redemptions, and a few signals to the shop. A Fields
 * method names its values in wire order and runs for reading and writing alike. Values read early
 * can decide whether later ones follow.
 */
namespace Hollowmere.Protocol.Server;

public sealed class ProductPurchaseResultMessage() : BaseMessage(MessageType.ProductPurchaseResult)
{
    public ProductPurchaseResult Result = new();

    protected override void Fields(ref Wire wire)
    {
        var pieces = wire.Split(',');
        // Text that is no number reads as 0 here, while Source, Code and Category throw; a missing
        // piece throws for either kind.
        pieces.LenientNumber(ref Result.ProductId);
        pieces.LenientNumber(ref Result.Quantity);
        pieces.Number(ref Result.Source);
        pieces.LenientNumber(ref Result.SourceData);
        pieces.Number(ref Result.Code);
        pieces.Number(ref Result.Category);
        // Code must be read before this test. Items use up the remaining comma pieces, and with
        // another code none are read or written.
        if (Result.Code == ProductPurchaseResult.ResultCode.Eligible) pieces.Each(Result.Items, ProductItem.Fields);
    }
}

public sealed class RedeemMessage() : BaseMessage(MessageType.RedeemMessage)
{
    public RedeemResult Result;
    public int ItemType;
    public int ItemId;

    protected override void Fields(ref Wire wire)
    {
        wire.Raw(ref Result);
        // Writing stops here when ItemType is 0, reading when the payload has ended.
        if (!wire.Has(ItemType != 0)) return;
        wire.Raw(ref ItemType);
        wire.Split(',').Number(ref ItemId);
    }
}

public sealed class AccountItemConsumedMessage() : BaseMessage(MessageType.AccountItemConsumed)
{
    public int AccountItemId;
    public int QuantityConsumed;
    public int QuantityRemaining;

    protected override void Fields(ref Wire wire)
    {
        var pieces = wire.Split(',');
        pieces.Number(ref AccountItemId);
        pieces.Number(ref QuantityConsumed);
        pieces.Number(ref QuantityRemaining);
    }
}

public sealed class PaymentWallShowExternalPageMessage() : BaseMessage(MessageType.ExternalPurchase)
{
    public string Url = "";

    public override bool HoldsSecrets => true;

    protected override void Fields(ref Wire wire) => wire.Text(ref Url);
}

public sealed class EnableShopButtonsMessage() : BaseMessage(MessageType.EnableShopButtons);
