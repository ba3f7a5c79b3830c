/*
 * Chooses the opening state in a single step, without playing anything itself. Perform sets
 * NextState and returns no waits; the inherited Advance switches once that state's panels have
 * loaded.
 */
namespace Hollowmere.Game;

/// <summary>Reads the status, and picks the state with which the visit begins.</summary>
public sealed class WarmupState(CauldronViewController controller, CauldronStateContext context) : BaseCauldronState(controller, context)
{
    protected override IEnumerable<Wait> Perform()
    {
        var (isPlain, cooldown) = (Cauldron.CauldronType == CauldronConstants.DEFAULT_BREW, Services.CauldronService.CooldownTimeRemaining);
        Logger.Log($"Current state of Cauldron: IsComplete: {Cauldron.IsComplete} | Progress: {Cauldron.Progress}"
            + $" | Progress Target: {Cauldron.ProgressTarget} | Cauldron Type: {Cauldron.CauldronType}"
            + $" | Cauldron Name: {CauldronViewController.GetCauldronName()} | Cooldown Time Remaining: {cooldown}");
        // The order of the tests matters. A full specialised brew goes to CollectState even during
        // a cooldown, and only a brew neither complete, full nor cooling down gets the daily
        // potion.
        NextState = Cauldron.IsComplete ? new WelcomeAllDoneState(View, Context)
            : isPlain && (IsFull || cooldown > 0) ? new ComeBackNonSpecializedState(View, Context, isInitializingNew: true)
            : IsFull ? new CollectState(View, Context, isInitializingNew: true)
            : cooldown > 0 ? new BackSoSoonSpecializedState(View, Context)
            : new DailyFreePotionState(View, Context);
        return [];
    }
}
