namespace Hollowmere.Game;

/// <summary>All that there is to know about one role, and how the player has fared with it.</summary>
public sealed partial class RoleCardController : UIController
{
    public RoleCardController() => InitializeComponent();

    /// <summary>The local player's own card, as things stand with them.</summary>
    public void SetRoleDetails(Player player) => Show(new(player.CurrentRole!, player));

    public void SetRoleDetailsNonUserSpecific(Role role) => Show(new(role));

    public static int GetWins(Role role) =>
        Services.PlayerStatisticsService.GetPlayerStatistic(PlayerStatistics.WinsWith(CountedAs(role).Id))?.value ?? 0;

    void Show(RoleCardTexts card)
    {
        (Emblem.Glyph, Emblem.Foreground) = (card.Role.Glyph, card.Side.Brush);
        (NameLabel.Text, NameLabel.Foreground) = (card.Role.Name, card.Side.OutlineColor.ToBrush());
        AlignmentText.Text = card.Alignment;
        AttackText.Text = card.Attack;
        DefenseText.Text = card.Defense;
        AbilitiesText.Text = card.Abilities;
        GoalText.Text = card.Goal;
        AttributesText.Text = card.Attributes;
        var (wins, open) = (GetWins(card.Role), PopulateAchievements(card.Role));
        (WinsLabel.IsVisible, WinsLabel.Text) = (wins > 0, l10n("GUI_HUD_CARD_WINS", ("number", wins)));
        (OpenAchievements.IsVisible, AchievementsText.Text) = (open != "", open);
    }

    /// <summary>Lists the achievements that the player has yet to earn with this role, but for those that only count wins.</summary>
    static string PopulateAchievements(Role role)
    {
        var ofWins = l10n("GUI_HUD_CARD_WIN_PHRASES").Split('|', StringSplitOptions.RemoveEmptyEntries);
        return string.Join('\n', Services.AchievementService.GetAchievements(CountedAs(role)).Select(one => one.id)
            .Where(id => !Services.UserService.EarnedAchievements.Contains(id) && !ofWins.Any(l10n($"GUI_ACHIEVEMENT_DESC{id}").Contains))
            .Select(id => $"• <link=\"tooltip:GUI_ACHIEVEMENT_DESC{id}\">{l10n($"GUI_ACHIEVEMENT_TITLE{id}")}</link>"));
    }

    static Role CountedAs(Role role) =>
        role.Id == RoleIds.Pestilence ? Services.GameService.ActiveGameRules.Roles[RoleIds.Plaguebearer] : role;
}
