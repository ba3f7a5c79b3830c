using Avalonia.Controls.Primitives;
using Avalonia.VisualTree;

namespace Hollowmere.Stage;

/// <summary>
/// Up and Down go through the rows of a list or a page in the order in which one sees them, however far to the side a row's control lies.
/// Where rows are alike, a control names its column, <c>RowOrder.Column="Vote"</c>, and they lead past a row that has none of it. Left and
/// Right go straight ahead.
/// </summary>
public sealed class RowOrder
{
    /// <summary>Neighbours may overlap by less than this: by a pixel, or as a tab does its page.</summary>
    const double Hair = 4;

    public static readonly AttachedProperty<string?> ColumnProperty = AvaloniaProperty.RegisterAttached<RowOrder, Control, string?>("Column");

    readonly Control from, front;
    readonly bool isDown;
    readonly Rect start;

    RowOrder(Control from, bool isDown, Control front)
    {
        (this.from, this.isDown, this.front) = (from, isDown, front);
        start = PlaceOf(from);
    }

    public static void SetColumn(Control control, string? column) => control.SetValue(ColumnProperty, column);

    public static string? GetColumn(Control control) => control.GetValue(ColumnProperty);

    /// <summary>Where an arrow leads to. Nothing, if nothing that can have the keyboard lies further that way.</summary>
    internal static Control? Next(Control from, NavigationDirection direction, Control front)
    {
        var order = new RowOrder(from, direction == NavigationDirection.Down, front);
        return direction is NavigationDirection.Left or NavigationDirection.Right ? order.Ahead(direction) : order.Next();
    }

    Control? Next()
    {
        var column = GetColumn(from);
        for (Visual row = from; row != front && row.GetVisualParent() is { } parent; row = parent)
        {
            if (parent is not Panel { Children: var children }) continue;
            var rows = children.Where(child => child.IsVisible).OrderBy(child => child.Bounds.Top).ToList();
            if (rows.Zip(rows.Skip(1)).Any(pair => pair.First.Bounds.Bottom > pair.Second.Bounds.Top + Hair))
            {
                if (NextBeside(parent) is { } beyond) return beyond;
                continue;
            }
            if (!isDown) rows.Reverse();
            var further = rows.SkipWhile(each => each != row).Skip(1).Select(StopsBeyond).Where(stops => stops.Count > 0).ToList();
            if (further.Count == 0) continue;
            return further.SelectMany(stops => stops).FirstOrDefault(stop => column is not null && GetColumn(stop) == column)
                ?? Nearest(further[0]);
        }
        // At the edge of the screen the toolkit would begin anew at the other.
        return Ahead(isDown ? NavigationDirection.Down : NavigationDirection.Up) is { } found and not TabItem { IsSelected: false }
            && IsBeyond(found) ? found : null;
    }

    /// <summary>
    /// Where there are no rows, the toolkit knows the way. But it would rather go anywhere than nowhere, and lead from a player's name
    /// across the lobby to the start of the match. So what it finds counts only if it lies no further aside than both are wide, or high.
    /// </summary>
    Control? Ahead(NavigationDirection direction)
    {
        var found = TopLevel.GetTopLevel(from)?.FocusManager.FindNextElement(direction, new() { SearchRoot = front });
        if (found is not Control next) return null;
        var place = PlaceOf(next);
        var aside = place.Center - start.Center;
        var isAhead = direction is NavigationDirection.Left or NavigationDirection.Right
            ? Math.Abs(aside.Y) <= place.Height + start.Height
            : Math.Abs(aside.X) <= place.Width + start.Width;
        return isAhead ? next : null;
    }

    /// <summary>
    /// Where things lie side by side, the next is the nearest in a grid, and elsewhere only what lies straight under or over. A field
    /// there is mostly a chat, which the keyboard finds by itself.
    /// </summary>
    Control? NextBeside(Visual panel)
    {
        var isGrid = panel is UniformGrid or WrapPanel;
        var stops = StopsBeyond(panel);
        if (!isGrid) stops.RemoveAll(stop => !IsInLine(stop));
        return stops.Count > 0 && Nearest(stops) is var next && (isGrid || next is not TextBox) ? next : null;
    }

    List<Control> StopsBeyond(Visual part) => KeyboardRule.StopsIn(part).Where(IsBeyond).ToList();

    /// <summary>Further up or down. What a list has scrolled out of sight can be reached only from within the list.</summary>
    bool IsBeyond(Control stop) =>
        PlaceOf(stop).Center is var middle && (isDown ? middle.Y > start.Bottom : middle.Y < start.Top)
        && stop.GetVisualAncestors().OfType<ScrollViewer>().All(list => list.IsVisualAncestorOf(from) || PlaceOf(list).Contains(middle));

    /// <summary>Straight under or over, or nearly so: by a quarter of the narrower one.</summary>
    bool IsInLine(Control stop) => PlaceOf(stop) is var place
        && Math.Min(place.Right, start.Right) - Math.Max(place.Left, start.Left) > Math.Min(place.Width, start.Width) / 4;

    /// <summary>Of those that lie highest, or lowest on the way up, the one that lies least to the side.</summary>
    Control Nearest(List<Control> stops)
    {
        var places = stops.ConvertAll(stop => (Stop: stop, Place: PlaceOf(stop)));
        var first = isDown ? places.MinBy(each => each.Place.Bottom) : places.MaxBy(each => each.Place.Top);
        return places.Where(each => isDown ? each.Place.Top < first.Place.Bottom - Hair : each.Place.Bottom > first.Place.Top + Hair)
            .MinBy(each => Math.Abs(each.Place.Center.X - start.Center.X)).Stop;
    }

    Rect PlaceOf(Control control) => new Rect(control.Bounds.Size).TransformToAABB(control.TransformToVisual(front) ?? default);
}
