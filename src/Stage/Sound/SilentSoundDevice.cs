namespace Hollowmere.Stage;

/// <summary>Makes no sound, and remembers what it was asked to play: for tests and the gallery.</summary>
public sealed class SilentSoundDevice : ISoundDevice
{
    public List<SilentVoice> Voices { get; } = [];

    /// <summary>The names of all that was played, oldest first.</summary>
    public IEnumerable<string> Played => Voices.Select(voice => voice.Name);

    public Task<ISoundClip> Decode(string name, byte[] file) => Task.FromResult<ISoundClip>(new Clip(name, Voices));

    sealed class Clip(string name, List<SilentVoice> voices) : ISoundClip
    {
        public IVoice Play(float volume, bool loop)
        {
            voices.Add(new(name, loop) { Volume = volume });
            return voices[^1];
        }
    }
}

/// <summary>Has no length: it plays until it is stopped.</summary>
public sealed class SilentVoice(string name, bool loops) : IVoice
{
    public string Name => name;
    public bool Loops => loops;
    public float Volume { get; set; }
    public bool IsPlaying { get; private set; } = true;

    public void Stop(double fade) => IsPlaying = false;
}
