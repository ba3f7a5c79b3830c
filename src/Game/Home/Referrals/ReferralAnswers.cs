/*
 * Turns referral news held by the user service into popups on the home scene. The service keeps
 * one award and one feedback at a time, and its signals serve only as a prompt to look there. The
 * signals and the look after the first frame thus share the same two methods, each of which takes
 * the news, clears it and then shows it.
 */
using static Hollowmere.Game.DialogDetails;
using static Hollowmere.Protocol.FriendReferralFeedback.FriendReferralFeedbackStatus;

namespace Hollowmere.Game;

/// <summary>Tells what came of referrals: to who has brought friends, and to who has been brought.</summary>
public sealed class ReferralAnswers(HomeSceneController scene) : Listener
{
    protected override void Start()
    {
        Listen(Services.UserService.OnReferAFriendPopup, _ => ShowCachedRAFAward());
        Listen(Services.UserService.OnFriendReferralFeedbackReceived, _ => ShowCachedRAFFeedback());
        // Some may have come while another scene was shown. A scene that is still being put on stage can take no popup.
        After(Wait.Frame, () =>
        {
            ShowCachedRAFAward();
            ShowCachedRAFFeedback();
        });
    }

    void ShowCachedRAFAward()
    {
        // Null means that nothing waits, as when a signal has already shown the award before the
        // look after the first frame.
        if (Services.UserService.CurrentFriendReferralAward is not { } award) return;
        // Cleared before the popup is shown: an award left in the service would be shown again by
        // the next look, such as when the player comes back to this scene.
        Services.UserService.CurrentFriendReferralAward = null;
        PlaySound(ButtonClicks.Sound);
        scene.ShowPopup(new ReferAFriendPopupController(award));
    }

    void ShowCachedRAFFeedback()
    {
        if (Services.UserService.CurrentFriendReferralFeedback is not { } feedback) return;
        // Taken off the service like the award. The local variable keeps the feedback for the
        // switch below.
        Services.UserService.CurrentFriendReferralFeedback = null;
        switch (feedback.Status)
        {
            case UNLOCKED_MORE_CODES:
                PlaySound(CommonSound.Fanfare);
                scene.PopupController.ShowFriendReferralExplainerPopup();
                break;
            case REFERRAL_SUCCESS:
                PlaySound(PurchaseResultPopupController.PurchaseSound);
                // The name is another player's and the dialog's text can carry markup, so the name
                // is defused before it goes into the sentence.
                var thanks = l10n("GUI_REFERRAL_SUCCESS", ("name", Markup.Defuse(feedback.ReferrerUsername)));
                scene.PopupController.ShowGeneralDialog("GUI_REFERRAL_SUCCESS_HEADER", thanks, IconType.NONE);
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
            // The remaining statuses share one error dialog and differ only in its text. A status
            // that has no text of its own, including one added later, gets the one for the
            // unexpected.
            default:
                PlaySound(CommonSound.Error);
                scene.PopupController.ShowGeneralDialog("GUI_FLUMMERY", l10n(feedback.Status switch
                {
                    INVALID_CODE => "GUI_REFERRAL_ERROR_INVALID_CODE",
                    CODE_USED => "GUI_REFERRAL_ERROR_CODE_USED",
                    _ => "GUI_REFERRAL_ERROR_UNEXPECTED",
                }), IconType.ERROR);
                break;
        }
    }
}
