namespace Hollowmere.Game;

/// <summary>A row for each member, and for the host what its buttons mean.</summary>
public sealed partial class PartyPlayersList : UIController
{
    public PartyPlayersList() => InitializeComponent();

    static IFriendService Friends => Services.FriendService;

    protected override void Start() => Friends.FollowMembers(Rebuild, Lifetime);

    void Rebuild()
    {
        Rows.Children.Clear();
        Rows.Children.AddRange(Friends.PartyMembers.Select(member => new PartyMemberListItem(member)).ToList());
        Help.IsVisible = Friends is { IAmPartyHost: true, PartyMembers.Count: > 1 };
    }
}
