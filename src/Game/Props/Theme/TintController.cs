using Avalonia.Media.Immutable;

namespace Hollowmere.Game;

/// <summary>
/// The colours of the two brands. Markup paints with <c>{DynamicResource GameModeTint}</c> and the other four of Palette.axaml;
/// this says which brand they stand for, within one control.
/// </summary>
public static class TintController
{
    sealed record Tints(uint Wood, uint Paper, uint Transparent, uint Text);

    static readonly Tints Classic = new(0xFFFF8800, 0xFFDD852C, 0x44FF8800, 0xFFFDBF2D);
    static readonly Tints Vethra = new(0xFF75FFB3, 0xFF3F8788, 0x4475FFB3, 0xFF35FD91);

    static PermissionLevel CurrentBrand => Services.UserService.CurrentBrand;

    /// <summary>An unspecified brand is the player's current one.</summary>
    public static void UpdateTintColors(PermissionLevel brand, StyledElement parent)
    {
        if (TintsOf(brand == PermissionLevel.Unspecified ? CurrentBrand : brand) is not { } tints) return;
        Set(parent, ("GameModeTint", tints.Wood), ("GameModePaperTint", tints.Paper),
            ("GameModeReverseTint", (tints == Classic ? Vethra : Classic).Wood), ("GameModeTempTint", tints.Wood),
            ("GameModeSemiTransparentTint", tints.Transparent));
    }

    public static void ResetTempTintColors(StyledElement parent) => Set(parent, ("GameModeTempTint", Classic.Wood));

    public static Color GetBrandTextColor(bool overrideDefaultToWhite = false) => GetBrandTextColor(CurrentBrand, overrideDefaultToWhite);

    /// <summary>Made for a dark ground; <see cref="Palette.Readable"/> deepens it for paper.</summary>
    public static Color GetBrandTextColor(PermissionLevel brand, bool overrideDefaultToWhite = false) =>
        overrideDefaultToWhite ? Colors.White : Color.FromUInt32((TintsOf(brand) ?? Classic).Text);

    /// <summary>All at once: after each change, everything within the control looks its colours up anew.</summary>
    static void Set(StyledElement parent, params (string Key, uint Color)[] tints) => ((ResourceDictionary)parent.Resources)
        .SetItems(tints.Select(tint => KeyValuePair.Create<object, object?>(tint.Key, new ImmutableSolidColorBrush(tint.Color))));

    static Tints? TintsOf(PermissionLevel brand)
    {
        if (brand is PermissionLevel.Classic or PermissionLevel.Vethra) return brand == PermissionLevel.Classic ? Classic : Vethra;
        ApplicationRoot.ApplicationContext.Machine.Log.For(nameof(TintController))
            .LogWarning($"Current PermissionLevel (Brand) is invalid: {brand}");
        return null;
    }
}
