/*
 * Handles both sides of hosting: the player's own actions, which are sent to the server, and the
 * server's messages about the host, which change the lobby and raise signals. ListenForHost
 * registers the handlers and must run before such messages come. AddRole and RemoveRole change the
 * local role list themselves, while other hosts' changes arrive through Append and Remove. Both
 * ways rely on the role list having the same order here as on the server, because removals are
 * sent by index.
 */
namespace Hollowmere.Core;

// What the host decides (roles, rules, the start), and who the host is.
public sealed partial class LobbyService
{
    /// <summary>
    /// Only sends the wish. The countdown is set when HostClickedStartMessage arrives.
    /// </summary>
    public override void StartGame() => network.SendMessage(new Client.StartGameMessage());

    public override void AddRole(int roleId)
    {
        // Checked before sending, so the server is not asked for a role that could not be shown
        // here.
        if (CurrentLobby is not { } lobby || !rules.Roles.TryGetValue(roleId, out var role))
        {
            logger.LogWarning($"Role {roleId} is not added: there is no lobby, or no such role.");
            return;
        }
        network.SendMessage(new Client.AddRoleMessage(roleId));
        Append(lobby, role);
    }

    public override void RemoveRole(int index)
    {
        // Without a lobby the count is null and the comparison false, so nothing is removed here.
        if (index < CurrentLobby?.CustomRoles.Count) CurrentLobby.CustomRoles.RemoveAt(index);
        network.SendMessage(new Client.RemoveRoleMessage(index));
    }

    public override void RequestRepick() => network.SendMessage(new Client.RepickMessage());

    void ListenForHost()
    {
        network.RegisterCallback<Server.HostClickedPossibleRolesMessage>(message => OnHostClickedPossibleRoles.Raise(message.selected));
        network.RegisterCallback<Server.AlternateRulesMessage>(message => SetRule(message.Setting, message.Flag != 0));
        network.RegisterCallback<Server.HostClickedStartMessage>(_ =>
        {
            // StartsAt holds the moment in UTC, reckoned from when the message arrives. Without a
            // lobby the usual countdown is used.
            State.StartsAt = clock.UtcNow.AddSeconds(CurrentLobby?.GameMode.LobbyCountdown ?? GameMode.UsualLobbyCountdown);
            OnHostStartedGame.Raise();
        });
        network.RegisterCallback<Server.CancelStartMessage>(_ =>
        {
            // Null means that no countdown is running.
            State.StartsAt = null;
            OnStartCancelled.Raise();
        });
        network.RegisterCallback<Server.VotedRepickHostMessage>(message => OnVotedRepickHost.Raise(message.VotesNeeded));
        network.RegisterCallback<Server.NoLongerHostMessage>(_ =>
        {
            // Skipped without a lobby, though the signal still goes out.
            CurrentLobby?.IAmHost = false;
            OnNoLongerHost.Raise();
        });
        // RegisterInLobby hands the lobby to the handler, so these need no null check of their
        // own.
        RegisterInLobby<Server.SetHostMessage>((lobby, _) =>
        {
            lobby.IAmHost = true;
            OnPromotedToHost.Raise();
        });
        RegisterInLobby<Server.AssignNewHostMessage>((lobby, message) => ChangeHost(lobby, message.NewHostPosition));
        RegisterInLobby<Server.HostClickedAddMessage>((lobby, message) => Append(lobby, RoleOrBlank(message.RoleId)));
        RegisterInLobby<Server.HostClickedRemoveMessage>((lobby, message) => Remove(lobby, message.Index));
    }

    /// <summary>
    /// Silent voting and hidden wills are kept in State for later readers; the signal is raised for
    /// every rule.
    /// </summary>
    void SetRule(GameOptionEnum rule, bool isOn)
    {
        if (rule == GameOptionEnum.SilentVoting) State.IsSilentVoting = isOn;
        if (rule == GameOptionEnum.HideLastWillsAndRoles) State.IsNoLastWillsRoles = isOn;
        OnAlternateGameRules.Raise(rule, isOn);
    }

    void ChangeHost(Lobby lobby, int position)
    {
        // Nobody at the position means that the flags stay as they were and no signal is raised.
        if (lobby.Users.ElementAtOrDefault(position) is not { } host)
        {
            logger.LogWarning($"The lobby has nobody at position {position} to be its host.");
            return;
        }
        // One pass both clears the old host and marks the new one, before listeners are told.
        foreach (var user in lobby.Users) user.IsHost = user == host;
        OnHostChanged.Raise(host);
    }

    // An unknown role still takes a row, or the indexes of later removals would point at the wrong ones.
    Role RoleOrBlank(int id)
    {
        if (rules.Roles.TryGetValue(id, out var role)) return role;
        logger.LogWarning($"The host added role {id}, which the rules do not know.");
        // The blank keeps the id, so the row can still be told from other unknown roles.
        return new() { Id = id, Name = "?" };
    }

    /// <summary>
    /// Shared by AddRole and the server's message, so a screen hears of both through one signal.
    /// </summary>
    void Append(Lobby lobby, Role role)
    {
        lobby.CustomRoles.Add(role);
        OnRoleAdded.Raise(role);
    }

    void Remove(Lobby lobby, int index)
    {
        // The index comes from the server and is tested first, because RemoveAt throws outside 0
        // to Count - 1.
        if (index < 0 || index >= lobby.CustomRoles.Count)
        {
            logger.LogWarning($"The role list has no row {index} to remove.");
            return;
        }
        lobby.CustomRoles.RemoveAt(index);
        // Raised after the removal, so CustomRoles[index] is by now the next role, if there is
        // one.
        OnRoleRemoved.Raise(index);
    }
}
