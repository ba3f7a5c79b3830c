namespace Hollowmere.Game;

/// <summary>How the HUD writes names and roles.</summary>
static class MatchWords
{
    static IServiceLocator Services => GlobalServiceLocator.Instance!;

    public static string Bold(Player player) => $"{StringUtils.GetPlayerSpriteTag(player.Position)}<b>{Markup.Defuse(player.Name)}</b>";

    /// <summary>In colour, and with the seat's coin for those who have asked for it.</summary>
    public static string Highlighted(Player? player) => player is null ? "" :
        StringUtils.GetPlayerSpriteTagIfEnabled(player.Position, Services.UserService.Preferences.ExtendedPlayerNumbersEnabled.Value)
        + $"<color=red><b>{Markup.Defuse(player.Name)}</b></color>";

    public static string Coloured(string text, System.Drawing.Color color) => $"<color=#{color.R:X2}{color.G:X2}{color.B:X2}>{text}</color>";

    /// <summary>The first of the keys that the string table has, or else the last.</summary>
    public static string FirstKnown(params string[] keys) => keys.FirstOrDefault(Services.LocalizationService.StringExists) ?? keys[^1];
}
