/*
 * Carries the host's decisions, as the server reports them, into the lobby's state and signals.
 * Follow registers the handlers. Those that need a lobby go through inLobby, which drops their
 * messages when there is none; the others go straight to network and must manage without one.
 * State is changed before the signal is raised, so listeners read the new values.
 */
namespace Hollowmere.Core;

/// <summary>What the host decides (roles, rules, the start), and who the host is.</summary>
sealed class LobbyHost(ILobbyService lobbies, INetworkService network, LobbyMessages inLobby, Clock clock, ServiceLogger logger)
{
    public void Follow()
    {
        network.RegisterCallback<Server.HostClickedPossibleRolesMessage>(
            message => lobbies.OnHostClickedPossibleRoles.Raise(message.selected));
        network.RegisterCallback<Server.AlternateRulesMessage>(message => SetRule(message.Setting, message.Flag != 0));
        network.RegisterCallback<Server.HostClickedStartMessage>(_ =>
        {
            // Without a lobby the usual countdown is used. With 10 seconds, a start at 12:00:00
            // UTC ends at 12:00:10.
            var seconds = lobbies.CurrentLobby?.GameMode.LobbyCountdown ?? GameMode.UsualLobbyCountdown;
            (lobbies.AutoStartLobby, lobbies.LobbyCountdownEndTime) = (true, clock.UtcNow.AddSeconds(seconds));
            lobbies.OnHostStartedGame.Raise();
        });
        network.RegisterCallback<Server.CancelStartMessage>(_ =>
        {
            // The end time is left standing, so it means something only while AutoStartLobby is
            // true.
            lobbies.AutoStartLobby = false;
            lobbies.OnStartCancelled.Raise();
        });
        network.RegisterCallback<Server.VotedRepickHostMessage>(message => lobbies.OnVotedRepickHost.Raise(message.VotesNeeded));
        network.RegisterCallback<Server.NoLongerHostMessage>(_ =>
        {
            // Does nothing without a lobby, yet the signal is still raised.
            lobbies.CurrentLobby?.IAmHost = false;
            lobbies.OnNoLongerHost.Raise();
        });
        inLobby.RegisterCallback<Server.SetHostMessage>((lobby, _) =>
        {
            lobby.IAmHost = true;
            lobbies.OnPromotedToHost.Raise();
        });
        inLobby.RegisterCallback<Server.AssignNewHostMessage>((lobby, message) => ChangeHost(lobby, message.NewHostPosition));
        inLobby.RegisterCallback<Server.HostClickedAddMessage>((lobby, message) => lobbies.Append(lobby, RoleOrBlank(message.RoleId)));
        inLobby.RegisterCallback<Server.HostClickedRemoveMessage>((lobby, message) => Remove(lobby, message.Index));
    }

    /// <summary>
    /// Two rules are remembered for later readers; other rules are only passed on by the signal.
    /// </summary>
    void SetRule(GameOptionEnum rule, bool isOn)
    {
        if (rule == GameOptionEnum.SilentVoting) lobbies.IsSilentVoting = isOn;
        if (rule == GameOptionEnum.HideLastWillsAndRoles) lobbies.IsNoLastWillsRoles = isOn;
        lobbies.OnAlternateGameRules.Raise(rule, isOn);
    }

    void ChangeHost(Lobby lobby, int position)
    {
        // A position outside the list gives null here instead of throwing, and the old host then
        // stays.
        if (lobby.Users.ElementAtOrDefault(position) is not { } host)
        {
            logger.LogWarning($"The lobby has nobody at position {position} to be its host.");
            return;
        }
        // Users are compared by reference, so the flag is cleared on everybody but the one found.
        foreach (var user in lobby.Users) user.IsHost = user == host;
        lobbies.OnHostChanged.Raise(host);
    }

    // An unknown role still takes a row, or the indexes of later removals would point at the wrong ones.
    Role RoleOrBlank(int id)
    {
        if (lobbies.Rules.Roles.TryGetValue(id, out var role)) return role;
        logger.LogWarning($"The host added role {id}, which the rules do not know.");
        // With rows A, ? and C, a later removal of index 2 still hits C.
        return new() { Id = id, Name = "?" };
    }

    void Remove(Lobby lobby, int index)
    {
        // RemoveAt throws outside the list. With three rows, 0 to 2 pass and 3 is refused.
        if (index < 0 || index >= lobby.CustomRoles.Count)
        {
            logger.LogWarning($"The role list has no row {index} to remove.");
            return;
        }
        lobby.CustomRoles.RemoveAt(index);
        lobbies.OnRoleRemoved.Raise(index);
    }
}
