/*
 * Drives the match through its cycle of day and night as the server's phase messages come in. The
 * handlers that Follow registers bring the state and the players up to date and set the new phase
 * before they raise that phase's signal, so listeners find the new situation in place. Old choices
 * of targets go through ClearTargets at dusk or at nightfall, depending on the role, and again at
 * daybreak.
 */
using Hollowmere.Protocol.Server;
using static Hollowmere.Core.GameState;

namespace Hollowmere.Core;

/// <summary>Day and night, and what ends with each.</summary>
sealed class Phases(RunningMatch match, IGameService game)
{
    /// <summary>Whether the role may still change its day's choice while night falls.</summary>
    bool KeepsTargetsUntilNight => match.Me.RoleHas(match.Me.IsAlive ? RoleTag.DayExpandedAbility : RoleTag.PostDeathDayExpandedAbility);

    public void Follow()
    {
        match.OnceDealt<FirstDayTransitionMessage>(_ => OnServerFirstDayTransition());
        match.OnceDealt<StartFirstDayMessage>(_ => OnServerStartFirstDay());
        match.OnceDealt<StartNightTransitionMessage>(_ => OnServerStartNightTransition());
        match.OnceDealt<StartNightMessage>(_ => OnServerStartNight());
        match.OnceDealt<FullMoonNightMessage>(_ => match.State.Tags.Set(GameTag.FullMoon));
        // It changes nothing here, but without a registration Heard would throw for this type.
        match.OnceDealt<OneDayBeforeStalemateMessage>();
        match.OnceDealt<StartDayMessage>(_ => OnServerStartDay());
        match.OnceDealt<StartDayTransitionMessage>(OnServerStartDayTransition);
        match.OnceDealt<StartDiscussionMessage>(_ =>
        {
            match.State.HasJustDied = false;
            game.SetGamePhase(Phase.Discussion);
            game.OnDiscussion.Raise();
        });
    }

    void OnServerFirstDayTransition()
    {
        game.SetGamePhase(Phase.FirstDayTransition);
        match.State.DayNumber = 1;
        game.OnFirstDayTransition.Raise();
    }

    void OnServerStartFirstDay()
    {
        game.SetGamePhase(Phase.FirstDay);
        match.ForEachKnown(match.State.LeftDuringSelection, seat => match.PlayerAt(seat).IsConnected = false);
        game.OnFirstDay.Raise();
    }

    void OnServerStartNightTransition()
    {
        match.State.ResetVoting();
        match.State.NightNumber++;
        // This must be read before ClearTargets empties the list. It takes the first dead target,
        // passes over null entries, and is null if none has died.
        match.State.LostTarget = match.Me.AbilityTargets.Find(target => target?.IsAlive == false);
        if (!KeepsTargetsUntilNight) ClearTargets();
        foreach (var player in match.State.Players) player.IsCurrentPirateDuelTarget = false;
        if (match.State.HasDusk)
            foreach (var corpse in match.State.Players.Where(player => !player.IsAlive)) game.BuryCorpse(corpse.Position);
        game.SetGamePhase(Phase.NightTransition);
        game.OnNightTransition.Raise(match.State.NightNumber);
    }

    void OnServerStartNight()
    {
        game.SetGamePhase(Phase.Night);
        if (KeepsTargetsUntilNight) ClearTargets();
        foreach (var player in match.State.Players)
        {
            player.Tags.Unset(PlayerTag.GuardianAngelProtection, PlayerTag.Blackmailed);
            // The night transition cleared the duel flags, so a player flagged here was chosen
            // since then and keeps the tag. For anyone but a pirate, the local player's own tag
            // goes at daybreak.
            if (match.Me.IsPirate && !player.IsCurrentPirateDuelTarget) player.Tags.Unset(PlayerTag.RecentlyDueled);
        }
        game.OnNight.Raise(match.State.NightNumber);
    }

    void OnServerStartDay()
    {
        var me = match.Me;
        match.State.DayNumber++;
        match.State.PardonsToday = 0;
        match.State.IsControlled = false;
        // Not done already at the day transition, because OwnMarks still reads SentTargets when it
        // hears OnDayTransition.
        ClearTargets();
        me.Tags.Unset(PlayerTag.RoleBlocked);
        if (!me.IsPirate) me.Tags.Unset(PlayerTag.RecentlyDueled);
        if (!me.RoleHas(RoleTag.GoalTargetIsFixedTarget)) me.FixedTarget = null;
        match.State.Tags.Unset(GameTag.FullMoon);
        game.SetGamePhase(Phase.Day);
        game.OnDay.Raise(match.State.DayNumber);
    }

    void OnServerStartDayTransition(StartDayTransitionMessage message)
    {
        match.ForEachKnown(message.DeadPositions, seat => match.PlayerAt(seat).IsAlive = false);
        match.State.IsJailed = false;
        match.State.IsInSeance = false;
        match.State.IsInDuel = false;
        game.SetGamePhase(Phase.DayTransition);
        // DayNumber still holds the day before, since OnServerStartDay raises it later. Listeners
        // are therefore handed DawningDayNumber.
        game.OnDayTransition.Raise(match.State.DawningDayNumber);
    }

    /// <summary>
    /// AreDeedsDone goes back to false along with the lists, or one night's late choice would still
    /// count in the next. Listeners receive the emptied list.
    /// </summary>
    void ClearTargets()
    {
        match.Me.AbilityTargets.Clear();
        match.State.SentTargets.Clear();
        match.State.AreDeedsDone = false;
        game.OnAbilityTargetsChanged.Raise(match.Me.AbilityTargets);
    }
}
