namespace Hollowmere.Core;

public sealed partial class LobbyService : ILobbyService
{
    readonly INetworkService network;
    readonly Func<IEnumerable<string>> mutedInParty;
    readonly Clock clock;
    readonly ServiceLogger logger;
    readonly Mutes mutes;
    GameRules rules = new();

    public LobbyService(INetworkService network, IApplicationService application, IGameService game,
        Func<IEnumerable<string>> mutedInParty, Clock clock, ServiceLogger logger)
    {
        (this.network, this.mutedInParty, this.clock, this.logger) = (network, mutedInParty, clock, logger);
        logger.Log("Constructing LobbyService...");
        mutes = new(() => MutedLobbyMembers, OnLobbyMemberIgnored, logger, "Lobby Users", "muted lobby members");
        application.OnReturnToHome.Listen(() => State = new());
        game.OnInvalidGameMode.Listen(_ => State = new());
        game.Heard<Server.UserLeftGameMessage>().Listen(RemoveMember);
        ListenForRankedQueue();
        ListenForMembers();
        ListenForHost();
    }

    public override float RankedQueueTimeRemaining
    {
        get => (float)Math.Max(0, clock.SecondsUntil(Queue.OpensAt));
        set => Queue.OpensAt = clock.UtcNow.AddSeconds(value);
    }

    public override void SetGameRules(GameRules gameRules)
    {
        rules = gameRules;
        if (CurrentLobby is not { } lobby) return;
        lobby.GameMode = rules.Renewed(lobby.GameMode);
        for (var index = 0; index < lobby.CustomRoles.Count; index++) lobby.CustomRoles[index] = rules.Renewed(lobby.CustomRoles[index]);
    }

    public override void JoinGame(int gameModeId)
    {
        if (!rules.GameModes.TryGetValue(gameModeId, out var mode)) logger.Log("JoinGame called when Game Rules not initialized.");
        else if (mode.LobbyType == LobbyType.Ranked) network.SendMessage(new Client.RequestRankedGameMessage(gameModeId));
        else network.SendMessage(new Client.JoinGameMessage(gameModeId));
    }

    public override void AcceptRankedQueue() => network.SendMessage(new Client.RankedQueueAcceptMessage());

    public override void LeaveRankedQueue() => network.SendMessage(new Client.RankedQueueLeaveMessage());

    public override void LeaveLobby() => network.SendMessage(new Client.ReturnHomeMessage());

    public override void SendChatMessage(string text) => network.SendMessage(new Client.ChatMessage(text));

    public override void ToggleMutedLobbyMember(string username) => mutes.Toggle(username);

    public override void MuteLobbyMember(string username) => mutes.Mute(username, CurrentLobby?.Users.Select(user => user.Username) ?? []);

    public override void UnmuteLobbyMember(string username) => mutes.Unmute(username);

    void ListenForRankedQueue()
    {
        network.RegisterCallback<Server.StartRankedQueueMessage>(message =>
        {
            Queue.IsIn = true;
            Queue.LastStart = (message.IsRequeue, message.SecondsUntilQueue);
            OnStartRankedQueue.Raise(message.IsRequeue, message.SecondsUntilQueue);
        });
        network.RegisterCallback<Server.LeaveRankedQueueMessage>(_ =>
        {
            Queue.IsIn = false;
            OnLeaveRankedQueue.Raise();
        });
        network.RegisterCallback<Server.AcceptRankedPopupMessage>(_ => OnAcceptRankedPopup.Raise());
        network.RegisterCallback<Server.RankedTimeoutDurationMessage>(message =>
        {
            RankedQueueTimeRemaining = message.Duration;
            OnRankedTimeoutDuration.Raise(message.Duration);
        });
    }

    void ListenForMembers()
    {
        network.RegisterCallback<Server.CreateLobbyMessage>(Enter);
        RegisterInLobby<Server.UserJoinedGameMessage>(AddMember);
        RegisterInLobby<Server.HowManyPlayersAndGamesMessage>((lobby, message) =>
        {
            (lobby.PlayerCount, lobby.GameCount) = (message.PlayerCount, message.GameCount);
            OnHowManyPlayersAndGames.Raise(message.PlayerCount, message.GameCount);
        });
    }

    void RegisterInLobby<T>(Action<Lobby, T> handle) where T : Server.BaseMessage, new() => network.RegisterCallback<T>(message =>
    {
        if (CurrentLobby is { } lobby) handle(lobby, message);
        else logger.Log($"Received {typeof(T).Name.Replace("Message", "")} message when no current lobby. Potential stray message?");
    });

    void Enter(Server.CreateLobbyMessage message)
    {
        if (!rules.GameModes.TryGetValue(message.GameModeId, out var mode))
        {
            logger.LogWarning($"Unrecognized Game Mode: {message.GameModeId}");
            return;
        }
        (State.Lobby, State.StartsAt) = (new() { GameMode = mode, IAmHost = message.IsHost }, null);
        MutedLobbyMembers.Clear();
        MutedLobbyMembers.AddRange(mutedInParty());
        OnLobbyCreated.Raise(message.IsHost, mode);
    }

    void AddMember(Lobby lobby, Server.UserJoinedGameMessage message)
    {
        var user = new LobbyUser
        {
            Position = message.LobbyPosition, LobbyIconId = message.LobbyIconId, Username = message.Username, IsHost = message.IsHost,
        };
        lobby.Users.Add(user);
        if (message.IsMe) lobby.Me = user;
        Queue.IsIn = false;
        OnUserJoinedLobby.Raise(user, !message.IsMe);
    }

    void RemoveMember(Server.UserLeftGameMessage message)
    {
        if (!message.ShouldRemoveFromLobby) return;
        if (CurrentLobby?.Users is not { } users || users.ElementAtOrDefault(message.Position) is not { } gone)
        {
            logger.Log("Received UserLeftGame message when no current lobby or lobby has no users. Potential stray message?");
            return;
        }
        users.Remove(gone);
        foreach (var (index, user) in users.Index()) user.Position = index;
        OnUserLeftLobby.Raise(gone);
    }
}
