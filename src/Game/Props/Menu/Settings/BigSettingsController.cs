/*
 * Adds the large screen's own settings to those of the base, whose constructor has already run
 * when this one starts. Toggles go through the inherited Offer, while the anti-aliasing slider has
 * its own handler and is refreshed in the override of RefreshSettings. The platform decides at
 * construction which panels show: the web gets a fullscreen button, others the display options and
 * the log viewer.
 */
using Avalonia.Markup.Xaml.MarkupExtensions;
using static Hollowmere.Game.DialogDetails;

namespace Hollowmere.Game;

/// <summary>The large screen's settings: the display, the match's panels and the log as well.</summary>
public sealed class BigSettingsController : BaseSettingsController
{
    public BigSettingsController()
    {
        Offer(VSyncEnabledToggle, Preferences.VSyncEnabled);
        Offer(BigChatEnabledToggle, Preferences.BigChatEnabled);
        Offer(AutoexpandEnabledToggle, Preferences.AutoexpandEnabled);
        Offer(PlayerLogEnabledToggle, Preferences.PlayerLogEnabled);
        AntiAliasSlider.ValueChanged += (_, _) => Preferences.AntiAliasing.Set((int)Math.Round(AntiAliasSlider.Value));
        FullscreenWebGLButton.Click += (_, _) => FullScreenSwitch.Flip(this);
        ViewPlayerLogButton.Click += (_, _) => OnViewPlayerLogButtonClicked();

        var isWeb = Root.PlatformConfig.IsWebPlatform();
        FullscreenWebGLPanel.IsVisible = isWeb;
        FullscreenPanel.IsVisible = AntiAliasPanel.IsVisible = ViewPlayerLogButton.IsVisible = !isWeb;
        // Bound as a dynamic resource, so the note is looked up again if the resource changes
        // while the panel is open.
        if (isWeb) PlayerLogRow[!SettingRow.NoteProperty] = new DynamicResourceExtension("GUI_SETTINGS_ENABLE_PLAYER_LOG_DESC_WEBGL");
    }

    protected override void RefreshSettings()
    {
        base.RefreshSettings();
        // The setting holds a power of two: 0 is off, and 1, 2 and 3 read as 2x, 4x and 8x. A
        // stored 7 is clamped to 3 and shown as 8x.
        var position = Math.Clamp(Preferences.AntiAliasing.Value, 0, 3);
        (AntiAliasSlider.Value, AntiAliasText.Text) = (position, position == 0 ? l10n("GUI_SETTINGS_ANTI_ALIAS_OFF") : $"{1 << position}x");
    }

    static bool IsOsSupported() => OperatingSystem.IsMacOS() || OperatingSystem.IsWindows() || OperatingSystem.IsLinux();

    void OnViewPlayerLogButtonClicked()
    {
        // The path must be absolute, because new Uri(path) below throws on a relative one.
        var path = Path.GetFullPath(Path.Combine(Root.PlatformConfig.DataDirectory, LogFile.Name));
        if (!IsOsSupported()) Complain(l10n("GUI_IO_NOT_SUPPORTED"), IconType.WARNING);
        else if (!File.Exists(path)) Complain(l10n("GUI_IO_FILE_NOT_FOUND"), IconType.INFORMATION);
        else this.Ask(l10n("GUI_SETTINGS_VIEW_PLAYER_LOG"), l10n("GUI_SETTINGS_VIEW_PLAYER_LOG_CONFIRM"), () =>
        {
            if (!URLUtils.OpenUrl(new Uri(path).AbsoluteUri))
                Complain(l10n("GUI_IO_NOT_OPENED", ("path", Markup.Defuse(path))), IconType.ERROR);
        });
    }

    void Complain(string message, IconType icon) => this.Tell(l10n("GUI_TARNATION"), message, icon);
}
