using System.Xml.Linq;

namespace Hollowmere.Core;

/// <summary>Describes every achievement. Which of them the player has earned, the user service knows.</summary>
public abstract class IAchievementService : ILoaded<XDocument>
{
    public abstract void Load(XDocument data);

    public abstract List<Achievements.Genre> GetGenres();

    /// <summary>Sorted by genre, role name and id.</summary>
    public abstract List<Achievements.Achievement> GetAchievements();

    public Achievements.Achievement? GetAchievement(int id) => GetAchievements().FindLast(one => one.id == id);

    public List<Achievements.Achievement> GetAchievements(Role role) => GetAchievements().FindAll(one => one.role == role.Id);

    public List<Achievements.Achievement> GetAchievements(Achievements.Role role) => GetAchievements().FindAll(one => one.role == role.id);

    public List<Achievements.Achievement> GetAchievements(Achievements.Genre genre) =>
        GetAchievements().FindAll(one => one.genre == genre.id);
}
