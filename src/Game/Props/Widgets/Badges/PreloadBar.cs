namespace Hollowmere.Game;

/// <summary>A bar for things that load one by one. It eases to one step ahead of what has come, so it moves meanwhile.</summary>
public sealed class PreloadBar : UIController
{
    const double StepSeconds = 1;

    readonly ProgressBar bar = new() { Maximum = 1 };
    Routine? easing;

    public PreloadBar() => Content = bar;

    public double FillAmount => bar.Value;

    /// <summary>Reset it with <c>(0, total, false)</c>, then tell it of each finished item with <c>(done, total, true)</c>.</summary>
    public void SetProgress(double current, double max, bool shouldInterpolate)
    {
        if (shouldInterpolate && current >= max) return;
        easing?.Stop();
        var (from, to) = (bar.Value, (current + 1) / max);
        if (shouldInterpolate) easing = Run(Clock.Over(StepSeconds, t => bar.Value = double.Lerp(from, to, Ease.InOut(t))));
        else bar.Value = max > 0 ? current / max : 0;
    }
}
