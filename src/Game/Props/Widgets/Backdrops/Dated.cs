namespace Hollowmere.Game;

/// <summary>A picture or a tune for some days of the year, which count from 1. The days may reach over the new year.</summary>
public sealed class Dated
{
    public int StartDay { get; set; }
    public int EndDay { get; set; }
    public string File { get; set; } = "";

    /// <summary>The first whose days have come.</summary>
    public static string? Today(IEnumerable<Dated> choices) =>
        choices.FirstOrDefault(choice => TimeUtils.IsDayInDateRange(Frames.Clock.Now.DayOfYear, choice.StartDay, choice.EndDay))?.File;
}
