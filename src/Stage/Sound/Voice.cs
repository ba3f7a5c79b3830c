namespace Hollowmere.Stage;

/// <summary>One playing in the mixer. Its loudness glides to where it is told, because a jump would click.</summary>
sealed class Voice(ISamples samples, float volume, bool loops) : IVoice
{
    /// <summary>How far it glides with each sample: from full to nothing in a tenth of a second, unless it fades.</summary>
    volatile float glide = GlideIn(0.1);
    volatile bool isPlaying = true;
    float gain = volume;

    public float Volume { get; set; } = volume;

    public bool IsPlaying => isPlaying;

    public void Stop(double fade)
    {
        glide = GlideIn(fade);
        isPlaying = false;
    }

    /// <summary>False when the voice has ended and freed its samples.</summary>
    public bool AddTo(Span<float> output, Span<float> scratch)
    {
        var wanted = isPlaying ? Volume : 0;
        var step = glide;
        var count = Fill(scratch[..output.Length]);
        for (var i = 0; i < count; i++)
        {
            gain += Math.Clamp(wanted - gain, -step, step);
            output[i] += scratch[i] * gain;
        }
        if (count == output.Length && (isPlaying || gain > 0)) return true;
        isPlaying = false;
        samples.Dispose();
        return false;
    }

    static float GlideIn(double seconds) => (float)(1 / (seconds * 48000 * 2));

    int Fill(Span<float> buffer)
    {
        var filled = 0;
        while (filled < buffer.Length)
        {
            var count = samples.Read(buffer[filled..]);
            if (count == 0 && loops)
            {
                samples.Rewind();
                count = samples.Read(buffer[filled..]);
            }
            if (count == 0) break;
            filled += count;
        }
        return filled;
    }
}
