using System.Text.RegularExpressions;

namespace Hollowmere.Game;

/// <summary>What a role's card says, in markup whose terms explain themselves in a <see cref="HotLink"/>.</summary>
/// <param name="Holder">The local player, if the card is their own: it then tells how things stand with them.</param>
public sealed partial record RoleCardTexts(Role Role, Player? Holder = null)
{
    static readonly string[] Attacks = ["NONE", "BASIC", "POWERFUL", "UNSTOPPABLE", "ASTRAL"];
    static readonly string[] Defenses = ["NONE", "BASIC", "POWERFUL", "INVINCIBLE"];

    /// <summary>The role whose colour, alignment and goal the card shows: for a traitor, one of the side that they have joined.</summary>
    public Role Side => Holder?.Tags.IsSet(PlayerTag.Traitor) != true ? Role
        : Services.GameService.ActiveGameRules
            .Roles[Holder.CurrentFaction == Factions.Vethra ? RoleIds.VethraLeader : RoleIds.Blackmailer];

    public string Attack => Strength("ATTACK", Attacks[(int)(Holder?.AttackType ?? Role.InitialAttackType)]);

    public string Defense => Strength("DEFENSE", Defenses[(int)(Holder?.DefenseType ?? Role.InitialDefenseType)]);

    public string Alignment => $"<b>{MatchMarkup.Coloured(Text("ALIGNMENT", Side), Side.OutlineColor)}</b> ({Role.Type})";

    public string Abilities => Text("ABILITY", Role);

    public string Attributes => Text("ATTRIBUTE", Role);

    public string Goal => Text("GOAL", Side);

    string Text(string part, Role of)
    {
        var key = $"GUI_ROLE_CARD_{part}_{of.Id}";
        var goal = Holder?.GoalTarget is { } named ? MatchMarkup.SeatName(named) : "<color=yellow>XXXXXXX</color>";
        return LinkText(l10n(Holder?.RoleVersion is { } version ? MatchMarkup.FirstKnown($"{key}_{version}", key) : key, ("name", goal)));
    }

    static string Strength(string kind, string strength) =>
        $"{l10n($"GUI_HUD_CARD_{kind}")} <b>{Link($"GUI_ROLE_CARD_{strength}_{kind}")}</b>";

    static string LinkText(string text) => Term().Replace(text, term => $"<style=\"rolecardlink\">{Link(term.Groups[1].Value)}</style>");

    static string Link(string key) => $"<link=\"tooltip:{key}_TOOLTIP\">{l10n(key)}</link>";

    [GeneratedRegex("%(GUI_ROLE_CARD_[A-Z_]+)%")]
    private static partial Regex Term();
}
