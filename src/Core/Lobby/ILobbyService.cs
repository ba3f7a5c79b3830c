namespace Hollowmere.Core;

/// <summary>The way from home to a match: the ranked queue and the lobby.</summary>
public abstract class ILobbyService
{
    /// <summary>
    /// The lobby that the player is in, or from which the match came. Null at home, and for whoever has come straight from the gate back
    /// to a match.
    /// </summary>
    public Lobby? CurrentLobby => State.Lobby;

    /// <summary>In lower case. Each lobby starts with those who are muted in the party.</summary>
    public List<string> MutedLobbyMembers => State.Muted;

    public bool IsSilentVoting { get => State.IsSilentVoting; set => State.IsSilentVoting = value; }
    public bool IsNoLastWillsRoles { get => State.IsNoLastWillsRoles; set => State.IsNoLastWillsRoles = value; }

    /// <summary>The countdown has begun, perhaps before the lobby's screen stood.</summary>
    public bool AutoStartLobby { get => State.HasStarted; set => State.HasStarted = value; }

    /// <summary>In UTC.</summary>
    public DateTime LobbyCountdownEndTime { get => State.CountdownEndsAt; set => State.CountdownEndsAt = value; }

    public bool IsInRankedQueue { get => Queue.IsIn; set => Queue.IsIn = value; }

    /// <summary>What <see cref="OnStartRankedQueue"/> last said, for a scene that came too late to hear it.</summary>
    public (int IsRequeue, int SecondsUntilQueue) LastRankedQueueStart => Queue.LastStart;

    /// <summary>Seconds until the player may queue again.</summary>
    public abstract float RankedQueueTimeRemaining { get; set; }

    /// <summary>Whether the player was put back (not 0), and the seconds until a match is sought.</summary>
    public Signal<int, int> OnStartRankedQueue { get; } = new();
    public Signal OnLeaveRankedQueue { get; } = new();
    public Signal OnAcceptRankedPopup { get; } = new();
    public Signal<int> OnRankedTimeoutDuration { get; } = new();

    /// <summary>Whether the player is host, and the mode. Members and roles follow.</summary>
    public Signal<bool, GameMode> OnLobbyCreated { get; } = new();

    /// <summary>The member, and whether it is somebody else than the player.</summary>
    public Signal<LobbyUser, bool> OnUserJoinedLobby { get; } = new();

    /// <summary>The member still bears the position that it had.</summary>
    public Signal<LobbyUser> OnUserLeftLobby { get; } = new();
    public Signal<int> OnHostClickedPossibleRoles { get; } = new();
    public Signal<GameOptionEnum, bool> OnAlternateGameRules { get; } = new();
    public Signal OnHostStartedGame { get; } = new();
    public Signal OnStartCancelled { get; } = new();
    public Signal<LobbyUser> OnHostChanged { get; } = new();

    /// <summary>With the votes that are still needed.</summary>
    public Signal<int> OnVotedRepickHost { get; } = new();
    public Signal OnPromotedToHost { get; } = new();
    public Signal OnNoLongerHost { get; } = new();
    public Signal<Role> OnRoleAdded { get; } = new();

    /// <summary>With its index in the role list.</summary>
    public Signal<int> OnRoleRemoved { get; } = new();
    public Signal<int, int> OnHowManyPlayersAndGames { get; } = new();
    public Signal<string, bool> OnLobbyMemberIgnored { get; } = new();

    internal LobbyState State { get; set; } = new();
    internal RankedQueueState Queue { get; private set; } = new();

    internal GameRules Rules { get; private set; } = new();

    /// <summary>Takes rules that were read anew for another language. An open lobby gets its game and roles from them.</summary>
    public void SetGameRules(GameRules gameRules)
    {
        Rules = gameRules;
        if (CurrentLobby is not { } lobby) return;
        lobby.GameMode = gameRules.Renewed(lobby.GameMode);
        for (var index = 0; index < lobby.CustomRoles.Count; index++)
            lobby.CustomRoles[index] = gameRules.Renewed(lobby.CustomRoles[index]);
    }

    /// <summary>Forgets lobby and queue before somebody else logs in.</summary>
    public void ForgetVisit() => (State, Queue) = (new(), new());

    /// <summary>Asks for a lobby of the mode, or for its queue if it is ranked.</summary>
    public abstract void JoinGame(int gameModeId);
    public abstract void AcceptRankedQueue();
    public abstract void LeaveRankedQueue();
    public abstract void LeaveLobby();
    public abstract void StartGame();

    /// <summary>The server does not echo the host's own changes, so this raises <see cref="OnRoleAdded"/> itself.</summary>
    public abstract void AddRole(int roleId);

    /// <summary>Raises nothing, and the server does not echo it: the host's screen, which asks for it, knows already.</summary>
    public abstract void RemoveRole(int index);
    public abstract void RequestRepick();

    /// <summary>Sends the text as it is. What a player has typed goes through <see cref="IChatService.SendMessage"/>.</summary>
    public abstract void SendChatMessage(string text);
    public abstract bool IsMuted(string username);
    public abstract void ToggleMutedLobbyMember(string username);
    public abstract void MuteLobbyMember(string username);
    public abstract void UnmuteLobbyMember(string username);

    internal void Append(Lobby lobby, Role role)
    {
        lobby.CustomRoles.Add(role);
        OnRoleAdded.Raise(role);
    }
}
