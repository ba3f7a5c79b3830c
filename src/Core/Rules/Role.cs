using System.Drawing;

namespace Hollowmere.Core;

public enum Factions { None, Town, Mafia, Vethra, Vampire }

public enum AttackType { None, Basic, Powerful, Unstoppabled, Astral }

public enum DefenseType { None, Basic, Powerful, Invincible }

public enum DeathNoteType { Default, Jailor }

/// <summary>A role, a random slot of a role list or a concealment. Compare by id: a change of language makes new objects.</summary>
public sealed record Role
{
    public enum MurderNoteAvailability { Always, Never, WithNecronomicon }

    public enum SingleTargetMenuMode { Instant, Toggle }

    public enum SingleTargetMenuTarget { Self, Fixed, SpecialAbility }

    /// <summary>One of <see cref="RoleIds"/>.</summary>
    public int Id { get; init; }

    /// <summary>The same in every language, such as "VAMPIRE_HUNTER".</summary>
    public string Identifier { get; init; } = "";
    public string Name { get; init; } = "";

    /// <summary>The kind of work that the role does. Only roles that can be played have one.</summary>
    public string? Type { get; init; }
    public Factions Faction { get; init; }

    /// <summary>The deep tone, for paper.</summary>
    public Color Color { get; init; }

    /// <summary>The pale tone, for night blue.</summary>
    public Color OutlineColor { get; init; } = Color.Black;

    /// <summary>Icon names by use: "main", and for the ability "target1", "target2", "targetself", "targetfixed", "targetsingle".</summary>
    public Dictionary<string, string> Icons { get; init; } = [];

    /// <summary>The movie of the role's card.</summary>
    public string? File { get; init; }

    public TagSet<RoleTag> Tags { get; } = new();
    public List<PlayerTag> InitialPlayerTags { get; init; } = [];

    /// <summary>One rule for each target slot.</summary>
    public List<TargetBehavior?> TargetBehaviors { get; init; } = [];
    public AttackType InitialAttackType { get; init; }
    public DefenseType InitialDefenseType { get; init; }
    public AttackType AttackTypeWithEnhancement { get; init; }
    public DefenseType DefenseTypeWithEnhancement { get; init; }
    public MurderNoteAvailability NoteAvailable { get; init; }
    public DeathNoteType NoteType { get; init; }
    public string? FullMoonNotice { get; init; }

    public string? AuxAbilityMenu { get; init; }
    public bool SecondTargetingMenuInPlace { get; init; }
    public bool SingleTargetMenuEnabled { get; init; }
    public SingleTargetMenuMode SingleTargetMode { get; init; } = SingleTargetMenuMode.Toggle;
    public SingleTargetMenuTarget SingleTargetType { get; init; }

    /// <summary>What an investigator is told of this role, and of some others. Only the practice town asks for this and the next.</summary>
    public Notice Clue { get; init; }

    /// <summary>"Your target is this role."</summary>
    public Notice TrueRole { get; init; }

    public override string ToString() => $"{Identifier} ({Id})";
}
