/*
 * Records who has gone, and takes in chat and notices as far as they change the state.
 * Disconnecting and leaving both end in Lose, which keeps the player in the match but marks the
 * connection as gone. Messages registered without a handler pass straight on to those who listen
 * through Heard.
 */
using Hollowmere.Protocol.Server;

namespace Hollowmere.Core;

/// <summary>Who is still there, and what is said among them.</summary>
sealed class TalkAndDepartures(RunningMatch match, IGameService game, ServiceLogger logger)
{
    public void Follow()
    {
        match.OnceSeated<StringTableMessage>(OnServerStringTableMessage);
        match.OnceDealt<PrivateMessage>(OnServerPrivateMessage);
        match.OnceDealt<NotifyPrivateMessage>();
        match.OnceDealt<TauntActivatedMessage>();
        match.OnceDealt<TauntResultMessage>();
        match.AtAnyTime<IdentifyMessage>();
        match.OnceSeated<UserDisconnectedMessage>(message =>
            Lose(match.PlayerAt(message.Position), EndGamePartyMemberStatus.Disconnected, game.OnUserDisconnected));
        match.AtAnyTime<UserLeftGameMessage>(OnServerUserLeftGame);
    }

    void OnServerStringTableMessage(StringTableMessage message)
    {
        // Notices may come before the roles are dealt, when there is no local player yet. Phases
        // takes the tag off again at nightfall.
        if (message.StringTableId == (int)Notice.Silenced) match.State.Me?.Tags.Set(PlayerTag.Blackmailed);
    }

    void OnServerPrivateMessage(PrivateMessage message)
    {
        // An unknown type is logged but not refused, so listeners still hear the message.
        if (message.SourceType is not (PrivateMessage.Sent or PrivateMessage.Received or PrivateMessage.Overheard))
            logger.LogWarning("[OnServerPrivateMessage] Unknown Source Type");
    }

    /// <summary>The same message also tells of those who leave a lobby, so one that fits no seat is nothing unusual.</summary>
    void OnServerUserLeftGame(UserLeftGameMessage message)
    {
        // State.PlayerAt gives null for an unknown seat, where match.PlayerAt would throw and keep
        // the message from its listeners.
        if (!message.ShouldRemoveFromLobby && match.State.CurrentPhase != GameState.Phase.RoleInfo
            && match.State.PlayerAt(message.Position) is { } player)
            Lose(player, EndGamePartyMemberStatus.Left, game.OnUserLeftGame);
    }

    void Lose(Player player, EndGamePartyMemberStatus status, Signal<Player> announcement)
    {
        var how = status == EndGamePartyMemberStatus.Left ? "left game" : "disconnected";
        logger.Log($"Player {player.Name} at position {player.Position} {how}. Marking as disconnected.");
        player.IsConnected = false;
        // Without an end-game record for this seat, nothing is assigned and the announcement still
        // goes out.
        game.ActiveEndGameData.GetPlayerInfo(player.Position)?.UserStatus = status;
        announcement.Raise(player);
    }
}
