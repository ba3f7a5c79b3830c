/*
 * Gives IPromotionService a concrete class that adds nothing to it.
 */
namespace Hollowmere.Core;

public sealed class PromotionService : IPromotionService;
