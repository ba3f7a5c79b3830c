using System.Xml.Linq;

namespace Hollowmere.Core;

public sealed class AchievementService : IAchievementService
{
    static readonly StringComparer Alphabet = StringComparer.InvariantCultureIgnoreCase;

    List<Achievements.Achievement> achievements = [];
    List<Achievements.Genre> genres = [];

    public override void Load(XDocument data)
    {
        var root = data.RootNamed("Achievements");
        achievements = [.. root.Elements("Achievement").Select(one => new Achievements.Achievement(one))
            .OrderBy(one => one.genre, Alphabet).ThenBy(one => one.roleName, Alphabet).ThenBy(one => one.id)];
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
            [.. roles.OrderBy(role => role.name, Alphabet).ThenBy(role => role.id)]);
    }
}
