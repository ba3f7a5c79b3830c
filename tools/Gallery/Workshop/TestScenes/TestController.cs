/*
 * Offers one button that opens a yes-or-no dialog; the answer arrives later, through a listener on
 * the dialog's buttons, and any other button logs nothing.
 */
namespace Hollowmere.Gallery;

/// <summary>Asks a question in a dialog, and logs the answer.</summary>
public sealed class TestController : TestScene
{
    public TestController() => Offer("TriggerPopupButton", "Ask", HandleTriggerPopup);

    void HandleTriggerPopup() => ShowDialog(l10n("GUI_REMEMBER_ME"), l10n("GUI_CANNOT_ACCEPT_SECOND_GAME"), DialogDetails.Preset.YES_NO)
        .AutoClose().OnButtonActivated.Listen(button =>
        {
            if (button == DialogDetails.Button.YES) Logger.Log("Yes");
            else if (button == DialogDetails.Button.NO) Logger.Log("No");
        });
}
