namespace Hollowmere.Core;

/// <summary>Says whether a player may use its ability on another right now. This plain rule does not look at the target.</summary>
public class TargetBehavior
{
    public bool IsValidAbilityTarget(GameState? gameState, Player? player, Player? target) =>
        gameState is not null && player is not null && target is not null && Allows(gameState, player, target);

    protected virtual bool Allows(GameState match, Player player, Player target) => MayAct(match, player);

    /// <summary>What most abilities ask of their user: alive, free, with a use left, and at the right hour.</summary>
    protected static bool MayAct(GameState match, Player player) =>
        IsAliveAndFree(player) && HasUsesLeft(player)
        && !(player.RoleHas(RoleTag.DeferredAbilityUse) && match.NightNumber < 2)
        && !(player.Tags.IsSet(PlayerTag.FullmoonAttack) && !match.Tags.IsSet(GameTag.FullMoon))
        && (IsItsHour(match, player) || (match.InDayExpandedAbilityPhase() && player.RoleHas(RoleTag.DayExpandedAbility)));

    protected static bool IsItsHour(GameState match, Player player) =>
        (match.InNightAbilityPhase() && player.RoleHas(RoleTag.NightAbility))
        || (match.InDayAbilityPhase() && player.RoleHas(RoleTag.DayAbility));

    protected static bool IsAliveAndFree(Player player) => player.IsAlive && !player.Tags.IsSet(PlayerTag.RoleBlocked);

    protected static bool HasUsesLeft(Player player) => player.AbilitiesRemaining != 0;

    protected static bool IsPresent(Player target) => target.IsAlive && target.IsConnected;

    protected static bool IsSameFaction(Player player, Player target) =>
        target.CurrentRole is { } role && role.Faction == player.CurrentRole?.Faction;
}
