using System.Collections.Concurrent;

namespace Hollowmere.Stage;

/// <summary>Adds up all voices. They are started on the main thread and mixed on the sound card's; neither waits for the other.</summary>
public sealed class SoundMixer : ISoundDevice
{
    /// <summary>Larger files and longer sounds are decoded while they play: a minute of music would take 23 MB.</summary>
    const int LargestDecodedFile = 32 * 1024, MostDecodedSamples = 1 << 20;

    readonly ConcurrentQueue<Voice> started = [];
    readonly List<Voice> voices = [];
    float[] scratch = [];

    public Task<ISoundClip> Decode(string name, byte[] file)
    {
        using var sound = new SoundFile(file);
        var samples = file.Length <= LargestDecodedFile ? sound.ReadAll(MostDecodedSamples) : null;
        return Task.FromResult<ISoundClip>(new Clip(this, () => samples is null ? new SoundFile(file) : new DecodedSamples(samples)));
    }

    /// <summary>Writes the next stereo samples at 48 kHz, left and right in turn.</summary>
    public void Mix(Span<float> output)
    {
        while (started.TryDequeue(out var voice)) voices.Add(voice);
        if (scratch.Length < output.Length) scratch = new float[output.Length];
        output.Clear();
        for (var i = voices.Count - 1; i >= 0; i--)
            if (!voices[i].AddTo(output, scratch)) voices.RemoveAt(i);
        foreach (ref var sample in output) sample = Math.Clamp(sample, -1, 1);
    }

    sealed class Clip(SoundMixer mixer, Func<ISamples> open) : ISoundClip
    {
        public IVoice Play(float volume, bool loop)
        {
            var voice = new Voice(open(), volume, loop);
            mixer.started.Enqueue(voice);
            return voice;
        }
    }
}
