using SoundFlow.Backends.MiniAudio;
using SoundFlow.Enums;
using SoundFlow.Interfaces;
using SoundFlow.Structs;

namespace Hollowmere.Stage;

/// <summary>Stereo samples at 48 kHz, left and right in turn, read from the start.</summary>
interface ISamples : IDisposable
{
    /// <summary>Fills the buffer as far as it can and says how far: 0 at the end.</summary>
    int Read(Span<float> buffer);

    void Rewind();
}

/// <summary>An MP3 or WAV file, decoded as it is read. The decoder drops an MP3's declared padding, so loops have no gap.</summary>
sealed class SoundFile(byte[] file) : ISamples
{
    public static readonly AudioFormat Format =
        new() { SampleRate = 48000, Channels = 2, Format = SampleFormat.F32, Layout = ChannelLayout.Stereo };

    readonly ISoundDecoder decoder = Open(file);

    public int Read(Span<float> buffer) => decoder.Decode(buffer);

    public void Rewind() => decoder.Seek(0);

    public void Dispose() => decoder.Dispose();

    /// <summary>Null if there are more: a tiny file with a slow enough sample rate lasts for hours.</summary>
    public float[]? ReadAll(int mostSamples)
    {
        List<float> all = [];
        var buffer = new float[8192];
        while (all.Count <= mostSamples)
        {
            var count = Read(buffer);
            if (count == 0) return [.. all];
            all.AddRange(buffer.AsSpan(0, count));
        }
        return null;
    }

    static ISoundDecoder Open(byte[] file) =>
        new MiniAudioCodecFactory().CreateDecoder(new MemoryStream(file), file.AsSpan().StartsWith("RIFF"u8) ? "wav" : "mp3", Format)
        ?? throw new InvalidDataException("The file is neither MP3 nor WAV.");
}

sealed class DecodedSamples(float[] samples) : ISamples
{
    int position;

    public int Read(Span<float> buffer)
    {
        var count = Math.Min(buffer.Length, samples.Length - position);
        samples.AsSpan(position, count).CopyTo(buffer);
        position += count;
        return count;
    }

    public void Rewind() => position = 0;

    public void Dispose() { }
}
