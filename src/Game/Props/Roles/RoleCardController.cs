using System.Text.RegularExpressions;

namespace Hollowmere.Game;

/// <summary>All that there is to know about one role.</summary>
public sealed partial class RoleCardController : UIController
{
    static readonly string[] Attacks = ["NONE", "BASIC", "POWERFUL", "UNSTOPPABLE", "ASTRAL"];
    static readonly string[] Defenses = ["NONE", "BASIC", "POWERFUL", "INVINCIBLE"];

    public RoleCardController() => InitializeComponent();

    /// <param name="holder">The local player, if the card is their own: it then tells how things stand with them.</param>
    /// <param name="version">For a role that grows with its kills.</param>
    public void SetRoleDetails(Role role, Player? holder, int version)
    {
        var game = Services.GameService;
        var colours = holder is null ? role : game.ActiveGameState.GetPlayerColorRole(holder.Position, game.ActiveGameRules) ?? role;
        (Emblem.Glyph, Emblem.Foreground) = (role.Glyph, colours.Brush);
        (NameLabel.Text, NameLabel.Foreground) = (role.Name, colours.OutlineColor.ToBrush());
        AlignmentLabel.Text = $"<b>{MatchMarkup.Coloured(Text("ALIGNMENT", colours), colours.OutlineColor)}</b> ({role.Type})";
        ShowStrength(AttackBox, AttackLabel, "ATTACK", Attacks[(int)(holder?.AttackType ?? role.InitialAttackType)]);
        ShowStrength(DefenseBox, DefenseLabel, "DEFENSE", Defenses[(int)(holder?.DefenseType ?? role.InitialDefenseType)]);
        (AbilityLabel.Text, GoalLabel.Text, AttributeLabel.Text) = (Text("ABILITY", role), Text("GOAL", colours), Text("ATTRIBUTE", role));

        string Text(string part, Role of)
        {
            var key = MatchMarkup.FirstKnown($"GUI_ROLE_CARD_{part}_{of.Id}_{version}", $"GUI_ROLE_CARD_{part}_{of.Id}");
            var goal = holder?.GoalTarget is { } named ? MatchMarkup.SeatName(named) : l10n("GUI_HUD_SOMEBODY");
            return Term().Replace(l10n(key, ("name", goal)), term => $"<b>{l10n(term.Groups[1].Value)}</b>");
        }
    }

    static void ShowStrength(Border box, RichText label, string kind, string strength)
    {
        label.Text = $"{l10n($"GUI_HUD_CARD_{kind}")} <b>{l10n($"GUI_ROLE_CARD_{strength}_{kind}")}</b>";
        ToolTip.SetTip(box, l10n($"GUI_ROLE_CARD_{strength}_{kind}_TOOLTIP"));
    }

    [GeneratedRegex("%(GUI_ROLE_CARD_[A-Z_]+)%")]
    private static partial Regex Term();
}
