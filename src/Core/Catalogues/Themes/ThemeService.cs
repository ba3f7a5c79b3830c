/*
 * Turns a theme id into the two tints, at once or blended over a quarter of a second. LoadTheme
 * stops the running blend and starts another on the clock, whose steps hand mixed colours to
 * SetTints.
 */
using System.Drawing;

namespace Hollowmere.Core;

public sealed class ThemeService(ICustomizationService customization, Clock clock, ServiceLogger logger) : IThemeService
{
    const double BlendSeconds = 0.25;

    Routine? blend;
    int themeId;

    public override void Initialize() => LoadTheme(themeId, transition: false);

    public override void LoadTheme(int id, bool transition)
    {
        // Kept even when the theme is missing, so Initialize tries the same id again with the next
        // catalogue.
        themeId = id;
        blend?.Stop();
        var wanted = customization.GetUIThemeData(id);
        if (wanted is null) logger.LogWarning($"UITheme {id} is null! Loading default UITheme instead");
        if ((wanted ?? customization.GetUIThemeData(0)) is not { } theme) return;
        // Starting from the present tints lets an interrupted blend go on without a jump.
        var (primary, secondary) = (PrimaryTint, SecondaryTint);
        blend = clock.Run(clock.Over(transition ? BlendSeconds : 0, share =>
        {
            // Slow at both ends: a share of 0.25 gives 0.15625, and 0.5 stays 0.5.
            var eased = share * share * (3 - 2 * share);
            SetTints(Mix(primary, theme.PrimaryTint, eased), Mix(secondary, theme.SecondaryTint, eased));
        }));
    }

    static Color Mix(Color from, Color to, double share)
    {
        return Color.FromArgb(Channel(from.A, to.A), Channel(from.R, to.R), Channel(from.G, to.G), Channel(from.B, to.B));

        int Channel(byte start, byte end) => (int)Math.Round(double.Lerp(start, end, share));
    }
}
