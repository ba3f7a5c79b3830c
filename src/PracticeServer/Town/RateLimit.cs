namespace Hollowmere.PracticeServer;

/// <summary>How much one connection may say: far more than a player's hands can, and far less than would drown another.</summary>
sealed class RateLimit(Clock clock)
{
    const double MostAtOnce = 200, EachSecond = 20;

    double left = MostAtOnce, countedAt = clock.Time;
    bool isTouched;

    /// <summary>How long the connection has stood without a single message; 0 after its first.</summary>
    public double SecondsUntouched => isTouched ? 0 : clock.Time - countedAt;

    /// <summary>Whether there was enough left for one more message.</summary>
    public bool Spend()
    {
        left = Math.Min(MostAtOnce, left + (clock.Time - countedAt) * EachSecond) - 1;
        countedAt = clock.Time;
        isTouched = true;
        return left >= 0;
    }
}
