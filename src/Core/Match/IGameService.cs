namespace Hollowmere.Core;

/// <summary>Follows a match from the server's messages, and tells the server what the local player does in it.</summary>
public abstract partial class IGameService
{
    /// <summary>Replaced whole when a match opens.</summary>
    public GameState ActiveGameState { get; protected set; } = new();
    public GameRules ActiveGameRules { get; private set; } = new();

    /// <summary>The results of the last match.</summary>
    public EndGameData ActiveEndGameData { get; protected set; } = new();

    /// <summary>Outlives the match: the home screen empties it.</summary>
    public List<ReportedPlayerInfo> ReportedPlayers { get; } = [];

    /// <summary>Outlives the match: the home screen resets it.</summary>
    public bool CustomizationsReceived { get; set; }

    /// <summary>On the scale of <see cref="Clock.Now"/>.</summary>
    public DateTime PickNamesEndTime { get; protected set; }

    /// <summary>The rules are read anew for another language, and a match under way goes on with their roles.</summary>
    public void SetGameRules(GameRules gameRules)
    {
        ActiveGameRules = gameRules;
        var match = ActiveGameState;
        foreach (var player in match.Players) player.RenewRoles(Renewed);
        for (var index = 0; index < match.RoleList.Count; index++) match.RoleList[index] = Renewed(match.RoleList[index]);
        OnChangedLocally.Raise();

        Role Renewed(Role role) => gameRules.Roles.GetValueOrDefault(role.Id, role);
    }

    public void SetGameMode(GameMode mode) => ActiveGameState.GameMode = mode;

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

    /// <summary>Something is wrong, but the match goes on.</summary>
    public abstract void FileNonCrashingBugReport(string? errorMsg, string functionName, string trace);

    public void RequestEndGameShowReportPlayer(EndGamePartyMemberInfo member) => OnEndGameRequestShowReportPlayer.Raise(member);

    public bool IsPlayerAlreadyReported(int position) => position >= 0 && ReportedPlayers.Exists(report => report.Position == position);

    public bool IsPlayerAlreadyReported(string accountName) =>
        accountName.Trim() is { Length: >= 3 } name
        && ReportedPlayers.Exists(report => report.AccountName.Trim().Equals(name, StringComparison.OrdinalIgnoreCase));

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

    /// <summary>Whoever logs in next must find nothing of the last match.</summary>
    public void ForgetMatch() => ActiveGameState = new();

    /// <summary>For this client's eyes alone: the costume is unknown here, or the player wants to see classic ones only.</summary>
    public void ChangeCostume(Player player, int characterId) => player.CharacterId = characterId;

    public void ReportEnabled() => OnGameEnabled.Raise();

    public void ReportLoadComplete() => OnLoadComplete.Raise();
}
