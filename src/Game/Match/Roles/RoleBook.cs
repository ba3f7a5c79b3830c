/*
 * Lays a role card beside a list of role buttons. A click on a random place fills the list with
 * the roles behind it, while a click on any other role puts that one on the card. RoleBookStand
 * makes a new book at each opening, so the kill count is the one known at that moment and stays
 * fixed while the book is open.
 */
namespace Hollowmere.Game;

/// <summary>A role's card beside the roles of this match. It opens on the player's own.</summary>
public sealed partial class RoleBook : MatchPanel
{
    readonly int juggernautKills;

    public RoleBook(int juggernautKills, Action close)
    {
        InitializeComponent();
        this.juggernautKills = juggernautKills;
        CloseRolesButton.Click += (_, _) => close();
        BackButton.Click += (_, _) => ListRoles(slot: null);
    }

    protected override void Start()
    {
        ListRoles(slot: null);
        // Needs a player with a role; RoleBookStand.Toggle makes no book while Match.Me is null.
        ShowRole(Match.Me!.CurrentRole!);
    }

    /// <param name="slot">A random place of the list, to see what it may turn out to be.</param>
    void ListRoles(Role? slot)
    {
        (GameModeLabel.Text, BackButton.IsVisible) = (slot?.Name ?? Match.GameMode?.Label, slot is not null);
        RoleListContainer.Children.Clear();
        RoleListContainer.Children.AddRange((slot is null ? Match.RoleList : Game.ActiveGameRules.RolesBehind(slot)).Select(RowFor));
    }

    void ShowRole(Role role)
    {
        // The player and the kill count go with the card only when it shows the player's current
        // role; another role gets null and 0.
        var holder = role.Id == Match.Me!.CurrentRole!.Id ? Match.Me : null;
        Card.SetRoleDetails(role, holder, holder is null ? 0 : juggernautKills);
    }

    Button RowFor(Role role)
    {
        var emblem = new Coin { Size = 26 };
        role.ShowOn(emblem);
        var name = new RichText
        {
            Text = role.Name, Foreground = role.OutlineColor.ToBrush(), FontSize = 16, MinFontSize = 12, MaxHeight = 26,
            Margin = new(7, 0, 0, 0), VerticalAlignment = VerticalAlignment.Center,
        };
        var row = new Button { Classes = { "bare" }, Height = 31, Content = new DockPanel { Width = 170, Children = { emblem, name } } };
        row.Click += (_, _) =>
        {
            // A random place within such a list opens the same way, and the back button leads
            // straight to the match's full list, not one step up.
            if (Game.ActiveGameRules.RandomRoles.ContainsKey(role.Id)) ListRoles(role);
            else ShowRole(role);
        };
        return row;
    }
}
