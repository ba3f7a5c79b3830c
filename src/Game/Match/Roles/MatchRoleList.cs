/*
 * Keeps a grid of role rows in step with the match's role list. Each showing compares the roles of
 * the present rows with the list and rebuilds them only when they differ.
 */
using Avalonia.Controls.Primitives;

namespace Hollowmere.Game;

/// <summary>The roles that were dealt in this match, in as many columns as the layout has room for.</summary>
public sealed class MatchRoleList : MatchPanel
{
    readonly UniformGrid container = new() { [KeyboardNavigation.TabNavigationProperty] = KeyboardNavigationMode.Once };

    public MatchRoleList(RolePopups popups) => (Content, Popups) = (container, popups);

    public RolePopups Popups { get; }

    /// <summary>
    /// Must not be 0, as the row count is divided by it and rounded up: 15 places in 2 columns make
    /// 8 rows. It is read only when the rows are rebuilt.
    /// </summary>
    public int Columns { get; set; } = 1;

    protected override void Start() => KeepShowing(_ =>
    {
        var shown = container.Children.Cast<RoleListItemController>().Select(row => row.Role);
        // Compares the role objects themselves, so another object in the same place counts as a
        // change even if it is equal.
        if (shown.SequenceEqual(Match.RoleList, ReferenceEqualityComparer.Instance)) return;
        (container.Columns, container.Rows) = (Columns, (Math.Max(Match.RoleList.Count, GameState.MostSeats) + Columns - 1) / Columns);
        container.Children.Clear();
        container.Children.AddRange(Match.RoleList.Select(role => new RoleListItemController(role, Popups.Open)));
    });
}
