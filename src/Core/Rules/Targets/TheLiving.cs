/*
 * Supplies the general rules for living targets, which differ in whether the target must be
 * connected, may be the user, or may share its faction. All but AnyAliveLimitedSelfTargetBehavior
 * build on MayAct. The unsealed classes serve as bases, so a change to one carries over:
 * OtherAliveTargetBehavior also decides for the pirate, plaguebearer and vigilante.
 */
namespace Hollowmere.Core;

public sealed class AnyAliveTargetBehavior : TargetBehavior
{
    protected override bool Allows(GameState match, Player player, Player target) =>
        MayAct(match, player) && target.IsAlive;
}

public class AnyAliveConnectedTargetBehavior : TargetBehavior
{
    protected override bool Allows(GameState match, Player player, Player target) =>
        MayAct(match, player) && IsPresent(target);
}

/// <summary>For a second target. The player list itself keeps it apart from the first.</summary>
public sealed class DistinctAliveTargetBehavior : AnyAliveConnectedTargetBehavior;

/// <summary>Only uses on oneself are counted.</summary>
public sealed class AnyAliveLimitedSelfTargetBehavior : TargetBehavior
{
    /// <summary>
    /// MayAct would refuse everybody at 0 uses; here 0 uses bars only oneself.
    /// </summary>
    protected override bool Allows(GameState match, Player player, Player target) =>
        IsAliveAndFree(player) && IsItsHour(match, player) && target.IsAlive && (target != player || HasUsesLeft(player));
}

public class OtherAliveTargetBehavior : TargetBehavior
{
    protected override bool Allows(GameState match, Player player, Player target) =>
        MayAct(match, player) && target.IsAlive && target != player;
}

public sealed class OtherAliveConnectedTargetBehavior : TargetBehavior
{
    protected override bool Allows(GameState match, Player player, Player target) =>
        MayAct(match, player) && IsPresent(target) && target != player;
}

public sealed class SelfTargetBehavior : TargetBehavior
{
    /// <summary>
    /// MayAct already asks that the user lives, so the target needs no test of its own.
    /// </summary>
    protected override bool Allows(GameState match, Player player, Player target) =>
        MayAct(match, player) && target == player;
}

public sealed class FactionAliveTargetBehavior : TargetBehavior
{
    /// <summary>
    /// A user with a role passes as its own target, while a target without a role is refused.
    /// </summary>
    protected override bool Allows(GameState match, Player player, Player target) =>
        MayAct(match, player) && target.IsAlive && IsSameFaction(player, target);
}

/// <summary>Anyone living but a known teammate.</summary>
public class NonFactionAliveTargetBehavior : TargetBehavior
{
    /// <summary>
    /// Both the role's faction and CurrentFaction must match to refuse. A target with a role of the
    /// user's side but another CurrentFaction can be chosen.
    /// </summary>
    protected override bool Allows(GameState match, Player player, Player target) =>
        MayAct(match, player) && target.IsAlive && !(IsSameFaction(player, target) && target.CurrentFaction == player.CurrentFaction);
}

public sealed class NonFactionAliveConnectedTargetBehavior : NonFactionAliveTargetBehavior
{
    protected override bool Allows(GameState match, Player player, Player target) =>
        base.Allows(match, player, target) && target.IsConnected;
}
