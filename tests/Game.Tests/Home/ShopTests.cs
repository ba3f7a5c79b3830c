/*
 * Plays through the shop against a practice town: wares, purses, gift codes, name changes, offers
 * and news of referrals. Tests click and type as a player would, and reach into the town to change
 * balances, hold up or drop messages and cut the line. The figures build on an opening purse of
 * 2000 town points and 500 merit points. Dialogs are answered through Dismiss, which waits for a
 * text and then presses Enter, so a step that follows it starts from a screen without that dialog.
 */
using Avalonia.VisualTree;
using Hollowmere.Protocol.Server;
using static Hollowmere.Core.Shop;
using static Hollowmere.Game.UIController;
using static Hollowmere.Protocol.ProductPurchaseResult;

namespace Hollowmere.Game.Tests;

public sealed class ShopTests : RehearsedTests
{
    const int Harlequin = 9, Grandmother = 11, PoisonerScroll = 60;

    UserInventory Inventory => r.Services.UserService.Inventory;

    /// <summary>
    /// Read from the labels, town points first and then merit points, so a test compares what the
    /// client shows and not what the account holds.
    /// </summary>
    string Purse => $"{r.Find<TextBlock>("TownPointsLabel").Text} {r.Find<TextBlock>("MeritPointsLabel").Text}";

    IEnumerable<string> Names => r.All<ShopItemController>().Select(tile => tile.Item!.Name);

    IEnumerable<int> Shelved => r.All<ShopItemController>().Select(tile => tile.Item!.id);

    /// <summary>
    /// A dialog that never comes fails here under its own text. Settling before Enter lets the
    /// dialog finish appearing, and the returned rehearsal lets the chain go on.
    /// </summary>
    Rehearsal Dismiss(string text) => r.Until(() => r.Sees(text), what: text).Settle().Press(Key.Enter);

    [AvaloniaFact]
    public void A_costume_scrolls_and_a_bundle_are_bought_and_still_there_at_the_next_login()
    {
        r.InShop(CategoryType.Character).ClickWare(Harlequin).Click("TownPointsButton");
        Dismiss("Harlequin is yours");
        // A part of a bundle is sold only with the rest.
        r.ClickWare(Grandmother).Click("TownPointsButton");
        Dismiss(l10n("GUI_SUCCESS_PURCHASE_5"));
        // The two are Harlequin and Grandmother, who came with her bundle.
        Assert.Equal(2, r.Texts().Count(text => text == "Yours"));
        r.InShop(CategoryType.Scroll).ClickWare(PoisonerScroll).Type("3").Click("MeritPointsButton");
        Dismiss("Scrolls bought: 3");
        // Harlequin and the bundle take 480 of the 2000 town points, and three scrolls at 60 merit
        // points take 180 of the 500.
        Assert.Equal("1520 320", Purse);

        // A cut line forces a new login, so purse and inventory have to come from what the town
        // has kept.
        r.Town.Backstage.CutLine(r.Account());
        r.UntilScene(Scene.Login).LogIn();
        Assert.Equal("1520 320", Purse);
        // Pet 4 was not ordered by itself but came as a part of the bundle.
        Assert.Equal([1, 1, 3], [Inventory[ItemType.Character][Harlequin], Inventory[ItemType.Pet][4],
            Inventory[ItemType.Scroll][60]]);
    }

    [AvaloniaFact]
    public void Too_few_merits_are_refused_at_once_and_too_few_town_points_lead_to_the_purses_that_would_do()
    {
        // 99 scrolls at 60 merit points would cost 5940, and the purse holds 500.
        r.InShop(CategoryType.Scroll).ClickWare(PoisonerScroll).Type("99").Click("MeritPointsButton");
        Dismiss(l10n("GUI_NOT_ENOUGH_MERIT_POINTS_EXT"));
        // The balance is lowered on both sides, in the town's account here and in the client by
        // the message. 99 scrolls at 8 town points cost 792, and 792 - 242 leaves the 550 that the
        // dialog names.
        r.Account().TownPoints = 242;
        r.Hear(new UpdateTownPointsMessage { TownPoints = 242 }).Click("TownPointsButton")
            .Until(() => r.Sees("Town points missing from your purse: 550.")).Settle();

        Assert.Equal([2, 3], r.All<ShopItemController>().Where(tile => tile.Item!.PaidCurrencyValue > 0).Select(tile => tile.Item!.id));
        r.ClickWare(2).Click("MoneyButton").Settle().Click("PayButton");
        Dismiss("1200 town points jingle");
        // 242 + 1200 = 1442: the purse is credited, but the scrolls that led to it are not bought
        // along with it.
        Assert.Equal(("1442 500", 0), (Purse, r.All<Modal>().Count()));
    }

    [AvaloniaFact]
    public void A_bundle_names_the_parts_that_one_has_and_is_owned_with_the_last()
    {
        r.AtHome();
        Inventory.Add(ItemType.Pet, 4, 1);
        r.InShop(CategoryType.Pack).ClickWare(0);
        // One owned part does not end the sale; the button stays until the last part is there.
        Assert.True(r.Sees("Grandmother, Midwinter, Owl (Yours)") && r.Find<Button>("TownPointsButton").IsEffectivelyVisible);
        r.Press(Key.Escape).Settle();
        foreach (var part in r.Services.ShopService.PartsOf(r.Services.ShopService.GetCommonData(CategoryType.Pack, 0)))
            Inventory.Add(part.Kind.Type, part.id, 1);
        // The inventory was changed directly, without a message from the town, so the detour over
        // the pets makes the shelf of bundles appear afresh.
        Assert.True(r.InShop(CategoryType.Pet).InShop(CategoryType.Pack).Sees(l10n("GUI_SHOP_OWNED")));
        Assert.DoesNotContain(r.ClickWare(0).All<ShopPurchaseButtonController>(), button => button.IsEffectivelyVisible);
    }

    [AvaloniaFact]
    public void An_account_without_the_expansion_can_buy_it()
    {
        // The login is repeated after the command, so that the client starts from an account that
        // lacks the expansion.
        r.AtHome().Command("takevethra").Town.Backstage.CutLine(r.Account());
        r.UntilScene(Scene.Login).LogIn().InShop(CategoryType.Account).ClickWare(2).Click("TownPointsButton");
        Assert.True(Dismiss(l10n("GUI_CONGRATULATIONS")).Sees(l10n("GUI_SHOP_OWNED")));
        // The expansion costs 400 of the 2000 town points.
        Assert.Equal("1600 500", Purse);
    }

    [AvaloniaFact]
    public void The_quantity_stays_between_one_and_what_there_is_room_for()
    {
        r.InShop(CategoryType.Taunt).ClickWare(0);
        // The account starts with 5 of this taunt and may hold 99, so 200 is cut to 94. Zero and
        // letters both end up as 1.
        foreach (var (typed, kept) in new[] { ("200", "94"), ("0", "1"), ("x", "1") })
            Assert.Equal(kept, r.Type("QuantityInput", typed).Pass(0.1).Find<TextBox>("QuantityInput").Text);
        // Back removes the 1. An empty field may stand while one types, but it cannot be ordered.
        Assert.False(r.Press(Key.Back).Find<Button>("TownPointsButton").IsEnabled);
    }

    [AvaloniaFact]
    public void Double_clicks_buy_nothing_unasked_and_nothing_twice()
    {
        r.InShop(CategoryType.Scroll).DoubleClick(r.Tile(PoisonerScroll));
        // The first click opens the sheet. The second must neither open another one nor hit a
        // button on it.
        Assert.Equal(("2000 500", 1), (Purse, r.All<PurchaseProductController>().Count()));
        r.DoubleClick(r.Find<Button>("TownPointsButton")).Until(() => r.Sees("Scrolls bought")).Settle();
        // One scroll costs 8 town points; a second order would have left 1984.
        Assert.Equal("1992 500", Purse);
    }

    [AvaloniaFact]
    public void A_late_answer_names_its_own_ware()
    {
        // With orders held up for four seconds, ware 10 is already on screen when the answer for
        // Harlequin arrives. A text built from the ware on screen would name the wrong one.
        r.Town.Backstage.Delay<Client.PurchaseProductMessage>(4);
        r.InShop(CategoryType.Character).ClickWare(Harlequin).Click("TownPointsButton").ClickWare(10).Click("TownPointsButton");
        r.Until(() => r.All<DialogController>().Any());
        Assert.True(r.Sees("Harlequin is yours"));
    }

    [AvaloniaFact]
    public void The_shelves_turn_search_sort_and_keep_the_choice_for_the_next_category()
    {
        r.InShop(CategoryType.Character);
        var newestFirst = r.Services.ShopService.GetCommonData(CategoryType.Character)!.Keys.OrderDescending().ToList();
        var firstPage = Shelved.ToList();
        // Descending ids stand for newest first. The page size is taken from what the first page
        // shows, so the split holds for other sizes too, as long as two pages are enough.
        Assert.Equal(newestFirst[..firstPage.Count], firstPage);
        r.Click("page2");
        Assert.Equal(newestFirst[firstPage.Count..], Shelved);
        r.Click("FilterButton").Click("AlphabeticalButton");
        Assert.Equal("Baker, Beekeeper", string.Join(", ", Names.Take(2)));
        // The leading blank and the capitals must not matter. Two hits fit on one page, so the
        // pager goes away.
        r.Type("FilterTextInput", " HAR").Settle();
        Assert.Equal("Harlequin, Harvester", string.Join(", ", Names));
        Assert.Empty(r.All<Pager>());
        // The search for HAR goes along to the houses, where nothing matches it.
        Assert.True(r.Click("HouseCategory").Sees(l10n("GUI_SHOP_NO_ITEMS")));
        // Typed with a straight apostrophe, the search still has to find a name that is written
        // with a curved one.
        r.Click("ClearFilterButton").Type("FilterTextInput", "merchant's").Settle();
        Assert.Equal(["Merchant’s House"], Names);
        r.Click("ClearFilterButton").Click("HideOwnedToggle");
        // Sorting by id sets the order on the shelf aside; what counts is which houses are left
        // once the owned ones are hidden.
        Assert.Equal([2, 3, 4], Shelved.Order());
        // What still narrows the choice at the next visit can be seen.
        Assert.Contains("chosen", r.Click("BackButton").Click("ShopButton").Settle().Find<Button>("FilterButton").Classes);
    }

    [AvaloniaFact]
    public void A_market_that_was_left_holds_no_picture_and_lets_the_clock_rest()
    {
        // ToList runs the search now, while the houses are still on the shelf. A lazy query would
        // run only at the assertion, when their pictures have left the tree, and would prove
        // nothing.
        var shown = r.InShop(CategoryType.House).Find<ShopController>().GetVisualDescendants().OfType<Picture>().ToList();
        r.InShop(CategoryType.Character).Click("BackButton").Until(() => !r.Clock.IsBusy);
        Assert.DoesNotContain(shown, picture => picture.IsShowing);
        Assert.NotEmpty(r.Click("ShopButton").Settle().All<ShopItemController>());
    }

    [AvaloniaFact]
    public void A_gift_code_must_be_long_enough_and_known_and_works_once()
    {
        r.InShop(CategoryType.RedeemCode);
        // WELCOME has 7 letters and fails on its length; the next code has 20 but is unknown. The
        // third is right once its blanks are trimmed, and the same code then counts as used.
        foreach (var (code, answer) in new[]
        {
            ("WELCOME", "LENGTH"), ("NOSUCHCODEINOURTOWN1", "INCORRECT"), (" WELCOMEINTOOURHAMLET ", "SUCCESS"),
            ("WELCOMEINTOOURHAMLET", "ALREADY_USED"),
        })
        {
            r.Type("RedeemCode", code + "\n");
            Dismiss(l10n($"GUI_REDEEM_CODE_{answer}"));
        }
        // The code brings 500 town points, and the second attempt adds nothing to them.
        Assert.Equal("2500 500", Purse);
    }

    [AvaloniaFact]
    public void A_gift_code_is_handed_in_once_however_often_Enter_is_pressed()
    {
        // The delay keeps the first request open while the second Enter arrives; without it the
        // second could meet an answer that is already there.
        r.InShop(CategoryType.RedeemCode).Town.Backstage.Delay<Client.RedeemCodeMessage>(2);
        r.Type("RedeemCode", "WELCOMEINTOOURHAMLET\n\n").UntilSaid("GUI_REDEEM_CODE_SUCCESS");
        Assert.Single(r.All<Modal>());
    }

    [AvaloniaFact]
    public void A_gift_code_whose_answer_got_lost_can_be_handed_in_again()
    {
        // The town drops the request, so the client ends its wait with GUI_NO_ANSWER. Behave has
        // to come before the second attempt, or that would be dropped as well.
        r.InShop(CategoryType.RedeemCode).Town.Backstage.Ignore<Client.RedeemCodeMessage>();
        r.Type("RedeemCode", "WELCOMEINTOOURHAMLET\n").UntilSaid("GUI_NO_ANSWER").Press(Key.Enter).Town.Backstage.Behave();
        // The code still stands in the field, so Enter alone hands it in again.
        r.Settle().Press(Key.Enter).UntilSaid("GUI_REDEEM_CODE_SUCCESS");
    }

    [AvaloniaFact]
    public void A_new_name_is_checked_bought_and_taken()
    {
        r.InShop(CategoryType.Account).ClickWare(NAME_CHANGE_ID).Type("Marlene\n").Until(() => r.Sees("Marlene is free"));
        r.Settle().Press(Key.Enter);
        // A click on the label at the till must not take away the Enter key, which pays here.
        Dismiss("A new name costs $2.99").Settle().Click("WareLabel").Press(Key.Enter);
        Dismiss("From now on you are Marlene");
        // The price is seen again because the change was used up at once; the next one would have
        // to be bought.
        Assert.Equal((true, 0), (r.Sees("2.99"), r.All<Modal>().Count()));
        Assert.NotNull(r.Town.Accounts.Find("Marlene"));
    }

    [AvaloniaFact]
    public void A_name_change_that_was_bought_without_a_name_waits_to_be_used()
    {
        // Calling the service directly skips the sheet for names. The payment therefore ends with
        // no name requested, and the client has to ask for one.
        r.InShop(CategoryType.Account).Services.ShopService.PurchaseStoreProduct("22300000", 1);
        r.Settle().Click("PayButton").UntilSaid("GUI_NAME_CHANGE_TITLE").Press(Key.Escape);
        // Escape does not lose the purchase: the shelf now offers to use the change that the
        // account holds.
        Assert.Equal((true, 0), (r.Sees(l10n("GUI_SHOP_USE")), r.All<Modal>().Count()));
    }

    [AvaloniaFact]
    public void A_name_change_that_is_approved_while_another_sheet_for_names_is_open_is_told_once()
    {
        // The name is stored before the order, and the deferred payment is approved only when a
        // second sheet for names is open. One dialog has to tell of it, and that sheet must be
        // gone afterwards too.
        r.InShop(CategoryType.Account).Services.UserService.RequestedNewAccountName = "Marlene";
        r.Services.ShopService.PurchaseStoreProduct("22300000", 1);
        r.Settle().Click("DeferButton").Settle().Press(Key.Enter).Settle().ClickWare(NAME_CHANGE_ID);
        Dismiss("From now on you are Marlene");
        Assert.Empty(r.All<Modal>());
    }

    [AvaloniaFact]
    public void Germans_read_prices_with_a_comma()
    {
        // The language is given when a rehearsal is built, so this test needs one of its own.
        r = new Rehearsal(languageId: 2).WithoutScenery();
        r.InShop(CategoryType.Account);
        Assert.True(r.Sees("2,99"));
        r.Town.Promotions.Present(r.Account(), promotionId: 1, "29800100", seconds: 3600);
        r.UntilSaid("GUI_OFFER_TAKE");
        Assert.True(r.Sees("25\u00A0% billiger: 2,24\u00A0$ statt 2,99\u00A0$"));
    }

    [AvaloniaTheory, InlineData(3600, "GUI_SUCCESS_PURCHASE_PROMOTION"), InlineData(1, "GUI_OFFER_HAS_EXPIRED")]
    public void An_offer_is_taken_while_it_lasts(int seconds, string answer)
    {
        r.AtHome().Town.Promotions.Present(r.Account(), promotionId: 1, "29800100", seconds: seconds);
        r.UntilSaid("GUI_OFFER_TAKE");
        Assert.True(r.Sees("25% off: $2.24 instead of $2.99"));
        // The button is found by its action; Single fails if the page has no such button or more
        // than one.
        r.Click(r.All<XmlImageController>().Single(button => button.ClickEvent?.action == "buy")).Settle();
        if (seconds > 1)
        {
            Assert.Equal((l10n("ITEM_5_0"), "$2.24"), (r.Find<RichText>("WareLabel").Text, r.Find<TextBlock>("PriceLabel").Text));
            r.Click("PayButton");
        }
        Dismiss(l10n(answer));
        // An offer that is taken grants pack 0 and closes its page. One that ran out grants
        // nothing and leaves the page standing.
        Assert.Equal((seconds > 1, seconds == 1), (Inventory.OwnsItem(ItemType.Pack, 0), r.All<PromotionPopup>().Any()));
    }

    [AvaloniaFact]
    public void A_text_with_price_and_time_keeps_the_price_as_the_time_runs()
    {
        // Replace leaves the page as it is if this exact tag is not found in it, and the last
        // assertion then fails.
        var page = File.ReadAllText(Path.Combine(PracticeServer.ContentFolder.Find().Root, "data/XMLData/Promotions/WinterBundle.xml"))
            .Replace("<Text l10n=\"GUI_OFFER_TIME_LEFT\" />", "<Text>{PRICE} for {TIME_SHORT}</Text>");
        // The changed page has to be in place before the offer is presented, because the client
        // fetches it then.
        r.AtHome().Town.Shelf!.StandIn = name => name.EndsWith("WinterBundle.xml") ? System.Text.Encoding.UTF8.GetBytes(page) : null;
        r.Town.Promotions.Present(r.Account(), promotionId: 1, "29800100", seconds: 60);
        // At least 3 of the 60 seconds have passed, so the time left begins with a 5, and the
        // check does not hang on the exact second.
        Assert.True(r.UntilSaid("GUI_OFFER_TAKE").Pass(3, frameSeconds: 0.25).Sees("$2.24 for 5"));
    }

    /// <summary>
    /// Three ways to fail: design 7, for which no page is put in place, a page that is not XML, and
    /// well-formed XML without any assets.
    /// </summary>
    [AvaloniaTheory, InlineData(7, null), InlineData(1, "no page"), InlineData(1, "<Promotion><Assets /></Promotion>")]
    public void An_offer_that_cannot_be_shown_does_not_lock_the_square(int design, string? page)
    {
        r.AtHome().Town.Shelf!.StandIn = name => name.EndsWith("WinterBundle.xml") ? System.Text.Encoding.UTF8.GetBytes(page!) : null;
        r.Hear(new PresentPromotionMessage { PromotionId = design, ProductId = "1" }).Until(() => !r.All<Modal>().Any());
    }

    [AvaloniaFact]
    public void A_gift_for_bringing_friends_whose_page_is_gone_says_so()
    {
        r.InShop(CategoryType.Pet).Town.Shelf!.Spoil("XMLData/XMLAssetPopups/ReferAFriendFish.xml", PracticeServer.DownloadFault.NotFound);
        r.ClickWare(23);
        Dismiss(l10n("GUI_UNABLE_TO_OPEN_POPUP"));
        Assert.Empty(r.All<Modal>());
    }

    [AvaloniaFact]
    public void Who_lacks_points_is_told_of_the_purse_that_the_order_was_for()
    {
        var shop = r.AtHome().Services.ShopService;
        // The scroll needs both prices. Only then does the answer show that the product id decides
        // which purse is named: FreeProductId has to lead to the text about merit points.
        var ware = shop.GetCommonData(CategoryType.Scroll)!.Values.First(ware => ware is { FreeCurrency: > 0, PaidCurrency: > 0 });
        shop.PurchaseStoreProduct(ware.FreeProductId, 99);
        Dismiss(l10n("GUI_NOT_ENOUGH_MERIT_POINTS_EXT"));
    }

    [AvaloniaFact]
    public void Results_are_worded_by_what_was_granted()
    {
        // No order is placed in this test, so the flag is set by hand before the results are
        // heard.
        r.AtHome().Services.ShopService.IsActivelyPurchasing = true;
        // The first item decides the wording: a potion before a character is passed over in
        // silence, a character before a potion is told. A null key means that no dialog may
        // appear, as for code 8.
        foreach (var (code, kinds, key) in new (ResultCode, ItemType[], string?)[]
        {
            (ResultCode.Eligible, [ItemType.Potion, ItemType.Character], null),
            (ResultCode.Eligible, [ItemType.Character, ItemType.Potion], "GUI_SUCCESS_PURCHASE_1"),
            (ResultCode.Eligible, [ItemType.AccountFeature], "GUI_SUCCESS_PURCHASE_0"),
            (ResultCode.InsufficientFunds, [], "GUI_FAILURE_PURCHASE_4"), ((ResultCode)8, [], null),
        })
        {
            var items = kinds.Select(kind => new ProductItem(kind, 1, 1));
            r.Hear(new ProductPurchaseResultMessage { Result = new() { Code = code, Items = [.. items] } });
            if (key is not null) Dismiss(l10n(key));
            Assert.Empty(r.All<Modal>());
        }
    }

    [AvaloniaFact]
    public void The_purse_waits_for_the_cauldron_and_catches_up_afterwards()
    {
        r.AtHome().Click("CauldronButton").Settle();
        r.Hear(new UpdateTownPointsMessage { TownPoints = 2100 }, new UpdateMeritPointsMessage { MeritPoints = 600 });
        // Town points change at once, while merit points stay at 500 until the cauldron is left.
        Assert.Equal("2100 500", Purse);
        r.Click("BackButton");
        Assert.Equal("2100 600", Purse);
    }

    [AvaloniaFact]
    public void Every_answer_to_an_invitation_is_told()
    {
        r.AtHome();
        // The dialogs are not closed between the rows. Five answers therefore leave three of them:
        // one shared by 1, 2 and 9, and one each for 3 and 5.
        foreach (var (status, key) in new[]
        {
            (1, "GUI_REFERRAL_ERROR_INVALID_CODE"), (2, "GUI_REFERRAL_ERROR_CODE_USED"), (9, "GUI_REFERRAL_ERROR_UNEXPECTED"),
            (3, "GUI_REFERRAL_ERROR_REFERRAL_MISMATCH_HEADER"), (5, "GUI_RAF_EXPLAINER_TITLE"),
        })
            r.HearOfReferral(new((FriendReferralFeedback.FriendReferralFeedbackStatus)status)).UntilSaid(key);
        // The three refusals have taken one another's place.
        Assert.Equal(3, r.All<Modal>().Count());
    }

    [AvaloniaFact]
    public void What_came_of_a_referral_elsewhere_is_told_once_at_home()
    {
        r.OpenUnseen().LogInUnseen();
        // Both pieces of news are in place before the scene is shown, which tells them one after
        // the other, the feedback first.
        r.Services.UserService.CurrentFriendReferralAward = new(4, 100);
        r.Services.UserService.CurrentFriendReferralFeedback = new(FriendReferralFeedback.FriendReferralFeedbackStatus.REFERRAL_SUCCESS,
            "Jost");
        r.Show(new HomeSceneController());
        Dismiss("Jost has vouched");
        Dismiss("earned you Harvester");
        // The second scene finds nothing left to tell, so the first must have cleared both pieces
        // of news.
        r.Show(new HomeSceneController());
        Assert.Empty(r.All<Modal>());
    }
}
