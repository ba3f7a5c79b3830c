namespace Hollowmere.Game;

/// <summary>The pot boils over with one prize: the last of those that are left.</summary>
public sealed class AwardState : BaseCauldronState
{
    readonly List<ProductItem> awards;
    readonly CauldronAwardDisplayController display;
    readonly CauldronPanel smoke;

    /// <param name="awards">The list that came with the collected brew, not empty. A later status would bring one without them.</param>
    public AwardState(CauldronViewController controller, CauldronStateContext context, List<ProductItem> awards) : base(controller, context)
    {
        this.awards = awards;
        var prize = CauldronAward.Describe(awards[^1]);
        Logger.Log($"Awarding {prize.TypeLabel}: {prize.id}");
        if (prize.Type == ItemType.Currency
            && (CurrencyType)prize.id is CurrencyType.TownPoints or CurrencyType.MeritPoints)
            View.UpdateCurrencyTotal((CurrencyType)prize.id);
        awards.RemoveAt(awards.Count - 1);
        display = new(prize);
        View.InnerPanel.Children.Add(display);
        Context = context with { AwardDisplayControllerClone = display };
        smoke = AddPanel("AwardSmokePanel", CauldronConstants.ASSET_AwardSmoke);
        Audio.CacheSound(CauldronSound.Award);
        Audio.CacheSound(CommonSound.Fanfare);
    }

    protected override bool ReturnsAfterCooldown => true;

    protected override IEnumerable<Wait> Perform()
    {
        var isDue = false;
        smoke.CueSound(CauldronAwardFrames.SMOKE_SOUND, CauldronSound.Award);
        smoke.Cue(CauldronAwardFrames.SHOW_AWARD, () => isDue = true);
        smoke.CueSound(CauldronAwardFrames.FANFARE, CommonSound.Fanfare);
        var smoking = smoke.PlayOnce();
        yield return Wait.Until(() => isDue);
        var presenting = Run(display.Present());
        yield return smoking;
        smoke.IsVisible = false;
        yield return Wait.For(presenting);

        // The last prize stays up.
        if (awards.Count > 0) yield return Wait.For(display.Dismiss());
        NextState = NextAward(awards);
    }
}
