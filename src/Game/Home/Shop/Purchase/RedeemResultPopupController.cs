/*
 * Tells the player how a gift code fared, with a sound and a dialog on the scene that was passed
 * in.
 */
using static Hollowmere.Game.DialogDetails;

namespace Hollowmere.Game;

/// <summary>Says what has become of a gift code.</summary>
public sealed class RedeemResultPopupController(UIController scene)
{
    public void ShowSuccess()
    {
        PlaySound(PurchaseResultPopupController.PurchaseSound);
        scene.Tell(l10n("GUI_CONGRATULATIONS"), l10n("GUI_REDEEM_CODE_SUCCESS"), IconType.DEFAULT);
    }

    public void ShowFailure(RedeemResult result)
    {
        var key = result switch
        {
            RedeemResult.Failed => "GUI_REDEEM_CODE_INCORRECT",
            RedeemResult.AlreadyUsed => "GUI_REDEEM_CODE_ALREADY_USED",
            _ => null,
        };
        // An outcome that has no words of its own is logged and still shown, under the general
        // error text, so that the player gets an answer.
        if (key is null)
            Root.Machine.Log.For(nameof(RedeemResultPopupController)).LogWarning($"Unrecognized RedeemResult received: {result}");
        PlaySound(CommonSound.Error);
        scene.Tell("", l10n(key ?? "GUI_ERROR"), IconType.ERROR);
    }
}
