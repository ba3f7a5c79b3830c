namespace Hollowmere.Game;

/// <summary>Ends the show and its music when the player leaves.</summary>
public sealed class ShutdownState(CauldronViewController controller, CauldronStateContext context) : BaseCauldronState(controller, context)
{
    public override void Enter()
    {
        Logger.Log($"Entered {nameof(ShutdownState)}");
        View.CauldronFSM?.Stop();
        Audio.StopMusic();
    }

    public override IState? Interrupt<T>(T interruptData) => null;
}
