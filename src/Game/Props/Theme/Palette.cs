using Avalonia.Media.Immutable;

namespace Hollowmere.Game;

/// <summary>The theme's colours, for code.</summary>
public static class Palette
{
    /// <summary>The contrast that text must have at least; large lettering may have 3.</summary>
    public const double ReadableContrast = 4.5;

    static readonly IBrush[] SeatCoins = Brushes(
        0xb23a48, 0x3d6b8c, 0x6b8f71, 0x8e5aa8, 0xc9873a, 0x4a4e69, 0xa5907a, 0x5b7553,
        0xa44a3f, 0x346751, 0x7a5c99, 0xc2703d, 0x35637c, 0x8a3b5c, 0xb08d57);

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
        var isNight = textAround is ISolidColorBrush around && Light(around.Color) > 0.3;
        // Plain ink is no colour with a meaning, so it becomes the ink of the text around it. If it were only made paler, it would look
        // tinged.
        if (isNight && color == ((ISolidColorBrush)Brush("Ink")).Color) return textAround!;
        // Of all that is written on, a chosen row is the darkest paper.
        var ground = ((ISolidColorBrush)Brush(isNight ? "Night" : "Lamp")).Color;
        var tone = (Plain.TryGetValue(color, out var ours) ? ((ISolidColorBrush)Brush(ours)).Color : color).ToHsl();
        while (Contrast(tone.ToRgb(), ground) < ReadableContrast && (isNight ? tone.L < 1 : tone.L > 0))
            tone = new HslColor(tone.A, tone.H, tone.S, Math.Clamp(tone.L + (isNight ? 0.02 : -0.02), 0, 1));
        return new ImmutableSolidColorBrush(tone.ToRgb());
    }

    /// <summary>How far apart two colours are in light, from 1 to 21, as the Web Content Accessibility Guidelines measure it.</summary>
    public static double Contrast(Color one, Color other)
    {
        var (first, second) = (Light(one), Light(other));
        return (Math.Max(first, second) + 0.05) / (Math.Min(first, second) + 0.05);
    }

    static double Light(Color color)
    {
        return 0.2126 * Linear(color.R) + 0.7152 * Linear(color.G) + 0.0722 * Linear(color.B);

        static double Linear(byte channel)
        {
            var share = channel / 255.0;
            return share <= 0.04045 ? share / 12.92 : Math.Pow((share + 0.055) / 1.055, 2.4);
        }
    }

    static IBrush[] Brushes(params uint[] colors) => [.. colors.Select(rgb => new ImmutableSolidColorBrush(0xFF000000 | rgb))];
}
