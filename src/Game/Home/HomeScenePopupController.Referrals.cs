/*
 * Opens the home scene's popups about referrals and plays the sounds that go with them. The two
 * ShowCached methods take an award or a feedback that UserService holds, clear it there and then
 * show it, so that each is shown once. A feedback's status decides whether the player gets the
 * explainer, a message of thanks, a question or an error. ShowReferAFriendPage is reached from
 * ShowWare and loads the XML page that belongs to a referral gift.
 */
using static Hollowmere.Game.DialogDetails;
using static Hollowmere.Protocol.FriendReferralFeedback.FriendReferralFeedbackStatus;

namespace Hollowmere.Game;

// The popups about referrals: for who has brought friends, and for who has been brought.
public sealed partial class HomeScenePopupController
{
    FriendReferralExplainerPopupController? explainer;

    public void ShowFriendReferralExplainerPopup()
    {
        // Closes the explainer opened last, so that asking again replaces it instead of stacking a
        // second one on top.
        explainer?.Close();
        explainer = scene.ShowPopup(new FriendReferralExplainerPopupController(ShowProfilePopup));
    }

    void ShowCachedRAFAward()
    {
        if (Services.UserService.CurrentFriendReferralAward is not { } award) return;
        // Cleared before the popup opens, so a further call stops at the check above until a new
        // award is stored.
        Services.UserService.CurrentFriendReferralAward = null;
        PlaySound(ButtonClicks.Sound);
        scene.ShowPopup(new ReferAFriendPopupController(award));
    }

    void ShowCachedRAFFeedback()
    {
        if (Services.UserService.CurrentFriendReferralFeedback is not { } feedback) return;
        Services.UserService.CurrentFriendReferralFeedback = null;
        switch (feedback.Status)
        {
            case UNLOCKED_MORE_CODES:
                PlaySound(CommonSound.Fanfare);
                ShowFriendReferralExplainerPopup();
                break;
            case REFERRAL_SUCCESS:
                PlaySound(PurchaseResultPopupController.PurchaseSound);
                var thanks = l10n("GUI_REFERRAL_SUCCESS", ("name", Markup.Defuse(feedback.ReferrerUsername)));
                ShowGeneralDialog("GUI_REFERRAL_SUCCESS_HEADER", thanks, IconType.NONE);
                break;
            case REFERRAL_MISMATCH:
                PlaySound(CommonSound.Error);
                var question = l10n("GUI_REFERRAL_ERROR_REFERRAL_MISMATCH",
                    ("name1", Markup.Defuse(feedback.ReferrerMismatchUsername1)),
                    ("name2", Markup.Defuse(feedback.ReferrerMismatchUsername2)));
                // Nobody waits for the answer: the server has no message that would take it.
                scene.ShowDialog(l10n("GUI_REFERRAL_ERROR_REFERRAL_MISMATCH_HEADER"), question, Preset.YES_NO, IconType.WARNING)
                    .AutoClose();
                break;
            // A bad code, a used code and any status without a case of its own share the sound,
            // the title and the icon; only the text differs.
            default:
                PlaySound(CommonSound.Error);
                ShowGeneralDialog("GUI_FLUMMERY", l10n(feedback.Status switch
                {
                    INVALID_CODE => "GUI_REFERRAL_ERROR_INVALID_CODE",
                    CODE_USED => "GUI_REFERRAL_ERROR_CODE_USED",
                    _ => "GUI_REFERRAL_ERROR_UNEXPECTED",
                }), IconType.ERROR);
                break;
        }
    }

    void ShowReferAFriendPage(Shop.CommonItemData item)
    {
        // Category and id must both match, since the pair is what identifies a gift here.
        if (ReferralGift.All.FirstOrDefault(gift => (gift.Category, gift.Id) == (item.ItemCategoryType, item.id)) is not { } gift)
        {
            Logger.LogWarning($"Unrecognized category and item ID: {item.ItemCategoryType} | {item.id}");
            return;
        }
        var page = scene.ShowPopup(new XmlAssetPopup());
        page.OnXmlAssetAction.Listen((action, data) =>
        {
            if (action == XmlAssetPopup.CloseAction) page.Close();
            else if (action == "navigateToUrl") URLUtils.OpenWebPage(data);
            else Logger.LogWarning($"Unrecognized action: {action}");
        });
        // The page's name completes the path: a Page of 2 would load ReferAFriend2.xml. The
        // listener above is attached first, so no action of the loaded page is missed.
        page.ShowPopup($"XMLData/XMLAssetPopups/ReferAFriend{gift.Page}.xml", showPreloadProgressBar: true, callback: failure =>
        {
            page.Close();
            var message = l10n("GUI_PAGE_FAILED", ("reason", Markup.Describe(failure)));
            ShowGeneralDialog("GUI_UNABLE_TO_OPEN_POPUP", message, IconType.ERROR);
        });
    }
}
