namespace Hollowmere.Core;

public enum RoleTag
{
    NightAbility,

    /// <summary>The chat does not count the remaining uses at nightfall.</summary>
    NightAbilityIsSilent,
    DayAbility,

    /// <summary>A day ability that can still be chosen while night falls.</summary>
    DayExpandedAbility,

    /// <summary>An amnesiac cannot take this role.</summary>
    Forgettable,

    /// <summary>Cannot be raised from the grave.</summary>
    RestfulDead,
    RoleblockImmune,

    /// <summary>Can win even when the match is drawn.</summary>
    IndependentWinCondition,
    GoalTargetIsFixedTarget,

    /// <summary>The second target may be the same player as the first.</summary>
    TargetCanTargetSelf,

    /// <summary>Must wait until the second night.</summary>
    DeferredAbilityUse,

    /// <summary>Does no harm when raised, so it may be sent to the necromancer's own side.</summary>
    SafeZombie,

    /// <summary>The client marks this role's targets by itself.</summary>
    ClientSideTargetTracking,
    PostDeathDayAbility,
    PostDeathDayExpandedAbility,
    PostDeathNightAbility,
}
