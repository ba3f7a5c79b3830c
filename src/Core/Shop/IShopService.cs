namespace Hollowmere.Core;

public abstract class IShopService;
