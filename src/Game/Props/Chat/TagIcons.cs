namespace Hollowmere.Game;

/// <summary>The marks that stand beside a player's name, in the order in which they are shown.</summary>
public static class TagIcons
{
    public static IReadOnlyList<(PlayerTag Tag, string Glyph)> All { get; } =
    [
        (PlayerTag.Disconnected, "tag-disconnected"),
        (PlayerTag.VIP, "tag-vip"),
        (PlayerTag.Lover, "tag-lover"),
        (PlayerTag.YoungestVampire, "tag-youngest-vampire"),
        (PlayerTag.GuardianAngelProtection, "tag-guardian-angel-protection"),
        (PlayerTag.GoalTarget, "tag-goal-target"),
        (PlayerTag.Necronomicon, "tag-necronomicon"),
        (PlayerTag.Infected, "tag-infected"),
        (PlayerTag.Rotten, "tag-rotten"),
        (PlayerTag.Hexed, "tag-hexed"),
        (PlayerTag.Doused, "tag-doused"),
        (PlayerTag.Poisoned, "tag-poisoned"),
        (PlayerTag.TrapBeingBuilt, "tag-trap-being-built"),
        (PlayerTag.TrapReady, "tag-trap-ready"),
        (PlayerTag.TrapSet, "tag-trap-set"),
    ];

    /// <summary>As markup.</summary>
    public static string Of(Player player) =>
        string.Concat(All.Where(icon => player.Tags.IsSet(icon.Tag)).Select(icon => $"<icon={icon.Glyph}>"));
}
