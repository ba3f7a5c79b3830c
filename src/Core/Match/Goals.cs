/*
 * Turns the server's messages about win goals into match state. Follow registers a handler for
 * each message type, and until it has run none of them has an effect here. The handlers tag the
 * player at the seat a message names, fill a field of the match state, or mark the local player as
 * having won. Only the traitor message needs a longer path, because its meaning depends on the
 * day.
 */
using Hollowmere.Protocol.Server;

namespace Hollowmere.Core;

/// <summary>What somebody must protect, find or bring about to win.</summary>
sealed class Goals(RunningMatch match, IGameService game, ServiceLogger logger)
{
    public void Follow()
    {
        match.OnceDealt<TraitorMessage>(OnServerTraitor);
        match.OnceDealt<DaysLeftToFindTraitorMessage>(message => match.State.DaysLeftToFindTraitor = message.DaysLeft);
        match.OnceSeated<VIPPlayerMessage>(message => match.State.MoveTag(PlayerTag.VIP, match.PlayerAt(message.Position)));
        match.OnceDealt<LoverTargetMessage>(message => match.PlayerAt(message.Position).Tags.Set(PlayerTag.Lover));
        match.OnceDealt<GuardianAngelProtectionMessage>(message =>
            match.PlayerAt(message.Position).Tags.Set(PlayerTag.GuardianAngelProtection));
        match.OnceDealt<PlagueSpreadMessage>(message => match.PlayerAt(message.Position).Tags.Set(PlayerTag.Infected));
        match.OnceDealt<RivalTargetMessage>(message => match.State.Rival = match.PlayerAt(message.Position));
        match.OnceDealt<ExecutionerCompletedGoalMessage>(_ => match.Me.HasWon = true);
        match.OnceDealt<JesterCompletedGoalMessage>(message =>
        {
            match.Me.HasWon = true;
            match.Me.NonInnocentVoters = message.NonInnocentPositions;
        });
    }

    /// <summary>At the start this names a teammate; later it unmasks a traitor who has died.</summary>
    void OnServerTraitor(TraitorMessage message)
    {
        var traitor = match.PlayerAt(message.Position);
        match.State.MoveTag(PlayerTag.Traitor, traitor);
        // The mode decides which side the traitor takes. In any other mode, or with no mode set,
        // the faction stays as it was.
        traitor.CurrentFaction = match.State.GameMode?.Id switch
        {
            GameModeIds.MafiaTraitor => Factions.Mafia,
            GameModeIds.VethraTraitor => Factions.Vethra,
            _ => traitor.CurrentFaction,
        };
        // On day 1 the traitor goes on into FactionMembers and OnTraitorPlayer is raised. From day
        // 2 on, only the tag and faction set above remain, and the screens get no such event.
        var isUnmasked = match.State.DayNumber > 1;
        logger.Log($"OnServerTraitor: position {traitor.Position}{(isUnmasked ? " - TRAITOR DIED" : "")}");
        if (isUnmasked) return;
        match.State.FactionMembers.Add(traitor);
        game.OnTraitorPlayer.Raise(traitor.Position);
    }
}
