namespace Hollowmere.PracticeServer;

/// <summary>Deeds that keep somebody from their own.</summary>
static class Block
{
    public static readonly Deed Distract = new(Effect.Block, (night, visit) =>
    {
        var target = visit.Target;
        target.Tonight.IsBlocked |= !IsUnstoppable(target);
        if (target.Is(RoleIds.SerialKiller) && !target.Tonight.IsCautious)
        {
            // The killer will read what came of it, but whoever listens at the door hears a guest.
            target.Tonight.Notices.Add(Notice.Blocked);
            night.Then(Effect.Kill, () => Kill.TheBlocker(night, visit));
        }
        else target.Tell(IsUnstoppable(target) ? Notice.BlockShruggedOff : Notice.Blocked);
    });

    /// <summary>A duel takes the foe's whole night; the pirate who wins it kills and plunders.</summary>
    public static readonly Deed Duel = new(Effect.Block, (night, visit) =>
    {
        if (visit.Actor.Tonight.Foe is not { } foe) return;
        foe.Tonight.IsBlocked |= !foe.Can(RoleTag.RoleblockImmune);
        night.Send(new(visit.Actor, new(Effect.Kill, Fight), foe));
    });

    static bool IsUnstoppable(Seat seat) => seat.Can(RoleTag.RoleblockImmune);

    static void Fight(Night night, Visit visit)
    {
        var (pirate, foe) = (visit.Actor, visit.Target);
        var (attack, defense) = ((PirateDuelAttack)pirate.Tonight.DuelMove, (PirateDuelDefense)foe.Tonight.DuelMove);
        new[] { pirate, foe }.Tell(new Server.PirateDuelOutcomeMessage { Attack = attack, Defense = defense });
        if (!DuelRules.IsWon(attack, defense)) return;
        night.Assault(visit, AttackType.Powerful, KillerIds.Pirate, Notice.Plundered);
        pirate.Kills++;
        pirate.HasReachedGoal |= pirate.Kills >= DuelRules.PlundersToWin;
    }
}
