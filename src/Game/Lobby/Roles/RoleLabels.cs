namespace Hollowmere.Game;

static class RoleLabels
{
    /// <summary>Puts a role on a coin and its name on a label, both in its colour. An unknown one is a grey question mark.</summary>
    public static void ShowOn(this Role role, Coin coin, RichText name)
    {
        var colour = role.Color.A == 0 ? Palette.Brush("Faded") : role.Color.ToBrush();
        (coin.Glyph, coin.Background) = (role.Icons.GetValueOrDefault("main", "dialog-question"), colour);
        (name.Text, name.Foreground) = (TextOrNull($"GUI_ROLE_{role.Id}_COLORED") ?? role.Name, colour);
    }

    public static string? TextOrNull(string key) =>
        GlobalServiceLocator.Instance!.LocalizationService.StringExists(key) ? UIController.l10n(key) : null;
}
