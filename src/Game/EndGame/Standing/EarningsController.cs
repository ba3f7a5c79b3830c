/*
 * Writes the merit tag from this match's outcome and the account's currency figures, at the start
 * and again on each currency update. Alongside it runs an endless routine that shows the clock
 * while seconds remain and the bonus caption once none do. Both read the user service anew
 * whenever they write.
 */
namespace Hollowmere.Game;

/// <summary>Two tags on threads: the merit that this match has earned, and the time until a first win counts extra again.</summary>
public sealed partial class EarningsController : UIController
{
    readonly Outcome outcome = new(Services);

    public EarningsController() => InitializeComponent();

    protected override void Start()
    {
        Listen(Services.UserService.OnCurrencyUpdated, (_, _) => ShowMerit());
        ShowMerit();
        Run(CountToBonus());
    }

    void ShowMerit()
    {
        var account = Services.UserService.UserInfo;
        var multiplier = account.CurrencyMultiplier.GetValueOrDefault(CurrencyType.MeritPoints);
        MeritPointsEarnedLabel.Text = $"+{outcome.Data.MeritPointsAwarded}";
        // Rounding goes to the nearest whole number, halves to the even one: 1.5 becomes 2 and is
        // shown as X1.5, while 1.4 or a missing multiplier adds nothing.
        if (MathF.Round(multiplier) >= 2) MeritPointsEarnedLabel.Text += FormattableString.Invariant($"<size=60%> (X{multiplier})");
        MeritPointLabel.Text = l10n("GUI_POST_GAME_MERIT_POINTS", ("x", account.CurrencyTotal.GetValueOrDefault(CurrencyType.MeritPoints)));
        if (outcome.Mode is { IsRapid: true } or { LobbyType: LobbyType.Custom })
            MeritPointLabel.Text += "\n" + l10n("GUI_END_GAME_OWN_RATE");
    }

    IEnumerable<Wait> CountToBonus()
    {
        while (true)
        {
            var seconds = Left();
            (BonusClock.IsVisible, BonusClock.Text) = (seconds > 0, TimeUtils.ConvertToHMSWithZeros(seconds));
            WinOfTheDayLabel.Text =
                l10n(seconds > 0 ? "GUI_TIME_UNTIL_UNTIL_WIN_OF_THE_DAY_IS_AVAILABLE" : "GUI_FIRST_WIN_BONUS_AVAILABLE");
            // At zero this sleeps until the service reports time left again.
            yield return Wait.Until(() => Left() != seconds);
        }

        static int Left() => Math.Max(0, Services.UserService.DailyBonusWinTimeRemaining);
    }
}
