/*
 * Lists the genres in an index and deals the achievements of the chosen genre or role onto the
 * wall. Start shows the first genre without unfolding it. Toggle folds or unfolds a genre's roles
 * and shows the whole genre either way. At most one genre is unfolded at a time, and the placing
 * of role rows relies on that.
 */
namespace Hollowmere.Game;

/// <summary>All achievements, drawn as a wall of trophies. A genre of the index unfolds its roles; earned ones come first.</summary>
public sealed partial class AchievementsViewController : HallViewController
{
    const int Columns = 4;

    readonly List<Button> roleRows = [];
    Achievements.Genre? expanded;

    public AchievementsViewController() => InitializeComponent();

    static IAchievementService Catalogue => Services.AchievementService;

    protected override void Start()
    {
        Genres.Children.Clear();
        expanded = null;
        foreach (var (index, genre) in Catalogue.GetGenres().Index()) Genres.Add(genre.name, genre.color, () => Toggle(genre, index));
        Genres.Mark(Genres.Children.FirstOrDefault());
        ShowAchievements(Catalogue.GetGenres() is [var first, ..] ? Catalogue.GetAchievements(first) : []);
    }

    void Toggle(Achievements.Genre genre, int index)
    {
        expanded = expanded == genre ? null : genre;
        // The old role rows go first, so that each genre's row stands at its own index again.
        Genres.Children.RemoveAll(roleRows);
        roleRows.Clear();
        foreach (var role in expanded?.roles ?? [])
        {
            var row = Genres.Add(role.name, role.color, () => ShowAchievements(Catalogue.GetAchievements(role)));
            row.Classes.Add("role");
            roleRows.Add(row);
            // The new row is moved from the end to below its genre: for the genre at index 1, the
            // first role goes to 2 and the second to 3.
            Genres.Children.Move(Genres.Children.Count - 1, index + roleRows.Count);
        }
        Index.Offset = default;
        ShowAchievements(Catalogue.GetAchievements(genre));
    }

    void ShowAchievements(List<Achievements.Achievement> achievements)
    {
        var all = Catalogue.GetAchievements();
        // Marked before the count and the sort, which both read isEarned. The count covers the
        // whole catalogue, not just what is on show.
        foreach (var one in all) one.isEarned = Services.UserService.EarnedAchievements.Contains(one.id);
        EarnedLabel.Text = $"{all.Count(one => one.isEarned)}";
        Heading.Subtitle = l10n("GUI_TROPHIES_SUBTITLE", ("x", EarnedLabel.Text), ("y", all.Count));
        Wall.Offset = default;
        var sorted = achievements.OrderByDescending(one => one.isEarned)
            .ThenBy(one => one.genre, Alphabet.Order).ThenBy(one => one.roleName, Alphabet.Order).ThenBy(one => one.id);
        // The last shelf runs on to the end of the wall.
        var free = (Columns - achievements.Count % Columns) % Columns;
        // Each null becomes an empty plank: 10 achievements leave 2 on the last shelf, so 2 planks
        // follow, while 8 need none.
        Deal(Trophies, sorted.Concat(Enumerable.Repeat<Achievements.Achievement?>(null, free)),
            achievement => achievement is null ? new Border { Classes = { "plank" } } : new AchievementsContentItem(achievement));
    }
}
