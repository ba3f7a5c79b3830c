namespace Hollowmere.Game;

/// <summary>A side, as the library sorts the roles. The vampires stand with the neutrals.</summary>
/// <param name="Color">The pale tone that its roles have on night blue.</param>
sealed record RoleLibraryGenre(int Id, string Word, string Color)
{
    const int Neutral = 4;

    public static IReadOnlyList<RoleLibraryGenre> All { get; } =
        [new(1, "TOWN", "#B5D9B0"), new(2, "MAFIA", "#F2A39B"), new(3, "VETHRA", "#D7B4F0"), new(Neutral, "NEUTRAL", "#FFFFFF")];

    /// <summary>The roles of this side, by name. An entry without a type is no role, but a lot that stands for several.</summary>
    public IEnumerable<Role> RolesOf(GameRules rules) => rules.Roles.Values.Where(Holds)
        .OrderBy(role => role.Name, Alphabet.Order).ThenBy(role => role.Id);

    bool Holds(Role role) => Id == Neutral
        ? role is { Faction: Factions.Vampire } or { Faction: Factions.None, Type: not null }
        : (int)role.Faction == Id && role.Type is not null;
}
