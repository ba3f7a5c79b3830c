/*
 * Leads the match through its phases as the server announces them, and clears what must not
 * outlast each one. A night comes in two steps, a transition that raises the night number and the
 * start proper, and targets are cleared in one or the other depending on the role. The start of a
 * day raises the day number and removes the night's marks from the local player. Handlers finish
 * their changes before they raise the signal named for the phase.
 */
using Hollowmere.Protocol.Server;
using static Hollowmere.Core.GameState;

namespace Hollowmere.Core;

public partial class GameService
{
    /// <summary>Such a role may still change its day's choice while night falls.</summary>
    bool KeepsTargetsUntilNight => Me.RoleHas(Me.IsAlive ? RoleTag.DayExpandedAbility : RoleTag.PostDeathDayExpandedAbility);

    void FollowPhases()
    {
        InMatch<FirstDayTransitionMessage>(_ => OnServerFirstDayTransition());
        InMatch<StartFirstDayMessage>(_ => OnServerStartFirstDay());
        InMatch<StartNightTransitionMessage>(_ => OnServerStartNightTransition());
        InMatch<StartNightMessage>(_ => OnServerStartNight());
        InMatch<FullMoonNightMessage>(_ => OnServerFullMoonNight());
        InMatch<StartDayMessage>(_ => OnServerStartDay());
        InMatch<StartDayTransitionMessage>(OnServerStartDayTransition);
        InMatch<StartDiscussionMessage>(_ => Begin(Phase.Discussion, OnDiscussion));
        InMatch<OneDayBeforeStalemateMessage>(_ => OnOneDayBeforeStalemate.Raise());
    }

    void Begin(Phase phase, Signal announcement)
    {
        SetGamePhase(phase);
        announcement.Raise();
    }

    void OnServerFirstDayTransition()
    {
        SetGamePhase(Phase.FirstDayTransition);
        // The count starts at 1 here and OnServerStartDay adds to it, so the next day is number 2.
        Match.DayNumber = 1;
        OnFirstDayTransition.Raise();
    }

    void OnServerStartFirstDay()
    {
        SetGamePhase(Phase.FirstDay);
        ForEachKnown(Match.LeftDuringSelection, seat => PlayerAt(seat).IsConnected = false);
        OnFirstDay.Raise();
    }

    void OnServerStartNightTransition()
    {
        ResetVoting();
        Match.NightNumber++;
        // Most roles lose their targets now. Those with the matching day ability, judged by a
        // different tag for the living and the dead, keep them until OnServerStartNight.
        if (!KeepsTargetsUntilNight) ClearTargets();
        // Clearing the flag at the transition means that only a duel target named afterwards still
        // carries it when the night starts.
        foreach (var player in Match.Players) player.IsCurrentPirateDuelTarget = false;
        SetGamePhase(Phase.NightTransition);
        OnNightTransition.Raise(Match.NightNumber);
    }

    void OnServerStartNight()
    {
        SetGamePhase(Phase.Night);
        if (KeepsTargetsUntilNight) ClearTargets();
        foreach (var player in Match.Players)
        {
            player.Tags.Unset(PlayerTag.GuardianAngelProtection, PlayerTag.Blackmailed);
            // On a pirate's screen the mark stays only with the current duel target. Other players
            // lose their own mark in OnServerStartDay.
            if (Me.IsPirate && !player.IsCurrentPirateDuelTarget) player.Tags.Unset(PlayerTag.RecentlyDueled);
        }
        OnNight.Raise(Match.NightNumber);
    }

    void OnServerFullMoonNight()
    {
        Match.Tags.Set(GameTag.FullMoon);
        OnFullMoonNight.Raise();
    }

    void OnServerStartDay()
    {
        Match.DayNumber++;
        ClearTargets();
        Me.Tags.Unset(PlayerTag.RoleBlocked);
        if (!Me.IsPirate) Me.Tags.Unset(PlayerTag.RecentlyDueled);
        // A target fixed for one night, such as that of a jailor, ends here. It stays when the
        // role's goal is itself the fixed target.
        if (!Me.RoleHas(RoleTag.GoalTargetIsFixedTarget)) Me.FixedTarget = null;
        Match.Tags.Unset(GameTag.FullMoon);
        SetGamePhase(Phase.Day);
        OnDay.Raise(Match.DayNumber);
    }

    void OnServerStartDayTransition(StartDayTransitionMessage message)
    {
        // The dead are marked before the phase changes, so listeners already see them as dead.
        ForEachKnown(message.DeadPositions, seat => PlayerAt(seat).IsAlive = false);
        SetGamePhase(Phase.DayTransition);
        OnDayTransition.Raise(Match.DawningDayNumber);
    }

    void ClearTargets()
    {
        Me.AbilityTargets.Clear();
        // The signal hands over the list itself, which is empty at this point.
        OnAbilityTargetsChanged.Raise(Me.AbilityTargets);
    }
}
