/*
 * Picks the store that fits the client's platform, with NullStore for those not listed.
 */
namespace Hollowmere.Core;

/// <summary>What a store speaks to. Without a platform store it never opens.</summary>
public sealed record StoreSurroundings(IShopService Shop, IUserService User, IPlatformStore? Platform, Clock Clock, ServiceLogger Logger);

public static class Stores
{
    /// <summary>
    /// Steam gets the practice store only if a platform store is present. The Steam service comes
    /// as a function, so it is not fetched until a payment is cancelled.
    /// </summary>
    public static IStore For(Client.Platform platform, StoreSurroundings around, Func<ISteamService> steam) => platform switch
    {
        Client.Platform.ANDROID => new GooglePlayStore(around),
        Client.Platform.IOS => new AppleStore(around),
        Client.Platform.WEB => new PaymentWallStore(around.Logger),
        Client.Platform.STEAM => around.Platform is null ? new SteamStore(around.Logger) : new PracticeSteamStore(around, steam),
        _ => new NullStore(around.Logger),
    };
}
