namespace Hollowmere.Game;

/// <summary>One statistic: its name and number. Small numbers are also drawn as tally marks.</summary>
public sealed partial class PlayerStatisticsContentItem : Button
{
    const int MostStrokes = 20;

    readonly PlayerStatistics.PlayerStatistic statistic;

    public PlayerStatisticsContentItem(PlayerStatistics.PlayerStatistic statistic, IBrush ink)
    {
        InitializeComponent();
        this.statistic = statistic;
        (LeftImage.Glyph, LeftImage.Background, TitleText.Text) = (statistic.icon, ink, statistic.title);
        ShowValue();
    }

    protected override Type StyleKeyOverride => typeof(Button);

    public void ShowValue()
    {
        BodyText.Text = $"{statistic.value}";
        Strokes.Data = statistic.value is > 0 and <= MostStrokes
            ? Geometry.Parse(string.Concat(Enumerable.Range(0, statistic.value).Select(Stroke))) : null;
    }

    /// <summary>The path of one tally mark. Every fifth goes through the four before it.</summary>
    static string Stroke(int index) =>
        index % 5 == 4 ? $"M{index / 5 * 36},17 l27,-12 " : $"M{index / 5 * 36 + index % 5 * 6 + 5},1 l-1,20 ";
}
