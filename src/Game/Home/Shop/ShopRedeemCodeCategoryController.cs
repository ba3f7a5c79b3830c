using static Hollowmere.Game.DialogDetails;

namespace Hollowmere.Game;

/// <summary>The counter at which a gift code is handed in.</summary>
public sealed partial class ShopRedeemCodeCategoryController : UIController
{
    const int CodeLength = 20;

    public ShopRedeemCodeCategoryController()
    {
        InitializeComponent();
        SubmitButton.Click += (_, _) => HandleSubmitRedeemCode();
    }

    protected override void Start()
    {
        RedeemCode.Clear();
        Listen(Services.UserService.OnRedeemSucceeded, (_, _) => RedeemCode.Clear());
        if (!IsMobilePlatform) FocusSoon(RedeemCode);
    }

    protected override bool HandleEnter()
    {
        PlaySound(ButtonClicks.Sound);
        HandleSubmitRedeemCode();
        return true;
    }

    void HandleSubmitRedeemCode()
    {
        if (RedeemCode.Text?.Trim() is { Length: CodeLength } code) Services.ShopService.Redeem(code);
        else ShowDialog("", l10n("GUI_REDEEM_CODE_LENGTH"), Preset.OK, IconType.ERROR).AutoClose();
    }
}
