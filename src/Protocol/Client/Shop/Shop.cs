namespace Hollowmere.Protocol.Client;

public sealed class PurchaseProductMessage(string productId, int quantity) : BaseMessage
{
    public string ProductId = productId;
    public int Quantity = quantity;

    public override MessageType MessageId => MessageType.PurchaseProduct;

    protected override void Fields(ref Wire wire)
    {
        var pieces = wire.Split(',');
        pieces.Text(ref ProductId);
        pieces.Number(ref Quantity);
    }
}

public sealed class RedeemCodeMessage(string redeemCode) : BaseMessage
{
    public string RedeemCode = redeemCode;

    public override MessageType MessageId => MessageType.RedeemCode;
    public override bool HoldsSecrets => true;

    protected override void Fields(ref Wire wire) => wire.Text(ref RedeemCode);
}

public sealed class RequestCauldronStatusMessage : BaseMessage
{
    public override MessageType MessageId => MessageType.RequestCauldronStatus;
}

public sealed class CauldronCompleteMessage : BaseMessage
{
    public override MessageType MessageId => MessageType.CauldronComplete;
}
