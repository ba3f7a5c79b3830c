namespace Hollowmere.Game;

/// <summary>
/// The paper of a popup, with a coin on its upper edge that says what it is about. <c>Background</c> is the colour of the coin.
/// </summary>
public sealed class Handbill : ContentControl
{
    public static readonly StyledProperty<string?> GlyphProperty = Icon.GlyphProperty.AddOwner<Handbill>();

    /// <summary>Without one there is no coin.</summary>
    public string? Glyph { get => GetValue(GlyphProperty); set => SetValue(GlyphProperty, value); }
}
