namespace Hollowmere.Core.Tests;

/// <summary>The town and the content that comes with the program must fit each other.</summary>
public sealed class RealContentTests : IDisposable
{
    readonly TownRig rig = new();

    public void Dispose() => rig.Dispose();

    [Fact]
    public void Every_product_can_be_ordered_and_every_gift_exists()
    {
        var (ann, account, shop) = (rig.LogIn("Ann"), rig.AccountOf("Ann"), rig.Town.Catalogues.Shop);
        (account.TownPoints, account.MeritPoints) = (1_000_000, 1_000_000);
        foreach (var code in PromotionsAndCodes.Codes.Keys) ann.Ask<Server.RedeemMessage>(new Client.RedeemCodeMessage(code));
        // Packs first: who owns all parts of one is not sold it.
        foreach (var (id, _) in shop.Products.OrderByDescending(ware => ware.Value.Kind.Type == ItemType.Pack)) Buy(ann, id);

        var listed = shop.Wares.Select(ware => (ware.Kind.Type, ware.id));
        var owned = account.Belongings.SelectMany(kind => kind.Value.Keys.Select(id => (kind.Key, id)));
        var keepsakes = shop.Products.Values.Where(ware => ware.Kind.Owned is not null);
        Assert.Empty(owned.Except(listed));
        Assert.All(keepsakes, ware => Assert.True(account.Owns(ware.Kind.Type, ware.id)));
    }

    [Fact]
    public void Nothing_is_sold_or_offered_of_which_all_is_owned()
    {
        var (account, catalogues) = (rig.Town.Accounts.Open("Ann", TownRig.Password), rig.Town.Catalogues);
        account.Matches.Played = 1;
        var pack = catalogues.Shop.Items[Shop.CategoryType.Pack].Values.First();
        foreach (var ware in catalogues.Shop.PartsOf(pack).Concat(catalogues.Shop.Items[Shop.CategoryType.Character].Values))
            account.Give(ware.Kind.Type, ware.id);
        var ann = rig.LogIn("Ann");
        var potions = ann.Ask<Server.CauldronStatusMessage>(new Client.RequestCauldronStatusMessage()).AvailablePotions;

        Assert.Equal(ProductPurchaseResult.ResultCode.AlreadyOwned, Buy(ann, pack.PaidProductId));
        Assert.DoesNotContain(ann.Heard, heard => heard is Server.PresentPromotionMessage);
        Assert.Equal([4, 5], potions);
    }

    [Fact]
    public void Doubled_merit_is_told_plain_and_paid_twice()
    {
        rig.Town.MatchRecords.DoublesMerits = true;
        var ann = rig.LogIn("Ann");
        Buy(ann, Cauldrons.FreePotion);
        Assert.Equal(20, Assert.Single(ann.Last<Server.CauldronStatusMessage>().Awards).Quantity);
        Assert.Equal((540, 540), (rig.AccountOf("Ann").MeritPoints, ann.Last<Server.UpdateMeritPointsMessage>().MeritPoints));

        var (account, mode) = (rig.AccountOf("Ann"), rig.Town.Rules.GameModes[GameModeIds.Classic]);
        var told = rig.Town.MatchRecords.Book(account, mode, EndGameResult.Win, RoleIds.Doctor).MeritPoints;
        Assert.Equal(540 + 2 * told, account.MeritPoints);
    }

    [Fact]
    public void The_potion_for_scrolls_brings_more_than_it_costs()
    {
        var (ann, shop) = (rig.LogIn("Ann"), rig.Town.Catalogues.Shop);
        var potion = shop.Items[Shop.CategoryType.Potion][5];
        Buy(ann, potion.PaidProductId);
        rig.AccountOf("Ann").Brew.Potions = 7;
        var prize = ann.Ask<Server.CauldronStatusMessage>(new Client.CauldronCompleteMessage()).Awards[0];
        Assert.Equal(ItemType.Scroll, prize.Type);
        Assert.True(prize.Quantity * shop.Items[Shop.CategoryType.Scroll][prize.Id].PaidCurrency > potion.PaidCurrency);
    }

    [Fact]
    public void Between_two_seasons_only_the_career_goes_on()
    {
        var (account, mode) = (rig.Town.Accounts.Open("Ann", TownRig.Password), rig.Town.Rules.GameModes[GameModeIds.Ranked]);
        rig.Town.MatchRecords.IsOffseason = true;
        Assert.Equal(0, rig.Town.MatchRecords.Book(account, mode, EndGameResult.Win, RoleIds.Doctor).RatingChange);
        rig.Town.MatchRecords.BookLeaving(account, mode);
        Assert.True(account.Ranks[mode.Id] is { CareerWins: 1, CareerLosses: 1, CareerLeaves: 1, SeasonWins: 0, SeasonLosses: 0,
            SeasonLeaves: 0, SeasonRating: 1000 });
    }

    [Fact]
    public void A_first_win_is_counted_and_honoured()
    {
        var ann = rig.LogIn("Ann");
        Book(EndGameResult.Win);
        Assert.Equal([1, 1, 0, 0, 0, 0, 1], Records());
        Assert.Equal([1, 2, 101], ann.Last<Server.EarnedAchievementsMessage>().achievements);

        // A draw is no defeat.
        Book(EndGameResult.Draw);
        Assert.Equal([2, 1, 0, 1, 0, 0, 1], Records());

        void Book(EndGameResult result) =>
            rig.Town.MatchRecords.Book(rig.AccountOf("Ann"), rig.Town.Rules.GameModes[GameModeIds.Classic], result, RoleIds.Doctor);

        IEnumerable<int> Records() =>
            ann.Ask<Server.PlayerStatisticsMessage>(new Client.RequestPlayerStatisticsMessage()).stats.Take(7);
    }

    [Fact]
    public void Every_achievement_can_be_earned_and_is_still_known_at_the_next_login()
    {
        var (ann, account, mode) = (rig.LogIn("Ann"), rig.AccountOf("Ann"), rig.Town.Rules.GameModes[GameModeIds.Classic]);
        foreach (var code in PromotionsAndCodes.Codes.Keys) ann.Ask<Server.RedeemMessage>(new Client.RedeemCodeMessage(code));
        foreach (var role in rig.Town.Rules.Roles.Keys)
        {
            foreach (var result in (EndGameResult[])[EndGameResult.Win, EndGameResult.Win, EndGameResult.Win, EndGameResult.Draw])
                rig.Town.MatchRecords.Book(account, mode, result, role);
            rig.Settle();
        }

        var all = rig.Town.Catalogues.Achievements.Select(goal => goal.Id).Order();
        Assert.Equal(all, ann.Services.UserService.EarnedAchievements.Order());
        Assert.Equal(all, rig.LogIn("Ann").Services.UserService.EarnedAchievements.Order());
    }

    [Fact]
    public void The_bundle_brings_all_that_is_sold_only_in_it()
    {
        var (ann, shop) = (rig.LogIn("Ann"), rig.Town.Catalogues.Shop);
        var inside = shop.Wares.Where(ware => ware.IsPack).ToList();

        foreach (var pack in shop.Items[Shop.CategoryType.Pack].Values)
            ann.Ask<Server.ProductPurchaseResultMessage>(new Client.PurchaseProductMessage(pack.PaidProductId, 1));

        Assert.NotEmpty(inside);
        Assert.All(inside, ware => Assert.True(Owns(ann, ware)));
    }

    [Fact]
    public void Referrals_bring_only_what_the_shop_lists_and_the_client_keeps_count()
    {
        var (ann, account, shop) = (rig.LogIn("Ann"), rig.AccountOf("Ann"), rig.Town.Catalogues.Shop);
        var wares = shop.Wares.ToList();

        foreach (var name in (string[])["Bob", "Cat", "Dan", "Eve"])
        {
            rig.Connect().Ask<Server.RegistrationResultMessage>(new Client.RegisterStandardAccountMessage(name, "pw", "a@b.org", "ann"));
            rig.LogIn(name, "pw");
        }
        rig.Clock.Pass(30, frameSeconds: 0.5);

        var user = ann.Services.UserService;
        var owned = user.Inventory.Items.Where(kind => kind.Key != ItemType.UITheme).Sum(kind => kind.Value.Count);
        Assert.Equal(4, user.Statistics.FriendsReferred);
        Assert.Equal(account.TownPoints, user.UserInfo.CurrencyTotal[CurrencyType.TownPoints]);
        Assert.Equal(owned, wares.Count(ware => Owns(ann, ware)));
        Assert.All(wares.Where(ware => ware.IsReferAFriend), ware => Assert.True(Owns(ann, ware)));
    }

    [Fact]
    public void A_newcomer_may_play_Ranked_without_a_win_or_a_loss_being_made_up()
    {
        var account = rig.Town.Accounts.Open("Ann", TownRig.Password);
        rig.Town.MatchRecords.Book(account, rig.Town.Rules.GameModes[GameModeIds.Classic], EndGameResult.Win, RoleIds.Doctor);
        rig.Town.MatchRecords.Book(account, rig.Town.Rules.GameModes[GameModeIds.Ranked], EndGameResult.Loss, RoleIds.Doctor);

        var user = rig.LogIn("Ann").Services.UserService;

        Assert.Contains(GameModeIds.Ranked, user.RankedInfoMap.Keys);
        Assert.All(user.RankedInfoMap.Values, rank => Assert.True(rank.IsRankedPlayQualified(user.Statistics.GamesPlayed)));
        Assert.Equal(1, user.Statistics.GamesWon);
        Assert.Equal(0, user.Statistics.GamesLost);
    }

    static ProductPurchaseResult.ResultCode Buy(ServiceRig client, string product) =>
        client.Ask<Server.ProductPurchaseResultMessage>(new Client.PurchaseProductMessage(product, 1)).Result.Code;

    static bool Owns(ServiceRig client, Shop.CommonItemData ware) =>
        client.Services.UserService.Inventory.OwnsItem(ware.Kind.Type, ware.id);
}
