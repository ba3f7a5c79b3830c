namespace Hollowmere.Game;

/// <summary>The two tags that say what is in the purse.</summary>
public sealed partial class CurrencyPanelController : UIController
{
    public CurrencyPanelController() => InitializeComponent();

    protected override void Start()
    {
        Listen(Services.UserService.OnCurrencyUpdated, (_, _) => ShowTotals());
        Listen(Services.UserService.OnUserInformationChanged, _ => ShowTotals());
        ShowTotals();
    }

    void ShowTotals()
    {
        var purse = Services.UserService.UserInfo.CurrencyTotal;
        TownPointsLabel.Text = $"{purse.GetValueOrDefault(CurrencyType.TownPoints)}";
        MeritPointsLabel.Text = $"{purse.GetValueOrDefault(CurrencyType.MeritPoints)}";
    }
}
