using System.Diagnostics.CodeAnalysis;

namespace Hollowmere.Core;

public sealed partial class Player
{
    internal const int NobodyPending = -1;

    readonly List<Role> roles = [];

    public Role? OriginalRole => roles.FirstOrDefault();

    public Role? PreviousRole => roles.Count > 1 ? roles[^2] : null;

    /// <summary>A new role brings its strengths and tags along; the tags of earlier roles stay.</summary>
    [DisallowNull]
    public Role? CurrentRole
    {
        get => roles.Count > 0 ? roles[^1] : null;
        set
        {
            roles.Add(value);
            RoleVersion = null;
            (AttackType, DefenseType) = (value.InitialAttackType, value.InitialDefenseType);
            value.InitialPlayerTags.ForEach(Tags.Set);
        }
    }

    /// <summary>What the town was shown at this player's death: the role, or a concealment in its place.</summary>
    public Role? DeadRole { get; set; }

    /// <summary>The side on which the local player knows this one as a teammate.</summary>
    public Factions CurrentFaction { get; set; }
    public AttackType AttackType { get; set; }
    public DefenseType DefenseType { get; set; }

    /// <summary>How far a role has grown with its kills; its card has a version for each step.</summary>
    public int? RoleVersion { get; set; }
    public int AbilitiesRemaining { get; set; } = NotCounted;

    /// <summary>The chosen targets, the main one first. A slot may be empty.</summary>
    public List<Player?> AbilityTargets { get; } = [];

    /// <summary>The player whom the role's goal names.</summary>
    public Player? GoalTarget { get; set; }

    /// <summary>The one player to whom the ability is bound, such as the prisoner.</summary>
    public Player? FixedTarget { get; set; }

    public int HealPotionCooldown { get; set; } = 3;
    public int AttackPotionCooldown { get; set; } = 3;
    public int InvestigatePotionCooldown { get; set; } = 3;

    /// <summary>The seats that a hanged jester may haunt.</summary>
    public IReadOnlyList<int> NonInnocentVoters { get; set; } = [];

    /// <summary>The seat that gets this role's mark at dawn.</summary>
    public int PendingTargetForClientSideTracking { get; set; } = NobodyPending;
    public bool IsCurrentPirateDuelTarget { get; set; }

    /// <summary>The duels that the local player has won as a pirate.</summary>
    public int Plunders { get; set; }

    public bool IsRoleKnown => CurrentRole is not null && !IsCleaned && !IsStoned && !IsHidden;
    public bool IsCleaned => Tags.IsSet(PlayerTag.Cleaned);
    public bool IsStoned => Tags.IsSet(PlayerTag.Stoned);
    public bool IsHidden => Tags.IsSet(PlayerTag.Hidden);

    public bool IsJailor => CurrentRole?.Id == RoleIds.Jailor;
    public bool IsMedium => CurrentRole?.Id == RoleIds.Medium;
    public bool IsRetributionist => CurrentRole?.Id == RoleIds.Retributionist;
    public bool IsTransporter => CurrentRole?.Id == RoleIds.Transporter;
    public bool IsDisguiser => CurrentRole?.Id == RoleIds.Disguiser;
    public bool IsForger => CurrentRole?.Id == RoleIds.Forger;
    public bool IsJanitor => CurrentRole?.Id == RoleIds.Janitor;
    public bool IsArsonist => CurrentRole?.Id == RoleIds.Arsonist;
    public bool IsJester => CurrentRole?.Id == RoleIds.Jester;
    public bool IsWitch => CurrentRole?.Id == RoleIds.Witch;
    public bool IsTrapper => CurrentRole?.Id == RoleIds.Trapper;
    public bool IsHypnotist => CurrentRole?.Id == RoleIds.Hypnotist;
    public bool IsGuardianAngel => CurrentRole?.Id == RoleIds.GuardianAngel;
    public bool IsPirate => CurrentRole?.Id == RoleIds.Pirate;
    public bool IsVethraLeader => CurrentRole?.Id == RoleIds.VethraLeader;
    public bool IsPotionMaster => CurrentRole?.Id == RoleIds.PotionMaster;
    public bool IsHexmaster => CurrentRole?.Id == RoleIds.HexMaster;
    public bool IsNecromancer => CurrentRole?.Id == RoleIds.Necromancer;
    public bool IsPoisoner => CurrentRole?.Id == RoleIds.Poisoner;

    /// <param name="isFixed">The ability, too, is bound to this target.</param>
    public void SetGoalTarget(Player target, bool isFixed)
    {
        target.Tags.Set(PlayerTag.GoalTarget);
        GoalTarget = target;
        if (isFixed) FixedTarget = target;
    }

    public bool RoleHas(RoleTag tag) => CurrentRole?.Tags.IsSet(tag) == true;

    /// <summary>Asks the rule of the next free target slot; when all are filled, that of the first again.</summary>
    public bool CanTarget(GameState gameState, Player player)
    {
        if (CurrentRole?.TargetBehaviors is not { Count: > 0 } rules) return false;
        var slot = AbilityTargets.Count < rules.Count ? AbilityTargets.Count : 0;
        return rules[slot]?.IsValidAbilityTarget(gameState, this, player) == true;
    }

    internal void RenewRoles(Func<Role, Role> renewed)
    {
        for (var index = 0; index < roles.Count; index++) roles[index] = renewed(roles[index]);
        if (DeadRole is not null) DeadRole = renewed(DeadRole);
    }
}
