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
            // This notice is only for a spy to overhear. The killer reads what came of it instead.
            target.Tonight.Notices.Add(Notice.Blocked);
            night.Then(Effect.Kill, () => Kill.TheBlocker(night, visit));
        }
        else target.Tell(IsUnstoppable(target) ? Notice.BlockShruggedOff : Notice.Blocked);
    });

    /// <summary>
    /// A duel takes the foe's whole night; the pirate who wins it kills and plunders. Both hear first how it ended: another may yet kill
    /// them.
    /// </summary>
    public static readonly Deed Duel = new(Effect.Block, (night, visit) =>
    {
        if (visit.Actor.Tonight.Foe is not { } foe) return;
        foe.Tonight.IsBlocked |= !IsUnstoppable(foe);
        var (attack, defense) = ((PirateDuelAttack)visit.Actor.Tonight.DuelMove, (PirateDuelDefense)foe.Tonight.DuelMove);
        new[] { visit.Actor, foe }.Tell(new Server.PirateDuelOutcomeMessage { Attack = attack, Defense = defense });
        // The notice is only for whoever listens at the door.
        foe.Tonight.Notices.Add(IsUnstoppable(foe) ? Notice.BlockShruggedOff : Notice.Blocked);
        night.Send(new(visit.Actor, new(Effect.Kill, DuelRules.IsWon(attack, defense) ? Plunder : (_, _) => { }), foe));
    });

    static bool IsUnstoppable(Seat seat) => seat.Can(RoleTag.RoleblockImmune);

    static void Plunder(Night night, Visit visit)
    {
        night.Assault(visit, AttackType.Powerful, KillerIds.Pirate, Notice.Plundered);
        visit.Actor.Kills++;
        visit.Actor.HasReachedGoal |= visit.Actor.Kills >= DuelRules.PlundersToWin;
    }
}
