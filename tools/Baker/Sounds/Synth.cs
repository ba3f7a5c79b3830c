/*
 * Builds an effect by striking the same sound once for each start and adding the strikes to one
 * tape. The settings are read from the line when the object is made; Play then checks the words,
 * draws the starts and calls Strike for each. Strike runs a source through the optional band
 * filter and the envelope, frame by frame. Lengths and starts are written in beats, while curves
 * stretch over the length of one strike.
 */
namespace Hollowmere.Baker;

/// <summary>Makes one layer of an effect: a source whose pitch, filter and loudness each follow a curve.</summary>
sealed class Synth(RecipeLine line, double secondsABeat)
{
    static readonly string[] Settings = ["at", "for", "pitch", "band", "q", "swell", "wobble", "flutter", "scatter", "vary"];

    /// <summary>
    /// Starts, tuning, force and noise all draw from this one sequence, so a draw added or moved
    /// changes every sound after it.
    /// </summary>
    readonly Random random = line.NewRandom();
    readonly double seconds = line.Values("for", 0.2)[0] * secondsABeat;
    /// <summary>
    /// Logarithms make a glide even to the ear: halfway from 220 to 880 lies 440, not 550.
    /// </summary>
    readonly double[] pitch = [.. line.Values("pitch", 440).Select(hertz => Math.Log(hertz))];
    readonly double[] band = [.. line.Values("band").Select(hertz => Math.Log(hertz))];
    readonly double q = line.Values("q", 1)[0];
    readonly double[] swell = line.Values("swell");
    readonly double[] wobble = line.Values("wobble", 0, 0);
    readonly double[] flutter = line.Values("flutter", 0, 0);

    public Tape Play()
    {
        if (line.Body.FirstOrDefault(word => !Settings.Contains(word) && !double.TryParse(word, out _)) is { } unknown)
            throw new FormatException($"\"{unknown}\" is none of {string.Join(", ", Settings)}.");
        var tape = new Tape();
        // With 0.1, the tuning lies between 1 / 1.1 and 1.1, and the force between 0.9 and 1.
        var vary = line.Values("vary", 0)[0];
        foreach (var start in Starts())
            tape.Add(Strike(tuning: Math.Pow(1 + vary, Chance()), force: 1 - vary * random.NextDouble()), start * secondsABeat);
        return tape;
    }

    double[] Starts()
    {
        var at = line.Values("at", 0);
        if (line.Values("scatter") is not [var count, var over]) return at;
        // Each strike falls at random within its own slot, which avoids heaps and gaps: "scatter 4
        // 2" puts one into each half beat after the first "at".
        return [.. Enumerable.Range(0, (int)count).Select(i => at[0] + (i + random.NextDouble()) / count * over)];
    }

    Tape Strike(double tuning, double force)
    {
        var samples = new float[Tape.Frames(seconds) * 2];
        Biquad first = new(), second = new();
        double phase = 0;
        for (var frame = 0; frame < samples.Length / 2; frame++)
        {
            var time = (double)frame / Tape.Rate;
            // The phase is summed from steps, not taken from time times pitch, so that a changing
            // pitch makes no jumps in the wave.
            var step = Math.Exp(Along(pitch, time)) * tuning * (1 + wobble[1] * Math.Sin(Math.Tau * wobble[0] * time)) / Tape.Rate;
            var sample = Source(phase += step, step);
            if (band.Length > 0)
            {
                var filter = Biquad.BandPass(Math.Exp(Along(band, time)) * tuning, q);
                sample = second.Next(first.Next(sample, filter), filter);
            }
            samples[frame * 2] = samples[frame * 2 + 1] = (float)(sample * force * Envelope(time));
        }
        return new(samples);
    }

    /// <summary>
    /// Phase counts cycles, and step is the cycles per frame. A reed's harmonics stop at about 7200
    /// Hz: at 440 Hz step is 0.00917, which allows 16. For crackle, step is the chance of a click
    /// in each frame, so pitch is the average number of clicks a second.
    /// </summary>
    double Source(double phase, double step) => line.Word switch
    {
        "sine" => Math.Sin(Math.Tau * phase),
        "reed" => Enumerable.Range(1, (int)Math.Clamp(0.15 / step, 1, 40))
            .Sum(harmonic => Math.Sin(Math.Tau * phase * harmonic) / harmonic),
        "noise" => Chance(),
        "crackle" => random.NextDouble() < step ? Chance() : 0,
        _ => throw new FormatException($"\"{line.Word}\" is neither an instrument nor sine, reed, noise or crackle."),
    };

    /// <summary>Without a swell the sound dies away as a struck thing does. Both ends are rounded off, so that neither clicks.</summary>
    double Envelope(double time) =>
        (swell.Length > 0 ? Along(swell, time) : Math.Exp(-6 * time / seconds))
        * (1 - flutter[1] * (1 + Math.Cos(Math.Tau * flutter[0] * time)) / 2)
        * Math.Min(1, Math.Min(time / 0.0015, (seconds - time) / 0.008));

    /// <summary>
    /// The points are spread evenly: of three points over one second, 0.25 gives place 0.5, halfway
    /// between the first two. A single point holds throughout; an empty curve has no value, so
    /// callers check for it first.
    /// </summary>
    double Along(double[] curve, double time)
    {
        var place = time / seconds * (curve.Length - 1);
        return double.Lerp(curve[(int)place], curve[Math.Min((int)place + 1, curve.Length - 1)], place % 1);
    }

    double Chance() => random.NextDouble() * 2 - 1;
}
