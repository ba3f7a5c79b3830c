/*
 * Filters a signal one sample at a time from its last two inputs and outputs, so each channel and
 * each stage needs its own instance, fed in order.
 */
namespace Hollowmere.Baker;

/// <summary>The memory of a second-order filter. Its shape may change from sample to sample.</summary>
sealed class Biquad
{
    public readonly record struct Shape(double B0, double B1, double B2, double A1, double A2);

    double in1, in2, out1, out2;

    public static Shape BandPass(double hertz, double q)
    {
        var (sin, cos) = Math.SinCos(Math.Tau * hertz / Tape.Rate);
        var width = sin / (2 * q);
        // Dividing by 1 + width leaves a gain of 1 at hertz itself.
        return new(width / (1 + width), 0, -width / (1 + width), -2 * cos / (1 + width), (1 - width) / (1 + width));
    }

    public double Next(double input, Shape shape)
    {
        var output = shape.B0 * input + shape.B1 * in1 + shape.B2 * in2 - shape.A1 * out1 - shape.A2 * out2;
        (in2, in1, out2, out1) = (in1, input, out1, output);
        return output;
    }
}
