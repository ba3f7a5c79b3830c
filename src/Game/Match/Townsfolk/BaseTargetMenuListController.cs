namespace Hollowmere.Game;

/// <summary>A row for every seat, of which a list shows some.</summary>
/// <param name="actionPanel">The slip that unfolds beside a row. Every press of a row's button is told through it.</param>
public abstract class BaseTargetMenuListController(ActionPanelController actionPanel) : MatchPanel
{
    readonly List<TargetMenuItemController> rows = [];

    /// <returns>Whether any row is shown.</returns>
    protected bool RefreshList(Panel container, Func<Target, bool> filter, bool byDeathOrder, bool hasButtons, bool isBrief = false)
    {
        if (rows.Count > 0 && rows[0].Target.GameState != Match)
        {
            rows.Clear();
            container.Children.Clear();
        }
        // A row is made when it is first wanted, and never taken out again: it may have the keyboard.
        foreach (var target in Match.Players.Select(player => new Target(Match, player)).Where(filter))
        {
            if (rows.Exists(row => row.Target == target)) continue;
            rows.Add(new(target, actionPanel, hasButtons));
            container.Children.Add(rows[^1]);
        }
        foreach (var (place, row) in rows.OrderBy(row => byDeathOrder ? row.Target.Player.DeathOrder : row.Target.Player.Position).Index())
        {
            if (container.Children[place] != row) container.Children.Move(container.Children.IndexOf(row), place);
            (row.IsVisible, row.IsBrief) = (filter(row.Target), isBrief);
            if (row.IsVisible) row.UpdateItem();
        }
        return rows.Exists(row => row.IsVisible);
    }
}
