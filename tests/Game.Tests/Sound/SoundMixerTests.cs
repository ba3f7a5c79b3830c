/*
 * Feeds generated WAV files to the mixer and compares what comes out with computed samples. Wav
 * writes 16-bit mono, while Mix draws interleaved stereo floats, so each frame of a clip at 48000
 * Hz becomes two equal samples of its value divided by 32768. Voices advance only as Mix draws
 * samples.
 */
using System.Runtime.InteropServices;

namespace Hollowmere.Game.Tests;

public class SoundMixerTests
{
    const int SamplesASecond = 48000 * 2;

    readonly SoundMixer mixer = new();

    [Fact]
    public async Task Voices_add_up_and_end_with_their_clip()
    {
        var clip = await mixer.Decode("", Wav(frames: 100, _ => 8192));
        IVoice[] voices = [clip.Play(1), clip.Play(0.5f)];

        // 8192 / 32768 is 0.25, so the voices add up to 0.25 + 0.125 = 0.375. The clip's 100
        // frames fill 200 samples and leave 56 silent.
        Assert.Equal([.. Enumerable.Repeat(0.375f, 200), .. new float[56]], Mix(256));
        Assert.DoesNotContain(voices, voice => voice.IsPlaying);
    }

    [Theory]
    [InlineData(101)]
    [InlineData(30011)] // large enough to be decoded while it plays
    public async Task A_loop_has_no_gap(int frames)
    {
        (await mixer.Decode("", Wav(frames, frame => (short)frame))).Play(1, loop: true);

        // 192000 samples are 96000 frames, enough for the longer clip to come round three times,
        // with its seams inside a block of 960.
        var heard = Enumerable.Range(0, 200).SelectMany(_ => Mix(960)).ToArray();

        // Sample i belongs to frame i / 2. With 101 frames, sample 202 is frame 0 again.
        Assert.Equal(heard.Select((_, i) => i / 2 % frames / 32768f), heard);
    }

    [Theory, InlineData(0.1), InlineData(1)]
    public async Task A_stopped_voice_fades_out_in_its_time_without_a_click(double seconds)
    {
        var voice = (await mixer.Decode("", Wav(frames: 100, _ => 16384))).Play(1, loop: true);
        voice.Stop(seconds);

        // A tenth longer than the fade, so the last sample must be silent. The middle lies at 55%
        // of the fade, where a straight line down from 0.5 gives 0.225.
        var heard = Mix((int)(SamplesASecond * seconds * 1.1));

        Assert.Equal(0, heard[^1]);
        Assert.InRange(heard[heard.Length / 2], 0.2, 0.3);
        // The prepended 0.5 is the level before the stop, so a jump at the very first sample
        // counts too.
        Assert.InRange(heard.Prepend(0.5f).Zip(heard, (before, after) => Math.Abs(after - before)).Max(), 0, 0.001);
    }

    [Fact]
    public Task A_file_that_is_no_sound_is_refused() =>
        Assert.ThrowsAnyAsync<Exception>(() => mixer.Decode("", "<html>Not found</html>"u8.ToArray()));

    [Fact]
    public async Task A_tiny_file_that_lasts_for_minutes_is_not_unpacked()
    {
        // The counter covers this thread alone, so it is read again before the await, which may
        // resume on another.
        var before = GC.GetAllocatedBytesForCurrentThread();

        // 16000 frames at 50 a second last 320 seconds. Unpacked to stereo floats at 48000 Hz they
        // would take about 123 million bytes, far over the limit.
        var decoding = mixer.Decode("", Wav(frames: 16_000, _ => 8192, rate: 50));

        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 30_000_000);
        Assert.True((await decoding).Play(1).IsPlaying);
    }

    float[] Mix(int samples)
    {
        var output = new float[samples];
        mixer.Mix(output);
        return output;
    }

    static byte[] Wav(int frames, Func<int, short> sample, int rate = 48000) =>
    [
        .. "RIFF"u8, .. Bytes(36 + frames * 2), .. "WAVEfmt "u8, .. Bytes(16, 0x0001_0001, rate, 2 * rate, 0x0010_0002),
        .. "data"u8, .. Bytes(frames * 2), .. Bytes([.. Enumerable.Range(0, frames).Select(sample)]),
    ];

    /// <summary>
    /// Uses the machine's byte order, which must be little-endian for the WAV header to be right.
    /// </summary>
    static byte[] Bytes<T>(params T[] values) where T : struct => MemoryMarshal.AsBytes(values.AsSpan()).ToArray();
}
