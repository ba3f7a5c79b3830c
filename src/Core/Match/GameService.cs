/*
 * Sends the local player's actions to the server and keeps the local record of them in step. The
 * constructor creates the running match and lets one follower per theme subscribe to it. Targets
 * go from TargetPosition or CancelTarget through SendTarget to Send, which notes in
 * Match.SentTargets what the server is told. SendBesideTargets adds to the same list for actions
 * that leave the targets as they are. Other actions go directly to the network, some with a change
 * to Me or a signal.
 */
using Hollowmere.Protocol.Client;

namespace Hollowmere.Core;

/// <summary>Sends what the local player does. The server's side of the match is followed by one small class per theme.</summary>
public class GameService : IGameService
{
    /// <summary>Longer than a message and its answer take, also on a slow line.</summary>
    public const double SecondsForAnAnswer = 2;

    readonly INetworkService network;
    readonly Clock clock;
    readonly ServiceLogger logger;
    readonly RunningMatch match;

    public GameService(INetworkService network, Clock clock, ServiceLogger logger)
    {
        this.network = network;
        this.clock = clock;
        this.logger = logger;
        logger.Log("Constructing GameService...");
        // The match must exist before the followers, because each of them is built on it.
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
        // Without an error text there is nothing to report, so neither the log nor the signal is
        // used.
        if (string.IsNullOrEmpty(errorMsg)) return;
        var description = $"{functionName}: Exception: {errorMsg}";
        logger.LogWarning(description);
        OnNonCrashingBugReport.Raise(description, trace);
    }

    public override void LeaveGame() => network.SendMessage(new ReturnHomeMessage());

    public override void LeaveEndGame() => network.SendMessage(new LeaveGameMessage());

    public override void PickName(string name) => network.SendMessage(new RequestNameMessage(name));

    /// <summary>
    /// This goes out through Send and is noted among the sent targets, but the slots in
    /// AbilityTargets stay as they are. If the position has no player, the message still leaves and
    /// the note holds no target.
    /// </summary>
    public override void SetNightTarget(int position) => Send(new NightTargetMessage(position), Match.PlayerAt(position));

    public override void SendSpecialAbility(bool enabled) => SendBesideTargets(new SendSpecialAbilityMessage(enabled));

    public override void ChoosePotion(PotionMasterPotionType potionType) => network.SendMessage(new PotionChosenMessage(potionType));

    public override void HypnotistSelection(int choice) => network.SendMessage(new HypnotistChoiceMessage(choice));

    public override void PirateSelection(int attack) => SendBesideTargets(new PirateDuelSelectionMessage(attack));

    public override void JudgeGuilty() => network.SendMessage(new VoteGuiltyMessage());

    public override void JudgeInnocent() => network.SendMessage(new VoteInnocentMessage());

    public override void Taunt(int position, int tauntId) => network.SendMessage(new TauntTargetMessage(position, subTarget: 1, tauntId));

    /// <summary>
    /// Target ids count from 1 and slot n lies at index n - 1. A position without a player leaves
    /// the slots alone, though the server may still be told of it.
    /// </summary>
    public override void TargetPosition(int targetId, int position, bool preventServerTargetNotification = false)
    {
        if (Match.PlayerAt(position) is { } target)
        {
            var slots = Me.AbilityTargets;
            // Choosing an earlier slot again withdraws it and those after it: with two filled, a
            // new first target cancels both and leaves one. Choosing the last slot again simply
            // overwrites it.
            if (targetId < slots.Count) CancelTarget(targetId);
            while (slots.Count < targetId) slots.Add(null);
            // The loop above has filled the gaps with null, so a second target chosen first gives
            // null at index 0 and the player at index 1.
            slots[targetId - 1] = target;
            // This must follow CancelTarget, which resets the value for slot 1, and precede
            // SendTarget, because Send copies it into its note.
            if (Me.RoleHas(RoleTag.ClientSideTargetTracking)) Me.PendingTargetForClientSideTracking = position;
            OnAbilityTargetsChanged.Raise(slots);
        }
        // The flag can hold back the first target only. A second one is sent regardless.
        if (targetId != 1 || !preventServerTargetNotification) SendTarget(targetId, position);
    }

    /// <summary>
    /// A later target depends on the earlier ones, so cancelling 1 of two slots sends NoTarget for
    /// 1 and 2 and empties the list, while cancelling 2 keeps the first. If the slot is not filled
    /// nothing is sent, but the signal is still raised.
    /// </summary>
    public override void CancelTarget(int targetId)
    {
        var slots = Me.AbilityTargets;
        // The reset comes before the sending, so the notes made by Send no longer name a pending
        // target.
        if (targetId == 1) Me.PendingTargetForClientSideTracking = Player.NobodyPending;
        for (var slot = targetId; slot <= slots.Count; slot++) SendTarget(slot, GameState.NoTarget);
        while (slots.Count >= targetId) slots.RemoveAt(slots.Count - 1);
        OnAbilityTargetsChanged.Raise(slots);
    }

    public override void VoteForPlayer(int position)
    {
        network.SendMessage(new VoteTargetMessage(position));
        // The list is indexed directly with the position, so it must be one that exists in
        // Players.
        Me.VoteTarget = Match.Players[position];
        OnChangedLocally.Raise();
    }

    /// <summary>A second vote for the same seat withdraws the first.</summary>
    public override void CancelVoteForPlayer()
    {
        // The message goes out only while a vote stands. The field is cleared and the signal
        // raised either way.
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
        // An unchanged note is not sent again.
        if (note == Me.MurderNote) return;
        Me.MurderNote = note;
        // The role's type of note decides which message is used. A player without a role gets the
        // ordinary one.
        network.SendMessage(
            Me.CurrentRole?.NoteType == DeathNoteType.Jailor ? new SendJailorDeathNoteMessage(note) : new SendDeathNoteMessage(note));
    }

    public override void SetForgedInformation(int roleID, bool sendToServer, string will)
    {
        // The will is kept in the match even when it is not to be sent.
        Match.ForgedWill = will;
        if (sendToServer) SendBesideTargets(new SendForgedWillMessage(roleID, will));
    }

    public override void ReportPlayer(ReportedPlayerInfo reportedPlayerInfo)
    {
        network.SendMessage(new SendReportMessage(reportedPlayerInfo.Position, reportedPlayerInfo.Reason, reportedPlayerInfo.Description));
        logger.Log($"Adding player to reported players list: {reportedPlayerInfo.Position}");
        ReportedPlayers.Add(reportedPlayerInfo);
        OnEndGamePlayerReported.Raise(reportedPlayerInfo);
    }

    void SendTarget(int slot, int position)
    {
        var target = Match.PlayerAt(position);
        // Slot 1 uses a different message by night than by day, and its note starts afresh with
        // this target alone.
        if (slot == 1) Send(Match.InNightAbilityPhase() ? new NightTargetMessage(position) : new DayTargetMessage(position), target);
        // The message names just the second target, so the first is taken from the latest note to
        // complete the pair: after A was sent, choosing B notes A and B. Slots above 2 send
        // nothing.
        if (slot == 2) Send(new NightTargetSecondMessage(position), Match.SentTargets.LastOrDefault()?.Targets.FirstOrDefault(), target);
    }

    /// <summary>The only way on which a target leaves, so that the match always knows whom the server has been told of.</summary>
    /// <param name="targets">Those who are chosen once the server has the message. Without a first one, a second does not count.</param>
    void Send(BaseMessage message, params Player?[] targets)
    {
        // Counting stops at the first null: A and null give A alone, while null and B give no
        // target at all.
        var sent = new SentTargets(targets.TakeWhile(target => target is not null)!, Me.PendingTargetForClientSideTracking);
        // The note is made before the message leaves, so an answer finds it in place. After two
        // seconds the timer marks this same note as settled.
        Match.SentTargets.Add(sent);
        clock.After(SecondsForAnAnswer, () => sent.AreSettled = true);
        network.SendMessage(message);
    }

    /// <summary>For what can come too late like a target, but changes none: if it is refused, the same targets hold on.</summary>
    void SendBesideTargets(BaseMessage message)
    {
        // The latest note is added once more, or an empty one if nothing was sent before, so the
        // list also gets an entry for this message while the targets stay the same.
        Match.SentTargets.Add(Match.SentTargets.LastOrDefault() ?? new([], Player.NobodyPending));
        network.SendMessage(message);
    }
}
