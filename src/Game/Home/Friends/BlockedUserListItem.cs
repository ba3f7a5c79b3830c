/*
 * Hands the unblocking to Confirm as a callback, and words the question with the label's defused
 * name instead of the raw one.
 */
namespace Hollowmere.Game;

public sealed partial class BlockedUserListItem : UIController
{
    public BlockedUserListItem(BlockedUser user)
    {
        InitializeComponent();
        NameText.Text = Markup.Defuse(user.UserName);
        this.StandsFor(user.UserName);
        UnblockButton.Click += (_, _) => this.Confirm(
            l10n("GUI_UNBLOCK_TITLE"), l10n("GUI_UNBLOCK_DESC", ("name", NameText.Text)), () => Services.FriendService.UnblockUser(user));
    }
}
