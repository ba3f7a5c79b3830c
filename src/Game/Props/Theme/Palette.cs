using Avalonia.Media.Immutable;

namespace Hollowmere.Game;

/// <summary>The theme's colours, for code.</summary>
public static class Palette
{
    static readonly IBrush[] SeatCoins = Brushes(
        0xb23a48, 0x3d6b8c, 0x6b8f71, 0x8e5aa8, 0xc9873a, 0x4a4e69, 0xa5907a, 0x5b7553,
        0xa44a3f, 0x346751, 0x7a5c99, 0xc2703d, 0x35637c, 0x8a3b5c, 0xb08d57);

    static readonly IBrush[] SeatInks = Brushes(
        0xb23a48, 0x3d6b8c, 0x516c55, 0x83529c, 0x8b5d26, 0x4a4e69, 0x7f6137, 0x546c4d,
        0xa44a3f, 0x346751, 0x775a96, 0x975730, 0x35637c, 0x8a3b5c, 0x7b623a);

    /// <summary>Texts that ask for a plain colour get the town's own.</summary>
    static readonly Dictionary<Color, string> Plain = new()
    {
        [Colors.Red] = "Brick", [Colors.Blue] = "River", [Colors.Green] = "Moss", [Colors.Yellow] = "Lamp",
    };

    /// <summary>A brush of Palette.axaml by its key.</summary>
    public static IBrush Brush(string key) =>
        Application.Current!.FindResource(key) as IBrush ?? throw new ArgumentException($"Palette.axaml has no brush \"{key}\".");

    /// <summary>The colour of a seat's coin; seats count from 0.</summary>
    public static IBrush SeatCoin(int seat) => SeatCoins.ElementAtOrDefault(seat) ?? Brush("Faded");

    /// <summary>The colour of a seat's name on paper.</summary>
    public static IBrush SeatInk(int seat) => SeatInks.ElementAtOrDefault(seat) ?? Brush("Ink");

    /// <summary>Recolours all that is painted with the two tints of the player's theme.</summary>
    public static void Tint(IThemeService theme)
    {
        ((SolidColorBrush)Brush("PrimaryTint")).Color = theme.PrimaryTint.ToColor();
        ((SolidColorBrush)Brush("SecondaryTint")).Color = theme.SecondaryTint.ToColor();
    }

    public static Color ToColor(this System.Drawing.Color color) => Color.FromArgb(color.A, color.R, color.G, color.B);

    public static IBrush ToBrush(this System.Drawing.Color color) => new ImmutableSolidColorBrush(color.ToColor());

    /// <summary>The colour in a tone that can be read where the text around it can: deep on paper, pale at night.</summary>
    public static IBrush Readable(Color color, IBrush? textAround)
    {
        var isNight = textAround is ISolidColorBrush around && Brightness(around.Color) > 0.5;
        var tone = (Plain.TryGetValue(color, out var ours) ? ((ISolidColorBrush)Brush(ours)).Color : color).ToHsl();
        while (isNight ? Brightness(tone.ToRgb()) < 0.62 : Brightness(tone.ToRgb()) > 0.47)
            tone = new HslColor(tone.A, tone.H, tone.S, tone.L + (isNight ? 0.02 : -0.02));
        return new ImmutableSolidColorBrush(tone.ToRgb());
    }

    static double Brightness(Color color) => (0.299 * color.R + 0.587 * color.G + 0.114 * color.B) / 255;

    static IBrush[] Brushes(params uint[] colors) => [.. colors.Select(rgb => new ImmutableSolidColorBrush(0xFF000000 | rgb))];
}
