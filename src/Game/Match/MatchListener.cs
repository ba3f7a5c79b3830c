namespace Hollowmere.Game;

/// <summary>Rules of the game scene that show nothing, with the running match at hand.</summary>
public abstract class MatchListener : Listener
{
    protected static IGameService Game => Services.GameService;

    protected static GameState Match => Game.ActiveGameState;
}
