/*
 * Works out, from the player's own choices and the game's signals, marks that the server does not
 * send. The chosen target waits in PendingTargetForClientSideTracking until the day transition,
 * when MarkPendingTarget turns it into a tag that depends on the role. Notices in between can
 * cancel the choice, and deaths, healing or the passing of days take marks off again. KeepOwnMarks
 * connects it all and has to run before the signals it listens to are raised.
 */
using static Hollowmere.Core.PlayerTag;

namespace Hollowmere.Core;

// What the server never reports: whom the player has hexed, poisoned, trapped or doused, and what has worn off.
public partial class GameService
{
    const int NobodyPending = -1;

    void KeepOwnMarks()
    {
        OnDayTransition.Listen(MarkPendingTarget);
        OnDay.Listen(_ => EndTheHaunting());
        OnDiscussion.Listen(DropOldPoison);
        OnUserDied.Listen(DropOwnMarks);
        OnPlayerDied.Listen(UnmarkTheDead);
        OnGuardianAngelProtection.Listen(seat => Cleanse(Match.Players[seat]));
        OnTrapperNightAbility.Listen(_ => SpringTrap());
        OnStringTableMessage.Listen(MarkByNotice);
        OnVethraGotNecronomicon.Listen(_ => GrowWithTheBook());
        OnNecronomiconChangedHands.Listen((_, _) => GrowWithTheBook());
        OnGameOver.Listen((_, _) => Me.Tags.Unset(Blackmailed));
    }

    void MarkPendingTarget(int day)
    {
        if (Me is { IsJester: true, IsAlive: false }) Me.NonInnocentVoters = [];
        if (Match.PlayerAt(Me.PendingTargetForClientSideTracking) is not { } target) return;
        // Cleared once read, so one choice marks at most one transition.
        Me.PendingTargetForClientSideTracking = NobodyPending;
        if (Me.IsHexmaster) target.Tags.Set(Hexed);
        if (Me.IsTrapper) MoveTrap(target);
        if (!Me.IsPoisoner) return;
        target.Tags.Set(Poisoned);
        // The day is kept so that DropOldPoison can tell when the poison has run out.
        Match.PoisonerPendingDeaths.Add((target.Position, day));
    }

    /// <summary>
    /// Choosing oneself takes down the set trap and, if alive, starts building. Choosing another
    /// places a trap only if one is ready, and uses it up.
    /// </summary>
    void MoveTrap(Player target)
    {
        if (target == Me)
        {
            UnsetPlayerTagOnAllPlayers(TrapSet);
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
        UnsetPlayerTagOnAllPlayers(TrapSet);
    }

    /// <summary>
    /// A Jester who has died loses any unused abilities once day comes.
    /// </summary>
    void EndTheHaunting()
    {
        if (Me is { IsJester: true, IsAlive: false, AbilitiesRemaining: > 0 }) Me.AbilitiesRemaining = 0;
    }

    void DropOldPoison()
    {
        // ToList makes a copy, because the loop removes from the list it is drawn from. An entry
        // for seat 5 on day 3 stays while the dawning day is 3 and goes when it is 4.
        foreach (var old in Match.PoisonerPendingDeaths.Where(pending => pending.Day < Match.DawningDayNumber).ToList())
        {
            Match.PoisonerPendingDeaths.Remove(old);
            // A seat poisoned again has a second, newer entry, and then the tag must stay.
            if (!Match.PoisonerPendingDeaths.Exists(pending => pending.Seat == old.Seat)) UnsetPlayerTag(old.Seat, Poisoned);
        }
    }

    void DropOwnMarks()
    {
        // A Trapper's pending choice outlives the Trapper's own death; for other roles it is
        // dropped, so the next transition marks nobody.
        if (!Me.IsTrapper) Me.PendingTargetForClientSideTracking = NobodyPending;
        if (Me.IsHexmaster) UnsetPlayerTagOnAllPlayers(Hexed);
        if (Me.IsPoisoner) UnsetPlayerTagOnAllPlayers(Poisoned);
    }

    void UnmarkTheDead(Player dead)
    {
        Cleanse(dead);
        if (Me.IsTrapper) dead.Tags.Unset(TrapBeingBuilt, TrapReady, TrapSet);
    }

    /// <summary>
    /// Each role clears only the marks it keeps itself, so for other roles this does nothing.
    /// </summary>
    void Cleanse(Player player)
    {
        if (Me.IsArsonist) player.Tags.Unset(Doused);
        if (Me.IsPoisoner) player.Tags.Unset(Poisoned);
    }

    void GrowWithTheBook()
    {
        // Both book signals lead here, but only a living holder of the tag gains. Running it twice
        // assigns the same values again, so the order of the signals does not matter.
        if (Me is { IsAlive: true, CurrentRole: { } role } && Me.Tags.IsSet(Necronomicon))
            (Me.AttackType, Me.DefenseType) = (role.AttackTypeWithEnhancement, role.DefenseTypeWithEnhancement);
    }

    void MarkByNotice(int id)
    {
        // A notice can arrive before the player's seat or role is known; it is then ignored.
        if (Match.Me is not { CurrentRole: { } role } me) return;
        var notice = (Notice)id;
        const Notice ControlledByVethraToo = (Notice)165;
        // These notices mean that the choice did not go ahead as made, so the next transition must
        // not mark its target. This stands before the switch because TargetInJail also has a case
        // there.
        if (notice is Notice.Blocked or Notice.TargetInJail or Notice.Controlled or Notice.ControlledByVethra or ControlledByVethraToo)
            me.PendingTargetForClientSideTracking = NobodyPending;
        switch (notice)
        {
            case Notice.Doused or Notice.WashedOffOil when me is { IsArsonist: true, IsAlive: true }:
                // One case serves both notices: Doused passes true, and WashedOffOil passes false
                // to take the tag off.
                me.Tags.Set(Doused, notice == Notice.Doused);
                break;
            case Notice.TargetInJail when me.IsTrapper: me.Tags.Unset(TrapReady); break;
            case Notice.TrapTakenDown when me.IsTrapper: UnsetPlayerTagOnAllPlayers(TrapSet); break;
            case Notice.PoisonCured or Notice.PoisonLifted or Notice.PoisonShruggedOff when me is { IsPoisoner: true, IsAlive: true }:
                me.Tags.Unset(Poisoned);
                break;
            case Notice.Poisoned or Notice.PoisonedBeyondCure when me is { IsPoisoner: true, IsAlive: true }: me.Tags.Set(Poisoned); break;
            case Notice.BarrierBroke when me is { IsWitch: true, IsAlive: true }: me.DefenseType = role.DefenseTypeWithEnhancement; break;
            case Notice.DuelCalledOff when me.IsPirate:
                foreach (var player in Match.Players) player.IsCurrentPirateDuelTarget = false;
                break;
        }
    }
}
