/*
 * Declares an abstract base without members, from which PromotionService derives.
 */
namespace Hollowmere.Core;

public abstract class IPromotionService;
