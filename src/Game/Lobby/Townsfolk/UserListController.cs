/*
 * Keeps one row per member, dropping those who left and sliding in those who came.
 */
namespace Hollowmere.Game;

/// <summary>The lobby's members, in the order in which they came.</summary>
public sealed partial class UserListController : UIController
{
    public UserListController() => InitializeComponent();

    IEnumerable<UserListItem> Items => Rows.Children.Cast<UserListItem>();

    public void Show(Lobby lobby)
    {
        Rows.Children.RemoveAll([.. Items.Where(row => !lobby.Users.Contains(row.User))]);
        // With the leavers gone, the rows match the first users. Rows A, C and users A, C, D skip
        // two and add D; this needs newcomers at the end of Users.
        foreach (var user in lobby.Users.Skip(Rows.Children.Count))
        {
            Rows.Children.Add(new UserListItem(user));
            Rows.Children[^1].SlideTo(default, from: new(40, 0));
        }
        foreach (var row in Items) row.Refresh();
        PlayerCountLabel.Text = l10n("GUI_LOBBY_COUNT", ("count", lobby.Users.Count), ("max", lobby.GameMode.MaximumPlayers));
    }
}
