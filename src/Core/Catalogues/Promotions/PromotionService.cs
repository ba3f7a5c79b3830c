/*
 * Brings together the designs, which Load reads, and the offers, which arrive through the callback
 * that the constructor registers.
 */
using System.Xml.Linq;

namespace Hollowmere.Core;

public sealed class PromotionService : IPromotionService
{
    readonly ServiceLogger logger;
    List<PromotionInfo> designs = [];

    public PromotionService(INetworkService network, ServiceLogger logger)
    {
        this.logger = logger;
        network.RegisterCallback<Server.PresentPromotionMessage>(offer =>
        {
            // Stored before the signal is raised, so that a listener finds this offer in
            // CurrentPromotion. It replaces an earlier offer that was not yet cleared.
            CurrentPromotion = new(
                offer.PromotionId, offer.PromotionInstanceId, offer.Discount, offer.DurationSeconds, offer.ProductId);
            OnPromotionReceived.Raise(CurrentPromotion);
        });
    }

    public override void Load(XDocument data) => designs = [.. data.RootNamed("Promotions").Elements("Promotion")
        .Select(design => new PromotionInfo(design.IntOf("id"), design.TextOf("Name"), design.TextOf("File")))];

    /// <summary>
    /// A new list each time, so a caller that reorders it leaves the designs as they are.
    /// </summary>
    public override List<PromotionInfo> GetPromotions() => [.. designs];

    public override void ClearCurrentPromotion()
    {
        logger.Log("Clearing current promotion.");
        CurrentPromotion = null;
    }
}
