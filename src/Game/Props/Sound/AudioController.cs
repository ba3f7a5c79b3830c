namespace Hollowmere.Game;

/// <summary>
/// Plays all sound: effects, which overlap, and tracks, of which each name has one at most. A sound is named by its file
/// without the ending ("Sound/Common/ClickSound"); <c>fetch</c> is asked for that name on first use, and the clip is kept.
/// </summary>
public sealed class AudioController(ISoundDevice device, Clock clock, Func<string, Task<byte[]>> fetch, ServiceLogger logger)
{
    public enum AudioChannel { Effect, Music }

    /// <summary>Seconds from full volume to nothing: a tune dies away, and does not break off.</summary>
    const double MusicFade = 1, EffectFade = 0.1;

    readonly SoundCache cache = new(device, clock, fetch, logger);
    readonly Dictionary<string, AudioTrack> musicTracks = [];
    readonly List<IVoice> effects = [];
    readonly HashSet<string> begun = [];
    long begunIn;

    public float MusicVolume { get; set { field = Audible(value); ApplyLevels(); } }
    public float EffectsVolume { get; set { field = Audible(value); ApplyLevels(); } }
    public bool MusicMuted { get; set { field = value; ApplyLevels(); } }
    public bool EffectsMuted { get; set { field = value; ApplyLevels(); } }

    /// <summary>Nothing is heard. Music goes on meanwhile, but no effect begins.</summary>
    public bool IsHushed { get; set { field = value; ApplyLevels(); } }

    /// <summary>A sound's file has come, and cannot be played.</summary>
    public Signal<string> OnUnreadable => cache.OnUnreadable;

    /// <summary>Takes over the player's volumes and mutes, now and whenever they change. Until then nothing is heard.</summary>
    public void InitializeListeners(IUserService user, CancellationToken lifetime = default)
    {
        user.OnUserSettingsChanged.Listen(ApplyUserSettings, lifetime, clock.Guard);
        user.OnUserSettingsInformationReceived.Listen(ApplyUserSettings, lifetime, clock.Guard);
        ApplyUserSettings();

        void ApplyUserSettings()
        {
            (MusicVolume, MusicMuted) = (user.Settings.MusicVolume, user.Settings.MusicMuted);
            (EffectsVolume, EffectsMuted) = (user.Settings.SoundEffectsVolume, user.Settings.SoundEffectsMuted);
        }
    }

    /// <summary>Fetches a sound ahead of its first use. Null if it is here already, or on its way.</summary>
    public Task<ISoundClip?>? CacheSound(string sound) => cache.Has(sound) ? null : cache.Get(sound);

    /// <summary>Several of the same in one frame are heard as one: together they would only be louder, and clipped.</summary>
    public void PlaySoundEffect(string sound)
    {
        if (IsHushed) return;
        WithClip(sound, clip =>
        {
            // Whatever was asked for while the file was on its way begins in one frame.
            if (begunIn != clock.Frame) begun.Clear();
            begunIn = clock.Frame;
            if (!begun.Add(sound)) return;
            effects.RemoveAll(voice => !voice.IsPlaying);
            effects.Add(clip.Play(LevelOf(AudioChannel.Effect)));
        });
    }

    public void StopEffects() => effects.ForEach(voice => voice.Stop(EffectFade));

    public void PlayMusic(string sound, bool loop, AudioChannel channel = AudioChannel.Music)
    {
        StopTrack(sound);
        var track = musicTracks[sound] = new(channel, loop);
        WithClip(sound, clip =>
        {
            // Stopped or replaced while its file was on the way, it would become music that nothing can stop.
            if (musicTracks.GetValueOrDefault(sound) == track) track.Voice = clip.Play(LevelOf(channel), loop);
        });
    }

    /// <summary>Stops one track; without a name, all music and all looping effects.</summary>
    public void StopMusic(string? sound = null)
    {
        if (!string.IsNullOrEmpty(sound)) StopTrack(sound);
        else foreach (var (name, _) in musicTracks.Where(each => each.Value.IsBackground).ToList()) StopTrack(name);
    }

    public bool IsMusicPlaying(string? sound) => musicTracks.GetValueOrDefault(sound ?? "")?.Voice?.IsPlaying == true;

    void StopTrack(string sound)
    {
        if (musicTracks.Remove(sound, out var track))
            track.Voice?.Stop(track.Channel == AudioChannel.Music ? MusicFade : EffectFade);
    }

    void WithClip(string sound, Action<ISoundClip> play)
    {
        var clip = cache.Get(sound);
        clock.After(Wait.For(clip), () =>
        {
            if (clip.Result is { } arrived) play(arrived);
        });
    }

    void ApplyLevels()
    {
        foreach (var voice in effects) voice.Volume = LevelOf(AudioChannel.Effect);
        foreach (var track in musicTracks.Values) track.Voice?.Volume = LevelOf(track.Channel);
    }

    float LevelOf(AudioChannel channel) =>
        IsHushed ? 0 : channel == AudioChannel.Music ? (MusicMuted ? 0 : MusicVolume) : (EffectsMuted ? 0 : EffectsVolume);

    static float Audible(float volume) => volume < 0.01f ? 0 : volume;

    sealed class AudioTrack(AudioChannel channel, bool loops)
    {
        public AudioChannel Channel => channel;
        public bool IsBackground => channel == AudioChannel.Music || loops;
        public IVoice? Voice { get; set; }
    }
}
