/*
 * Carries two shop messages as comma-separated text. Each Fields method serves both directions,
 * since the Wire decides whether a call reads or writes. The order of the calls is therefore the
 * format itself, and moving one changes both sides at once.
 */
namespace Hollowmere.Protocol.Server;

public sealed class CauldronStatusMessage() : BaseMessage(MessageType.CauldronStatus)
{
    public int CauldronType;
    public int Progress;
    public int ProgressTarget;
    public bool IsCompleted;
    public int CooldownSeconds;
    public List<int> AvailablePotions = [];
    public List<ProductItem> Awards = [];

    protected override void Fields(ref Wire wire)
    {
        var pieces = wire.Split(',');
        pieces.Number(ref CauldronType);
        pieces.Number(ref Progress);
        pieces.Number(ref ProgressTarget);
        // Digits gives back the number it wrote or read: 0 is false, 7 is true, and 256 or -1
        // throws.
        var completed = pieces.Digits(IsCompleted ? 1 : 0);
        IsCompleted = completed is >= 0 and <= 255 ? completed != 0 : throw new FormatException("A flag is out of range.");
        pieces.Number(ref CooldownSeconds);
        // Both lists take one comma piece each, even when empty, so later pieces keep their place:
        // "3*5" gives two ids.
        pieces.NoneOrEach('*', AvailablePotions, (ref potions, ref id) => potions.Number(ref id));
        pieces.NoneOrEach('*', Awards, (ref awards, ref item) =>
        {
            var award = awards.Split('|');
            ProductItem.Fields(ref award, ref item);
        });
    }
}

public sealed class PresentPromotionMessage() : BaseMessage(MessageType.PresentPromotion)
{
    public int PromotionId;
    public int PromotionInstanceId;
    public float Discount;
    public int DurationSeconds;
    public string ProductId = "";

    protected override void Fields(ref Wire wire)
    {
        var pieces = wire.Split(',');
        pieces.Number(ref PromotionId);
        pieces.Number(ref PromotionInstanceId);
        pieces.Fraction(ref Discount);
        pieces.Number(ref DurationSeconds);
        pieces.Text(ref ProductId);
    }
}
