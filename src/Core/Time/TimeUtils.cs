/*
 * Turns whole seconds into text by integer division and remainder, and tests days against yearly
 * windows. It holds no state: the current time comes in through a Clock. One formatter shows
 * hours, minutes and seconds, the other keeps two neighbouring units and drops what is smaller.
 */
namespace Hollowmere.Core;

/// <summary>Durations and countdowns as text, and yearly windows.</summary>
public static class TimeUtils
{
    public const int SECONDS_IN_DAY = 86400, SECONDS_IN_HOUR = 3600, SECONDS_IN_MINUTE = 60, SECONDS_IN_23_HOURS = 82800;
    public const int MINUTES_IN_HOUR = 60, HOURS_IN_DAY = 24;

    /// <summary>Milliseconds since 1970.</summary>
    public static double GetEpochElapsedTime(Clock clock) => (clock.UtcNow - DateTime.UnixEpoch).TotalMilliseconds;

    public static string ConvertToHMSWithZeros(int seconds) => ConvertToHMS(seconds, showAbbreviations: false, showLeadingZeros: true);

    /// <summary>
    /// Hours are not folded into days, so 90000 gives "25h, 0s". With leading zeros and no
    /// abbreviations 3605 gives "01:00:05"; with both it gives "01h, 00m, 5s", as the seconds
    /// before an "s" are not padded.
    /// </summary>
    public static string ConvertToHMS(int seconds, bool showAbbreviations = true, bool showLeadingZeros = false)
    {
        var (h, m, s) = (seconds / SECONDS_IN_HOUR, seconds % SECONDS_IN_HOUR / SECONDS_IN_MINUTE, seconds % SECONDS_IN_MINUTE);
        if (!showAbbreviations) return $"{Digits(h)}:{Digits(m)}:{Digits(s)}";
        var showMinutes = m != 0 || (showLeadingZeros && h != 0);
        return $"{(h != 0 ? $"{Digits(h)}h, " : "")}{(showMinutes ? $"{Digits(m)}m, " : "")}{s}s";

        string Digits(int number) => number.ToString(showLeadingZeros ? "D2" : "D");
    }

    public static string ConvertToDHMSwLargestTwoElements(int secondsRemaining, bool showAbbreviations, bool smallAbbreviations)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(secondsRemaining);
        var span = TimeSpan.FromSeconds(secondsRemaining);
        // The first arm that fits wins, so the order must run from large to small. 90061 gives "1d
        // 1h", or "1:01" without abbreviations; below a minute the bare number comes back, without
        // a unit in either case.
        return secondsRemaining switch
        {
            >= SECONDS_IN_DAY => Pair(span.Days, 'd', span.Hours, 'h'),
            >= SECONDS_IN_HOUR => Pair(span.Hours, 'h', span.Minutes, 'm'),
            >= SECONDS_IN_MINUTE => Pair(span.Minutes, 'm', span.Seconds, 's'),
            _ => $"{secondsRemaining}",
        };

        string Pair(int large, char largeUnit, int small, char smallUnit) =>
            showAbbreviations ? $"{large}{Unit(largeUnit)} {small}{Unit(smallUnit)}" : $"{large}:{small:D2}";

        string Unit(char letter) => smallAbbreviations ? $"<size=60%>{letter}</size>" : $"{letter}";
    }

    /// <summary>
    /// Midnight of 1 January, with an unspecified Kind whatever Kind came in.
    /// </summary>
    public static DateTime GetFirstDayOfYear(DateTime y) => new(y.Year, 1, 1);

    /// <summary>
    /// Days of the year count from 1. A window may reach over the new year; one that does not includes the day after its end.
    /// </summary>
    public static bool IsDayInDateRange(int dayToCheck, int startDay, int endDay) =>
        endDay < startDay ? dayToCheck >= startDay || dayToCheck <= endDay : dayToCheck >= startDay && dayToCheck <= endDay + 1;
}
