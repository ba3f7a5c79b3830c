using static Hollowmere.Core.Role;

namespace Hollowmere.Game;

/// <summary>The one big button of a role that acts on itself, on a bound target, or by a switch. Hidden unless usable.</summary>
public sealed partial class SingleTargetMenuController : UIController
{
    public SingleTargetMenuController()
    {
        InitializeComponent();
        SingleTargetButton.Click += (_, _) => OnClicked.Raise();
    }

    public Signal OnClicked { get; } = new();

    public static string VerbOf(Role role) =>
        l10n(MatchMarkup.FirstKnown($"GUI_ROLE_ABILITY_VERB_{role.Id}_SINGLE", $"GUI_ROLE_ABILITY_VERB_{role.Id}"));

    public static Player? TargetOf(Player me) => me.CurrentRole!.SingleTargetType == SingleTargetMenuTarget.Fixed ? me.FixedTarget : me;

    public static bool IsUsable(GameState match, Player me) => me.CurrentRole switch
    {
        not { SingleTargetMenuEnabled: true } => false,
        { SingleTargetType: SingleTargetMenuTarget.SpecialAbility } => me.IsAlive
            && ((match.InNightAbilityPhase() && me.RoleHas(RoleTag.NightAbility))
                || (match.InDayAbilityPhase() && me.RoleHas(RoleTag.DayAbility))
                || (match.InDayExpandedAbilityPhase() && me.RoleHas(RoleTag.DayExpandedAbility))),
        { SingleTargetMode: SingleTargetMenuMode.Instant } when me.AbilityTargets.Count > 0 => false,
        var role => match.CurrentPhase != GameState.Phase.NightTransition
            && role.TargetBehaviors.FirstOrDefault()?.IsValidAbilityTarget(match, me, TargetOf(me)) == true,
    };

    public void Show(GameState match, Player me, bool isSpecialAbilityOn)
    {
        IsVisible = IsUsable(match, me);
        if (!IsVisible) return;
        var role = me.CurrentRole!;
        (RoleIcon.Glyph, AbilityNameLabel.Text) = (role.Icons.GetValueOrDefault("targetsingle"), VerbOf(role));
        (AbilityUseBadge.IsVisible, AbilityUseBadge.Text) = (me.AbilitiesRemaining > 0, $"{me.AbilitiesRemaining}");
        SingleTargetButton.IsChecked = role.SingleTargetType == SingleTargetMenuTarget.SpecialAbility
            ? isSpecialAbilityOn
            : me.AbilityTargets.FirstOrDefault() == TargetOf(me);
    }
}
