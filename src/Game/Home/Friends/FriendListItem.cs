/*
 * Draws one row of a friends list, bound to a place in the order and not to a friend. The click is
 * wired once, in the constructor, while Show may come again with whichever friend now holds the
 * place, so it has to set each changing part anew, even to empty.
 */
namespace Hollowmere.Game;

public sealed partial class FriendListItem : UIController
{
    public FriendListItem(int place, Action onClick)
    {
        InitializeComponent();
        Place = place;
        friendButton.Click += (_, _) => onClick();
    }

    public int Place { get; }

    public void Show(Friend friend, int unread, bool isSelected)
    {
        var (glyph, colour) = friend.Status switch
        {
            ActivityStatus.Offline => ("friend-offline", "Night"),
            ActivityStatus.Online or ActivityStatus.Active => ("friend-online", "Pine"),
            ActivityStatus.AFK => ("friend-away", "Violet"),
            ActivityStatus.InLobby => ("friend-in-lobby", "Brass"),
            ActivityStatus.InGame => ("friend-in-game", "Brick"),
            _ => (null, "Night"),
        };
        (Pip.Glyph, Pip.Background) = (glyph, Palette.Brush(colour));
        nameText.Text = Markup.Defuse(friend.UserName);
        this.StandsFor(friend.UserName);
        // A status outside the cases above has no glyph, and so no text is looked up for it;
        // InGame, for one, asks for GUI_FRIEND_STATUS_LOOKUP_INGAME.
        statusText.Text = glyph is null ? "" : l10n($"GUI_FRIEND_STATUS_LOOKUP_{friend.Status.ToString().ToUpperInvariant()}");
        friendButton.Classes.Set("offline", friend.Status == ActivityStatus.Offline);
        friendButton.Classes.Set("best", friend.BestFriend);
        (bubble.Amount, GoldenFrameImage.IsVisible) = (unread, isSelected);
    }
}
