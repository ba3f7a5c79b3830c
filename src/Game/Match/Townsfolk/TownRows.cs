namespace Hollowmere.Game;

/// <summary>
/// A column of rows that stand as far apart as those of a full town. Where some need two lines, the others move together before
/// anything has to be scrolled.
/// </summary>
public sealed class TownRows : Panel
{
    protected override Size MeasureOverride(Size availableSize)
    {
        foreach (var row in Children) row.Measure(availableSize.WithHeight(double.PositiveInfinity));
        return new(Children.Select(row => row.DesiredSize.Width).DefaultIfEmpty().Max(), Children.Sum(row => row.DesiredSize.Height));
    }

    protected override Size ArrangeOverride(Size finalSize)
    {
        var atLeast = Math.Floor(finalSize.Height / GameState.MostSeats);
        while (atLeast > 0 && Children.Sum(HeightOf) > finalSize.Height) atLeast--;
        var top = 0.0;
        foreach (var row in Children)
        {
            row.Arrange(new(0, top, finalSize.Width, HeightOf(row)));
            top += HeightOf(row);
        }
        return finalSize;

        double HeightOf(Control row) => row.IsVisible ? Math.Max(row.DesiredSize.Height, atLeast) : 0;
    }
}
