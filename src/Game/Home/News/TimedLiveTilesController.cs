namespace Hollowmere.Game;

/// <summary>A board that on some days of the year shows tagged notices only, those of the season among them.</summary>
public sealed class TimedLiveTilesController : LiveTilesController
{
    public List<TimedFeaturedItems> TimedFeaturedItemsList { get; } = [];

    /// <summary>On the days of the list, notices whose tag contains this are taken down.</summary>
    public string FilterToExcludeWhenTimedActive { get; set; } = "";

    protected override List<LiveTile> Filter(List<LiveTile> all, List<string> filters)
    {
        var timed = TimedFeaturedItemsList.Where(days => TimeUtils.IsDayInDateRange(Clock.Now.DayOfYear, days.StartDay, days.EndDay))
            .Select(days => days.FilterName).ToList();
        if (timed.Count == 0) return base.Filter(all, filters);
        return base.Filter(all, [.. timed, .. filters]).FindAll(tile => tile.Filter != "" && !IsTakenDown(tile));
    }

    bool IsTakenDown(LiveTile tile) =>
        FilterToExcludeWhenTimedActive != "" && tile.Filter.Contains(FilterToExcludeWhenTimedActive, StringComparison.Ordinal);
}

/// <summary>A tag for some days of the year, which count from 1 and may reach over the new year.</summary>
public sealed class TimedFeaturedItems
{
    public int StartDay { get; set; }
    public int EndDay { get; set; }
    public string FilterName { get; set; } = "";
}
