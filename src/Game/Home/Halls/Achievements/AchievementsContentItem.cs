namespace Hollowmere.Game;

/// <summary>A cup on its shelf, or the shadow of one that is still to be won.</summary>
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
