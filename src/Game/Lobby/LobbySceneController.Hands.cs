namespace Hollowmere.Game;

// What the player does: the host's choices and the start, and everybody's typing.
public sealed partial class LobbySceneController
{
    void ListenToHands()
    {
        StartGameButton.Click += (_, _) => HandleClickStartGame();
        Listen(RoleList.OnAddWanted, HostPanel.Lower);
        Listen(RoleList.OnRoleChosen, Describe);
        Listen(RoleList.OnRemoveWanted, RemoveRole);
        Listen(RoleList.OnSilentVotingChanged, HandleSilentVotingChanged);
        Listen(HostPanel.OnRoleSelected, HandleClickRoleSelected);
        Listen(HostPanel.OnRolePointed, Describe);
        Listen(ChatBox.OnChatInput, HandleOnChatInput);
    }

    void HandleClickStartGame()
    {
        if (setup.Obstacles() is { Count: > 0 } obstacles)
        {
            Refuse(string.Join('\n', obstacles));
            ObstaclesSlip.Shake();
            return;
        }
        isStartRequested = true;
        Refresh();
        Lobbies.StartGame();
    }

    void HandleClickRoleSelected(RoleConfig offer)
    {
        if (!CanEdit || setup.IsRoleListFull) return;
        if (setup.Refusal(offer) is { } refusal) Refuse(refusal);
        else Lobbies.AddRole(offer.Role.Id);
    }

    /// <summary>The server does not echo the host's own removal.</summary>
    void RemoveRole(int index)
    {
        if (!CanEdit) return;
        Lobbies.RemoveRole(index);
        setup.Lobby.CustomRoles.RemoveAt(index);
        Refresh();
    }

    void HandleSilentVotingChanged(bool flag)
    {
        if (!CanEdit) return;
        Logger.Log($"Sending Silent Voting message to server: {flag}");
        Services.NetworkService.SendMessage(new Client.SendAlternateRulesMessage(GameOptionEnum.SilentVoting, flag));
    }

    void HandleOnChatInput(string text)
    {
        if (!ChatBox.Allows(text)) return;
        if (Begins("/ignore")) WithName(Lobbies.MuteLobbyMember);
        else if (Begins("/unignore")) WithName(Lobbies.UnmuteLobbyMember);
        else Services.ChatService.SendMessage(text);

        bool Begins(string command) => text.StartsWith(command, StringComparison.OrdinalIgnoreCase);

        void WithName(Action<string> command)
        {
            if (text.Split(' ', 2) is [_, var name]) command(name.Trim().ToLowerInvariant());
        }
    }

    void Refuse(string reason)
    {
        PlaySound(CommonSound.Error);
        ChatBox.AddMessage(reason, LobbyChatStyle.ErrorMessage);
    }
}
