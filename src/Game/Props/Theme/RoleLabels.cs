namespace Hollowmere.Game;

/// <summary>How a role is shown: by its icon and its name, in its colour. An unknown one is a grey question mark.</summary>
public static class RoleLabels
{
    extension(Role role)
    {
        public string Glyph => role.Icons.GetValueOrDefault("main", "dialog-question");

        public IBrush Brush => role.Color.A == 0 ? Palette.Brush("Faded") : role.Color.ToBrush();

        /// <summary>The same for letters on paper.</summary>
        public IBrush Ink => Palette.Readable(((ISolidColorBrush)role.Brush).Color, Palette.Brush("Ink"));

        public void ShowOn(Coin coin) => (coin.Glyph, coin.Background) = (role.Glyph, role.Brush);

        public void ShowOn(Icon icon) => (icon.Glyph, icon.Foreground) = (role.Glyph, role.Brush);

        public void ShowOn(Coin coin, RichText name)
        {
            role.ShowOn(coin);
            (name.Text, name.Foreground) = (TextOrNull($"GUI_ROLE_{role.Id}_COLORED") ?? role.Name, role.Ink);
        }
    }
}
