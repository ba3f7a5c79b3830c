/*
 * Turns clicks on the role list, host panel and start button into requests to the server. Each
 * handler checks again whether the action is allowed, and tells the reason in the chat if the
 * setup forbids it.
 */
namespace Hollowmere.Game;

// What the player does: the host's choices and the start.
public sealed partial class LobbySceneController
{
    void ListenToHands()
    {
        Listen(RoleList.OnAddWanted, HostPanel.Lower);
        Listen(RoleList.OnRoleChosen, Describe);
        Listen(RoleList.OnRemoveWanted, RemoveRole);
        Listen(RoleList.OnSilentVotingChanged, HandleSilentVotingChanged);
        Listen(HostPanel.OnRoleSelected, HandleClickRoleSelected);
        Listen(HostPanel.OnRolePointed, Describe);
    }

    void HandleClickStartGame()
    {
        if (setup.ValidateGameSetup() is { Count: > 0 } obstacles)
        {
            ChatBox.Complain(string.Join('\n', obstacles));
            ObstaclesSlip.Shake();
            return;
        }
        // CanEdit is false while this request is pending, which keeps the roles and the button
        // locked until Settle.
        starting.Send(Lobbies.StartGame);
    }

    void HandleClickRoleSelected(RoleConfig offer)
    {
        if (!CanEdit || setup.IsRoleListFull) return;
        if (setup.IsOverFactionLimit(offer) && offer.Faction is not (Factions.Mafia or Factions.Vethra))
            Logger.LogWarning($"Unrecognized faction: {(int)offer.Faction}");
        // Refusal tests the role's own limit before the faction's. With a limit of 1 and one such
        // role listed, the host gets a complaint and nothing is sent.
        if (setup.Refusal(offer) is { } refusal) ChatBox.Complain(refusal);
        else Lobbies.AddRole(offer.Role.Id);
    }

    /// <summary>The server does not echo the host's own removal.</summary>
    void RemoveRole(int index)
    {
        if (!CanEdit) return;
        Lobbies.RemoveRole(index);
        // Without this the struck role would stay on the screen, since OnRoleRemoved cannot be
        // counted on here.
        Refresh();
    }

    void HandleSilentVotingChanged(bool flag)
    {
        if (!CanEdit) return;
        Logger.Log($"Sending Silent Voting message to server: {flag}");
        Services.NetworkService.SendMessage(new Client.SendAlternateRulesMessage(GameOptionEnum.SilentVoting, flag));
    }
}
