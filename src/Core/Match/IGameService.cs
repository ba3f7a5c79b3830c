namespace Hollowmere.Core;

/// <summary>Follows a match from the server's messages, and tells the server what the local player does in it.</summary>
public abstract class IGameService
{
    /// <summary>Replaced whole when a match opens.</summary>
    public GameState ActiveGameState { get; internal set; } = new();
    public GameRules ActiveGameRules { get; private set; } = new();

    /// <summary>The results of the last match.</summary>
    public EndGameData ActiveEndGameData { get; internal set; } = new();

    /// <summary>Outlives the match: the home screen empties it.</summary>
    public List<ReportedPlayerInfo> ReportedPlayers { get; } = [];

    /// <summary>Outlives the match: the home screen resets it.</summary>
    public bool CustomizationsReceived { get; set; }

    /// <summary>On the scale of <see cref="Clock.Now"/>.</summary>
    public DateTime PickNamesEndTime { get; internal set; }

    /// <summary>
    /// Raised for every such message from the server, once the match has taken it in. It works for any message of a match. One that
    /// belongs to another match, or names a seat that this one lacks, is not passed on.
    /// </summary>
    public abstract Signal<T> Heard<T>() where T : Server.BaseMessage, new();

    // Events that are no plain echo of one message. A lone number is a seat unless said otherwise.

    /// <summary>Game mode.</summary>
    public Signal<int> OnGameStarted { get; } = new();

    /// <summary>Game mode.</summary>
    public Signal<int> OnInvalidGameMode { get; } = new();
    public Signal OnCustomizationsReceived { get; } = new();

    /// <summary>Raised by the game scene when it becomes active.</summary>
    public Signal OnGameEnabled { get; } = new();

    /// <summary>Raised by the game scene when it has loaded.</summary>
    public Signal OnLoadComplete { get; } = new();

    /// <summary>Always before the phase's own event.</summary>
    public Signal OnGamePhaseChanged { get; } = new();
    public Signal OnRoleInfo { get; } = new();
    public Signal OnFirstDayTransition { get; } = new();
    public Signal OnFirstDay { get; } = new();

    /// <summary>The number of the night.</summary>
    public Signal<int> OnNightTransition { get; } = new();

    /// <summary>The number of the night.</summary>
    public Signal<int> OnNight { get; } = new();

    /// <summary>The number of the day that begins.</summary>
    public Signal<int> OnDayTransition { get; } = new();

    /// <summary>The number of the day.</summary>
    public Signal<int> OnDay { get; } = new();
    public Signal OnDiscussion { get; } = new();

    /// <summary>Seconds remaining.</summary>
    public Signal<int> OnVoting { get; } = new();
    public Signal OnDefenseTransition { get; } = new();
    public Signal OnStartDefense { get; } = new();
    public Signal OnStartJudgement { get; } = new();
    public Signal<Player> OnPlayerLynched { get; } = new();
    public Signal<Player> OnPlayerDied { get; } = new();

    /// <summary>The local player's role only.</summary>
    public Signal<Player> OnRoleChanged { get; } = new();

    /// <summary>The traitor of this match is a teammate.</summary>
    public Signal<int> OnTraitorPlayer { get; } = new();
    public Signal<List<Player?>> OnAbilityTargetsChanged { get; } = new();

    /// <summary>The match has changed without a word from the server: the player has voted, or a mark has been set.</summary>
    public Signal OnChangedLocally { get; } = new();
    public Signal<Player> OnUserLeftGame { get; } = new();
    public Signal<Player> OnUserDisconnected { get; } = new();

    /// <summary>The id of the winning group, and the winners.</summary>
    public Signal<int, List<Player>> OnGameOver { get; } = new();

    /// <summary>The results have arrived in ActiveEndGameData.</summary>
    public Signal OnGameClosed { get; } = new();
    public Signal<int, EndGamePartyMemberStatus> OnEndGamePartyMemberStatusChanged { get; } = new();
    public Signal<EndGamePartyMemberInfo> OnEndGameRequestShowReportPlayer { get; } = new();
    public Signal<ReportedPlayerInfo> OnEndGamePlayerReported { get; } = new();

    /// <summary>Description, trace.</summary>
    public Signal<string, string> OnNonCrashingBugReport { get; } = new();

    /// <summary>Takes rules that were read anew for another language. A match under way gets its roles from them.</summary>
    public void SetGameRules(GameRules gameRules)
    {
        ActiveGameRules = gameRules;
        var match = ActiveGameState;
        if (match.GameMode is { } mode) match.GameMode = gameRules.Renewed(mode);
        foreach (var player in match.Players) player.RenewRoles(gameRules.Renewed);
        for (var index = 0; index < match.RoleList.Count; index++) match.RoleList[index] = gameRules.Renewed(match.RoleList[index]);
        OnChangedLocally.Raise();
    }

    public void SetGameMode(GameMode mode) => ActiveGameState.GameMode = mode;

    protected internal void SetGamePhase(GameState.Phase phase)
    {
        ActiveGameState.CurrentPhase = phase;
        ActiveGameState.IsAccusedPardoned = false;
        ActiveGameState.IsAccusedHanged = false;
        // The town mourns the night's dead all morning, and the hanged while dusk falls. Any other phase ends it.
        ActiveGameState.IsMourning &= phase is GameState.Phase.Day or GameState.Phase.NightTransition;
        OnGamePhaseChanged.Raise();
    }

    public abstract void LeaveGame();

    public abstract void LeaveEndGame();

    public abstract void PickName(string name);

    /// <summary>Fills a target slot, counted from 1. Choosing an earlier slot anew withdraws the later ones.</summary>
    public abstract void TargetPosition(int targetId, int position, bool preventServerTargetNotification = false);

    /// <summary>Withdraws this slot and all after it.</summary>
    public abstract void CancelTarget(int targetId);

    /// <summary>Tells the server without touching the slots, for menus that keep their own choice.</summary>
    public abstract void SetNightTarget(int position);

    public abstract void SendSpecialAbility(bool enabled);

    public abstract void ChoosePotion(PotionMasterPotionType potionType);

    public abstract void HypnotistSelection(int choice);

    public abstract void PirateSelection(int attack);

    public abstract void VoteForPlayer(int position);

    public abstract void CancelVoteForPlayer();

    public abstract void JudgeGuilty();

    public abstract void JudgeInnocent();

    public abstract void SetLastWill(string will);

    public abstract void SetMurderNote(string note);

    public abstract void SetForgedInformation(int roleID, bool sendToServer, string will);

    public abstract void Taunt(int position, int tauntId);

    public abstract void ReportPlayer(ReportedPlayerInfo reportedPlayerInfo);

    /// <summary>Reports that something is wrong, while the match goes on.</summary>
    public abstract void FileNonCrashingBugReport(string? errorMsg, string functionName, string trace);

    public void RequestEndGameShowReportPlayer(EndGamePartyMemberInfo member) => OnEndGameRequestShowReportPlayer.Raise(member);

    public bool IsPlayerAlreadyReported(int position) => position >= 0 && ReportedPlayers.Exists(report => report.Position == position);

    /// <summary>Fewer than three letters are no account's name, and stand for an unknown one.</summary>
    public bool IsPlayerAlreadyReported(string accountName) =>
        accountName.Trim().Length >= 3 && ReportedPlayers.Exists(report => UserName.Same(report.AccountName, accountName));

    // The screens' own marks: the server hears nothing of these.

    public void BuryCorpse(int position) => SetPlayerTag(position, PlayerTag.Buried);

    public void SetPlayerInGraveyard(Player player, bool isInGraveyard) => SetTag(player, PlayerTag.Graveyard, isInGraveyard);

    public void SetPlayerInGraveyard(int position, bool isInGraveyard) =>
        SetPlayerInGraveyard(ActiveGameState.Players[position], isInGraveyard);

    public void SetPlayerTag(int position, PlayerTag playerTag) => SetTag(ActiveGameState.Players[position], playerTag, true);

    public void UnsetPlayerTag(int position, PlayerTag playerTag) => SetTag(ActiveGameState.Players[position], playerTag, false);

    public void UnsetPlayerTagOnAllPlayers(PlayerTag playerTag)
    {
        foreach (var player in ActiveGameState.Players) SetTag(player, playerTag, false);
    }

    public bool IsPlayerTagSetOnAnyPlayer(PlayerTag playerTag) => ActiveGameState.Players.Any(player => player.Tags.IsSet(playerTag));

    public void SetPlayerIgnored(Player player, bool isIgnored)
    {
        player.Ignored = isIgnored;
        OnChangedLocally.Raise();
    }

    void SetTag(Player player, PlayerTag tag, bool isSet)
    {
        player.Tags.Set(tag, isSet);
        OnChangedLocally.Raise();
    }

    /// <summary>Forgets the match when the player is home again.</summary>
    public void ForgetMatch()
    {
        (ActiveGameState, CustomizationsReceived) = (new(), false);
        ReportedPlayers.Clear();
    }

    /// <summary>Forgets the last match and its results before somebody else logs in.</summary>
    public void ForgetVisit()
    {
        ForgetMatch();
        (ActiveEndGameData, PickNamesEndTime) = (new(), default);
    }

    /// <summary>Changes what this client shows: the costume is unknown here, or the player wants to see classic ones only.</summary>
    public void ChangeCostume(Player player, int characterId) => player.CharacterId = characterId;

    public void ReportEnabled() => OnGameEnabled.Raise();

    public void ReportLoadComplete() => OnLoadComplete.Raise();
}
