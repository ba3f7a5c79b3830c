/*
 * Builds the sorted achievements and the genres with their roles from one XML document. Load
 * replaces both lists, and the getters hand out the lists themselves, not copies, so a change by
 * one caller is seen by the others until the next Load.
 */
using System.Xml.Linq;

namespace Hollowmere.Core;

public sealed class AchievementService : IAchievementService
{
    List<Achievements.Achievement> achievements = [];
    List<Achievements.Genre> genres = [];

    public override void Load(XDocument data)
    {
        var root = data.RootNamed("Achievements");
        achievements = [.. root.Elements("Achievement").Select(one => new Achievements.Achievement(one))
            .OrderBy(one => one.genre, Alphabet.Order).ThenBy(one => one.roleName, Alphabet.Order).ThenBy(one => one.id)];
        // Genres stay in the order of the document; only the roles within them are sorted.
        genres = [.. root.Elements("Genre").Select(ReadGenre)];
    }

    public override List<Achievements.Genre> GetGenres() => genres;

    public override List<Achievements.Achievement> GetAchievements() => achievements;

    static Achievements.Genre ReadGenre(XElement genre)
    {
        var colour = genre.AttributeText("color");
        var roles = genre.Elements("Role").Select(role =>
            new Achievements.Role(role.IntOf("id"), role.TextOf("name"),
                role.AttributeText("color") is { Length: > 0 } own ? own : colour));
        return new(genre.AttributeText("id"), genre.TextOf("name"), colour,
            [.. roles.OrderBy(role => role.name, Alphabet.Order).ThenBy(role => role.id)]);
    }
}
