/*
 * Keeps one row per username: Start builds the rows from the known invitations, and each later
 * update goes through Show, which replaces the row instead of changing it.
 */
using static Hollowmere.Protocol.PartyMemberInviteStatus;

namespace Hollowmere.Game;

/// <summary>The invitations that the party has sent. One that has come to nothing moves to the end.</summary>
public sealed partial class PartyInviteListController : UIController
{
    public PartyInviteListController() => InitializeComponent();

    static IFriendService Friends => Services.FriendService;

    protected override void Start()
    {
        Listen(Friends.OnReceivedPartyMemberInvites, _ => Rebuild());
        Listen(Friends.OnPartyMemberInviteUpdated, Show);
        Rebuild();
    }

    void Rebuild()
    {
        Rows.Children.Clear();
        Nothing.IsVisible = true;
        Friends.PartyMemberInvites.ForEach(Show);
    }

    void Show(PartyMemberInvite invite)
    {
        var old = Rows.Children.Cast<PartyMemberInviteListItem>().FirstOrDefault(row => row.Invite.Username == invite.Username);
        var isOver = invite.Status is Denied or Failed or Canceled or Left or Locale or Kicked;
        var place = old is null ? Rows.Children.Count : Rows.Children.IndexOf(old);
        if (old is not null) Rows.Children.RemoveAt(place);
        // The old row is already out, so Count is the end. With three rows and an update for the
        // one at index 1, Denied goes to index 2 and Accepted stays at 1.
        Rows.Children.Insert(isOver ? Rows.Children.Count : place, new PartyMemberInviteListItem(invite));
        Nothing.IsVisible = false;
    }
}
