/*
 * Passes the controls' values on to the user's preferences as they change, and plays or stops the
 * sound whose name is in the text box. The water wheel is apart from these: its clicks are
 * preloaded in Start and played by a timed routine.
 */
using static Hollowmere.Game.AudioController;

namespace Hollowmere.Gallery;

/// <summary>Drives the player's sound settings, and plays sounds by name.</summary>
public sealed partial class DebugSoundViewController : UIController
{
    static readonly string[] WaterWheel =
        ["Sound/WaterWheel/Click1", "Sound/WaterWheel/Click2", "Sound/WaterWheel/Click3", "Sound/WaterWheel/Click4"];

    public DebugSoundViewController()
    {
        InitializeComponent();
        // IsChecked may be null, which counts as not muted.
        MuteMusic.IsCheckedChanged += (_, _) => Preferences.MusicMuted.Set(MuteMusic.IsChecked == true);
        MuteEffects.IsCheckedChanged += (_, _) => Preferences.SoundEffectsMuted.Set(MuteEffects.IsChecked == true);
        MusicVolume.ValueChanged += (_, _) => Preferences.MusicVolume.Set((float)MusicVolume.Value);
        EffectsVolume.ValueChanged += (_, _) => Preferences.SoundEffectsVolume.Set((float)EffectsVolume.Value);
        PlayMusicButton.Click += (_, _) => AudioController.PlayMusic(Sound, loop: true, AudioChannel.Music);
        // Differs from the music button only in its channel, so the effect loops too.
        PlayEffectButton.Click += (_, _) => AudioController.PlayMusic(Sound, loop: true, AudioChannel.Effect);
        StopMusicButton.Click += (_, _) => AudioController.StopMusic(Sound);
        WaterWheelButton.Click += (_, _) => Run(WaterTicks());
    }

    /// <summary>
    /// Looked up at each use, so a handler writes to the preferences the user service holds at that
    /// moment.
    /// </summary>
    static Preferences Preferences => Services.UserService.Preferences;

    /// <summary>
    /// Read at the press: to stop a sound, the box must still hold its name.
    /// </summary>
    string Sound => SoundName.Text ?? "";

    protected override void Start() => PreloadSounds(WaterWheel);

    /// <summary>
    /// Goes through the four clicks ten times, 40 ticks a tenth of a second apart, about four
    /// seconds. Tick 5 plays index 1, Click2. Each press starts a run of its own beside any other.
    /// </summary>
    static IEnumerable<Wait> WaterTicks()
    {
        for (var tick = 0; tick < 10 * WaterWheel.Length; tick++)
        {
            PlaySound(WaterWheel[tick % WaterWheel.Length]);
            yield return Wait.Seconds(0.1);
        }
    }
}
