/*
 * Runs the lobby scene. Start launches the chat and popup listeners, subscribes to the lobby and
 * the player's controls, and calls Enter, which reads the lobby and either resumes a running
 * countdown or rests. Later events change the moon, the pending start or the lobby's record and
 * then end in Refresh, which passes it all to the lists, the crowd and the start button. The parts
 * share setup, starting and Moon.IsCounting, from which CanEdit is worked out, so these must be up
 * to date before Refresh is called.
 */
namespace Hollowmere.Game;

/// <summary>
/// The lobby, where players wait for the match to start. Whatever happens, <see cref="Refresh"/> shows the lobby's record anew,
/// so no order of starts, cancellations and changes of host can leave a button behind.
/// </summary>
public sealed partial class LobbySceneController : UIController
{
    const string Music = "Sound/Home/LobbyMusic";

    /// <summary>
    /// The host's request to start. It is settled when a countdown begins, when the lobby comes to
    /// rest, and when the player gains or loses the host's office.
    /// </summary>
    readonly ServerRequest starting;
    /// <summary>
    /// Wraps one lobby record. ReadLobby replaces it on entering a lobby and after a change of
    /// language; Refresh only reads it.
    /// </summary>
    LobbySetup setup;

    public LobbySceneController()
    {
        InitializeComponent();
        setup = ReadSetup();
        starting = new(this, Refresh);
        StartGameButton.Click += (_, _) => HandleClickStartGame();
        LeaveButton.Click += (_, _) =>
        {
            Logger.Log("User clicked Leave Lobby button.");
            LeaveLobby();
        };
    }

    static ILobbyService Lobbies => Services.LobbyService;

    bool CanEdit => setup.IsCustomHost && !starting.IsPending && !Moon.IsCounting;

    protected override void Start()
    {
        // Without a lobby, the player was sent home while the scene was on its way: the home scene follows at once.
        if (Lobbies.CurrentLobby is null) return;
        // The names are fetched by a function, so that players who join later are found too.
        var muting = new Muting(
            () => Lobbies.CurrentLobby?.Users.Select(user => user.Username) ?? [], Lobbies.MuteLobbyMember, Lobbies.UnmuteLobbyMember);
        StartAll(
            new LobbySceneChatListener(ChatBox), new TypedChat(ChatBox, Services.ChatService.SendMessage, muting),
            new ModeratorChatListener(ChatBox), new ServerPopups(this), new AFKDetectorController(this));
        ListenToLobby();
        ListenToHands();
        Listen(BurgerMenu.OnLeaveLobby, LeaveLobby);
        Listen(BurgerMenu.OnRequestShowLeavingOverlay, ActivateLeavingOverlay);
        PreloadSounds(LobbyMoonController.Tick, LobbyMoonController.Tock, "Sound/Home/SelectionMusic");
        // Shows the lobby that is already there; OnLobbyCreated calls Enter for later ones.
        Enter();
    }

    void ListenToLobby()
    {
        Listen(Lobbies.OnLobbyCreated, (_, _) => Enter());
        Listen(Lobbies.OnUserJoinedLobby, (_, _) => Refresh());
        Listen(Lobbies.OnUserLeftLobby, _ => Refresh());
        Listen(Lobbies.OnHostChanged, _ => Refresh());
        Listen(Lobbies.OnLobbyMemberIgnored, (_, _) => Refresh());
        Listen(Lobbies.OnRoleRemoved, _ => Refresh());
        Listen(Lobbies.OnRoleAdded, HandleOnRoleAdded);
        Listen(Lobbies.OnAlternateGameRules, HandleServerOnAlternateGameRules);
        Listen(Lobbies.OnHostStartedGame, () => StartLobbyCountdown(setup.Mode.LobbyCountdown));
        Listen(Lobbies.OnStartCancelled, Rest);
        Listen(Lobbies.OnPromotedToHost, HandleOnOwnOfficeChanged);
        Listen(Lobbies.OnNoLongerHost, HandleOnOwnOfficeChanged);
        // ReadLobby fills the host panel and the description again, and Refresh the labels, so
        // both are needed to change all these texts.
        Listen(Services.LocalizationService.OnUILanguageChangeCompleted, () =>
        {
            ReadLobby();
            Refresh();
        });
        Listen(Moon.OnBeat, Crowd.Stir);
    }

    void ReadLobby()
    {
        // Must come first: the offer and the description below are taken from the new setup.
        setup = ReadSetup();
        HostPanel.Offer(setup.Mode);
        // In a list that is fixed, a role that is lit would be taken for one's own.
        Describe(setup.IsCustom ? setup.Roles.LastOrDefault() : null);
    }

    void Enter()
    {
        HostPanel.Raise();
        ReadLobby();
        // Refresh leaves a custom host's toggle alone, so this is where it gets its first value.
        RoleList.SetSilentVoting(Lobbies.IsSilentVoting);
        // Rest stops the moon, so it has to come before the countdown below, which it would
        // otherwise cancel.
        Rest();
        if (Lobbies.AutoStartLobby && Clock.SecondsUntil(Lobbies.LobbyCountdownEndTime) is > 0 and var secondsLeft)
        {
            Logger.Log($"Starting lobby autocountdown: {Lobbies.LobbyCountdownEndTime}");
            // Counts only what remains: someone who enters 12 seconds before the end sees 12, not
            // the mode's full countdown. An end time already past starts none.
            StartLobbyCountdown(secondsLeft, isAutostart: true);
        }
        else if (CanEdit && setup.Roles.Count == 0) HostPanel.Lower();
    }

    /// <summary>Whoever was sent home while this scene was on its way has no lobby any more.</summary>
    LobbySetup ReadSetup() => new(Lobbies.CurrentLobby ?? new() { GameMode = new() }, Services.GameRulesService.GetGameRules(), Logger);

    void Refresh()
    {
        // Unlike CanEdit, isHosting stays true while a start request is pending, so the host's
        // obstacles do not vanish during the wait.
        var (lobby, isHosting) = (setup.Lobby, setup.IsCustomHost && !Moon.IsCounting);
        UserList.Show(lobby);
        Crowd.Show(lobby);
        Moon.Show(setup);
        RoleList.Show(setup, CanEdit);
        // For the custom host the toggle stays as their own hand left it; for others it follows
        // the service.
        if (!setup.IsCustomHost) RoleList.SetSilentVoting(Lobbies.IsSilentVoting);
        if (CanEdit) HostPanel.Show(setup);
        else HostPanel.Raise();

        // An empty custom list is not reported as breaking rules, since choosing has not begun.
        var broken = setup.IsCustom && setup.Roles.Count > 0 ? setup.BrokenRules() : [];
        // ValidateGameSetup stops at its first reason, so the broken rules are added and Union
        // drops repeats. With too few players and one broken rule, the host reads two sentences
        // and the others one.
        var obstacles = isHosting ? setup.ValidateGameSetup().Union(broken).ToList() : broken;
        (StartGameButton.IsVisible, StartGameButton.IsEnabled) = (setup.IsCustomHost, CanEdit);
        // Only a look: the button can still be pressed, and HandleClickStartGame then tells the
        // obstacles and shakes the slip.
        StartGameButton.Classes.Set("hindered", obstacles.Count > 0);
        ObstaclesSlip.IsVisible = obstacles.Count > 0 && !Moon.IsCounting;
        ObstaclesLabel.Text = string.Join('\n', obstacles.Select(obstacle => $"<sprite=3><indent=1.5em>{obstacle}</indent>"));
    }

    void HandleOnRoleAdded(Role role)
    {
        // The new role needs its row before Describe can light it.
        Refresh();
        Describe(role);
    }

    void HandleServerOnAlternateGameRules(GameOptionEnum setting, bool flag)
    {
        // Nothing is stored here, as Refresh reads the rule from the service; the branches only
        // decide what is logged.
        if (setting == GameOptionEnum.SilentVoting) Logger.Log($"Setting Silent Voting to: {flag}");
        else if (setting != GameOptionEnum.HideLastWillsAndRoles)
            Logger.LogWarning($"HandleServerOnAlternateGameRules: Unrecognized setting type: {setting}");
        Refresh();
    }

    void Describe(Role? role)
    {
        RoleDescription.SetRole(role);
        RoleList.Choose(role);
    }

    void HandleOnOwnOfficeChanged()
    {
        // Settled before Refresh, because CanEdit depends on whether a request is pending.
        starting.Settle();
        Refresh();
    }

    void StartLobbyCountdown(double seconds, bool isAutostart = false)
    {
        Logger.Log($"Starting lobby countdown. Autostart: {isAutostart}");
        AudioController.StopMusic();
        // The count must be running before Refresh, which locks editing and hides the obstacles by
        // it.
        Moon.CountDown(seconds);
        starting.Settle();
        Refresh();
    }

    void Rest()
    {
        Moon.Stop();
        starting.Settle();
        AudioController.StopMusic();
        AudioController.PlayMusic(Music, loop: true);
        Refresh();
    }

    /// <summary>
    /// Nothing is left until the player confirms; then the overlay covers the scene before the
    /// server is told.
    /// </summary>
    void LeaveLobby() => this.Ask(l10n("GUI_LEAVE_LOBBY_Q"), l10n("GUI_LEAVE_LOBBY_MSG"), () =>
    {
        ActivateLeavingOverlay();
        Lobbies.LeaveLobby();
        Services.FriendService.ResetParty();
    });

    void ActivateLeavingOverlay() => ShowPopup(new LeavingOverlayController());
}
