/*
 * Judges choices that involve the dead: living users who pick a corpse, dead users who still act,
 * and raisers who need a corpse and then a second target. Living users go through MayAct; dead
 * ones cannot, since it demands a living user, and so test the hour themselves. The secondary
 * raising rules read the first choice back from player.AbilityTargets, so their answer depends on
 * what is stored there when they are asked.
 */
namespace Hollowmere.Core;

/// <summary>Any corpse with a role on its gravestone. No name in the rules stands for this one.</summary>
public class DeadTargetBehavior : TargetBehavior
{
    protected override bool Allows(GameState match, Player player, Player target) =>
        MayAct(match, player) && !target.IsAlive && target.CurrentRole is not null;
}

public sealed class NonForgettableDeadTargetBehavior : DeadTargetBehavior
{
    /// <summary>
    /// The base rule runs first, so the Forgettable test is reached only for a corpse that has a
    /// role.
    /// </summary>
    protected override bool Allows(GameState match, Player player, Player target) =>
        base.Allows(match, player, target) && !target.RoleHas(RoleTag.Forgettable);
}

/// <summary>For abilities that begin in the grave.</summary>
public sealed class DeadToAliveTargetBehavior : TargetBehavior
{
    /// <summary>
    /// Each hour needs its own tag: a role with only PostDeathNightAbility is refused by day.
    /// </summary>
    protected override bool Allows(GameState match, Player player, Player target) =>
        !player.IsAlive && HasUsesLeft(player) && IsPresent(target)
        && ((match.InNightAbilityPhase() && player.RoleHas(RoleTag.PostDeathNightAbility))
            || (match.InDayAbilityPhase() && player.RoleHas(RoleTag.PostDeathDayAbility))
            || (match.InDayExpandedAbilityPhase() && player.RoleHas(RoleTag.PostDeathDayExpandedAbility)));
}

public sealed class JesterTargetBehavior : TargetBehavior
{
    /// <summary>
    /// NonInnocentVoters holds seat positions, and neither uses nor whether the target lives is
    /// asked.
    /// </summary>
    protected override bool Allows(GameState match, Player player, Player target) =>
        !player.IsAlive && match.InNightAbilityPhase() && target.IsConnected && player.NonInnocentVoters.Contains(target.Position);
}

/// <summary>Raising the dead takes two targets: a corpse, and the house to which it is sent.</summary>
public abstract class RaisingTargetBehavior : TargetBehavior
{
    protected static bool CanBeRaised(Player target) =>
        !target.IsAlive && target.IsRoleKnown && !target.Tags.IsSet(PlayerTag.Rotten) && !target.RoleHas(RoleTag.RestfulDead);

    /// <summary>
    /// Null while nothing is chosen, which equals no target.
    /// </summary>
    protected static Player? Raised(Player player) => player.AbilityTargets.FirstOrDefault();
}

public sealed class RetributionistTargetBehavior : RaisingTargetBehavior
{
    protected override bool Allows(GameState match, Player player, Player target) =>
        MayAct(match, player) && target != player && IsSameFaction(player, target) && CanBeRaised(target);
}

public sealed class RetributionistSecondaryTargetBehavior : RaisingTargetBehavior
{
    protected override bool Allows(GameState match, Player player, Player target) =>
        MayAct(match, player) && (target.IsAlive || target == Raised(player));
}

/// <summary>Choosing oneself summons a ghoul.</summary>
public sealed class NecromancerTargetBehavior : RaisingTargetBehavior
{
    /// <summary>
    /// MayAct has made sure that the user lives, so CanBeRaised would always refuse it; choosing
    /// oneself needs this separate branch.
    /// </summary>
    protected override bool Allows(GameState match, Player player, Player target) =>
        MayAct(match, player) && (target == player ? player.Tags.IsSet(PlayerTag.Necronomicon) : CanBeRaised(target));
}

public sealed class NecroSecondaryTargetBehavior : RaisingTargetBehavior
{
    protected override bool Allows(GameState match, Player player, Player target)
    {
        var raised = Raised(player);
        if (player.AbilityTargets.Count > 0 && target == player) return false;
        // False when nothing is chosen yet, and when the first choice was the necromancer itself.
        var isHarmless = raised != player && raised?.RoleHas(RoleTag.SafeZombie) == true;
        // Unless the raised role is a SafeZombie, a Vethra target is refused. A target without a
        // role passes, since null differs from Vethra.
        return MayAct(match, player) && (target.IsAlive || target == raised)
            && (isHarmless || target.CurrentRole?.Faction != Factions.Vethra);
    }
}
