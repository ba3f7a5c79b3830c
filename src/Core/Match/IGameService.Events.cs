namespace Hollowmere.Core;

// A lone number is a seat unless said otherwise. In votes and visits it can also be GameState.Anonymous.
public abstract partial class IGameService
{
    // Opening

    /// <summary>Game mode.</summary>
    public Signal<int> OnGameStarted { get; } = new();

    /// <summary>Game mode.</summary>
    public Signal<int> OnInvalidGameMode { get; } = new();
    public Signal OnCustomizationsReceived { get; } = new();

    /// <summary>Raised by the game scene when it becomes active.</summary>
    public Signal OnGameEnabled { get; } = new();

    /// <summary>Raised by the game scene when it has loaded.</summary>
    public Signal OnLoadComplete { get; } = new();

    /// <summary>Position, name, string table id.</summary>
    public Signal<int, string, int> OnUserChosenName { get; } = new();

    /// <summary>Reason.</summary>
    public Signal<int> OnInvalidName { get; } = new();
    public Signal<List<RoleLotInfo>> OnRoleLotsInfo { get; } = new();

    /// <summary>Scroll id.</summary>
    public Signal<int> OnScrollConsumed { get; } = new();
    public Signal OnRoleInfo { get; } = new();
    public Signal OnRoleList { get; } = new();

    // Phases

    /// <summary>Always before the phase's own event.</summary>
    public Signal OnGamePhaseChanged { get; } = new();
    public Signal OnFirstDayTransition { get; } = new();
    public Signal OnFirstDay { get; } = new();
    public Signal<int> OnNightTransition { get; } = new();
    public Signal<int> OnNight { get; } = new();
    public Signal OnFullMoonNight { get; } = new();
    public Signal<int> OnDay { get; } = new();

    /// <summary>The number of the day that begins.</summary>
    public Signal<int> OnDayTransition { get; } = new();
    public Signal OnDiscussion { get; } = new();
    public Signal OnOneDayBeforeStalemate { get; } = new();

    // Votes and trials

    /// <summary>Seconds remaining.</summary>
    public Signal<int> OnVoting { get; } = new();

    /// <summary>Source position, target position.</summary>
    public Signal<int, int> OnUserVoted { get; } = new();

    /// <summary>Source position, previous position, current position.</summary>
    public Signal<int, int, int> OnUserChangedVote { get; } = new();

    /// <summary>Source position, target position.</summary>
    public Signal<int, int> OnUserCanceledVote { get; } = new();
    public Signal<int> OnMayorRevealed { get; } = new();
    public Signal OnDefenseTransition { get; } = new();
    public Signal OnStartDefense { get; } = new();
    public Signal OnStartJudgement { get; } = new();
    public Signal<int> OnJudgementVoted { get; } = new();
    public Signal<int> OnChangedJudgementVote { get; } = new();
    public Signal<int> OnCanceledJudgementVote { get; } = new();

    /// <summary>Position, and 1 for guilty, 2 for innocent, 3 for abstained.</summary>
    public Signal<int, int> OnTellJudgmentVotes { get; } = new();

    /// <summary>Innocent votes, guilty votes.</summary>
    public Signal<int, int> OnGuilty { get; } = new();

    /// <summary>Innocent votes, guilty votes.</summary>
    public Signal<int, int> OnInnocent { get; } = new();

    // Deaths

    public Signal<Player> OnPlayerLynched { get; } = new();
    public Signal<Player> OnPlayerDied { get; } = new();

    /// <summary>The local player has died.</summary>
    public Signal OnUserDied { get; } = new();
    public Signal<Player> OnTellLastWill { get; } = new();
    public Signal<Player> OnDeathNote { get; } = new();

    /// <summary>Role id.</summary>
    public Signal<int> OnTellJanitorTargetsRole { get; } = new();

    /// <summary>Position, will text.</summary>
    public Signal<int, string> OnTellJanitorTargetsWill { get; } = new();

    // Changes of role

    /// <summary>The local player's role only.</summary>
    public Signal<Player> OnRoleChanged { get; } = new();
    public Signal OnMafiosoPromoted { get; } = new();
    public Signal<int> OnMafiosoPromotedUpdateMafia { get; } = new();
    public Signal OnMafiaPromoted { get; } = new();
    public Signal<int> OnMafiaPromotedUpdateMafia { get; } = new();
    public Signal OnExecutionerConverted { get; } = new();
    public Signal OnVampireHunterPromoted { get; } = new();
    public Signal OnPestilenceConversion { get; } = new();
    public Signal OnGuardianAngelPromoted { get; } = new();
    public Signal<Role> OnTellTownAmnesiacChangedRole { get; } = new();

    /// <summary>Position, role id.</summary>
    public Signal<int, int> OnAmnesiacConvertedToMafiaOrWitch { get; } = new();

    // Teams and goals

    public Signal OnOtherMafia { get; } = new();
    public Signal OnOtherVethra { get; } = new();
    public Signal<FactionTargetInfo> OnFactionTargeting { get; } = new();
    public Signal<int> OnMafiaWasJailed { get; } = new();

    /// <summary>Can convert.</summary>
    public Signal<bool> OnVampiresCanConvert { get; } = new();

    /// <summary>Has necronomicon, nights until necronomicon.</summary>
    public Signal<bool, int> OnHasNecronomicon { get; } = new();
    public Signal<int> OnVethraGotNecronomicon { get; } = new();

    /// <summary>Lost position, gained position.</summary>
    public Signal<int, int> OnNecronomiconChangedHands { get; } = new();
    public Signal<int> OnTraitorPlayer { get; } = new();

    /// <summary>Days left.</summary>
    public Signal<int> OnDaysLeftToFindTraitor { get; } = new();
    public Signal<int> OnVIPTarget { get; } = new();
    public Signal<int> OnLoverTarget { get; } = new();
    public Signal<int> OnRivalTarget { get; } = new();
    public Signal OnExecutionerCompletedGoal { get; } = new();
    public Signal OnJesterCompletedGoal { get; } = new();

    // The night

    public Signal<int> OnLookoutNightAbilityMessage { get; } = new();
    public Signal<int[]> OnSpyNightInfo { get; } = new();
    public Signal OnBeingJailed { get; } = new();

    /// <summary>Position, has killed town.</summary>
    public Signal<int, bool> OnJailedTarget { get; } = new();
    public Signal OnMediumIsTalkingToUs { get; } = new();
    public Signal OnMediumCommunicating { get; } = new();
    public Signal OnVigilanteKilledTown { get; } = new();

    /// <summary>Type (1 Mafia, 2 Vethra), position visited.</summary>
    public Signal<int, int> OnSpyNightAbilityMessage { get; } = new();
    public Signal<int> OnVampireVisited { get; } = new();
    public Signal<int> OnTrackerNightAbility { get; } = new();
    public Signal<int> OnAmbusherNightAbility { get; } = new();
    public Signal<int> OnGuardianAngelProtection { get; } = new();
    public Signal<List<int>> OnPsychicNightAbility { get; } = new();

    /// <summary>The role id of whoever sprang the trap.</summary>
    public Signal<int> OnTrapperNightAbility { get; } = new();
    public Signal<TrapStatus> OnTrapperTrapReady { get; } = new();

    /// <summary>Kills.</summary>
    public Signal<int> OnJuggernautKills { get; } = new();

    /// <summary>Only the offline match raises this.</summary>
    public Signal<int> OnPlagueSpread { get; } = new();
    public Signal OnPirateDuel { get; } = new();
    public Signal<int> OnDuelTarget { get; } = new();

    /// <summary>Attack, defense.</summary>
    public Signal<PirateDuelAttack, PirateDuelDefense> OnPirateDuelOutcome { get; } = new();
    public Signal<List<Player?>> OnAbilityTargetsChanged { get; } = new();

    // At the table

    /// <summary>The match has changed without a word from the server: the player has voted, or a mark has been set.</summary>
    public Signal OnChangedLocally { get; } = new();

    /// <summary>Id.</summary>
    public Signal<int> OnStringTableMessage { get; } = new();

    /// <summary>From position, to position.</summary>
    public Signal<int, int> OnNotifyUsersOfPrivateMessage { get; } = new();

    /// <summary>Position, message.</summary>
    public Signal<int, string> OnPrivateMessageSent { get; } = new();

    /// <summary>Position, message.</summary>
    public Signal<int, string> OnPrivateMessageReceived { get; } = new();

    /// <summary>From position, to position, message.</summary>
    public Signal<int, int, string> OnPrivateMessageCommunicated { get; } = new();

    /// <summary>Position, sub target, taunt id.</summary>
    public Signal<int, int, int> OnTauntActivated { get; } = new();

    /// <summary>Position, sub target, taunt id, result.</summary>
    public Signal<int, int, int, int> OnTauntResult { get; } = new();

    /// <summary>Taunt id.</summary>
    public Signal<int> OnTauntConsumed { get; } = new();
    public Signal<string> OnIdentify { get; } = new();
    public Signal<Player> OnUserLeftGame { get; } = new();
    public Signal<Player> OnUserDisconnected { get; } = new();

    /// <summary>Reason, description, trace.</summary>
    public Signal<DisconnectReason, string, string> OnNonCrashingBugReport { get; } = new();

    // The end

    /// <summary>The id of the winning group, and the winners.</summary>
    public Signal<int, List<Player>> OnGameOver { get; } = new();

    /// <summary>The results have arrived in ActiveEndGameData.</summary>
    public Signal OnGameClosed { get; } = new();

    /// <summary>Position, status.</summary>
    public Signal<int, EndGamePartyMemberStatus> OnEndGamePartyMemberStatusChanged { get; } = new();

    /// <summary>Position, message.</summary>
    public Signal<int, string> OnAfterGameScreenChat { get; } = new();
    public Signal<EndGamePartyMemberInfo> OnEndGameRequestShowReportPlayer { get; } = new();
    public Signal<ReportedPlayerInfo> OnEndGamePlayerReported { get; } = new();

    /// <summary>Achievement id.</summary>
    public Signal<int> OnFacebookShareAchievement { get; } = new();

    /// <summary>Winning group id.</summary>
    public Signal<int> OnFacebookShareWin { get; } = new();
}
