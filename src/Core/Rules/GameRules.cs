namespace Hollowmere.Core;

/// <summary>All that GameRules.xml says, in the order in which it says it. Only <see cref="GameRulesService"/> writes here.</summary>
public sealed class GameRules
{
    public sealed record Faction(int Id, string? Name, string? Icon);

    public Dictionary<string, RuleSet> RuleSets { get; } = [];
    public Dictionary<int, Role> Roles { get; } = [];
    public Dictionary<string, List<Role>> RoleLists { get; } = [];
    public Dictionary<string, Catalog> Catalogs { get; } = [];
    public Dictionary<string, Dictionary<string, int>> TimingProfiles { get; } = [];
    public Dictionary<int, GameMode> GameModes { get; } = [];
    public List<GameType> GameTypes { get; } = [];
    public Dictionary<int, RatingTier> RatingTiers { get; } = [];
    public List<WinningGroup> WinningGroups { get; } = [];
    public Dictionary<int, Faction> Factions { get; } = [];
    public Dictionary<int, Killer> Killers { get; } = [];

    /// <summary>The role that a player becomes, by the id of the server message that announces it.</summary>
    public Dictionary<int, Role> RoleConversions { get; } = [];

    /// <summary>What a random slot may turn out to be, by the slot's role id. A list may hold other slots.</summary>
    public Dictionary<int, List<Role>> RandomRoles { get; } = [];

    /// <summary>What a party of this brand plays until it chooses. The rules number the brands from 1.</summary>
    public GameMode? UsualModeOf(PermissionLevel brand) => GameModes.Values.FirstOrDefault(mode => mode.DefaultForBrand == (int)brand + 1);

    /// <summary>The playable roles behind a place in a role list: the role itself, or all that its slot may become.</summary>
    public IEnumerable<Role> RolesBehind(Role slot) =>
        RandomRoles.TryGetValue(slot.Id, out var candidates) ? candidates.SelectMany(RolesBehind).DistinctBy(role => role.Id) : [slot];

    /// <summary>Whether the match ended in a draw for a player of this role.</summary>
    public bool IsDraw(int winningGroupId, int roleId) =>
        WinningGroups.Find(group => group.IsDraw)?.Id == winningGroupId
        && Roles.TryGetValue(roleId, out var role) && !role.Tags.IsSet(RoleTag.IndependentWinCondition);

    /// <summary>The same role in the words of these rules, which are read anew for another language.</summary>
    public Role Renewed(Role role) => Roles.GetValueOrDefault(role.Id, role);

    /// <summary>The same mode, likewise.</summary>
    public GameMode Renewed(GameMode mode) => GameModes.GetValueOrDefault(mode.Id, mode);

    public void ClearRules()
    {
        System.Collections.IDictionary[] tables =
            [RuleSets, Roles, RoleLists, Catalogs, TimingProfiles, GameModes, RatingTiers, Factions, Killers, RoleConversions, RandomRoles];
        foreach (var table in tables) table.Clear();
        GameTypes.Clear();
        WinningGroups.Clear();
    }
}
