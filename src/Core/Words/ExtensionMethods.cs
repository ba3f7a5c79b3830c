using System.Drawing;
using System.Globalization;

namespace Hollowmere.Core;

/// <summary>Reading numbers and colours out of text.</summary>
public static class ExtensionMethods
{
    /// <summary>0 for what is no number.</summary>
    public static float ParseFloat(this string? text) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) ? number : 0;

    /// <summary>Reads #RGB, #RGBA, #RRGGBB, #RRGGBBAA or a colour's name; anything else is transparent black.</summary>
    public static Color ParseColor(this string? text)
    {
        text = text?.Trim() ?? "";
        if (!text.StartsWith('#')) return Color.FromArgb(Color.FromName(text).ToArgb());
        var digits = text.Length is 4 or 5 ? string.Concat(text.Skip(1).Select(digit => $"{digit}{digit}")) : text[1..];
        if (digits.Length == 6) digits += "FF";
        return digits.Length == 8 && uint.TryParse(digits, NumberStyles.AllowHexSpecifier, null, out var rgba)
            ? Color.FromArgb((int)uint.RotateRight(rgba, 8))
            : Color.FromArgb(0);
    }

    /// <summary>"#RRGGBB", as rich text wants it.</summary>
    public static string ToHex(this Color colour) => $"#{colour.R:X2}{colour.G:X2}{colour.B:X2}";
}
