namespace Hollowmere.PracticeServer;

/// <summary>What the town gives away: codes, each once to an account, and timed offers.</summary>
public sealed class PromotionsAndCodes
{
    /// <summary>The client sends only codes of twenty letters, and reads the type as <see cref="RedeemGift.Of"/> does.</summary>
    public static readonly IReadOnlyDictionary<string, (int Type, int Id)> Codes = new Dictionary<string, (int, int)>
    {
        ["WELCOMEINTOOURHAMLET"] = (RedeemGift.TownPointsKind, 500),
        ["LAMPLIGHTINTHEWINDOW"] = ((int)ItemType.LobbyIcon, 11),
        ["ASTRAYGOOSEFOLLOWSME"] = ((int)ItemType.Pet, 2),
        ["FOUNDERSOFHOLLOWMERE"] = (RedeemGift.AchievementKind, 214),
    };

    readonly TownBase town;
    readonly Dictionary<Account, (string ProductId, DateTime Until)> open = [];
    int presentations;

    internal PromotionsAndCodes(TownBase town)
    {
        this.town = town;
        town.On<Client.RedeemCodeMessage>((visitor, message) => visitor.Send(RedeemCode(visitor.Account, message.RedeemCode)));
        town.OnArrived.Listen(visitor => WelcomeBack(visitor.Account));
    }

    public void Present(Account account, int promotionId, string productId, float discount = 0.25f, int seconds = 3600)
    {
        open[account] = (productId, town.Clock.UtcNow.AddSeconds(seconds));
        account.Send(new Server.PresentPromotionMessage
        {
            PromotionId = promotionId, PromotionInstanceId = ++presentations, Discount = discount, DurationSeconds = seconds,
            ProductId = productId,
        });
    }

    /// <summary>The pack that every offer is for.</summary>
    Shop.CommonItemData? FirstPack => town.Catalogues.Shop.Items[Shop.CategoryType.Pack].Values.FirstOrDefault();

    /// <summary>The ware that the store sells under the product id of an open offer.</summary>
    internal Shop.CommonItemData? WareBehind(Account account, string productId) =>
        open.TryGetValue(account, out var offer) && offer.ProductId == productId && offer.Until > town.Clock.UtcNow ? FirstPack : null;

    /// <summary>Makes an account one offer in its life, but not before it has played, and not of what it owns.</summary>
    void WelcomeBack(Account account)
    {
        if (account.Matches.Played == 0 || account.HasSeenAnOffer) return;
        if (town.Catalogues is not { Promotions: [var design, ..], Shop.Promotions: [var productId, ..] }) return;
        if (FirstPack is not { } pack || town.Catalogues.HasNothingNewFor(account, pack)) return;
        account.HasSeenAnOffer = true;
        Present(account, design, productId);
    }

    static Server.RedeemMessage RedeemCode(Account account, string code)
    {
        if (!Codes.TryGetValue(code = code.Trim().ToUpperInvariant(), out var gift)) return new() { Result = RedeemResult.Failed };
        if (!account.RedeemedCodes.Add(code)) return new() { Result = RedeemResult.AlreadyUsed };
        // The client adds the gift by itself, points included.
        if (gift.Type == RedeemGift.TownPointsKind) account.TownPoints += gift.Id;
        else if (gift.Type == RedeemGift.AchievementKind) account.Achievements = [.. account.Achievements.Union([gift.Id])];
        else account.Give((ItemType)gift.Type, gift.Id);
        return new() { Result = RedeemResult.Success, ItemType = gift.Type, ItemId = gift.Id };
    }
}
