/*
 * Carries a purchase from the click on a ware to the dialog that tells how it ended. ShowWare
 * picks the way, ShowPurchasePanel sends the order to the shop service, and the answers come back
 * as the events that ListenForPurchases subscribes to. Most answers pass through AfterPending,
 * which takes down the waiting dialog before the next message goes up. Promotions share this path:
 * an offer is shown only once the store is initialised, and is looked up again when that happens.
 */
using Avalonia.Markup.Xaml.Templates;
using static Hollowmere.Game.DialogDetails;

namespace Hollowmere.Game;

/// <summary>The purchase panels of the categories whose wares need one of their own.</summary>
public sealed class ShopCustomPurchasePanelDictionary : SerializableDictionary<Shop.CategoryType, Template>;

// The way of a purchase as the player sees it, whichever view it began in.
public sealed partial class HomeScenePopupController
{
    readonly PurchaseResultPopupController purchaseResultPopup;
    readonly RedeemResultPopupController redeemResultPopup;
    /// <summary>
    /// The dialog that tells of a purchase under way. AfterPending closes it when there is news.
    /// </summary>
    DialogController? pendingDialog;
    /// <summary>
    /// The promotion shown last. ShowPromotion closes it before showing another, and the practice
    /// store's sheet is given it.
    /// </summary>
    PromotionPopup? promotionPopup;

    static IShopService ShopService => Services.ShopService;

    /// <summary>What a click on a ware leads to: how to earn it, the name change, or the purchase panel.</summary>
    public void ShowWare(Shop.CommonItemData item)
    {
        // The order counts: a refer-a-friend ware leads to its page before the other tests are
        // made, but a pack with that flag falls through to them. A ware that meets none of the
        // three opens nothing.
        if (item is { IsReferAFriend: true, IsPack: false }) ShowReferAFriendPage(item);
        else if (item.IsNameChange) ShowNameChangePopup();
        else if (item.IsForTheMarket) ShowPurchasePanel(item);
    }

    /// <summary>
    /// Opens the purchase panel of a ware, or of the pack that it is part of, and orders what is chosen there. Null if that pack is
    /// unknown.
    /// </summary>
    public PurchaseProductController? ShowPurchasePanel(Shop.CommonItemData item)
    {
        if (item.SoldAs is not { } sold)
        {
            Logger.LogWarning($"Unrecognized Pack: {item.PackId}");
            return null;
        }
        // A category without a template of its own, or whose template builds some other control,
        // gets the plain panel.
        var panel = scene.CustomPurchasePanels.GetValueOrDefault(sold.ItemCategoryType)?.Build() as PurchaseProductController ?? new();
        panel.SetData(sold);
        panel.OnPurchaseClicked.Listen((productId, quantity) =>
        {
            // Without a verified connection no order is sent.
            if (Services.NetworkService.VerifySocketConnection()) ShopService.PurchaseStoreProduct(productId, quantity);
        });
        return scene.ShowPopup(panel);
    }

    /// <summary>
    /// The popup is handed ShowPurchasePanel, so a ware chosen there opens the same panel as one
    /// clicked in a view.
    /// </summary>
    public void ShowPaidCurrencyPopup(int missing) => scene.ShowPopup(new PurchasePaidCurrencyPopupController(missing, ShowPurchasePanel));

    public void ShowPromotion(IPromotionService.PromotionDetails details)
    {
        promotionPopup?.Close();
        promotionPopup = scene.ShowPopup(new PromotionPopup(details));
        // Once shown, the offer is cleared from the service, or ShowCachedPromo would bring it up
        // again.
        Services.PromotionsService.ClearCurrentPromotion();
    }

    void ListenForPurchases()
    {
        var (shop, user) = (ShopService, Services.UserService);
        Listen(shop.OnProductPurchasePending, HandleOnProductPurchasePendingVerification);
        Listen(shop.OnProductPurchaseResult, HandleOnProductPurchaseResult);
        Listen(shop.OnProductPurchaseFailedInternal, reason => AfterPending(() => purchaseResultPopup.ShowInternalFailurePopup(reason)));
        Listen(shop.OnProductPurchaseFailedAtStore, (_, failure) => HandleOnProductPurchaseFailedAtStore(failure.Reason));
        Listen(shop.OnProductPurchaseFailedAtOVMServer,
            () => AfterPending("GUI_FLUMMERY", "GUI_STORE_FAILURE_PURCHASE_OVM_SERVER", IconType.ERROR));
        Listen(shop.OnProductPurchaseAskToBuyPendingApproval, HandleOnProductPurchaseAskToBuyPendingApproval);
        if (Root.PlatformConfig.IsSteamPlatform())
            Listen(Services.SteamService.OnSteamTransactionCancelled, HandleOnPurchaseTransactionCancelledByUser);
        if (Services.PracticeStore is { } store)
        {
            // The field is read when payment is asked for, not when the listener is added, so the
            // sheet gets the promotion of that moment.
            Listen(store.OnPaymentAsked, product => scene.ShowPopup(new PracticeStoreSheet(store, product, promotionPopup)));
            // Apple's store leaves it to the game to tell of the wait; the others tell of it themselves.
            if (shop.Store is not AppleStore) Listen(store.OnDeferred, _ => HandleOnProductPurchaseAskToBuyPendingApproval());
        }
        Listen(user.OnRedeemSucceeded, (_, _) => AfterPending(redeemResultPopup.ShowSuccess));
        Listen(user.OnRedeemFailed, result => AfterPending(() => redeemResultPopup.ShowFailure(result)));
        Listen(Services.PromotionsService.OnPromotionReceived, HandleOnPromotionReceived);
        // An offer that came before the store was ready gets its second chance here.
        Listen(shop.Store.OnStoreIsInitialized, ShowCachedPromo);
    }

    void ShowCachedPromo()
    {
        if (Services.PromotionsService.CurrentPromotion is { } offer) HandleOnPromotionReceived(offer);
    }

    void HandleOnPromotionReceived(IPromotionService.PromotionDetails offer)
    {
        // An offer that comes too early is passed over without being cleared, so ShowCachedPromo
        // can still find it in CurrentPromotion.
        if (ShopService.Store.IsInitialized()) ShowPromotion(offer);
    }

    void HandleOnProductPurchasePendingVerification()
    {
        // Tested outside AfterPending: when no purchase is active, a dialog that is already open
        // stays.
        if (ShopService.IsActivelyPurchasing)
            AfterPending(() => pendingDialog = scene.Tell(l10n("GUI_PENDING_PURCHASE_TITLE"), l10n("GUI_PENDING_PURCHASE_BLURB")));
    }

    /// <summary>
    /// Here the test is inside AfterPending, so the waiting dialog closes even if no purchase is
    /// active; only the result popup depends on it.
    /// </summary>
    void HandleOnProductPurchaseResult(ProductPurchaseResult result) => AfterPending(() =>
    {
        if (ShopService.IsActivelyPurchasing) purchaseResultPopup.ShowPopup(result);
    });

    void HandleOnProductPurchaseFailedAtStore(PurchaseFailureReason reason)
    {
        // The reason's number is part of the text's key: a reason of value 3 reads
        // GUI_STORE_FAILURE_PURCHASE_3. Renumbering the enum would therefore change which text is
        // shown.
        if (reason == PurchaseFailureReason.UserCancelled) HandleOnPurchaseTransactionCancelledByUser();
        else ShowGeneralDialog("GUI_FLUMMERY", l10n($"GUI_STORE_FAILURE_PURCHASE_{(int)reason}"), IconType.ERROR);
    }

    void HandleOnPurchaseTransactionCancelledByUser() =>
        AfterPending("GUI_STORE_PURCHASE_CANCELLED_TITLE", "GUI_STORE_PURCHASE_CANCELLED_MSG", IconType.DEFAULT);

    void HandleOnProductPurchaseAskToBuyPendingApproval() =>
        AfterPending("GUI_PENDING_PURCHASE_TITLE", "GUI_PENDING_PURCHASE_ASKTOBUY", IconType.INFORMATION);

    /// <summary>
    /// The title goes on as a key, while the text is localised here, at the moment it is shown.
    /// </summary>
    void AfterPending(string titleKey, string textKey, IconType icon) =>
        AfterPending(() => ShowGeneralDialog(titleKey, l10n(textKey), icon));

    void AfterPending(Action tell)
    {
        // Has to come before tell, which may put a new dialog into pendingDialog; closing
        // afterwards would take down the new one.
        pendingDialog?.Close();
        tell();
    }
}
