/*
 * Takes a typed code, checks its length and sends it through a ServerRequest. The button follows
 * that request's pending state. The answer arrives through the user service's signals, which
 * settle the request; only success empties the field, so a refused code can be corrected.
 */
using static Hollowmere.Game.DialogDetails;

namespace Hollowmere.Game;

/// <summary>The counter at which a gift code is handed in.</summary>
public sealed partial class ShopRedeemCodeCategoryController : UIController
{
    const int CodeLength = 20;

    // A code that is handed in twice would be greeted and refused in one breath.
    readonly ServerRequest redeeming;

    public ShopRedeemCodeCategoryController()
    {
        InitializeComponent();
        redeeming = new(this, SetButton);
        SubmitButton.Click += (_, _) => HandleSubmitRedeemCode();
    }

    protected override void Start()
    {
        RedeemCode.Text = "";
        SetButton();
        Listen(Services.UserService.OnRedeemSucceeded, (_, _) =>
        {
            RedeemCode.Text = "";
            redeeming.Settle();
        });
        Listen(Services.UserService.OnRedeemFailed, _ => redeeming.Settle());
        if (!IsMobilePlatform) FocusSoon(RedeemCode);
    }

    /// <summary>
    /// Enter takes the same path as the button, and makes the click's sound itself because no
    /// button was clicked.
    /// </summary>
    protected override bool HandleEnter()
    {
        PlaySound(ButtonClicks.Sound);
        HandleSubmitRedeemCode();
        return true;
    }

    void SetButton() => SubmitButton.IsEnabled = !redeeming.IsPending;

    void HandleSubmitRedeemCode()
    {
        // The pattern lets through only a trimmed code of exactly 20 characters. Anything else
        // gets the length message and is not sent.
        if (RedeemCode.Trimmed is not { Length: CodeLength } code)
            this.Tell("", l10n("GUI_REDEEM_CODE_LENGTH"), IconType.ERROR);
        else redeeming.Send(() => Services.ShopService.Redeem(code));
    }
}
