/*
 * Plays one day's free potion from offer to coin. The constructor adds all panels early, so that
 * the state before can stay until they have loaded. Perform then waits for Progress to reach this
 * day, which is how a claim shows itself, and runs summoning, pouring and TossCoin strictly in
 * turn before AfterPouring picks the next state.
 */
using static Hollowmere.Game.CauldronConstants;

namespace Hollowmere.Game;

/// <summary>Offers the day's potion. Once the server has counted it, it is summoned and poured, and a coin comes out.</summary>
public sealed class DailyFreePotionState : BaseCauldronState
{
    /// <summary>
    /// Fixed at construction, because the claim raises Progress: from 2 the day is 3, and the offer
    /// ends once Progress is at least 3.
    /// </summary>
    readonly int day = Cauldron.Progress + 1;
    readonly CauldronPanel balloon, pouring, coin, label;

    public DailyFreePotionState(CauldronViewController controller, CauldronStateContext context) : base(controller, context)
    {
        pouring = AddPanel("PotionPouringPanel", ASSET_Pouring, $"{day}");
        coin = AddPanel("DailySpinningCoinPanel", ASSET_AwardDailyMP);
        label = AddPanel("MPAwardPanel", ASSET_MPAwardLabel);
        balloon = AddPanel("DailyFreePotionBalloonPanel", ASSET_Balloon, $"DailyFreePotion{day}");
        Run(View.Preload(balloon.Loader, pouring.Loader, coin.Loader, label.Loader));
        string[] sounds =
        [
            CauldronSound.FingerSnap, CauldronSound.PotionAppear, CauldronSound.PotionOpen, CauldronSound.PotionPouring,
            CauldronSound.PotionClose, CauldronSound.MeritPointAward, CauldronSound.Ding, PurchaseResultPopupController.PurchaseSound,
        ];
        foreach (var sound in sounds) Audio.CacheSound(sound);
    }

    protected override IEnumerable<Wait> Perform()
    {
        if (Cauldron.Progress == 0) Cauldron.CauldronType = DEFAULT_BREW;
        // On the first day the pot is empty, so there is no bubbling yet; Summon starts it when
        // the pot fills.
        if (day == 1) Witch.PlayEmptyIdle();
        else SetTheScene();
        View.Shelf.Show(day, ShelfFlask.Look.Offered);
        Say(balloon);
        yield return Wait.Until(() => Cauldron.Progress >= day);

        Logger.Log("Daily free potion has been claimed.");
        var merits = CauldronViewController.GetLastCurrencyAward(CurrencyType.MeritPoints);
        Audio.PlaySoundEffect(PurchaseResultPopupController.PurchaseSound);
        yield return balloon.PopOut();
        yield return Witch.Summon(isFirst: day == 1);

        // Summon's wait ends at the finger snap, so the flask leaves the shelf at that moment.
        View.Shelf.Show(day, ShelfFlask.Look.Away);
        // The last day has no coin, so its sound here and the toss below share one condition and
        // must change together.
        if (day != DAYS_OF_A_BREW) pouring.CueSound(PotionFrames.SPINNING_COIN_SOUND, CauldronSound.MeritPointAward);
        yield return Wait.For(Pour(pouring));
        View.Shelf.Show(day, ShelfFlask.Look.Empty);
        if (day != DAYS_OF_A_BREW) yield return Wait.For(TossCoin(merits));
        NextState = AfterPouring();
    }

    IEnumerable<Wait> TossCoin(int merits)
    {
        var isResting = false;
        coin.Cue(DailyAwardFrames.SHOW_MP_BIG_DISPLAY, () => isResting = true);
        coin.CueSound(DailyAwardFrames.DING_SOUND, CauldronSound.Ding);
        if (merits > 0) coin.Cue(DailyAwardFrames.UPDATE_MP, () => View.UpdateCurrencyTotal(CurrencyType.MeritPoints));
        coin.PlayOnce();
        // Waits for the cue, not for the movie's end, so that the label comes in while the coin is
        // shown large.
        yield return Wait.Until(() => isResting);

        var multiplier = CauldronAward.MeritMultiplier;
        // With 20 merits and a multiplier of 2 the text starts with "+20" and ends with "(x 2)";
        // at 1 or less the ending is left out.
        var text = $"+{merits} {l10n("GUI_MP")}" + (multiplier > 1 ? $" (x {(int)Math.Round(multiplier)})" : "");
        Logger.Log($"Displaying daily MP award label: {text}");
        label.Loader.Contents<PageText>().FirstOrDefault()?.Label.Text = text;
        yield return label.TweenIn(0.3);
        yield return Wait.Seconds(1.5);
        // Not waited for, so the coin fades while the label goes out.
        coin.FadeOut();
        yield return label.TweenOut(0.2);
    }
}
