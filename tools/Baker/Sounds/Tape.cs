namespace Hollowmere.Baker;

/// <summary>Stereo sound, left and right in turn. It grows with what is added.</summary>
sealed class Tape(params float[] samples)
{
    public const int Rate = 48000;

    public float[] Samples => samples;

    public float Peak => samples.Max(Math.Abs);

    public static int Frames(double seconds) => (int)Math.Round(seconds * Rate);

    public Tape Part(double start, double seconds) => new(samples[(Frames(start) * 2)..(Frames(start + seconds) * 2)]);

    public void Add(Tape other, double at = 0, double pan = 0)
    {
        var start = Frames(at) * 2;
        if (samples.Length < start + other.Samples.Length) Array.Resize(ref samples, start + other.Samples.Length);
        float[] sides = [(float)Math.Sqrt(1 - pan), (float)Math.Sqrt(1 + pan)];
        for (var i = 0; i < other.Samples.Length; i++) samples[start + i] += other.Samples[i] * sides[i % 2];
    }

    public void Amplify(double decibels)
    {
        var factor = (float)Math.Pow(10, decibels / 20);
        foreach (ref var sample in samples.AsSpan()) sample *= factor;
    }

    /// <summary>Lays what rings on past the end over the beginning, so that a loop has no seam.</summary>
    public void WrapAround(double seconds)
    {
        var loop = new float[Frames(seconds) * 2];
        for (var i = 0; i < samples.Length; i++) loop[i % loop.Length] += samples[i];
        samples = loop;
    }

    /// <summary>Fades out at the given time, or else where the sound has died away.</summary>
    public void EndSoftly(double? seconds)
    {
        var unheard = Peak / 400;
        var frames = seconds is { } given ? Frames(given) : Array.FindLastIndex(samples, sample => Math.Abs(sample) > unheard) / 2;
        Array.Resize(ref samples, frames * 2);
        var fade = Math.Min(frames / 4, Rate);
        for (var i = 0; i < fade * 2; i++) samples[^(i + 1)] *= (float)(i / 2) / fade;
    }
}
