using Hollowmere.Protocol.Client;

namespace Hollowmere.Core;

/// <summary>Sends what the local player does. The server's side of the match is followed by one small class per theme.</summary>
public class GameService : IGameService
{
    readonly INetworkService network;
    readonly ServiceLogger logger;
    readonly RunningMatch match;

    public GameService(INetworkService network, Clock clock, ServiceLogger logger)
    {
        this.network = network;
        this.logger = logger;
        logger.Log("Constructing GameService...");
        match = new(this, network, logger);
        new Opening(match, this, clock, logger).Follow();
        new Phases(match, this).Follow();
        new Votes(match, this).Follow();
        new Deaths(match, this, logger).Follow();
        new Goals(match, this, logger).Follow();
        new RoleChanges(match, this).Follow();
        new Teams(match, logger).Follow();
        new Night(match, logger).Follow();
        new TalkAndDepartures(match, this, logger).Follow();
        new Ending(match, this).Follow();
        new OwnMarks(match, this, logger).Follow();
        new MatchLog(match, this, logger).Follow();
    }

    GameState Match => ActiveGameState;
    Player Me => match.Me;

    public override Signal<T> Heard<T>() => match.Heard<T>();

    public override void FileNonCrashingBugReport(string? errorMsg, string functionName, string trace)
    {
        if (string.IsNullOrEmpty(errorMsg)) return;
        var description = $"{functionName}: Exception: {errorMsg}";
        logger.LogWarning(description);
        OnNonCrashingBugReport.Raise(description, trace);
    }

    public override void LeaveGame() => network.SendMessage(new ReturnHomeMessage());

    public override void LeaveEndGame() => network.SendMessage(new LeaveGameMessage());

    public override void PickName(string name) => network.SendMessage(new RequestNameMessage(name));

    public override void SetNightTarget(int position) => network.SendMessage(new NightTargetMessage(position));

    public override void SendSpecialAbility(bool enabled) => network.SendMessage(new SendSpecialAbilityMessage(enabled));

    public override void ChoosePotion(PotionMasterPotionType potionType) => network.SendMessage(new PotionChosenMessage(potionType));

    public override void HypnotistSelection(int choice) => network.SendMessage(new HypnotistChoiceMessage(choice));

    public override void PirateSelection(int attack) => network.SendMessage(new PirateDuelSelectionMessage(attack));

    public override void JudgeGuilty() => network.SendMessage(new VoteGuiltyMessage());

    public override void JudgeInnocent() => network.SendMessage(new VoteInnocentMessage());

    public override void Taunt(int position, int tauntId) => network.SendMessage(new TauntTargetMessage(position, subTarget: 1, tauntId));

    public override void TargetPosition(int targetId, int position, bool preventServerTargetNotification = false)
    {
        if (Match.PlayerAt(position) is { } target)
        {
            var slots = Me.AbilityTargets;
            if (targetId < slots.Count) CancelTarget(targetId);
            RememberTargets();
            while (slots.Count < targetId) slots.Add(null);
            slots[targetId - 1] = target;
            if (Me.RoleHas(RoleTag.ClientSideTargetTracking)) Me.PendingTargetForClientSideTracking = position;
            OnAbilityTargetsChanged.Raise(slots);
        }
        if (targetId != 1 || !preventServerTargetNotification) SendTarget(targetId, position);
    }

    public override void CancelTarget(int targetId)
    {
        var slots = Me.AbilityTargets;
        for (var slot = targetId; slot <= slots.Count; slot++)
        {
            RememberTargets();
            SendTarget(slot, GameState.NoTarget);
        }
        while (slots.Count >= targetId) slots.RemoveAt(slots.Count - 1);
        if (targetId == 1) Me.PendingTargetForClientSideTracking = Player.NobodyPending;
        OnAbilityTargetsChanged.Raise(slots);
    }

    public override void VoteForPlayer(int position)
    {
        network.SendMessage(new VoteTargetMessage(position));
        Me.VoteTarget = Match.Players[position];
        OnChangedLocally.Raise();
    }

    /// <summary>A second vote for the same seat withdraws the first.</summary>
    public override void CancelVoteForPlayer()
    {
        if (Me.VoteTarget is { } accused) network.SendMessage(new VoteTargetMessage(accused.Position));
        Me.VoteTarget = null;
        OnChangedLocally.Raise();
    }

    public override void SetLastWill(string will)
    {
        Me.MyLastWill = will;
        network.SendMessage(new SendLastWillMessage(will));
    }

    public override void SetMurderNote(string note)
    {
        if (note == Me.MurderNote) return;
        Me.MurderNote = note;
        network.SendMessage(
            Me.CurrentRole?.NoteType == DeathNoteType.Jailor ? new SendJailorDeathNoteMessage(note) : new SendDeathNoteMessage(note));
    }

    public override void SetForgedInformation(int roleID, bool sendToServer, string will)
    {
        Match.ForgedWill = will;
        if (sendToServer) network.SendMessage(new SendForgedWillMessage(roleID, will));
    }

    public override void ReportPlayer(ReportedPlayerInfo reportedPlayerInfo)
    {
        network.SendMessage(new SendReportMessage(reportedPlayerInfo.Position, reportedPlayerInfo.Reason, reportedPlayerInfo.Description));
        logger.Log($"Adding player to reported players list: {reportedPlayerInfo.Position}");
        ReportedPlayers.Add(reportedPlayerInfo);
        OnEndGamePlayerReported.Raise(reportedPlayerInfo);
    }

    /// <summary>Called before each message about a target, because the server may refuse any one of them.</summary>
    void RememberTargets() => Match.EarlierTargets.Push(([.. Me.AbilityTargets], Me.PendingTargetForClientSideTracking));

    void SendTarget(int slot, int position)
    {
        if (slot == 1) network.SendMessage(Match.InNightAbilityPhase() ? new NightTargetMessage(position) : new DayTargetMessage(position));
        if (slot == 2) network.SendMessage(new NightTargetSecondMessage(position));
    }
}
