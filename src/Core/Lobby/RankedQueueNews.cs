namespace Hollowmere.Core;

/// <summary>How long the player waits for a ranked match, or sits out.</summary>
sealed class RankedQueueNews(ILobbyService lobbies, LobbyMessages messages)
{
    public void Follow()
    {
        messages.AtAnyTime<Server.StartRankedQueueMessage>(message =>
        {
            lobbies.IsInRankedQueue = true;
            lobbies.Queue.LastStart = (message.IsRequeue, message.SecondsUntilQueue);
            lobbies.OnStartRankedQueue.Raise(message.IsRequeue, message.SecondsUntilQueue);
        });
        messages.AtAnyTime<Server.LeaveRankedQueueMessage>(_ =>
        {
            lobbies.IsInRankedQueue = false;
            lobbies.OnLeaveRankedQueue.Raise();
        });
        messages.AtAnyTime<Server.AcceptRankedPopupMessage>(_ => lobbies.OnAcceptRankedPopup.Raise());
        messages.AtAnyTime<Server.RankedTimeoutDurationMessage>(message =>
        {
            lobbies.RankedQueueTimeRemaining = message.Duration;
            lobbies.OnRankedTimeoutDuration.Raise(message.Duration);
        });
    }
}
