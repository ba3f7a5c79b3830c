using static Hollowmere.Game.DialogDetails;

namespace Hollowmere.Game;

/// <summary>The counter at which a gift code is handed in.</summary>
public sealed partial class ShopRedeemCodeCategoryController : UIController
{
    const int CodeLength = 20;

    // A code that is handed in twice would be greeted and refused in one breath.
    string? unanswered;

    public ShopRedeemCodeCategoryController()
    {
        InitializeComponent();
        SubmitButton.Click += (_, _) => HandleSubmitRedeemCode();
    }

    protected override void Start()
    {
        StartOver();
        Listen(Services.UserService.OnRedeemSucceeded, (_, _) => StartOver());
        Listen(Services.UserService.OnRedeemFailed, _ => unanswered = null);
        if (!IsMobilePlatform) FocusSoon(RedeemCode);
    }

    protected override bool HandleEnter()
    {
        PlaySound(ButtonClicks.Sound);
        HandleSubmitRedeemCode();
        return true;
    }

    void StartOver() => (RedeemCode.Text, unanswered) = ("", null);

    void HandleSubmitRedeemCode()
    {
        if (RedeemCode.Trimmed is not { Length: CodeLength } code)
            this.Tell("", l10n("GUI_REDEEM_CODE_LENGTH"), IconType.ERROR);
        else if (code != unanswered) Services.ShopService.Redeem(unanswered = code);
    }
}
