/*
 * Opens the lobby when the server creates it, and keeps its list of users as they come and go.
 * CreateLobbyMessage is registered directly, since it makes the lobby; joins and counts go through
 * inLobby, which needs one. Departures are heard through the game service, so RemoveMember checks
 * for a lobby itself.
 */
namespace Hollowmere.Core;

/// <summary>The lobby that the player has entered, and who is in it.</summary>
sealed class LobbyMembers(ILobbyService lobbies, INetworkService network, LobbyMessages inLobby, IGameService game,
    Func<IEnumerable<string>> mutedInParty, ServiceLogger logger)
{
    public void Follow()
    {
        game.Heard<Server.UserLeftGameMessage>().Listen(RemoveMember);
        network.RegisterCallback<Server.CreateLobbyMessage>(Enter);
        inLobby.RegisterCallback<Server.UserJoinedGameMessage>(AddMember);
        inLobby.RegisterCallback<Server.HowManyPlayersAndGamesMessage>((lobby, message) =>
        {
            (lobby.PlayerCount, lobby.GameCount) = (message.PlayerCount, message.GameCount);
            lobbies.OnHowManyPlayersAndGames.Raise(message.PlayerCount, message.GameCount);
        });
    }

    void Enter(Server.CreateLobbyMessage message)
    {
        // With an unknown mode nothing is touched, so an earlier lobby stays as it is.
        if (!lobbies.Rules.GameModes.TryGetValue(message.GameModeId, out var mode))
        {
            logger.LogWarning($"Unrecognized Game Mode: {message.GameModeId}");
            return;
        }
        (lobbies.State.Lobby, lobbies.AutoStartLobby) = (new() { GameMode = mode, IAmHost = message.IsHost }, false);
        lobbies.MutedLobbyMembers.Clear();
        // Asked anew for each lobby, so mutes made in the party since the last one count too.
        lobbies.MutedLobbyMembers.AddRange(mutedInParty());
        lobbies.OnLobbyCreated.Raise(message.IsHost, mode);
    }

    void AddMember(Lobby lobby, Server.UserJoinedGameMessage message)
    {
        var user = new LobbyUser
        {
            Position = message.LobbyPosition, LobbyIconId = message.LobbyIconId, Username = message.Username, IsHost = message.IsHost,
        };
        // Added at the end, while RemoveMember finds users by index, so joins must come in the
        // order of their positions.
        lobby.Users.Add(user);
        if (message.IsMe) lobby.Me = user;
        // Anybody's arrival ends the queue, not just the player's own.
        lobbies.IsInRankedQueue = false;
        lobbies.OnUserJoinedLobby.Raise(user, !message.IsMe);
    }

    void RemoveMember(Server.UserLeftGameMessage message)
    {
        if (!message.ShouldRemoveFromLobby) return;
        // No lobby and a position outside the list both end here.
        if (lobbies.CurrentLobby?.Users is not { } users || users.ElementAtOrDefault(message.Position) is not { } gone)
        {
            logger.Log("Received UserLeftGame message when no current lobby or lobby has no users. Potential stray message?");
            return;
        }
        users.Remove(gone);
        // Closes the gap: if 1 leaves from 0, 1, 2, the last user becomes 1. The one who left is
        // no longer in the list and keeps its number.
        foreach (var (index, user) in users.Index()) user.Position = index;
        lobbies.OnUserLeftLobby.Raise(gone);
    }
}
