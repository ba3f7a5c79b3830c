/*
 * Brings a Rehearsal to the shop's pages, its purchase popups and the notices about referred
 * friends, one method for a state. The shop states go through InShop, which opens the home scene
 * and the shop only where they are not showing yet and then picks a category; ClickWare, Tile and
 * UntilSaid carry on from there. These helpers act on whatever is on screen, so the category must
 * be chosen before a ware is looked for. The referral states and the offer start from the home
 * scene and leave the shop shut.
 */
using static Hollowmere.Protocol.FriendReferralFeedback.FriendReferralFeedbackStatus;

namespace Hollowmere.Gallery;

public static class ShopStates
{
    public static void TownPoints(Rehearsal r) => r.InShop(Shop.CategoryType.TownPoints);

    /// <summary>
    /// The tile is looked up only after InShop and the filter click have run, because C# evaluates
    /// the receiver of PointAt before its argument. Taken out into a variable above the chain, the
    /// lookup would find no tile.
    /// </summary>
    [BothLayouts]
    public static void Characters(Rehearsal r) => r.InShop(Shop.CategoryType.Character).Click("FilterButton").PointAt(r.Tile(9));

    public static void Houses(Rehearsal r) => r.InShop(Shop.CategoryType.House);

    public static void Scenery(Rehearsal r) => r.InShop(Shop.CategoryType.Background);

    public static void Pets(Rehearsal r) => r.InShop(Shop.CategoryType.Pet);

    public static void Taunts(Rehearsal r) => r.InShop(Shop.CategoryType.Taunt);

    public static void Farewells(Rehearsal r) => r.InShop(Shop.CategoryType.DeathAnimation);

    public static void Scrolls(Rehearsal r) => r.InShop(Shop.CategoryType.Scroll).Click("FilterButton").Click("PipRight");

    public static void YourAccount(Rehearsal r) => r.InShop(Shop.CategoryType.Account);

    /// <summary>
    /// Stays empty only as long as no lobby icon matches "zz".
    /// </summary>
    public static void NothingFound(Rehearsal r) =>
        r.InShop(Shop.CategoryType.LobbyIcon).Click("FilterButton").Type("FilterTextInput", "zz");

    [BothLayouts]
    public static void GiftCode(Rehearsal r) => r.InShop(Shop.CategoryType.RedeemCode).Type("RedeemCode", "WELCOMEINTOOURHAMLET");

    [BothLayouts]
    public static void BuyOne(Rehearsal r) => r.InShop(Shop.CategoryType.Character).ClickWare(9);

    [BothLayouts]
    public static void BuySeveral(Rehearsal r) => r.InShop(Shop.CategoryType.Scroll).ClickWare(60).Type("QuantityInput", "12");

    [BothLayouts]
    public static void BuyBundle(Rehearsal r)
    {
        // The pet joins the inventory before the pack is clicked, so the popup opens on an account
        // that has it already. InShop then finds the home scene showing and does not go there
        // again.
        r.AtHome().Services.UserService.Inventory.Add(ItemType.Pet, 4, 1);
        r.InShop(Shop.CategoryType.Pack).ClickWare(0);
    }

    public static void Owned(Rehearsal r) => r.InShop(Shop.CategoryType.Pet).ClickWare(1);

    public static void Bought(Rehearsal r) =>
        r.InShop(Shop.CategoryType.Character).ClickWare(9).Click("TownPointsButton").UntilSaid("GUI_CONGRATULATIONS");

    [BothLayouts]
    public static void TooFewTownPoints(Rehearsal r)
    {
        // The assignment runs from right to left: 20 goes into the town's account and then into
        // the message, so the town and the client agree on the balance.
        r.InShop(Shop.CategoryType.Character).Hear(new Server.UpdateTownPointsMessage { TownPoints = r.Account().TownPoints = 20 });
        r.ClickWare(9).Click("TownPointsButton").Until(() => r.All<PurchasePaidCurrencyPopupController>().Any());
    }

    [BothLayouts]
    public static void PracticeTill(Rehearsal r) => r.InShop(Shop.CategoryType.TownPoints).ClickWare(1).Click("MoneyButton").Settle();

    [BothLayouts]
    public static void NewName(Rehearsal r) => r.InShop(Shop.CategoryType.Account).ClickWare(Shop.NAME_CHANGE_ID)
        .Type("NameField", "Marlene\n").Until(() => r.Find<Button>("ActionButton").IsEnabled);

    /// <summary>
    /// The platform is set first, because InShop is the step that starts the program on its way
    /// home.
    /// </summary>
    public static void NoStore(Rehearsal r) => r.OnPlatform(Client.Platform.WEB).InShop(Shop.CategoryType.TownPoints).ClickWare(1);

    public static void NoStoreForNames(Rehearsal r) =>
        r.OnPlatform(Client.Platform.WEB).InShop(Shop.CategoryType.Account).ClickWare(Shop.NAME_CHANGE_ID);

    public static void Offer(Rehearsal r)
    {
        r.AtHome().Town.Promotions.Present(r.Account(), promotionId: 1, "29800100");
        r.UntilSaid("GUI_OFFER_TAKE");
    }

    [BothLayouts]
    public static void CostumeForFriends(Rehearsal r) => r.InShop(Shop.CategoryType.Character).ClickWare(34).UntilSaid("GUI_OKAY");

    public static void PetForFriends(Rehearsal r) => r.InShop(Shop.CategoryType.Pet).ClickWare(23).UntilSaid("GUI_OKAY");

    public static void BadgeForFriends(Rehearsal r) => r.InShop(Shop.CategoryType.LobbyIcon).ClickWare(9).UntilSaid("GUI_OKAY");

    [BothLayouts]
    public static void ReferralAward(Rehearsal r) =>
        r.AtHome().Hear(new Server.ReferAFriendUpdateMessage { awardType = 3, townpointsAwarded = 100 });

    [BothLayouts]
    public static void MoreInvitations(Rehearsal r) => r.AtHome().Find<HomeSceneController>().Popups().ShowFriendReferralExplainerPopup();

    public static void TwoReferrers(Rehearsal r) => r.AtHome().HearOfReferral(new(REFERRAL_MISMATCH, "Jost", "Greta"));

    public static void RateUs(Rehearsal r) => r.AtHome().Find<HomeSceneController>().Popups().ShowRateUsPopup();

    /// <summary>
    /// Can be called from any point: with the shop open it only changes the category. The button's
    /// name is made from the enum member, so Scroll clicks "ScrollCategory", and renaming either
    /// one alone breaks the states that use it.
    /// </summary>
    public static Rehearsal InShop(this Rehearsal r, Shop.CategoryType category)
    {
        if (!r.IsShowing(Scene.Home)) r.AtHome();
        if (!r.All<ShopController>().Any()) r.Click("ShopButton").Settle();
        return r.Click($"{category}Category").Settle();
    }

    /// <summary>Clicks a ware of the page that is shown.</summary>
    public static Rehearsal ClickWare(this Rehearsal r, int id) => r.Click(r.Tile(id)).Settle();

    /// <summary>
    /// A tile without an item compares as null and is passed over. First throws if no tile has the
    /// id, so the ware's category has to be the open one.
    /// </summary>
    public static ShopItemController Tile(this Rehearsal r, int id) => r.All<ShopItemController>().First(tile => tile.Item?.id == id);

    public static Rehearsal HearOfReferral(this Rehearsal r, FriendReferralFeedback feedback) =>
        r.Hear(new Server.ReferralFeedbackMessage { Feedback = feedback }).Settle();

    /// <summary>
    /// Looks for the translated text and not for the key, so the wait follows the language in use.
    /// </summary>
    public static Rehearsal UntilSaid(this Rehearsal r, string key) => r.Until(() => r.Sees(UIController.l10n(key)), what: key).Settle();

    static HomeScenePopupController Popups(this HomeSceneController home) => home.PopupController;
}
