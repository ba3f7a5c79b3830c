/*
 * Each button flips a stored preference and saves it, but leaves the icons alone. They follow the
 * settings through RefreshSettings, which runs once at the start and then at each signal, so
 * changes made elsewhere show here too.
 */
namespace Hollowmere.Game;

/// <summary>Two round buttons that silence music and effects.</summary>
public sealed partial class SoundPanelController : UIController
{
    public SoundPanelController()
    {
        InitializeComponent();
        MuteMusicButton.Click += (_, _) => Flip(User.Preferences.MusicMuted);
        MuteEffectButton.Click += (_, _) => Flip(User.Preferences.SoundEffectsMuted);
    }

    static IUserService User => Services.UserService;

    protected override void Start()
    {
        Listen(User.OnUserSettingsChanged, RefreshSettings);
        Listen(User.OnUserSettingsInformationReceived, RefreshSettings);
        // The tips are set as finished text, so a new language needs them set again.
        Listen(Services.LocalizationService.OnUILanguageChanged, RefreshSettings);
        RefreshSettings();
    }

    /// <summary>
    /// The icons are set first, because the tips are chosen by their visibility: a muted channel
    /// offers to unmute.
    /// </summary>
    void RefreshSettings()
    {
        (MusicMuted.IsVisible, EffectsMuted.IsVisible) = (User.Settings.MusicMuted, User.Settings.SoundEffectsMuted);
        ToolTip.SetTip(MuteMusicButton, l10n(MusicMuted.IsVisible ? "GUI_UNMUTE_MUSIC" : "GUI_MUTE_MUSIC"));
        ToolTip.SetTip(MuteEffectButton, l10n(EffectsMuted.IsVisible ? "GUI_UNMUTE_EFFECTS" : "GUI_MUTE_EFFECTS"));
    }

    static void Flip(Setting<bool> muted)
    {
        muted.Set(!muted.Value);
        User.SaveSettings();
    }
}
