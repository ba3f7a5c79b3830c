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

    /// <summary>How the role wins, with the names of all who matter to the holder; or that the goal is reached.</summary>
    public string Goal => Holder?.HasWon == true
        ? l10n("GUI_GOAL_REACHED")
        : string.Join(' ', Ties().Select(tie => l10n(tie.Key, ("name", MatchMarkup.ShownName(tie.Player)))).Prepend(Text("GOAL", Side)));

    /// <summary>Those on whom the holder's victory hangs besides their side, each with the key of what to say of them.</summary>
    IEnumerable<(string Key, Player? Player)> Ties()
    {
        if (Holder is not { } me) yield break;
        var match = Services.GameService.ActiveGameState;
        var (lover, guest, traitor) = (Wearer(PlayerTag.Lover), Wearer(PlayerTag.VIP), Wearer(PlayerTag.Traitor));
        if (me.GoalTarget is not null) yield return ("GUI_GOAL_TARGET", me.GoalTarget);
        if (match.Rival is { IsAlive: true } && !match.HasDied) yield return ("GUI_RIVAL_TARGET", match.Rival);
        if (match.HasOutlivedRival) yield return ("GUI_GOAL_RIVAL_OUTLIVED", match.Rival);
        if (lover is not null && !match.HasDied) yield return (lover.IsAlive ? "GUI_LOVER_TARGET" : "GUI_GOAL_LOVER_LOST", lover);
        if (guest is { IsAlive: true }) yield return ("GUI_VIPTARGET", guest);
        if (me.Tags.IsSet(PlayerTag.VIP) && !match.HasDied) yield return ("GUI_WE_ARE_VIP", null);
        if (traitor is { IsAlive: true }) yield return ("GUI_TRAITOR_PLAYER", traitor);
        if (match.HasHiddenTraitor) yield return ("GUI_GOAL_FIND_TRAITOR", null);

        Player? Wearer(PlayerTag tag) => match.Players.FirstOrDefault(player => player != me && player.Tags.IsSet(tag));
    }

    string Text(string part, Role of)
    {
        var key = $"GUI_ROLE_CARD_{part}_{of.Id}";
        var goal = Holder?.GoalTarget is { } named ? MatchMarkup.ShownName(named) : "<color=yellow>XXXXXXX</color>";
        return LinkText(l10n(Holder?.RoleVersion is { } version ? FirstKnown($"{key}_{version}", key) : key, ("name", goal)));
    }

    static string Strength(string kind, string strength) =>
        $"{l10n($"GUI_HUD_CARD_{kind}")} <b>{Link($"GUI_ROLE_CARD_{strength}_{kind}")}</b>";

    static string LinkText(string text) => Term().Replace(text, term => $"<style=\"rolecardlink\">{Link(term.Groups[1].Value)}</style>");

    static string Link(string key) => $"<link=\"tooltip:{key}_TOOLTIP\">{l10n(key)}</link>";

    [GeneratedRegex("%(GUI_ROLE_CARD_[A-Z_]+)%")]
    private static partial Regex Term();
}
