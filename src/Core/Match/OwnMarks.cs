using Hollowmere.Protocol.Server;
using static Hollowmere.Core.PlayerTag;

namespace Hollowmere.Core;

/// <summary>What the server never reports: whom the player has hexed, poisoned, trapped or doused, and what has worn off.</summary>
sealed class OwnMarks(RunningMatch match, IGameService game, ServiceLogger logger)
{
    Player Me => match.Me;

    /// <summary>Call this after the other themes have registered: it hears their messages from them, as screens do.</summary>
    public void Follow()
    {
        game.OnDayTransition.Listen(MarkPendingTarget);
        game.OnDay.Listen(_ => EndTheHaunting());
        game.OnDiscussion.Listen(DropOldPoison);
        game.OnPlayerDied.Listen(UnmarkTheDead);
        game.OnRoleChanged.Listen(_ => ForgetTheTrap());
        game.OnGameOver.Listen((_, _) => Me.Tags.Unset(Blackmailed));
        match.Heard<UserDiedMessage>().Listen(_ => DropOwnMarks());
        match.Heard<GuardianAngelProtectionMessage>().Listen(message => Cleanse(match.PlayerAt(message.Position)));
        match.Heard<TrapperNightAbilityMessage>().Listen(_ => SpringTrap());
        match.Heard<StringTableMessage>().Listen(MarkByNotice);
        match.Heard<VethraGotNecronomiconMessage>().Listen(_ => GrowWithTheBook());
    }

    void MarkPendingTarget(int day)
    {
        if (Me is { IsJester: true, IsAlive: false }) Me.NonInnocentVoters = [];
        // The deeds were done some seconds ago. A choice that the server has yet to answer comes too late for them.
        var sent = match.State.SentTargets;
        if (sent is [.., { AreSettled: false }])
            Me.PendingTargetForClientSideTracking = sent.FindLast(each => each.AreSettled)?.Marked ?? Player.NobodyPending;
        sent.Clear();
        if (match.State.PlayerAt(Me.PendingTargetForClientSideTracking) is not { } target) return;
        Me.PendingTargetForClientSideTracking = Player.NobodyPending;
        if (Me.IsHexmaster) target.Tags.Set(Hexed);
        if (Me.IsTrapper) MoveTrap(target);
        if (!Me.IsHexmaster && !Me.IsTrapper && !Me.IsPoisoner)
            logger.LogWarning($"Unable to set client-side tracking icon for role: {Me.CurrentRole?.Id}");
        if (!Me.IsPoisoner) return;
        target.Tags.Set(Poisoned);
        match.State.PoisonerPendingDeaths.Add((target.Position, day));
    }

    void MoveTrap(Player target)
    {
        if (target == Me)
        {
            game.UnsetPlayerTagOnAllPlayers(TrapSet);
            if (Me.IsAlive) Me.Tags.Set(TrapBeingBuilt);
        }
        else if (Me.Tags.IsSet(TrapReady))
        {
            Me.Tags.Unset(TrapReady);
            target.Tags.Set(TrapSet);
        }
    }

    void SpringTrap()
    {
        Me.Tags.Unset(TrapBeingBuilt, TrapReady);
        game.UnsetPlayerTagOnAllPlayers(TrapSet);
    }

    /// <summary>A bitten trapper leaves no trap behind, nor one that was just being set.</summary>
    void ForgetTheTrap()
    {
        LeaveNoMark();
        game.UnsetPlayerTagOnAllPlayers(TrapSet);
    }

    void EndTheHaunting()
    {
        if (Me is { IsJester: true, IsAlive: false, AbilitiesRemaining: > 0 }) Me.AbilitiesRemaining = 0;
    }

    void DropOldPoison()
    {
        var poisonings = match.State.PoisonerPendingDeaths;
        foreach (var old in poisonings.Where(pending => pending.Day < match.State.DawningDayNumber).ToList())
        {
            poisonings.Remove(old);
            if (!poisonings.Exists(pending => pending.Seat == old.Seat)) match.PlayerAt(old.Seat).Tags.Unset(Poisoned);
        }
    }

    void DropOwnMarks()
    {
        if (!Me.IsTrapper) LeaveNoMark();
        if (Me.IsHexmaster) game.UnsetPlayerTagOnAllPlayers(Hexed);
        if (Me.IsPoisoner) game.UnsetPlayerTagOnAllPlayers(Poisoned);
    }

    void UnmarkTheDead(Player dead)
    {
        Cleanse(dead);
        if (Me.IsTrapper) dead.Tags.Unset(TrapBeingBuilt, TrapReady, TrapSet);
    }

    void Cleanse(Player player)
    {
        if (Me.IsArsonist) player.Tags.Unset(Doused);
        if (Me.IsPoisoner) player.Tags.Unset(Poisoned);
    }

    /// <summary>Nothing has come of tonight's choice, nor would it of an earlier one that holds again.</summary>
    void LeaveNoMark()
    {
        Me.PendingTargetForClientSideTracking = Player.NobodyPending;
        match.State.SentTargets.ForEach(sent => sent.Marked = Player.NobodyPending);
    }

    void ReturnToEarlierTargets()
    {
        var sent = match.State.SentTargets;
        if (sent.Count == 0) return;
        sent.RemoveAt(sent.Count - 1);
        Me.AbilityTargets.Clear();
        Me.AbilityTargets.AddRange(sent.LastOrDefault()?.Targets ?? []);
        Me.PendingTargetForClientSideTracking = sent.LastOrDefault()?.Marked ?? Player.NobodyPending;
        game.OnAbilityTargetsChanged.Raise(Me.AbilityTargets);
    }

    void GrowWithTheBook()
    {
        if (Me is { IsAlive: true, CurrentRole: { } role } && Me.Tags.IsSet(Necronomicon))
            (Me.AttackType, Me.DefenseType) = (role.AttackTypeWithEnhancement, role.DefenseTypeWithEnhancement);
    }

    void MarkByNotice(StringTableMessage message)
    {
        if (match.State.Me is not { CurrentRole: { } role } me) return;
        var notice = (Notice)message.StringTableId;
        // Some servers send this notice under another number as well. The practice town does not, so there is no text for it.
        const Notice ControlledByVethraToo = (Notice)165;
        if (notice is Notice.Blocked or Notice.TargetInJail or Notice.Controlled or Notice.ControlledByVethra or ControlledByVethraToo)
            LeaveNoMark();
        match.State.IsControlled |= notice is Notice.Controlled or Notice.ControlledByVethra or ControlledByVethraToo;
        // It may also come when day has broken, and says nothing of the next night.
        match.State.AreDeedsDone |= notice == Notice.ChoiceTooLate && match.State.InNightAbilityPhase();
        switch (notice)
        {
            case Notice.ChoiceTooLate or Notice.ChoiceRefused: ReturnToEarlierTargets(); break;
            case Notice.Doused or Notice.WashedOffOil when me is { IsArsonist: true, IsAlive: true }:
                me.Tags.Set(Doused, notice == Notice.Doused);
                break;
            case Notice.TargetTooStrong when me.IsPoisoner: LeaveNoMark(); break;
            case Notice.TargetInJail when me.IsTrapper: me.Tags.Unset(TrapReady); break;
            case Notice.TrapTakenDown when me.IsTrapper: game.UnsetPlayerTagOnAllPlayers(TrapSet); break;
            case Notice.PoisonCured or Notice.PoisonLifted or Notice.PoisonShruggedOff when me is { IsPoisoner: true, IsAlive: true }:
                me.Tags.Unset(Poisoned);
                break;
            case Notice.Poisoned or Notice.PoisonedBeyondCure when me is { IsPoisoner: true, IsAlive: true }: me.Tags.Set(Poisoned); break;
            case Notice.BarrierBroke when me is { IsWitch: true, IsAlive: true }: me.DefenseType = role.DefenseTypeWithEnhancement; break;
            case Notice.DuelCalledOff when me.IsPirate:
                // Only the pirate's own duel is off. A pirate without a foe was challenged by another, and still has to defend himself.
                foreach (var foe in match.State.Players.Where(player => player.IsCurrentPirateDuelTarget))
                {
                    foe.IsCurrentPirateDuelTarget = false;
                    match.State.IsInDuel = false;
                }
                break;
        }
    }
}
