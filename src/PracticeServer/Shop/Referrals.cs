using static Hollowmere.Protocol.FriendReferralFeedback.FriendReferralFeedbackStatus;

namespace Hollowmere.PracticeServer;

/// <summary>
/// Hands out referral codes, takes one (or a player's name) at a registration, and thanks the referrer when the newcomer first logs in.
/// </summary>
public sealed class Referrals
{
    const int Points = 100, CodesAtATime = 5, SecondsBetweenAwards = 8;

    // There is no letter that could be taken for a digit, and no digit for a letter.
    const string CodeLetters = "ACDEFHJKLMNPRTUVWXY3479";

    readonly TownBase town;
    readonly ActivityStatuses activities;

    internal Referrals(TownBase town, Logins logins, ActivityStatuses activities)
    {
        (this.town, this.activities) = (town, activities);
        logins.OnReferred.Listen(TakeReferral);
        town.OnLoggingIn.Listen(visitor => SendCodes(visitor.Account));
        town.OnArrived.Listen(visitor =>
        {
            Welcome(visitor.Account);
            town.Clock.Run(HandOverAwards(visitor), town.Lifetime);
        });
        town.On<Client.RequestCodesMessage>((visitor, _) => HandOutCodes(visitor.Account));
        town.On<Client.ReturnHomeMessage>((visitor, _) => TellOfUnlock(visitor.Account));
        town.On<Client.LeaveGameMessage>((visitor, _) => TellOfUnlock(visitor.Account));
    }

    static bool IsEligible(Account account) =>
        FriendReferral.MayAskForMore(MatchRecords.GamesAsTold(account), account.Referrals.Codes.Count);

    static void SendCodes(Account account) => account.Send(new Server.ReferralCodesMessage { referralCodesList = account.Referrals.Codes });

    void HandOutCodes(Account account)
    {
        if (IsEligible(account))
            for (var count = 0; count < CodesAtATime; count++) account.Referrals.Codes.Add(new(NewCode(), FriendReferralStatus.UNUSED, ""));
        SendCodes(account);
    }

    string NewCode()
    {
        var code = new string(town.Random.GetItems<char>(CodeLetters, 8)).Insert(4, "-");
        return Find(code) is null ? code : NewCode();
    }

    (Account Owner, FriendReferral Code)? Find(string text)
    {
        foreach (var account in town.Accounts.All)
            if (account.Referrals.Codes.Find(code => UserName.Same(code.Code, text)) is { } code) return (account, code);
        return null;
    }

    /// <summary>
    /// Tells the player that there are more codes to be had. As many games as newcomers are credited with must really have been played, or
    /// everybody would be told at once; from there on they count as the player's page counts them.
    /// </summary>
    static void TellOfUnlock(Account account)
    {
        var reached = FriendReferral.GamesForCodes.Count(games => games <=
            (games > RankedInformation.TOTAL_GAMES_REQUIRED ? MatchRecords.GamesAsTold(account) : account.Matches.Played));
        if (reached <= account.Referrals.UnlocksTold) return;
        account.Referrals.UnlocksTold = reached;
        if (IsEligible(account)) account.Send(new Server.ReferralFeedbackMessage { Feedback = new(UNLOCKED_MORE_CODES) });
    }

    void TakeReferral(Account newcomer, string nameOrCode)
    {
        var found = Find(nameOrCode);
        var (referrer, code) = (found?.Owner ?? town.Accounts.Find(nameOrCode), found?.Code);
        newcomer.Referrals.Verdict =
            referrer is null ? INVALID_CODE : code?.Status > FriendReferralStatus.UNUSED ? CODE_USED : REFERRAL_SUCCESS;
        if (newcomer.Referrals.Verdict != REFERRAL_SUCCESS) return;
        newcomer.Referrals.ReferrerId = referrer!.Id;
        if (code is null) return;
        (code.Status, code.FriendUsername) = (FriendReferralStatus.USED, newcomer.Name);
        SendCodes(referrer);
    }

    void Welcome(Account newcomer)
    {
        if (newcomer.Referrals.Verdict is not { } verdict) return;
        newcomer.Referrals.Verdict = null;
        var referrer = town.Accounts.Find(newcomer.Referrals.ReferrerId);
        referrer?.Referrals.Unthanked.Add(newcomer.Name);
        newcomer.Send(new Server.ReferralFeedbackMessage { Feedback = new(verdict, referrer?.Name ?? "") });
    }

    /// <summary>Hands awards over at home and one at a time, because the client keeps only the latest award for its popup.</summary>
    IEnumerable<Wait> HandOverAwards(Visitor visitor)
    {
        while (visitor.IsLoggedIn)
        {
            var isDue = visitor.Account.Referrals.Unthanked.Count > 0 && activities.IsAtHome(visitor.Account);
            if (isDue) Thank(visitor.Account);
            yield return Wait.Seconds(isDue ? SecondsBetweenAwards : 1);
        }
    }

    void Thank(Account referrer)
    {
        var newcomer = referrer.Referrals.Unthanked[0];
        referrer.Referrals.Unthanked.RemoveAt(0);
        referrer.Referrals.Codes.Find(code => code.Status == FriendReferralStatus.USED && code.FriendUsername == newcomer)?.Status =
            FriendReferralStatus.REWARDED;

        var friends = ++referrer.FriendsReferred;
        var gift = ReferralGift.All.ElementAtOrDefault(friends - 2);
        if (!town.Catalogues.Shop.Wares.Any(ware => (ware.Kind.Type, ware.id) == (gift?.Type, gift?.Id))) gift = null;
        if (gift is not null) referrer.Give(gift.Type, gift.Id);
        referrer.TownPoints += Points;
        referrer.Send(new Server.ReferAFriendUpdateMessage { awardType = gift?.AwardTypes[0] ?? 1, townpointsAwarded = Points });
        // The client counts its friends by their awards, and shows the count with the codes.
        SendCodes(referrer);

        var earned = town.Catalogues.Shop.Wares.Where(ware => ware.IsReferAFriend && ware.ReferralsNeeded == friends).ToList();
        foreach (var ware in earned) referrer.Give(ware.Kind.Type, ware.id);
        if (earned.Count > 0) InventoryAndSettings.SendBelongings(referrer);
    }
}
