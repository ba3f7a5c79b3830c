namespace Hollowmere.Game;

/// <summary>Keeps the lobby service told how long the player must still sit out of the ranked queue.</summary>
public sealed class RankedQueueTimerController : TimedBehavior
{
    protected override void Start() => Logger.Log("Initializing Ranked Queue Timer Controller.");

    protected override void OnTimerUpdated(double timeRemaining) => Services.LobbyService.RankedQueueTimeRemaining = (float)timeRemaining;
}
