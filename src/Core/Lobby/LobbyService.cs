/*
 * Sends the player's lobby wishes to the server as messages, mostly without waiting for or
 * returning an answer. The constructor starts LobbyMembers, LobbyHost and RankedQueueNews and
 * hands them this service, so that server news can be written back into it; the first two share
 * one LobbyMessages. State is replaced as a whole on the return to home and on an invalid game
 * mode, while the ranked wait lives in Queue, which those two handlers leave alone.
 */
namespace Hollowmere.Core;

/// <summary>Asks for what the player wants. What the server tells is followed by one small class per theme.</summary>
public sealed class LobbyService : ILobbyService
{
    readonly INetworkService network;
    readonly Clock clock;
    readonly ServiceLogger logger;
    readonly Mutes mutes;

    public LobbyService(INetworkService network, IApplicationService application, IGameService game,
        Func<IEnumerable<string>> mutedInParty, Clock clock, ServiceLogger logger)
    {
        (this.network, this.clock, this.logger) = (network, clock, logger);
        logger.Log("Constructing LobbyService...");
        // Mutes gets a function instead of a list, so it is not tied to the list that existed at
        // construction.
        mutes = new(() => MutedLobbyMembers, OnLobbyMemberIgnored, logger, "Lobby Users", "muted lobby members");
        application.OnReturnToHome.Listen(() => State = new());
        game.OnInvalidGameMode.Listen(_ => State = new());
        var inLobby = new LobbyMessages(this, network, logger);
        new LobbyMembers(this, network, inLobby, game, mutedInParty, logger).Follow();
        new LobbyHost(this, network, inLobby, clock, logger).Follow();
        new RankedQueueNews(this, network).Follow();
    }

    public override float RankedQueueTimeRemaining
    {
        // The wait is stored as a moment, not as a counter, so nothing has to tick it down.
        // Setting 30 and reading 12 seconds later gives 18; after the moment has passed, Max holds
        // it at 0.
        get => (float)Math.Max(0, clock.SecondsUntil(Queue.OpensAt));
        set => Queue.OpensAt = clock.UtcNow.AddSeconds(value);
    }

    public override void JoinGame(int gameModeId)
    {
        if (!Rules.GameModes.TryGetValue(gameModeId, out var mode)) logger.Log("JoinGame called when Game Rules not initialized.");
        else if (mode.LobbyType == LobbyType.Ranked) network.SendMessage(new Client.RequestRankedGameMessage(gameModeId));
        else network.SendMessage(new Client.JoinGameMessage(gameModeId));
    }

    public override void AcceptRankedQueue() => network.SendMessage(new Client.RankedQueueAcceptMessage());

    public override void LeaveRankedQueue() => network.SendMessage(new Client.RankedQueueLeaveMessage());

    public override void LeaveLobby() => network.SendMessage(new Client.ReturnHomeMessage());

    public override void SendChatMessage(string text) => network.SendMessage(new Client.ChatMessage(text));

    public override bool IsMuted(string username) => mutes.IsMuted(username);

    public override void ToggleMutedLobbyMember(string username) => mutes.Toggle(username);

    /// <summary>
    /// Without a lobby the list of present names is empty, not null.
    /// </summary>
    public override void MuteLobbyMember(string username) => mutes.Mute(username, CurrentLobby?.Users.Select(user => user.Username) ?? []);

    public override void UnmuteLobbyMember(string username) => mutes.Unmute(username);

    public override void StartGame() => network.SendMessage(new Client.StartGameMessage());

    public override void AddRole(int roleId)
    {
        if (CurrentLobby is not { } lobby || !Rules.Roles.TryGetValue(roleId, out var role))
        {
            logger.LogWarning($"Role {roleId} is not added: there is no lobby, or no such role.");
            return;
        }
        // The role is also appended locally, without waiting for a reply. Both steps need the
        // checks above, since Append takes the lobby and the looked-up role.
        network.SendMessage(new Client.AddRoleMessage(roleId));
        Append(lobby, role);
    }

    public override void RemoveRole(int index)
    {
        // With no lobby the comparison with null is false, so the local list is touched only for
        // an index that exists in it.
        if (index >= 0 && index < CurrentLobby?.CustomRoles.Count) CurrentLobby.CustomRoles.RemoveAt(index);
        network.SendMessage(new Client.RemoveRoleMessage(index));
    }

    public override void RequestRepick() => network.SendMessage(new Client.RepickMessage());
}
