/*
 * Decides for roles with rules of their own whether a target may be chosen right now.
 * IsValidAbilityTarget in TargetBehavior turns away null arguments and then calls the Allows
 * override, so these bodies need no null checks on their parameters. Some start from MayAct or
 * OtherAliveTargetBehavior and add tag tests; the others combine the smaller helpers, because
 * MayAct would refuse a dead user or one with no uses left. Nothing here changes the match.
 */
namespace Hollowmere.Core;

public sealed class ConvertTargetBehavior : TargetBehavior
{
    /// <summary>
    /// IsSameFaction is false while the target has no CurrentRole, so such a seat may be chosen.
    /// CanConvert sits on the user, not on the target.
    /// </summary>
    protected override bool Allows(GameState match, Player player, Player target) =>
        MayAct(match, player) && IsPresent(target) && !IsSameFaction(player, target) && player.Tags.IsSet(PlayerTag.CanConvert);
}

public sealed class DoctorTargetBehavior : TargetBehavior
{
    /// <summary>
    /// Uses count only for choosing oneself: at 0, another player still passes but the doctor does
    /// not. The test is &gt;= 1 because HasUsesLeft would also accept a negative count.
    /// </summary>
    protected override bool Allows(GameState match, Player player, Player target) =>
        IsAliveAndFree(player) && match.InNightAbilityPhase() && IsPresent(target) && !target.Tags.IsSet(PlayerTag.Revealed)
        && (target != player || player.AbilitiesRemaining >= 1);
}

/// <summary>An angel goes on watching after its own death.</summary>
public sealed class GuardianAngelTargetBehavior : TargetBehavior
{
    /// <summary>
    /// MayAct is avoided because it demands a living user.
    /// </summary>
    protected override bool Allows(GameState match, Player player, Player target) =>
        !player.Tags.IsSet(PlayerTag.RoleBlocked) && HasUsesLeft(player) && IsItsHour(match, player)
        && target.IsAlive && target == player.GoalTarget;
}

/// <summary>Arrests by day, and from the second night on may execute the prisoner.</summary>
public sealed class JailorTargetBehavior : TargetBehavior
{
    protected override bool Allows(GameState match, Player player, Player target)
    {
        if (target == player || !player.IsAlive || !target.IsAlive) return false;
        // By day neither remaining uses nor a role block is looked at, but the target must be
        // connected.
        if (!match.InNightAbilityPhase())
            return match.InDayExpandedAbilityPhase() && player.RoleHas(RoleTag.DayExpandedAbility) && target.IsConnected;
        // By night only the FixedTarget passes, and never on night 1: with one use left, the
        // answer is false on night 1 and can be true on night 2.
        return player.RoleHas(RoleTag.NightAbility) && player.AbilitiesRemaining >= 1 && match.NightNumber > 1
            && target == player.FixedTarget;
    }
}

/// <summary>Waits at home; only the book lets her go visiting.</summary>
public sealed class MedusaTargetBehavior : TargetBehavior
{
    /// <summary>
    /// With 0 uses and the book, she may still visit another faction but no longer choose herself,
    /// so the uses are tested only in the first branch.
    /// </summary>
    protected override bool Allows(GameState match, Player player, Player target) =>
        IsAliveAndFree(player) && IsItsHour(match, player) && target.IsAlive
        && ((target == player && HasUsesLeft(player)) || (player.Tags.IsSet(PlayerTag.Necronomicon) && !IsSameFaction(player, target)));
}

public sealed class PirateTargetBehavior : OtherAliveTargetBehavior
{
    protected override bool Allows(GameState match, Player player, Player target) =>
        base.Allows(match, player, target) && !target.Tags.IsSet(PlayerTag.RecentlyDueled);
}

public sealed class PlaguebearerTargetBehavior : OtherAliveTargetBehavior
{
    protected override bool Allows(GameState match, Player player, Player target) =>
        base.Allows(match, player, target) && !target.Tags.IsSet(PlayerTag.Infected);
}

/// <summary>Choosing oneself takes the trap down again.</summary>
public sealed class TrapperTargetBehavior : TargetBehavior
{
    /// <summary>
    /// TrapSet is searched for on all seats, while TrapReady must be on the trapper.
    /// </summary>
    protected override bool Allows(GameState match, Player player, Player target) =>
        MayAct(match, player) && target.IsAlive
        && (target == player ? match.Players.Any(seat => seat.Tags.IsSet(PlayerTag.TrapSet)) : player.Tags.IsSet(PlayerTag.TrapReady));
}

public sealed class VigilanteTargetBehavior : OtherAliveTargetBehavior
{
    /// <summary>A traitor does not shoot at the side that it has joined.</summary>
    public static bool CheckTargettingForTraitor(Player player, Player target) =>
        !target.IsRoleKnown || !player.Tags.IsSet(PlayerTag.Traitor) || target.CurrentFaction != player.CurrentFaction;

    /// <summary>
    /// The traitor check bars only targets whose role is known, so an unknown seat of the joined
    /// side still passes.
    /// </summary>
    protected override bool Allows(GameState match, Player player, Player target) =>
        base.Allows(match, player, target) && target.IsConnected && !player.Tags.IsSet(PlayerTag.VigilanteKilledTown)
        && CheckTargettingForTraitor(player, target);
}
