using static Hollowmere.Protocol.ProductItem;

namespace Hollowmere.PracticeServer;

/// <summary>Thanks whoever is named by a newcomer. Here a name is enough, so the town hands out no codes.</summary>
public sealed class Referrals
{
    // The client knows what each award holds. The higher ones hold a pet and a character that our catalogues lack.
    const int PointsAward = 1, PointsAndIconAward = 2, AwardedIcon = 9, Points = 100;

    readonly PracticeTown town;

    internal Referrals(PracticeTown town)
    {
        this.town = town;
        town.Reception.OnReferred.Listen(Thank);
        town.On<Client.RequestCodesMessage>((visitor, _) => visitor.Send(new Server.ReferralCodesMessage()));
    }

    void Thank(Account referrer)
    {
        var award = ++referrer.FriendsReferred == 2 ? PointsAndIconAward : PointsAward;
        referrer.TownPoints += Points;
        if (award == PointsAndIconAward) referrer.Give(ItemType.LobbyIcon, AwardedIcon);
        referrer.Send(new Server.ReferAFriendUpdateMessage { awardType = award, townpointsAwarded = Points });

        var earned = EarnedBy(referrer);
        foreach (var ware in earned) referrer.Give(Market.KindOf(ware.ItemCategoryType), ware.id);
        if (earned.Count > 0) Wardrobe.SendBelongings(referrer);
    }

    List<Shop.CommonItemData> EarnedBy(Account referrer) => [.. town.Catalogues.Shop.Items.Values.SelectMany(kind => kind.Values)
        .Where(ware => ware.IsReferAFriend && ware.ReferralsNeeded == referrer.FriendsReferred)];
}
