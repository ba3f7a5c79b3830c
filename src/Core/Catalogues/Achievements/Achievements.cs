/*
 * Holds what AchievementService reads from the XML: achievements, and genres with their roles. An
 * achievement points to its genre and role by id only, and the lookups in IAchievementService
 * match those ids.
 */
using System.Xml.Linq;

namespace Hollowmere.Core;

/// <summary>The records of Achievements.xml.</summary>
public static class Achievements
{
    public sealed class Achievement(XElement achievement)
    {
        public int id { get; } = achievement.IntOf("id");
        public string steam { get; } = achievement.TextOf("steam");
        public string genre { get; } = achievement.TextOf("genre");
        public int role { get; } = achievement.IntOf("role");
        public string roleName { get; } = achievement.TextOf("roleName");
        public string icon { get; } = achievement.TextOf("icon");
        public string points { get; } = achievement.TextOf("points");

        /// <summary>Kept secret until it is earned.</summary>
        public bool isShadowAchievement { get; } = achievement.BoolOf("shadowAchievement");

        /// <summary>Set by the screens that show the player's progress.</summary>
        public bool isEarned { get; set; }
    }

    /// <summary>
    /// Two genres with the same contents are still unequal, because the record compares its list by
    /// reference.
    /// </summary>
    public sealed record Genre(string id, string name, string color, List<Role> roles);

    /// <summary>
    /// The colour is already settled here: the role's own, or else its genre's.
    /// </summary>
    public sealed record Role(int id, string name, string color);
}
