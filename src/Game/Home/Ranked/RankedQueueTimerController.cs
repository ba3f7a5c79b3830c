namespace Hollowmere.Game;

/// <summary>Keeps the lobby service told how long the ranked queue has yet to run.</summary>
public sealed class RankedQueueTimerController : TimedBehavior
{
    public Signal OnRankedQueueTimerZero { get; } = new();

    protected override void Start() => Logger.Log("Initializing Ranked Queue Timer Controller.");

    protected override void OnTimerUpdated(double timeRemaining) => Services.LobbyService.RankedQueueTimeRemaining = (float)timeRemaining;

    protected override void OnTimerFinished() => OnRankedQueueTimerZero.Raise();
}
