namespace Hollowmere.Game;

/// <summary>Who is logged in, and what is in the purse.</summary>
public sealed partial class AccountInfoController : UIController
{
    public AccountInfoController() => InitializeComponent();

    protected override void Start()
    {
        Listen(Services.UserService.OnUserInformationChanged, HandleOnUserInformationChanged);
        Listen(Services.UserService.OnCurrencyUpdated, HandleOnCurrencyUpdated);
        HandleOnUserInformationChanged(Services.UserService.UserInfo);
    }

    void HandleOnUserInformationChanged(UserInformation info)
    {
        AccountNameLabel.Text = info.Username;
        PaidCurrencyLabel.Text = $"{info.CurrencyTotal.GetValueOrDefault(CurrencyType.TownPoints)}";
        FreeCurrencyLabel.Text = $"{info.CurrencyTotal.GetValueOrDefault(CurrencyType.MeritPoints)}";
    }

    void HandleOnCurrencyUpdated(CurrencyType currencyType, int currencyAmount)
    {
        if (currencyType == CurrencyType.TownPoints) PaidCurrencyLabel.Text = $"{currencyAmount}";
        else if (currencyType == CurrencyType.MeritPoints) FreeCurrencyLabel.Text = $"{currencyAmount}";
        else Logger.LogWarning($"Unrecognized currencyType: {currencyType}");
    }
}
