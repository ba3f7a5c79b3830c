namespace Hollowmere.Stage;

/// <summary>Where sound comes out: the machine's <see cref="Loudspeaker"/>, or a <see cref="SilentSoundDevice"/>.</summary>
public interface ISoundDevice
{
    /// <summary>Makes a clip of an MP3 or WAV file; fails if it is neither. Slow: call it in the background.</summary>
    Task<ISoundClip> Decode(string name, byte[] file);
}

public interface ISoundClip
{
    /// <summary>Plays from the start, on top of whatever sounds already, this clip included.</summary>
    IVoice Play(float volume, bool loop = false);
}

/// <summary>One playing of a clip. It frees itself when it ends.</summary>
public interface IVoice
{
    /// <summary>From 0 to 1. A voice at 0 keeps its pace unheard.</summary>
    float Volume { get; set; }

    bool IsPlaying { get; }

    /// <summary>Fades away, in so many seconds from full loudness to nothing.</summary>
    void Stop(double fade);
}
