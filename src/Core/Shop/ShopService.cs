namespace Hollowmere.Core;

public sealed class ShopService : IShopService;
