/*
 * Sums the filtered power of both channels into hops of a tenth of a second, averages each four
 * neighbours into overlapping blocks, and gives the mean of those blocks that pass two gates.
 */
namespace Hollowmere.Baker;

/// <summary>How loud a sound seems, in LUFS, as ITU-R BS.1770 measures it: weighted as the ear hears, with the pauses left out.</summary>
static class Loudness
{
    const int Hop = Tape.Rate / 10, HopsABlock = 4;

    static readonly Biquad.Shape Shelf = new(1.53512485958697, -2.69169618940638, 1.19839281085285, -1.69065929318241, 0.73248077421585);
    static readonly Biquad.Shape HighPass = new(1, -2, 1, -1.99004745483398, 0.99007225036621);

    public static double Of(Tape tape)
    {
        // The spare hops let even a tape shorter than a block yield one: 48000 frames make 10 + 4
        // hops, and so 11 blocks.
        var hops = new double[tape.Samples.Length / 2 / Hop + HopsABlock];
        for (var channel = 0; channel < 2; channel++)
        {
            Biquad shelf = new(), highPass = new();
            for (var i = channel; i < tape.Samples.Length; i += 2)
            {
                var heard = highPass.Next(shelf.Next(tape.Samples[i], Shelf), HighPass);
                hops[i / 2 / Hop] += heard * heard / Hop;
            }
        }
        var blocks = Enumerable.Range(0, hops.Length - HopsABlock + 1).Select(hop => hops[hop..(hop + HopsABlock)].Average()).ToList();
        if (blocks.Max() < 1e-14) throw new InvalidDataException("Nothing is heard. Is a note out of the instrument's range?");
        // Blocks 50 dB below the loudest go first, then those 10 dB below the mean of the rest, so
        // both gates follow the tape's own level.
        var silence = blocks.Max() / 1e5;
        var pause = blocks.Where(block => block > silence).Average() / 10;
        return 10 * Math.Log10(blocks.Where(block => block > pause).Average()) - 0.691;
    }
}
