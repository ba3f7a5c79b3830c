namespace Hollowmere.Game;

/// <summary>The two tags that say what is in the purse. A total glitters when it changes.</summary>
public sealed partial class CurrencyPanelController : UIController
{
    public CurrencyPanelController() => InitializeComponent();

    public void UpdateCurrencyDisplay(CurrencyType currencyType, int currencyTotal)
    {
        if (currencyType == CurrencyType.TownPoints) Show(currencyTotal, TownPointsLabel, TownPointsDazzle, "ui/home/UICoinDazzle");
        else if (currencyType == CurrencyType.MeritPoints)
            Show(currencyTotal, MeritPointsLabel, MeritPointsDazzle, "ui/home/UIMeritDazzle");
        else Logger.Log($"Unrecognized currency type: {currencyType}");
    }

    /// <summary>Shows what the account holds now.</summary>
    public void ShowTotals()
    {
        foreach (var type in (CurrencyType[])[CurrencyType.MeritPoints, CurrencyType.TownPoints])
            UpdateCurrencyDisplay(type, Services.UserService.UserInfo.CurrencyTotal.GetValueOrDefault(type));
    }

    protected override void Start()
    {
        Listen(Services.UserService.OnUserInformationChanged, _ => ShowTotals());
        ShowTotals();
    }

    void Show(int total, TextBlock label, Decorator dazzle, string coins)
    {
        if (label.Text == $"{total}") return;
        if (label.Text is not null) Run(PlayDazzle(dazzle, coins));
        label.Text = $"{total}";
    }

    static IEnumerable<Wait> PlayDazzle(Decorator place, string coins)
    {
        var movie = new LWFLoader { Fit = FitBehavior.Fill };
        place.Child = movie;
        var loading = movie.Load(coins);
        movie.LWF.Play(0, -1, 0, looping: false);
        yield return Wait.For(loading);
        // Throws if the movie has not come: the routine ends, and the log tells why.
        loading.GetAwaiter().GetResult();
        yield return Wait.Until(() => !movie.LWF.IsPlaying || place.Child != movie);
        if (place.Child == movie) place.Child = null;
    }
}
