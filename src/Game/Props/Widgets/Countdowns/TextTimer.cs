namespace Hollowmere.Game;

/// <summary>The time that is left, in its two largest units: "45", "1:05", "2h 10m". Font and colour are inherited.</summary>
public sealed class TextTimer : TimedBehavior
{
    readonly RichText label = new() { TextAlignment = TextAlignment.Center };
    int shownSeconds = -1;

    public TextTimer() => Content = label;

    public bool ShowAbbreviations { get; set; }
    public bool SmallAbbreviations { get; set; }

    /// <summary>The words to show at the end, in place of "0".</summary>
    public string? KeyForL10nAtZero { get; set; }

    public string Text => label.PlainText;

    public Signal OnCountdownComplete { get; } = new();

    protected override void OnTimerUpdated(double timeRemaining)
    {
        var seconds = (int)Math.Ceiling(timeRemaining);
        if (seconds == shownSeconds) return;
        shownSeconds = seconds;
        label.Text = TimeUtils.ConvertToDHMSwLargestTwoElements(seconds, ShowAbbreviations, SmallAbbreviations);
    }

    protected override void OnTimerFinished()
    {
        if (Services.LocalizationService.StringExists(KeyForL10nAtZero)) label.Text = l10n(KeyForL10nAtZero!);
        OnCountdownComplete.Raise();
    }
}
