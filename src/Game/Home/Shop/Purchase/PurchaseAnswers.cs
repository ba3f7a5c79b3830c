/*
 * Turns the outcomes of purchases, gift codes and offers into popups on the home scene. While a
 * purchase is being verified a pending dialog is up, and AfterPending takes it down before telling
 * what came next. Offers arrive in three ways, by signal, when the store becomes ready and by a
 * look after the first frame, and all meet in HandleOnPromotionReceived, which shows them only if
 * the store is initialized.
 */
using static Hollowmere.Game.DialogDetails;

namespace Hollowmere.Game;

/// <summary>Tells what becomes of purchases, gift codes and offers, whichever view they began in.</summary>
public sealed class PurchaseAnswers(HomeSceneController scene) : Listener
{
    readonly PurchaseResultPopupController purchaseResultPopup = new(
        scene, scene.PopupController.ShowPaidCurrencyPopup, () => scene.PopupController.ShowNameChangePopup(isJustPurchased: true));
    readonly RedeemResultPopupController redeemResultPopup = new(scene);
    DialogController? pendingDialog;

    static IShopService ShopService => Services.ShopService;

    protected override void Start()
    {
        var (shop, user) = (ShopService, Services.UserService);
        Listen(shop.OnProductPurchasePending, HandleOnProductPurchasePendingVerification);
        Listen(shop.OnProductPurchaseResult, HandleOnProductPurchaseResult);
        Listen(shop.OnProductPurchaseFailedInternal, reason => AfterPending(() => purchaseResultPopup.ShowInternalFailurePopup(reason)));
        Listen(shop.OnProductPurchaseFailedAtStore, (_, failure) => HandleOnProductPurchaseFailedAtStore(failure.Reason));
        Listen(shop.OnProductPurchaseFailedAtOVMServer,
            () => AfterPending("GUI_FLUMMERY", "GUI_STORE_FAILURE_PURCHASE_OVM_SERVER", IconType.ERROR));
        Listen(shop.OnProductPurchaseAskToBuyPendingApproval, HandleOnProductPurchaseAskToBuyPendingApproval);
        // Steam reports a cancelled transaction by a signal of its own. It shares its handler with
        // a cancellation reported as a store failure, so the player reads the same words.
        if (Root.PlatformConfig.IsSteamPlatform())
            Listen(Services.SteamService.OnSteamTransactionCancelled, HandleOnPurchaseTransactionCancelledByUser);
        if (Services.PracticeStore is { } store)
        {
            // The open offer is read when payment is asked for and not when listening begins, so
            // the sheet gets the popup that is up at that moment.
            Listen(store.OnPaymentAsked,
                product => scene.ShowPopup(new PracticeStoreSheet(store, product, scene.PopupController.PromotionPopup)));
            // Apple's store leaves it to the game to tell of the wait; the others tell of it themselves.
            if (shop.Store is not AppleStore) Listen(store.OnDeferred, _ => HandleOnProductPurchaseAskToBuyPendingApproval());
        }
        Listen(user.OnRedeemSucceeded, (_, _) => AfterPending(redeemResultPopup.ShowSuccess));
        Listen(user.OnRedeemFailed, result => AfterPending(() => redeemResultPopup.ShowFailure(result)));
        Listen(Services.PromotionsService.OnPromotionReceived, HandleOnPromotionReceived);
        // An offer that came before the store was ready has been passed over, so the current one
        // is looked up again here.
        Listen(shop.Store.OnStoreIsInitialized, ShowCachedPromo);
        // An offer may have come while another scene was shown. A scene that is still being put on stage can take no popup.
        After(Wait.Frame, ShowCachedPromo);
    }

    void ShowCachedPromo()
    {
        if (Services.PromotionsService.CurrentPromotion is { } offer) HandleOnPromotionReceived(offer);
    }

    void HandleOnPromotionReceived(IPromotionService.PromotionDetails offer)
    {
        if (ShopService.Store.IsInitialized()) scene.PopupController.ShowPromotion(offer);
    }

    void HandleOnProductPurchasePendingVerification()
    {
        // Going through AfterPending closes an earlier pending dialog first, so a repeated signal
        // replaces it instead of stacking a second one.
        if (ShopService.IsActivelyPurchasing)
            AfterPending(() => pendingDialog = scene.Tell(l10n("GUI_PENDING_PURCHASE_TITLE"), l10n("GUI_PENDING_PURCHASE_BLURB")));
    }

    void HandleOnProductPurchaseResult(ProductPurchaseResult result) => AfterPending(() =>
    {
        // Checked inside the action, after the pending dialog has been closed: a result that
        // belongs to no active purchase still takes that dialog down but shows no popup.
        if (ShopService.IsActivelyPurchasing) purchaseResultPopup.ShowPopup(result);
    });

    void HandleOnProductPurchaseFailedAtStore(PurchaseFailureReason reason)
    {
        // A cancellation is the player's own choice and gets a plain notice, not an error. Other
        // reasons find their text by number: a reason of value 3 reads
        // GUI_STORE_FAILURE_PURCHASE_3, so each value needs a text under that key.
        if (reason == PurchaseFailureReason.UserCancelled) HandleOnPurchaseTransactionCancelledByUser();
        else scene.PopupController.ShowGeneralDialog("GUI_FLUMMERY", l10n($"GUI_STORE_FAILURE_PURCHASE_{(int)reason}"), IconType.ERROR);
    }

    void HandleOnPurchaseTransactionCancelledByUser() =>
        AfterPending("GUI_STORE_PURCHASE_CANCELLED_TITLE", "GUI_STORE_PURCHASE_CANCELLED_MSG", IconType.DEFAULT);

    /// <summary>
    /// Serves both the shop's own signal and the practice store's deferral.
    /// </summary>
    void HandleOnProductPurchaseAskToBuyPendingApproval() =>
        AfterPending("GUI_PENDING_PURCHASE_TITLE", "GUI_PENDING_PURCHASE_ASKTOBUY", IconType.INFORMATION);

    void AfterPending(string titleKey, string textKey, IconType icon) =>
        AfterPending(() => scene.PopupController.ShowGeneralDialog(titleKey, l10n(textKey), icon));

    void AfterPending(Action tell)
    {
        // Must come before tell, which may itself put a new dialog into pendingDialog; in the
        // other order that new one would be closed at once.
        pendingDialog?.Close();
        tell();
    }
}
