namespace Hollowmere.Stage;

/// <summary>Ways from 0 to 1, for <see cref="Clock.Over"/>.</summary>
public static class Ease
{
    public static double In(double t) => t * t;

    public static double Out(double t) => 1 - Math.Pow(1 - t, 3);

    public static double InOut(double t) => t * t * (3 - 2 * t);

    /// <summary>Goes a tenth too far, and comes back.</summary>
    public static double Overshoot(double t) => 1 + 2.7 * Math.Pow(t - 1, 3) + 1.7 * Math.Pow(t - 1, 2);
}
