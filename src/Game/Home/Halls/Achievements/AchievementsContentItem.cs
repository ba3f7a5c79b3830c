namespace Hollowmere.Game;

/// <summary>One achievement: a cup on its shelf, or the cup's shadow until it is earned.</summary>
public sealed partial class AchievementsContentItem : UIController
{
    public AchievementsContentItem(Achievements.Achievement achievement)
    {
        InitializeComponent();
        Achievement = achievement;
        (TitleText.Text, BodyText.Text) = (l10n($"GUI_ACHIEVEMENT_TITLE{achievement.id}"), l10n($"GUI_ACHIEVEMENT_DESC{achievement.id}"));
        (LeftImage.Glyph, RightImage.Glyph) = (achievement.icon, achievement.points);
        Cup.File = achievement.isEarned ? "pictures/halls/cup.webp" : "pictures/halls/cup-unearned.webp";
        Niche.Classes.Set("unearned", !achievement.isEarned);
    }

    public Achievements.Achievement Achievement { get; }
}
