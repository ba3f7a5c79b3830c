/*
 * Breaks off purchases at different points and checks that points and wares are credited once or
 * not at all. Faults are set on the town's Backstage before the order, because they act on
 * messages as they pass. A cut line and a new login then give the client the chance to hand in
 * what is still owed. Purse reads the town's balance together with the label, so both sides have
 * to agree, and a receipt key in the settings tells whether a payment is still unsettled.
 */
using static Hollowmere.Game.UIController;

namespace Hollowmere.Game.Tests;

/// <summary>Real money, from the market through each platform's store to the town.</summary>
public sealed class StoreTests : RehearsedTests
{
    /// <summary>
    /// The order counts, because the steps are compared with &gt;=. A new step has to stand where
    /// it belongs in the course of a payment.
    /// </summary>
    public enum Step { TillOpen, Paid, OrderLost, AnswerLost, Credited }

    (int InTown, string? Shown) Purse => (r.Account().TownPoints, r.Find<TextBlock>("TownPointsLabel").Text);

    /// <summary>
    /// Stops at the open till, with nothing paid yet. The ware brings 200 points, hence the 2200
    /// that a finished purchase leaves.
    /// </summary>
    Rehearsal Order() => r.InShop(Shop.CategoryType.TownPoints).ClickWare(0).Click("MoneyButton").Settle();

    [AvaloniaTheory]
    [InlineData(Client.Platform.ANDROID, "CancelButton", "GUI_STORE_PURCHASE_CANCELLED_MSG", 2000)]
    [InlineData(Client.Platform.ANDROID, "DeclineButton", "GUI_STORE_FAILURE_PURCHASE_5", 2000)]
    [InlineData(Client.Platform.ANDROID, "LoseReceiptButton", "GUI_STORE_FAILURE_PURCHASE_OVM_SERVER", 2000)]
    [InlineData(Client.Platform.ANDROID, "PayButton", "GUI_PENDING_PURCHASE_BLURB", 2200)]
    [InlineData(Client.Platform.ANDROID, "DeferButton", "GUI_PENDING_PURCHASE_ASKTOBUY", 2200)]
    [InlineData(Client.Platform.IOS, "DeferButton", "GUI_PENDING_PURCHASE_ASKTOBUY", 2200)]
    [InlineData(Client.Platform.STEAM, "CancelButton", "GUI_STORE_PURCHASE_CANCELLED_MSG", 2000)]
    [InlineData(Client.Platform.STEAM, "PayButton", "GUI_PENDING_PURCHASE_BLURB", 2200)]
    public void Every_ending_at_the_till_is_told(Client.Platform platform, string button, string key, int points)
    {
        r.OnPlatform(platform).AtHome().Settle();
        // Steam first asks whether the account should be linked.
        if (platform == Client.Platform.STEAM) r.Press(Key.Escape);
        // A deferred payment is approved only after SecondsToApprove, so the balance is read three
        // seconds later than that. By then a cancelled or declined one must still have brought
        // nothing.
        Order().Click(button).UntilSaid(key).Pass(PracticeStore.SecondsToApprove + 3, frameSeconds: 0.25);
        Assert.Equal((points, $"{points}"), Purse);
        Assert.False(r.Sees(l10n("GUI_PENDING_PURCHASE_BLURB")));
    }

    [AvaloniaFact]
    public void The_store_refuses_an_order_that_it_cannot_take()
    {
        var shop = r.OnPlatform(Client.Platform.IOS).AtHome().Services.ShopService;
        var refusals = new List<int>();
        shop.OnProductPurchaseFailedInternal.Listen(reason => refusals.Add((int)reason));
        r.Services.PracticeStore!.AddProduct(new("sold out", IsConsumable: true, IsAvailable: false));

        // Each call adds one refusal: unknown product 2, unavailable product 3, blank user name 4,
        // payments switched off 5. The name is still blank at the last call, so the 5 also shows
        // that the switch is noticed before the name.
        shop.PurchasePromo("unheard of", 1);
        shop.PurchasePromo("sold out", 1);
        shop.Store.SetUsername(" ");
        shop.PurchaseStoreProduct("22400000", 1);
        r.Services.PracticeStore.CanMakePayments = false;
        shop.PurchaseStoreProduct("22400000", 1);
        Assert.Equal([2, 3, 4, 5], refusals);
    }

    [AvaloniaFact]
    public void Only_an_open_store_takes_one_more_product()
    {
        var outcomes = new List<string>();
        // Adding a product fails before the login and succeeds after it, so the login is what
        // opens the store.
        AddOne(r.Open());
        AddOne(r.LogIn());
        Assert.Equal(["PurchasingUnavailable", "added"], outcomes);

        void AddOne(Rehearsal r) => r.Services.ShopService.Store.AddProductRuntime(
            "late", isConsumable: true, () => outcomes.Add("added"), (reason, _) => outcomes.Add($"{reason}"));
    }

    [AvaloniaTheory]
    [InlineData(Client.Platform.ANDROID, false), InlineData(Client.Platform.IOS, false), InlineData(Client.Platform.WEB, true)]
    public void Without_a_till_wares_for_money_say_so_before_any_click(Client.Platform platform, bool isPractice)
    {
        // No platform here has a till: Android and iOS because the profile is not a practice one,
        // the web even in practice. The profile has to be replaced before the shop is entered.
        r.OnPlatform(platform).Machine = r.Machine with { LocalProfile = () =>
            Task.FromResult(r.Town.Profile with { IsPractice = isPractice, AssetCacheEnabled = false }) };
        Assert.True(r.InShop(Shop.CategoryType.TownPoints).Sees(l10n("GUI_SHOP_UNAVAILABLE")));
        Assert.False(r.Sees("1.99"));
        Assert.True(r.ClickWare(0).Sees(l10n("GUI_SHOP_NO_STORE")));
        Assert.False(r.Sees("1.99"));
        Assert.True(r.Press(Key.Escape).InShop(Shop.CategoryType.Account).ClickWare(Shop.NAME_CHANGE_ID).Sees(l10n("GUI_SHOP_NO_STORE")));

        // An offer is a served page, whose button cannot be greyed.
        r.Services.ShopService.PurchasePromo("29800100", 1);
        Assert.Single(r.Settle().All<DialogController>());
    }

    [AvaloniaFact]
    public void A_failed_link_to_Steam_is_explained_at_home() =>
        r.OnPlatform(Client.Platform.STEAM).AtHome().Settle().Press(Key.Escape)
            .Hear(new Server.LinkingFailureMessage { Reason = LinkingFailure.SteamIdAlreadyLinked })
            .UntilSaid("GUI_ERROR_STEAM_LINKING_4");

    [AvaloniaTheory]
    [InlineData(Step.TillOpen, 2000), InlineData(Step.Paid, 2200), InlineData(Step.OrderLost, 2200)]
    [InlineData(Step.AnswerLost, 2200), InlineData(Step.Credited, 2200)]
    public void Wherever_the_line_is_cut_a_payment_is_credited_exactly_once(Step step, int points)
    {
        // OrderLost drops the request, so the town books nothing. AnswerLost lets the town book it
        // and holds back only the reply.
        if (step == Step.OrderLost) r.Town.Backstage.Ignore<Client.PurchaseProductMessage>();
        if (step == Step.AnswerLost) r.Town.Backstage.Swallow<Server.ProductPurchaseResultMessage>();
        Order();
        if (step >= Step.Paid) r.Click("PayButton");
        // For Paid no time passes here, so the line is cut right after the payment.
        if (step >= Step.OrderLost) r.Pass(3, frameSeconds: 0.1);
        Assert.Equal(step == Step.Credited, r.Sees(l10n("GUI_CONGRATULATIONS")));

        r.Town.Backstage.CutLine(r.Account());
        // The faults end before the login, so that a payment still owed can go through. It is then
        // credited without a dialog.
        r.Town.Backstage.Behave();
        r.UntilScene(Scene.Login).LogIn().Pass(4, frameSeconds: 0.1);
        Assert.Equal((points, $"{points}"), Purse);
        Assert.Empty(r.All<Modal>());
        // Nothing is left over that would bar the next order.
        Assert.True(Order().Sees(l10n("GUI_TILL_TITLE")));
    }

    /// <summary>
    /// An order that arrived is booked: 200 points are gone and the character is owned. One that
    /// was lost on the way changes neither.
    /// </summary>
    [AvaloniaTheory, InlineData(false, 2000), InlineData(true, 1800)]
    public void A_cut_line_leaves_ware_and_points_together(bool hasArrived, int points)
    {
        if (hasArrived) r.Town.Backstage.Swallow<Server.ProductPurchaseResultMessage>();
        else r.Town.Backstage.Ignore<Client.PurchaseProductMessage>();
        r.InShop(Shop.CategoryType.Character).ClickWare(9).Click("TownPointsButton").Settle();
        Assert.Empty(r.All<Modal>());

        r.Town.Backstage.CutLine(r.Account());
        r.UntilScene(Scene.Login).LogIn();
        Assert.Equal(((points, $"{points}"), hasArrived), (Purse, r.Services.UserService.Inventory.OwnsItem(ItemType.Character, 9)));
    }

    [AvaloniaFact]
    public void A_name_change_that_the_account_holds_is_not_credited_again()
    {
        r.AtHome().Town.Backstage.Swallow<Server.ProductPurchaseResultMessage>();
        r.Services.ShopService.PurchaseStoreProduct("22300000", 1);
        r.Settle().Click("PayButton").Pass(3, frameSeconds: 0.1).Town.Backstage.CutLine(r.Account());

        // No answer gets through, so it is the store that settles the receipt.
        r.UntilScene(Scene.Login).LogIn().Pass(4, frameSeconds: 0.1);
        // The key stands for receipts that are still open, so its absence shows that the payment
        // is closed although the client heard no answer.
        Assert.False(r.Settings.HasKey($"PracticeStore.Receipts.{r.Account().Id}"));
    }

    [AvaloniaFact]
    public void A_payment_that_is_still_on_its_way_cannot_be_made_again()
    {
        // The order travels ten seconds longer than SecondsToCredit, so the first wait ends in an
        // error while it is still under way. The second order is refused, and then the first is
        // credited: 2200, not 2400.
        r.Town.Backstage.Delay<Client.PurchaseProductMessage>(PracticeStore.SecondsToCredit + 10);
        Order().Click("PayButton").UntilSaid("GUI_STORE_FAILURE_PURCHASE_OVM_SERVER").Press(Key.Enter);
        Order().UntilSaid("GUI_STORE_FAILURE_PURCHASE_1").UntilSaid("GUI_CONGRATULATIONS");
        Assert.Equal((2200, "2200"), Purse);
        Assert.False(r.Settings.HasKey($"PracticeStore.Receipts.{r.Account().Id}"));
    }
}
