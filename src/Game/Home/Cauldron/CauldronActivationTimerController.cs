/*
 * Takes the seconds from each status of the cauldron and raises one signal when the countdown
 * finishes.
 */
namespace Hollowmere.Game;

/// <summary>Counts down to the next free potion, whichever view shows.</summary>
public sealed class CauldronActivationTimerController : TimedBehavior
{
    public CauldronActivationTimerController() => IsVisible = false;

    public Signal OnCauldronTimerZero { get; } = new();

    protected override void Start() => Listen(Services.CauldronService.OnCauldronStatus, cauldron =>
    {
        Seconds = cauldron.TimeToNextFreePotion;
        // A negative time is announced at once instead of being counted down; zero is not
        // announced here.
        if (Seconds < 0) OnCauldronTimerZero.Raise();
    });

    protected override void OnTimerFinished() => OnCauldronTimerZero.Raise();
}
