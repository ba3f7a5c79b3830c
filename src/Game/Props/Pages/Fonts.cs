using Avalonia.Media.Immutable;

namespace Hollowmere.Game;

/// <summary>The fonts and materials that a page may name. Any other gives the plain one, so a page can never name a file.</summary>
public static class Fonts
{
    static readonly Dictionary<string, string> Names = new() { ["Runcible"] = "HeadingFont", ["Arial"] = "BodyFont" };

    public static IReadOnlyDictionary<string, FontMaterial> MaterialPresets { get; } = new Dictionary<string, FontMaterial>
    {
        ["Engraved"] = new() { UnderlayType = FontUnderlayType.Inner, UnderlayColor = Ink(0xFF3A1418), UnderlayOffset = new(0.02, 0.025) },
        ["Signboard"] = new() { FaceDilate = 0.01, OutlineColor = Ink(0xFFFFFAF0), UnderlayType = FontUnderlayType.Normal,
            UnderlayColor = Ink(0x30120814), UnderlaySoftness = 0.04 },
        ["Lamplight"] = new() { OutlineColor = Ink(0x50F5C26B), OutlineWidth = 0.02, OutlineSoftness = 0.09 },
        ["Fine"] = new() { FaceDilate = -0.012 },
    };

    public static FontFamily LoadByName(string name) =>
        (FontFamily)Application.Current!.FindResource(Names.GetValueOrDefault(name, "BodyFont"))!;

    static ImmutableSolidColorBrush Ink(uint color) => new(color);
}
