using static Hollowmere.Game.DialogDetails;

namespace Hollowmere.Game;

/// <summary>Says what has become of a gift code.</summary>
public sealed class RedeemResultPopupController : UIController
{
    public void ShowSuccess()
    {
        PlaySound(PurchaseResultPopupController.PurchaseSound);
        ShowDialog(l10n("GUI_CONGRATULATIONS"), l10n("GUI_REDEEM_CODE_SUCCESS"), Preset.OK, IconType.DEFAULT).AutoClose();
    }

    public void ShowFailure(RedeemResult result)
    {
        var key = result switch
        {
            RedeemResult.Failed => "GUI_REDEEM_CODE_INCORRECT",
            RedeemResult.AlreadyUsed => "GUI_REDEEM_CODE_ALREADY_USED",
            _ => null,
        };
        if (key is null) Logger.LogWarning($"Unrecognized RedeemResult received: {result}");
        PlaySound(CommonSound.Error);
        ShowDialog("", l10n(key ?? "GUI_ERROR"), Preset.OK, IconType.ERROR).AutoClose();
    }
}
