namespace Hollowmere.Game;

public sealed partial class AchievementGameContentItem : UIController
{
    public AchievementGameContentItem(Achievements.Achievement achievement)
    {
        InitializeComponent();
        (TitleText.Text, BodyText.Text) = (l10n($"GUI_ACHIEVEMENT_TITLE{achievement.id}"), l10n($"GUI_ACHIEVEMENT_DESC{achievement.id}"));
        (LeftImage.Glyph, RightImage.Glyph) = (achievement.icon, achievement.points);
    }
}
