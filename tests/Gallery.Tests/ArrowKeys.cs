using Avalonia;
using Avalonia.Controls;
using Avalonia.Input;
using Avalonia.LogicalTree;
using Avalonia.VisualTree;
using Hollowmere.Stage;

namespace Hollowmere.Gallery.Tests;

/// <summary>
/// Goes to each place that Tab reaches, and presses Up and Down there: they lead to what one sees next, or do nothing. And no arrow leaps
/// aside to what cannot be taken back.
/// </summary>
static class ArrowKeys
{
    /// <summary>What Left and Right have been tried from. Rows are alike, and so are most states of a screen.</summary>
    static readonly HashSet<string> Tried = [];

    public static IEnumerable<string> Faults(Rehearsal r)
    {
        if (r.Window.Theatre.Scenes.Front is not { } front) yield break;
        // In a list of choices, the arrows move the pick.
        foreach (var stop in StopsIn(front).Where(each => each is not ListBoxItem).ToList())
        {
            // Tabs, sliders and lists are turned by them.
            var isNew = stop is not (TabItem or Slider or ComboBox) && Tried.Add(NameOf(stop) + r.IsPhone);
            foreach (var key in isNew ? (Key[])[Key.Up, Key.Down, Key.Left, Key.Right] : [Key.Up, Key.Down])
            {
                r.Window.FocusManager.Focus(stop, NavigationMethod.Tab);
                r.Window.UpdateLayout();
                // Some screens are about to leave, and any key keeps them.
                if (r.Keyboard != stop || r.Window.Theatre.Scenes.Front != front) continue;
                var places = StopsIn(front).ToDictionary(each => each, each => PlaceOf(each, front));
                if (!places.TryGetValue(stop, out var start)) continue;
                r.Press(key);
                if (r.Keyboard == stop || r.Window.Theatre.Scenes.Front != front) continue;
                var next = r.Keyboard;
                var way = $"{key} leads from {NameOf(stop)} {start} to {NameOf(next)}";
                if (front.IsVisualAncestorOf(next) && IsFinal(next) && IsAside(PlaceOf(next, front), start, key))
                    yield return $"{way}, far aside.";
                else if (key is Key.Left or Key.Right) continue;
                else if (!front.IsVisualAncestorOf(next)) yield return $"{way}, behind the screen.";
                else if (!places.TryGetValue(next, out var goal))
                {
                    // Links that Tab passes over may be reached by the arrows. But a tab that gets the keyboard opens its page.
                    if (next is TabItem) yield return $"{way}, and opens another page.";
                }
                else if (!IsBeyond(goal, start, key)) yield return $"{way} {goal}, the wrong way.";
                else if (RowOrder.GetColumn(stop) is null && IsSeen(r, next) && places.Keys.FirstOrDefault(each =>
                    IsBeyond(places[each], start, key) && IsBeyond(goal, places[each], key) && IsInLine(places[each], start)
                    && IsSeen(r, each)) is { } passed)
                    yield return $"{way} {goal}, past {NameOf(passed)} {places[passed]}.";
            }
        }
    }

    static IEnumerable<Control> StopsIn(Control part) => part.GetVisualDescendants().OfType<Control>().Where(each =>
        each is { Focusable: true, IsTabStop: true, IsEffectivelyEnabled: true, IsEffectivelyVisible: true } and not TabItem { IsSelected: false });

    static Rect PlaceOf(Control stop, Control front) => new Rect(stop.Bounds.Size).TransformToAABB(stop.TransformToVisual(front)!.Value);

    static bool IsBeyond(Rect goal, Rect start, Key key) => key == Key.Down ? goal.Center.Y > start.Bottom : goal.Center.Y < start.Top;

    /// <summary>It starts or leaves something, or says it to others.</summary>
    static bool IsFinal(Control control) => control.Name is "StartGameButton" or "LeaveButton" or "DeclineButton" or "ConfirmButton"
        or "GuiltyButton" or "InnocentButton" or "SendToChatButton";

    static bool IsAside(Rect goal, Rect start, Key key) => key is Key.Left or Key.Right
        ? Math.Abs(goal.Center.Y - start.Center.Y) > goal.Height + start.Height
        : Math.Abs(goal.Center.X - start.Center.X) > goal.Width + start.Width;

    static bool IsInLine(Rect goal, Rect start) => goal.Left < start.Center.X && start.Center.X < goal.Right;

    static bool IsSeen(Rehearsal r, Control stop) =>
        r.Window.InputHitTest(stop.TranslatePoint(new Rect(stop.Bounds.Size).Center, r.Window)!.Value) is Visual top
        && (stop == top || stop.IsVisualAncestorOf(top));

    static string NameOf(Control control) =>
        $"{control.FindLogicalAncestorOfType<Controller>()?.GetType().Name}.{control.Name ?? control.GetType().Name}";
}
