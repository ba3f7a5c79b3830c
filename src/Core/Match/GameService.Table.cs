/*
 * Handles what happens around the table apart from phases and votes: notices, private messages,
 * taunts and players who drop out. Most messages are passed on as signals with their seats looked
 * up. A disconnect and a departure both end in Lose, which keeps the player in the match and only
 * marks the connection as gone.
 */
using Hollowmere.Protocol.Server;
using static Hollowmere.Core.GameState;

namespace Hollowmere.Core;

public partial class GameService
{
    void FollowTable()
    {
        OnceSeated<StringTableMessage>(OnServerStringTableMessage);
        InMatch<NotifyPrivateMessage>(message => OnNotifyUsersOfPrivateMessage.Raise(Seat(message.FromPosition), Seat(message.ToPosition)));
        InMatch<PrivateMessage>(OnServerPrivateMessage);
        InMatch<TauntResultMessage>(message => OnTauntResult.Raise(message.Position, message.SubTarget, message.TauntId, message.Result));
        InMatch<TauntActivatedMessage>(message => OnTauntActivated.Raise(Seat(message.Position), message.SubTarget, message.TauntId));
        InMatch<TauntConsumedMessage>(message => OnTauntConsumed.Raise(message.TauntId));
        AtAnyTime<IdentifyMessage>(message => OnIdentify.Raise(message.Message));
        OnceSeated<UserDisconnectedMessage>(message =>
            Lose(PlayerAt(message.Position), EndGamePartyMemberStatus.Disconnected, OnUserDisconnected));
        AtAnyTime<UserLeftGameMessage>(OnServerUserLeftGame);
    }

    void OnServerStringTableMessage(StringTableMessage message)
    {
        // The local player may not be seated yet, in which case no tag is set but the notice is
        // still raised. OnServerStartNight takes the tag off again.
        if (message.StringTableId == (int)Notice.Silenced) Match.Me?.Tags.Set(PlayerTag.Blackmailed);
        OnStringTableMessage.Raise(message.StringTableId);
    }

    void OnServerPrivateMessage(PrivateMessage message)
    {
        // Sent and received messages name one other seat, an overheard one names two. An unknown
        // source is logged and raises nothing.
        switch (message.SourceType)
        {
            case PrivateMessage.Sent: OnPrivateMessageSent.Raise(Seat(message.Position), message.Message); break;
            case PrivateMessage.Received: OnPrivateMessageReceived.Raise(Seat(message.Position), message.Message); break;
            case PrivateMessage.Overheard:
                OnPrivateMessageCommunicated.Raise(Seat(message.Position), Seat(message.Position2), message.Message);
                break;
            default: logger.LogWarning("[OnServerPrivateMessage] Unknown Source Type"); break;
        }
    }

    /// <summary>The same message also tells of those who leave a lobby, so one that fits no seat is nothing unusual.</summary>
    void OnServerUserLeftGame(UserLeftGameMessage message)
    {
        // Three conditions must hold: the message does not ask for removal from the lobby, the
        // match is not in RoleInfo, and the seat has a player. Otherwise it is ignored without a
        // log entry.
        if (!message.ShouldRemoveFromLobby && Match.CurrentPhase != Phase.RoleInfo && Match.PlayerAt(message.Position) is { } player)
            Lose(player, EndGamePartyMemberStatus.Left, OnUserLeftGame);
    }

    /// <summary>
    /// Both callers have resolved the player already. The signal comes last, so listeners see the
    /// lost connection and the status for the end of the game.
    /// </summary>
    void Lose(Player player, EndGamePartyMemberStatus status, Signal<Player> announcement)
    {
        var how = status == EndGamePartyMemberStatus.Left ? "left game" : "disconnected";
        logger.Log($"Player {player.Name} at position {player.Position} {how}. Marking as disconnected.");
        player.IsConnected = false;
        // If there is no end game entry for the seat, the status is skipped and the rest still
        // happens.
        ActiveEndGameData.GetPlayerInfo(player.Position)?.UserStatus = status;
        announcement.Raise(player);
    }
}
