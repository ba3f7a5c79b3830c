namespace Hollowmere.Game;

/// <summary>The old rank is drawn aside on its thread, and the medal of the new one rises over the player.</summary>
public sealed partial class EndGameRankUpController : UIController
{
    const double Seconds = 12, FadeSeconds = 1;

    static readonly string[] Metals = ["tin", "bronze", "gold", "silver", "amethyst", "jade"];

    public EndGameRankUpController() => InitializeComponent();

    public IEnumerable<Wait> PlayRankUp(RatingTier before, RatingTier now)
    {
        (OldRankIcon.Glyph, CurrentTitleText.Text, NewRankIcon.Glyph) = (before.Icon, before.Name, now.Icon);
        Medal.File = $"pictures/results/medal-{Metals[Math.Clamp(now.Id, 0, Metals.Length - 1)]}.webp";
        var light = now.GradientColorTL.ParseColor().ToColor();
        Glow.Fill = new RadialGradientBrush { GradientStops = { new(light, 0.3), new(new Color(0, light.R, light.G, light.B), 1) } };
        PlaySound(CommonSound.Fanfare);
        OldRank.SlideTo(default, 1.2, from: new(236, 0));
        Glow.Pop(1.4);
        NewRank.Pop(1);
        yield return Wait.Seconds(Seconds);
        yield return Wait.For(this.FadeOut(FadeSeconds));
    }
}
