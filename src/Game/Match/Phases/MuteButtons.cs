/*
 * Ties one button to the music and one to the sound effects. Clicks and volume changes go through
 * Mute, which writes the setting; the setting's OnChanged then brings stroke and tooltip up to
 * date through Show.
 */
namespace Hollowmere.Game;

public sealed partial class MuteButtons : UIController
{
    public MuteButtons() => InitializeComponent();

    protected override void Start()
    {
        var preferences = Services.UserService.Preferences;
        Offer(MuteMusicButton, MusicStroke, preferences.MusicMuted, preferences.MusicVolume, "MUSIC");
        Offer(MuteEffectButton, EffectsStroke, preferences.SoundEffectsMuted, preferences.SoundEffectsVolume, "EFFECTS");
    }

    void Offer(Button button, Control stroke, Setting<bool> muted, Setting<float> volume, string what)
    {
        button.Click += (_, _) => Mute(!muted.Value);
        Listen(volume.OnChanged, _ => Mute(false));
        Listen(muted.OnChanged, Show);
        Show(muted.Value);

        void Mute(bool isMuted)
        {
            // A volume change while the sound is on ends here, so it causes no save from this
            // place.
            if (isMuted == muted.Value) return;
            muted.Set(isMuted);
            Services.UserService.SaveSettings();
        }

        void Show(bool isMuted)
        {
            stroke.IsVisible = isMuted;
            ToolTip.SetTip(button, l10n(isMuted ? $"GUI_UNMUTE_{what}" : $"GUI_MUTE_{what}"));
        }
    }
}
