namespace Hollowmere.Game;

/// <summary>How players and roles are named in the lines of a match.</summary>
public static class MatchMarkup
{
    /// <summary>Narrow, and no line breaks at it.</summary>
    const char Gap = '\u202F';

    /// <summary>Names stand in plain ink. A colour says that one knows the role of whoever speaks.</summary>
    public const string NameInk = "#3A2430";

    /// <summary>The seat's coin and the name. A seat that the match does not have is a question mark.</summary>
    public static string SeatName(Player? player, string colour = NameInk) => player is null ? "<b>?</b>"
        : StringUtils.GetPlayerSpriteTag(player.Position) + Gap + Bold(Markup.Defuse(player.Name), colour);

    public static string RoleName(Role role) => Bold(role.Name, role.Color.ToHex());

    public static string Bold(string text, string colour) => $"<color={colour}><b>{text}</b></color>";

    public static string Coloured(string text, System.Drawing.Color colour) => $"<color={colour.ToHex()}>{text}</color>";

    /// <summary>For headlines, which carry the seat's coin only for those who have asked for it.</summary>
    public static string Highlighted(Player? player) =>
        player is null || Services.UserService.Preferences.ExtendedPlayerNumbersEnabled.Value
            ? SeatName(player, "red")
            : Bold(Markup.Defuse(player.Name), "red");

    /// <summary>The key of one of a family of numbered texts. A number that has none gets the family's general sentence.</summary>
    public static string Numbered(string family, int number) => FirstKnown($"{family}{number}", family);

    /// <summary>The key of one of the server's numbered news. The expansion has words of its own for some.</summary>
    public static string NewsKey(int id) => Services.GameService.ActiveGameState.IsVethraGame
        ? FirstKnown($"GAME_VETHRA{id}", $"GAME_{id}")
        : $"GAME_{id}";
}
