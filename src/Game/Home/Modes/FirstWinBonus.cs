namespace Hollowmere.Game;

/// <summary>Says that the day's first win pays a bonus, or how long it is until it does.</summary>
public sealed class FirstWinBonus : UIController
{
    readonly RichText label = new() { FontSize = 17, FontWeight = FontWeight.Bold };

    public FirstWinBonus() => Content = label;

    static string Sentence => "<icon=star> " + (Services.UserService.DailyBonusWinTimeRemaining is > 0 and var seconds
        ? l10n("GUI_FIRST_WIN_BONUS_AVAILABLE_IN") + TimeUtils.ConvertToHMSWithZeros(seconds)
        : l10n("GUI_FIRST_WIN_BONUS_AVAILABLE"));

    protected override void Start() => Run(KeepShowing());

    IEnumerable<Wait> KeepShowing()
    {
        while (true)
        {
            label.Text = Sentence;
            yield return Wait.Seconds(0.2);
        }
    }
}
