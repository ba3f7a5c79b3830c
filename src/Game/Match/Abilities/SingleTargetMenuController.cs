using static Hollowmere.Core.Role;

namespace Hollowmere.Game;

/// <summary>The one big button of a role that acts on itself, on a bound target, or by a switch.</summary>
public sealed partial class SingleTargetMenuController : UIController
{
    int? shownRole;

    public SingleTargetMenuController()
    {
        InitializeComponent();
        SingleTargetButton.Click += (_, _) => OnClicked.Raise();
    }

    public Signal OnClicked { get; } = new();

    public static string VerbOf(Role role) =>
        l10n(FirstKnown($"GUI_ROLE_ABILITY_VERB_{role.Id}_SINGLE", $"GUI_ROLE_ABILITY_VERB_{role.Id}"));

    public static Player? TargetOf(Player me) => me.CurrentRole!.SingleTargetType == SingleTargetMenuTarget.Fixed ? me.FixedTarget : me;

    public static bool IsUsable(GameState match, Player me) => me.CurrentRole switch
    {
        not { SingleTargetMenuEnabled: true } => false,
        _ when match.AreDeedsDone || match.IsYetToBeFound => false,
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
        var role = me.CurrentRole!;
        // A deed that is used up, or that the dead cannot do, has no button: it would only cover the town.
        IsVisible = role.SingleTargetMenuEnabled && me.AbilitiesRemaining != 0 && (me.IsAlive || IsUsable(match, me));
        if (!IsVisible) return;
        if (!role.Icons.TryGetValue("targetsingle", out var icon) && shownRole != role.Id)
            Logger.LogError("No 'targetsingle' Ability Icon defined!");
        shownRole = role.Id;
        (RoleIcon.Glyph, AbilityNameLabel.Text) = (icon, VerbOf(role));
        (AbilityUseBadge.IsVisible, AbilityUseBadge.Text) = (me.AbilitiesRemaining > 0, $"{me.AbilitiesRemaining}");
        SingleTargetButton.IsEnabled = IsUsable(match, me);
        SingleTargetButton.IsChecked = SingleTargetButton.IsEnabled && (role.SingleTargetType == SingleTargetMenuTarget.SpecialAbility
            ? isSpecialAbilityOn
            : me.AbilityTargets.Count > 0 && me.AbilityTargets[0] == TargetOf(me));
        var isLoud = SingleTargetButton.IsEnabled && IsTheUsualChoice(match, me);
        SingleTargetButton.Classes.Set("main", isLoud);
        SingleTargetButton.Classes.Set("rim", isLoud);
        SingleTargetButton.Classes.Set("paper", !isLoud);
    }

    /// <summary>
    /// Whether the button stands out as the usual choice. It does not if the role has other targets, or for what cannot be undone: a
    /// reveal, an execution, a trap taken down.
    /// </summary>
    static bool IsTheUsualChoice(GameState match, Player me) =>
        me is { IsJailor: false, IsTrapper: false, CurrentRole: { SingleTargetMode: SingleTargetMenuMode.Toggle } role }
        && !match.Players.Any(other => other != TargetOf(me) && role.TargetBehaviors[0]?.IsValidAbilityTarget(match, me, other) == true);
}
