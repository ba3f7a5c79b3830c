/*
 * Shows the blocked players, sorted by name, under a title with their count. News from the friend
 * service about the blocked list, or a change of language, rebuilds all the rows from the
 * service's own list, so no row is ever updated in place.
 */
namespace Hollowmere.Game;

public sealed partial class BlockedUsersListController : UIController
{
    public BlockedUsersListController()
    {
        InitializeComponent();
        BlockUserButton.Click += (_, _) => ShowPopup(new BlockUserPopupController());
    }

    protected override void Start()
    {
        Listen(Services.FriendService.OnBlockedUsersList, _ => Refresh());
        Listen(Services.FriendService.OnBlockedUserAdded, _ => Refresh());
        Listen(Services.FriendService.OnBlockedUserRemoved, _ => Refresh());
        Listen(Services.LocalizationService.OnUILanguageChanged, Refresh);
        Refresh();
    }

    void Refresh()
    {
        var blocked = Services.FriendService.BlockedUsers.OrderBy(user => user.UserName, Alphabet.Order);
        Rows.Children.Clear();
        Rows.Children.AddRange(blocked.Select(user => new BlockedUserListItem(user)));
        // Title and empty notice both read the number of rows, so they come after the rows are in.
        TitleText.Text = l10n("GUI_FRIEND_BLOCKEDUSER_COUNT", ("x", Rows.Children.Count));
        Nobody.IsVisible = Rows.Children.Count == 0;
    }
}
