namespace Hollowmere.Game;

/// <summary>A piece of the game scene, with the running match at hand.</summary>
public abstract class MatchPanel : UIController
{
    protected static IGameService Game => Services.GameService;

    protected static GameState Match => Game.ActiveGameState;

    /// <summary>How long the mode gives something (see <see cref="Timings"/>); 0 if it does not say.</summary>
    protected static int Seconds(string timing) => Math.Max(0, Match.GameMode?.TimingProfile.GetValueOrDefault(timing) ?? 0);
}
