using Avalonia.Layout;

namespace Hollowmere.Game;

/// <summary>One line in a paper bubble as wide as its words: the friend's at the left, the player's at the right.</summary>
public sealed partial class FriendConversationListItem : Panel
{
    public FriendConversationListItem(Friend friend, FriendChatMessage line)
    {
        InitializeComponent();
        var isMine = line.From == FriendChatMessage.Sender.Me;
        var (speaker, ink) = isMine ? (l10n("GUI_ME"), "#3D6B8C") : (Markup.Defuse(friend.UserName), "#8C3F3C");
        Text.Text = $"<color={ink}><b>{speaker}:</b></color> {Markup.Defuse(line.Message)}";
        HorizontalAlignment = isMine ? HorizontalAlignment.Right : HorizontalAlignment.Left;
        Bubble.Classes.Set("mine", isMine);
    }
}
