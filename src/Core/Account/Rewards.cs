/*
 * Applies the player's gains to the local account record, then raises the signals that let screens
 * catch up. Follow registers the handlers for codes, referrals and achievements, while
 * TakePurchase and TakeAwards are called directly. Items pass through Take, except those of a
 * redeemed code, which the gift adds itself; achievements meet in Earn and town points in
 * AddTownPoints.
 */
namespace Hollowmere.Core;

/// <summary>
/// Purchases, codes, brews, achievements, referrals: the server sends no new list after them, so the client changes its own copy.
/// </summary>
sealed class Rewards(IUserService user, INetworkService network, ServiceLogger logger)
{
    const int LastCountedReferralAward = 4, UsualReferralPoints = 1300;

    public void Follow()
    {
        network.RegisterCallback<Server.RedeemMessage>(message =>
        {
            if (message.Result is RedeemResult.Failed or RedeemResult.AlreadyUsed) user.OnRedeemFailed.Raise(message.Result);
            if (message.Result == RedeemResult.Success) Redeem(message.ItemType, message.ItemId);
        });
        network.RegisterCallback<Server.ReferAFriendUpdateMessage>(
            message => TakeReferralAward(message.awardType, message.townpointsAwarded));
        network.RegisterCallback<Server.EarnedAchievementsMessage>(message =>
        {
            if (Earn(message.achievements)) user.OnEarnedAchievements.Raise(message.achievements);
        });
    }

    public void TakePurchase(ProductPurchaseResult result)
    {
        if (result.Code != ProductPurchaseResult.ResultCode.Eligible) return;
        // Buying 2 of a product that holds 5 of an item adds 10. What Take refuses is skipped, and
        // the signal below goes out all the same.
        foreach (var item in result.Items) Take(item.Type, item.Id, result.Quantity * item.Quantity);
        user.OnInventoryUpdatedWithPurchaseResult.Raise(result);
    }

    public void TakeAwards(IReadOnlyList<ProductItem> awards)
    {
        if (awards.Count == 0) return;
        logger.Log($"Awards: {awards.Count}");
        var isAnyTaken = false;
        foreach (var award in awards)
        {
            logger.Log($"  > Award Type ({award.Type:D}) ID ({award.Id}) Quantity ({award.Quantity})");
            // The call stands to the right of |= so that it runs for later awards too; with || the
            // adding would stop after the first success.
            isAnyTaken |= award.Type != ItemType.AccountItem && Take(award.Type, award.Id, award.Quantity);
        }
        if (isAnyTaken) user.OnInventoryUpdated.Raise();
    }

    /// <summary>Adds to the inventory. False for what it does not hold, such as currency and potions, and for what nobody sells.</summary>
    bool Take(ItemType type, int id, int quantity)
    {
        if (ItemKind.Find(type) is not { IsSold: true, Owned: not null }) return false;
        user.Inventory.Add(type, id, quantity);
        return true;
    }

    void Redeem(int kind, int id)
    {
        // An unknown kind ends here silently, an unknown account item such as id 4 with a warning;
        // neither raises a signal.
        if (RedeemGift.Of(kind, id) is not { } gift)
        {
            if (RedeemGift.IsAccountItem(kind)) logger.LogWarning($"Unrecognized account item: {id}");
            return;
        }
        gift.AddTo(user.Inventory);
        // The result is dropped, so achievements from a code are noted without
        // OnEarnedAchievements.
        Earn(gift.Achievements);
        if (gift.TownPoints is { } points) AddTownPoints(points);
        if (RedeemGift.IsAccountItem(kind)) logger.Log($"Granted account item {id}");
        user.OnRedeemSucceeded.Raise(kind, id);
        if (RedeemGift.ShowsInInventory(kind)) user.OnInventoryUpdated.Raise();
    }

    /// <summary>
    /// Type 2 with 0 points counts a friend, gives lobby icon 9 and shows 1300 points in the popup
    /// without adding them to the total. Type 7 belongs to the same gift but only raises the popup.
    /// </summary>
    void TakeReferralAward(int awardType, int townPoints)
    {
        if (awardType <= LastCountedReferralAward)
        {
            if (townPoints > 0) AddTownPoints(townPoints);
            user.Account.Statistics = user.Statistics with { FriendsReferred = user.Statistics.FriendsReferred + 1 };
        }
        if (Array.Find(ReferralGift.All, gift => gift.AwardTypes[0] == awardType) is { } gift && Take(gift.Type, gift.Id, 1))
            user.OnInventoryUpdated.Raise();
        user.CurrentFriendReferralAward = new(awardType, townPoints > 0 ? townPoints : UsualReferralPoints);
        user.OnReferAFriendPopup.Raise(user.CurrentFriendReferralAward);
    }

    void AddTownPoints(int amount) =>
        user.SetTotal(CurrencyType.TownPoints, user.UserInfo.CurrencyTotal[CurrencyType.TownPoints] + amount);

    /// <summary>Notes the achievements, and says whether any of them is new.</summary>
    bool Earn(IEnumerable<int> achievements)
    {
        // With 3 already earned, the ids 3, 5, 5 leave just 5. ToList fixes that result before
        // AddRange; left lazy, a later count would find nothing new.
        var fresh = achievements.Except(user.EarnedAchievements).ToList();
        user.EarnedAchievements.AddRange(fresh);
        return fresh.Count > 0;
    }
}
