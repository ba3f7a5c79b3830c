namespace Hollowmere.Game;

/// <summary>One statistic: its name and number. Small numbers are also drawn as tally marks.</summary>
public sealed partial class PlayerStatisticsContentItem : Button
{
    const int MostStrokes = 20;

    public PlayerStatisticsContentItem(PlayerStatistics.PlayerStatistic statistic, IBrush ink)
    {
        InitializeComponent();
        (LeftImage.Glyph, LeftImage.Background) = (statistic.icon, ink);
        (TitleText.Text, BodyText.Text) = (statistic.title, $"{statistic.value}");
        if (statistic.value is > 0 and <= MostStrokes)
            Strokes.Data = Geometry.Parse(string.Concat(Enumerable.Range(0, statistic.value).Select(Stroke)));
    }

    protected override Type StyleKeyOverride => typeof(Button);

    /// <summary>The path of one tally mark. Every fifth goes through the four before it.</summary>
    static string Stroke(int index) =>
        index % 5 == 4 ? $"M{index / 5 * 36},17 l27,-12 " : $"M{index / 5 * 36 + index % 5 * 6 + 5},1 l-1,20 ";
}
