using System.Text.RegularExpressions;

namespace Hollowmere.Game;

/// <summary>How players and roles are named in the lines of a match.</summary>
public static partial class MatchMarkup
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

    /// <summary>For what stands outside the chats: only those who want numbers everywhere see the seat's coin.</summary>
    public static string ShownName(Player? player, string colour = NameInk) => AsWanted(SeatName(player, colour));

    /// <summary>Without its seats' coins, unless the player wants numbers everywhere.</summary>
    public static string AsWanted(string text) =>
        Services.UserService.Preferences.ExtendedPlayerNumbersEnabled.Value ? text : SpriteTags().Replace(text, "");

    /// <summary>The key of one of a family of numbered texts. A number that has none gets the family's general sentence.</summary>
    public static string Numbered(string family, int number) => FirstKnown($"{family}{number}", family);

    /// <summary>The key of one of the server's numbered news. The expansion has words of its own for some.</summary>
    public static string NewsKey(int id) => Services.GameService.ActiveGameState.IsVethraGame
        ? FirstKnown($"GAME_VETHRA{id}", $"GAME_{id}")
        : $"GAME_{id}";

    [GeneratedRegex("<sprite[^>]*>?\u202F?", RegexOptions.IgnoreCase)]
    private static partial Regex SpriteTags();
}
