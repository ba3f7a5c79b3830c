/*
 * Follow registers the handlers for ranked queue messages; each that carries state stores it in
 * the lobby service before raising the signal, so listeners already read the new values.
 */
namespace Hollowmere.Core;

/// <summary>How long the player waits for a ranked match, or sits out.</summary>
sealed class RankedQueueNews(ILobbyService lobbies, INetworkService network)
{
    public void Follow()
    {
        network.RegisterCallback<Server.StartRankedQueueMessage>(message =>
        {
            lobbies.IsInRankedQueue = true;
            lobbies.Queue.LastStart = (message.IsRequeue, message.SecondsUntilQueue);
            lobbies.OnStartRankedQueue.Raise(message.IsRequeue, message.SecondsUntilQueue);
        });
        network.RegisterCallback<Server.LeaveRankedQueueMessage>(_ =>
        {
            lobbies.IsInRankedQueue = false;
            lobbies.OnLeaveRankedQueue.Raise();
        });
        network.RegisterCallback<Server.AcceptRankedPopupMessage>(_ => lobbies.OnAcceptRankedPopup.Raise());
        network.RegisterCallback<Server.RankedTimeoutDurationMessage>(message =>
        {
            // The setter adds these seconds to the present time, so a duration of 60 becomes a
            // moment one minute ahead and then runs down by itself.
            lobbies.RankedQueueTimeRemaining = message.Duration;
            lobbies.OnRankedTimeoutDuration.Raise(message.Duration);
        });
    }
}
