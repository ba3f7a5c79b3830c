/*
 * Follows what players must achieve or protect: traitor, VIP, lover, rival, guarded player and the
 * goals of Executioner and Jester. FollowGoals links the messages, most of which put a tag on a
 * seat and announce it. VIPPlayerMessage is registered with OnceSeated, the others mainly with
 * InMatch. The traitor message does the most, since its meaning depends on the day.
 */
using Hollowmere.Protocol.Server;

namespace Hollowmere.Core;

public partial class GameService
{
    void FollowGoals()
    {
        InMatch<TraitorMessage>(OnServerTraitor);
        InMatch<DaysLeftToFindTraitorMessage>(message => OnDaysLeftToFindTraitor.Raise(message.DaysLeft));
        OnceSeated<VIPPlayerMessage>(OnServerVIPPlayer);
        InMatch<LoverTargetMessage>(message => Mark(message, PlayerTag.Lover, OnLoverTarget));
        PassOn<RivalTargetMessage>(OnRivalTarget);
        InMatch<GuardianAngelProtectionMessage>(message => Mark(message, PlayerTag.GuardianAngelProtection, OnGuardianAngelProtection));
        InMatch<PlagueSpreadMessage>(message => PlayerAt(message.Position).Tags.Set(PlayerTag.Infected));
        InMatch<ExecutionerCompletedGoalMessage>(_ => OnExecutionerCompletedGoal.Raise());
        InMatch<JesterCompletedGoalMessage>(OnServerJesterCompletedGoal);
    }

    /// <summary>
    /// FixedTarget changes only when isFixed is true; a later call with false moves GoalTarget and
    /// leaves FixedTarget as it was.
    /// </summary>
    void SetGoalTarget(Player target, bool isFixed)
    {
        target.Tags.Set(PlayerTag.GoalTarget);
        Me.GoalTarget = target;
        if (isFixed) Me.FixedTarget = target;
    }

    void Mark(SeatMessage message, PlayerTag tag, Signal<int> announcement)
    {
        // The tag is set before the signal, so listeners can rely on it or take other tags off in
        // response.
        PlayerAt(message.Position).Tags.Set(tag);
        announcement.Raise(message.Position);
    }

    /// <summary>At the start this names a teammate; later it unmasks a traitor who has died.</summary>
    void OnServerTraitor(TraitorMessage message)
    {
        var traitor = PlayerAt(message.Position);
        MoveTag(PlayerTag.Traitor, traitor);
        // The game mode decides the side: in MafiaTraitor the traitor counts as Mafia, and in a
        // mode not listed the faction stays as it is.
        traitor.CurrentFaction = Match.GameMode?.Id switch
        {
            GameModeIds.MafiaTraitor => Factions.Mafia,
            GameModeIds.VethraTraitor => Factions.Vethra,
            _ => traitor.CurrentFaction,
        };
        logger.Log($"OnServerTraitor: position {traitor.Position}{(Match.DayNumber > 1 ? " - TRAITOR DIED" : "")}");
        // On day 1 the traitor joins FactionMembers and is announced; on day 3 the tag and faction
        // are still updated, but the method ends here.
        if (Match.DayNumber > 1) return;
        Match.FactionMembers.Add(traitor);
        OnTraitorPlayer.Raise(traitor.Position);
    }

    void OnServerVIPPlayer(VIPPlayerMessage message)
    {
        MoveTag(PlayerTag.VIP, PlayerAt(message.Position));
        OnVIPTarget.Raise(message.Position);
    }

    void OnServerJesterCompletedGoal(JesterCompletedGoalMessage message)
    {
        Me.NonInnocentVoters = message.NonInnocentPositions;
        OnJesterCompletedGoal.Raise();
    }
}
