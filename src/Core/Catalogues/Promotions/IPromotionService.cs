using System.Xml.Linq;

namespace Hollowmere.Core;

/// <summary>Timed offers: their designs come from the catalogue, the offers themselves from the server.</summary>
public abstract class IPromotionService : ILoaded<XDocument>
{
    public Signal<PromotionDetails> OnPromotionReceived { get; } = new();

    /// <summary>The last offer, until it has been shown and cleared.</summary>
    public PromotionDetails? CurrentPromotion { get; protected set; }

    public abstract void Load(XDocument data);

    public abstract List<PromotionInfo> GetPromotions();

    public PromotionInfo? GetPromotionInfo(int id) => GetPromotions().Find(design => design.id == id);

    public abstract void ClearCurrentPromotion();

    /// <summary>A design; its file is the popup's page.</summary>
    public sealed record PromotionInfo(int id, string name, string file);

    /// <summary>An offer; <paramref name="PromotionId"/> names its design.</summary>
    public sealed record PromotionDetails(int PromotionId, int PromotionInstanceId, float Discount, int DurationSeconds, string ProductId);
}
