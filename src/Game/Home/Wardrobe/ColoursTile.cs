namespace Hollowmere.Game;

/// <summary>What a theme dyes: the curtains, the banner, and the buttons of the first and the second choice.</summary>
public sealed partial class ColoursTile : Viewbox
{
    public ColoursTile(CustomizationUIThemeData theme)
    {
        // Within the tile, its own two tints stand in for the player's.
        Resources["PrimaryTint"] = theme.PrimaryTint.ToBrush();
        Resources["SecondaryTint"] = theme.SecondaryTint.ToBrush();
        InitializeComponent();
    }
}
