namespace Hollowmere.Game;

/// <summary>What this match has added to a figure: a pill that pings in beside it a moment after it comes in sight.</summary>
public sealed class EndGameQuickPingController : UIController
{
    const double SecondsToWait = 0.5, FadeSeconds = 1;

    readonly TextBlock plusLabel = new() { FontWeight = FontWeight.Bold, Foreground = Palette.Brush("Ink") };
    readonly Border quickPing = new() { CornerRadius = new(20), Padding = new(11, 1, 11, 2) };

    public EndGameQuickPingController()
    {
        quickPing.Child = plusLabel;
        Content = quickPing;
        VerticalAlignment = VerticalAlignment.Center;
        IsVisible = false;
    }

    /// <summary>Hidden if this match has changed nothing.</summary>
    public void Show(int change)
    {
        IsVisible = change != 0;
        plusLabel.Text = $"{change:+0;-0}";
        quickPing.Background = Palette.Brush(change > 0 ? "Lamp" : "Thread");
    }

    protected override void Start() => Run(StartAnimation());

    IEnumerable<Wait> StartAnimation()
    {
        quickPing.Opacity = plusLabel.Opacity = 0;
        yield return Wait.Until(() => IsEffectivelyVisible);
        yield return Wait.Seconds(SecondsToWait);
        quickPing.Opacity = 1;
        quickPing.Pop();
        plusLabel.FadeIn(FadeSeconds);
    }
}
