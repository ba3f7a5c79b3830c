/*
 * Follows the marks that the local player's own deeds leave on others, by listening to the game's
 * events. A choice made at night waits in PendingTargetForClientSideTracking. HandleDawn turns it
 * into a tag according to the player's role, unless a notice or the player's own death has cleared
 * it first. Later events take the tags off again: deaths, an angel's protection, a sprung trap, or
 * a poison's age. The handlers share the player's tags and, for the poisoner, the list of pending
 * deaths.
 */
using static Hollowmere.Core.PlayerTag;

namespace Hollowmere.Game;

/// <summary>Keeps what the server never reports: whom the player has hexed, poisoned, trapped or doused, and what has worn off.</summary>
public sealed class OwnMarks : MatchPanel
{
    const int NobodyPending = -1;

    /// <summary>
    /// One entry for each dawn on which a poisoning was marked, so a seat can stand here more than
    /// once.
    /// </summary>
    readonly List<(int Seat, int Day)> poisonerPendingDeaths = [];

    /// <summary>
    /// Handlers that go through this need Match.Me to be set. HandleNotice checks it for itself.
    /// </summary>
    static Player Me => Match.Me!;

    protected override void Start()
    {
        Listen(Game.OnDayTransition, HandleDawn);
        Listen(Game.OnDay, _ => EndTheHaunting());
        Listen(Game.OnDiscussion, DropOldPoison);
        Listen(Game.OnUserDied, HandleOwnDeath);
        Listen(Game.OnPlayerDied, HandleDeath);
        Listen(Game.OnGuardianAngelProtection, seat => Cleanse(Match.Players[seat]));
        Listen(Game.OnTrapperNightAbility, _ => SpringTrap());
        Listen(Game.OnStringTableMessage, HandleNotice);
        Listen(Game.OnVethraGotNecronomicon, _ => GrowWithTheBook());
        Listen(Game.OnNecronomiconChangedHands, (_, _) => GrowWithTheBook());
        Listen(Game.OnGameOver, (_, _) => Me.Tags.Unset(Blackmailed));
    }

    void HandleDawn(int day)
    {
        // Stands before the return below, because a dead jester's voters are cleared whether or
        // not a target is pending.
        if (Me is { IsJester: true, IsAlive: false }) Me.NonInnocentVoters = [];
        if (Match.PlayerAt(Me.PendingTargetForClientSideTracking) is not { } target) return;
        // Cleared as soon as it is read, so that the same choice is not marked again at the next
        // dawn.
        Me.PendingTargetForClientSideTracking = NobodyPending;
        if (Me.IsHexmaster) target.Tags.Set(Hexed);
        if (Me.IsTrapper) MoveTrap(target);
        if (!Me.IsPoisoner) return;
        target.Tags.Set(Poisoned);
        poisonerPendingDeaths.Add((target.Position, day));
    }

    static void MoveTrap(Player target)
    {
        // Choosing oneself takes down the trap that is set and begins a new one. Choosing another
        // uses up a ready trap, and without one does nothing.
        if (target == Me)
        {
            Game.UnsetPlayerTagOnAllPlayers(TrapSet);
            if (Me.IsAlive) Me.Tags.Set(TrapBeingBuilt);
        }
        else if (Me.Tags.IsSet(TrapReady))
        {
            Me.Tags.Unset(TrapReady);
            target.Tags.Set(TrapSet);
        }
    }

    static void SpringTrap()
    {
        Me.Tags.Unset(TrapBeingBuilt, TrapReady);
        Game.UnsetPlayerTagOnAllPlayers(TrapSet);
    }

    static void EndTheHaunting()
    {
        if (Me is { IsJester: true, IsAlive: false, AbilitiesRemaining: > 0 }) Me.AbilitiesRemaining = 0;
    }

    void DropOldPoison()
    {
        // Copied with ToList because the loop removes from the list it searches.
        foreach (var old in poisonerPendingDeaths.Where(pending => pending.Day < Match.DawningDayNumber).ToList())
        {
            poisonerPendingDeaths.Remove(old);
            // A newer poisoning keeps the tag. With entries for days 2 and 3 on one seat and a
            // dawning day of 3, only the first goes and the seat stays marked.
            if (!poisonerPendingDeaths.Exists(pending => pending.Seat == old.Seat)) Game.UnsetPlayerTag(old.Seat, Poisoned);
        }
    }

    static void HandleOwnDeath()
    {
        // The trapper's choice outlives the trapper, so HandleDawn can still move the trap.
        if (!Me.IsTrapper) Me.PendingTargetForClientSideTracking = NobodyPending;
        if (Me.IsHexmaster) Game.UnsetPlayerTagOnAllPlayers(Hexed);
        if (Me.IsPoisoner) Game.UnsetPlayerTagOnAllPlayers(Poisoned);
    }

    static void HandleDeath(Player dead)
    {
        Cleanse(dead);
        if (Me.IsTrapper) dead.Tags.Unset(TrapBeingBuilt, TrapReady, TrapSet);
    }

    static void Cleanse(Player player)
    {
        if (Me.IsArsonist) player.Tags.Unset(Doused);
        if (Me.IsPoisoner) player.Tags.Unset(Poisoned);
    }

    static void GrowWithTheBook()
    {
        // The tag must already be on the player when the event is heard, or nothing is raised.
        if (Me is { IsAlive: true, CurrentRole: { } role } && Me.Tags.IsSet(Necronomicon))
            (Me.AttackType, Me.DefenseType) = (role.AttackTypeWithEnhancement, role.DefenseTypeWithEnhancement);
    }

    static void HandleNotice(int id)
    {
        if (Match.Me is not { CurrentRole: { } role } me) return;
        var notice = (Notice)id;
        const Notice ControlledByVethraToo = (Notice)165;
        // The night's deed came to nothing, so HandleDawn must find nobody to mark. The switch
        // below still runs, and a jailed target also costs the trapper the ready trap.
        if (notice is Notice.Blocked or Notice.TargetInJail or Notice.Controlled or Notice.ControlledByVethra or ControlledByVethraToo)
            me.PendingTargetForClientSideTracking = NobodyPending;
        switch (notice)
        {
            case Notice.Doused or Notice.WashedOffOil when me is { IsArsonist: true, IsAlive: true }:
                me.Tags.Set(Doused, notice == Notice.Doused);
                break;
            case Notice.TargetInJail when me.IsTrapper: me.Tags.Unset(TrapReady); break;
            case Notice.TrapTakenDown when me.IsTrapper: Game.UnsetPlayerTagOnAllPlayers(TrapSet); break;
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
