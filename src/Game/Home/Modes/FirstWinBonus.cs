namespace Hollowmere.Game;

/// <summary>Says that the day's first win pays a bonus, or how long it is until it does.</summary>
public sealed class FirstWinBonus : UIController
{
    readonly RichText label = new() { FontSize = 17, FontWeight = FontWeight.Bold };
    int? shownSeconds;

    public FirstWinBonus() => Content = label;

    protected override void Start()
    {
        Listen(Clock.OnUpdate, ShowTime);
        Listen(Services.LocalizationService.OnUILanguageChanged, () => shownSeconds = null);
    }

    void ShowTime()
    {
        var seconds = Math.Max(0, Services.UserService.DailyBonusWinTimeRemaining);
        if (seconds == shownSeconds || !IsEffectivelyVisible) return;
        shownSeconds = seconds;
        label.Text = "<icon=star> " + (seconds == 0
            ? l10n("GUI_FIRST_WIN_BONUS_AVAILABLE")
            : l10n("GUI_FIRST_WIN_BONUS_AVAILABLE_IN") + TimeUtils.ConvertToHMSWithZeros(seconds));
    }
}
