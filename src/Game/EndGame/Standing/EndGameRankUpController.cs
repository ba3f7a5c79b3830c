/*
 * Plays the rank-up scene from two tiers handed in by the caller. The routine first dresses the
 * pictures, titles and colours, then starts the sound and the movements together, holds the scene
 * and fades it out. As an iterator it does nothing until it is run, and it ends only when the fade
 * has.
 */
namespace Hollowmere.Game;

/// <summary>The old rank is drawn aside on its thread, and the cast lifts the medal of the new one amid sparks.</summary>
public sealed partial class EndGameRankUpController : UIController
{
    const double Seconds = 12, FadeSeconds = 1;

    static readonly string[] Metals = ["tin", "bronze", "gold", "silver", "amethyst", "jade"];

    public EndGameRankUpController() => InitializeComponent();

    public IEnumerable<Wait> PlayRankUp(RatingTier before, RatingTier now)
    {
        OldRankIcon.Glyph = before.Icon;
        CurrentTitleText.Text = before.Name;
        NewRankIcon.Glyph = now.Icon;
        // The tier's id picks the metal: 0 gives tin, 2 gives gold, and 5 or more gives jade, so
        // an id out of range still names a picture.
        Medal.File = $"pictures/results/medal-{Metals[Math.Clamp(now.Id, 0, Metals.Length - 1)]}.webp";
        UpgradedTitleText.Text = now.Name;
        CurrentTitleText.Gradient = GetColorGradient(before);
        RankUpText.Gradient = GetColorGradient(now);
        // The rank itself stands in light letters on cloth of its colour.
        Cloth.Fill = new SolidColorBrush(ColorOf(now.Color));
        var light = ColorOf(now.GradientColorTL);
        Glow.Fill = new RadialGradientBrush
        {
            GradientStops = { new(new Color(0x90, light.R, light.G, light.B), 0.3), new(new Color(0, light.R, light.G, light.B), 1) },
        };
        PlaySound(CommonSound.Fanfare);
        // None of these movements is waited for, so they overlap and the twelve seconds count from
        // their start.
        OldRank.SlideTo(default, 1.2, from: new(236, 0));
        Glow.Pop(1.4);
        NewRank.Pop(1);
        Risen.Pop(0.6, from: 1.6);
        NewTitle.SlideTo(default, 0.5, from: new(0, -110));
        yield return Wait.Seconds(Seconds);
        yield return Wait.For(this.FadeOut(FadeSeconds));
    }

    static ColorGradient GetColorGradient(RatingTier tier) =>
        new(ColorOf(tier.GradientColorTL), ColorOf(tier.GradientColorTR), ColorOf(tier.GradientColorBL), ColorOf(tier.GradientColorBR));

    static Color ColorOf(string html) => html.ParseColor().ToColor();
}
