namespace Hollowmere.Game;

/// <summary>A band that widens across the stage each time it is shown, and then opens to the height of what it holds.</summary>
public sealed class TextOverlayController : UIController
{
    const double IntroAnimationTime = 0.25, PanelAnimationTime = 1;

    public double StartPanelHeight { get; set; }
    public double EndPanelHeight { get; set; } = 250;

    public Signal OnAnimatedIn { get; } = new();
    public Signal OnAnimatedOut { get; } = new();

    public void AnimateOut() => OnAnimatedOut.Raise();

    protected override void Start() => Run(AnimateIn());

    IEnumerable<Wait> AnimateIn()
    {
        if (Content is not Control centerPanel) yield break;
        centerPanel.Height = StartPanelHeight;
        yield return Wait.For(Clock.Over(IntroAnimationTime, t => Width = 2 * Theatre.StageSize.Width * t));
        yield return Wait.For(Clock.Over(PanelAnimationTime, t =>
            centerPanel.Height = double.Lerp(StartPanelHeight, EndPanelHeight, Ease.Out(t))));
        OnAnimatedIn.Raise();
    }
}
