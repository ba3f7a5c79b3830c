using Avalonia.VisualTree;

namespace Hollowmere.Stage;

/// <summary>
/// Up and Down go through the rows of a list or a page in the order in which one sees them, however far to the side a row's control lies.
/// Where rows are alike, a control names its column, <c>RowOrder.Column="Vote"</c>, and they lead past a row that has none of it.
/// </summary>
public sealed class RowOrder
{
    /// <summary>Rounded to a screen's pixels, neighbours may overlap by less than this.</summary>
    const double Hair = 0.5;

    public static readonly AttachedProperty<string?> ColumnProperty = AvaloniaProperty.RegisterAttached<RowOrder, Control, string?>("Column");

    public static void SetColumn(Control control, string? column) => control.SetValue(ColumnProperty, column);

    public static string? GetColumn(Control control) => control.GetValue(ColumnProperty);

    /// <summary>Nothing where no row is further up or down, or where things do not lie in rows.</summary>
    internal static Control? Next(Control from, bool isDown, Control front)
    {
        var column = GetColumn(from);
        for (Visual row = from; row != front && row.GetVisualParent() is { } parent; row = parent)
        {
            if (parent is not Panel { Children: var children }) continue;
            var rows = children.Where(child => child.IsVisible).OrderBy(child => child.Bounds.Top).ToList();
            if (rows.Zip(rows.Skip(1)).Any(pair => pair.First.Bounds.Bottom > pair.Second.Bounds.Top + Hair)) continue;
            if (!isDown) rows.Reverse();
            var further = rows.SkipWhile(each => each != row).Skip(1).Select(each => KeyboardRule.StopsIn(each).ToList()).ToList();
            var next = column is null
                ? further.Select(stops => Nearest(stops, from, isDown)).FirstOrDefault(stop => stop is not null)
                : further.SelectMany(stops => stops).FirstOrDefault(stop => GetColumn(stop) == column);
            if (next is not null) return next;
            if (further.Count > 0) column = null;
        }
        return null;
    }

    /// <summary>Of those that lie highest in the row, or lowest on the way up, the one that lies least to the side.</summary>
    static Control? Nearest(List<Control> stops, Control from, bool isDown)
    {
        var places = stops.ConvertAll(stop => (Stop: stop, Place: PlaceOf(stop, from)));
        var first = isDown ? places.MinBy(each => each.Place.Bottom) : places.MaxBy(each => each.Place.Top);
        return places.Where(each => isDown ? each.Place.Top < first.Place.Bottom - Hair : each.Place.Bottom > first.Place.Top + Hair)
            .MinBy(each => Math.Abs(each.Place.Center.X - from.Bounds.Width / 2)).Stop;
    }

    static Rect PlaceOf(Control stop, Control from) => new Rect(stop.Bounds.Size).TransformToAABB(stop.TransformToVisual(from) ?? default);
}
