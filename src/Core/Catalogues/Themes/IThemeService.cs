using System.Drawing;

namespace Hollowmere.Core;

/// <summary>The two colours with which the player's theme tints the screens.</summary>
public abstract class IThemeService
{
    public Color PrimaryTint { get; private set; } = "#B23A48".ParseColor();
    public Color SecondaryTint { get; private set; } = "#3D6B8C".ParseColor();

    /// <summary>Once a frame while the colours blend.</summary>
    public Signal OnTintsChanged { get; } = new();

    /// <summary>Takes the colours from a freshly loaded catalogue: those of the theme that is on, at first theme 0.</summary>
    public abstract void Initialize();

    public abstract void LoadTheme(int id, bool transition);

    protected void SetTints(Color primary, Color secondary)
    {
        (PrimaryTint, SecondaryTint) = (primary, secondary);
        OnTintsChanged.Raise();
    }
}
