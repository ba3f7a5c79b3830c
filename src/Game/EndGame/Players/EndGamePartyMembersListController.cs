/*
 * Builds one row per seat, of the kind that suits the platform, and keeps them all current. Any
 * change among players, friends or reports refreshes every row, as the rows look up their own
 * state. The forms for reporting and befriending are opened here too, when the services ask for
 * them.
 */
namespace Hollowmere.Game;

/// <summary>Who was who, by seat, and the two things one can do about them: befriend and report.</summary>
public sealed partial class EndGamePartyMembersListController : UIController
{
    public EndGamePartyMembersListController()
    {
        InitializeComponent();
        var outcome = new Outcome(Services);
        var members = outcome.Data.PartyMemberList.OrderBy(member => member.Position);
        // One signal for all phone rows: raising it with a member selects that row and deselects
        // the others, and null deselects them all.
        Signal<EndGamePartyMemberInfo?> onSelected = new();
        foreach (var member in members)
            Rows.Children.Add(IsMobilePlatform
                ? new EndGamePartyMemberListItem(member, outcome, onSelected)
                : new BigEndGamePartyMemberListItem(member, outcome));
    }

    protected override void Start()
    {
        var (game, friends) = (Services.GameService, Services.FriendService);
        Listen(game.OnEndGamePartyMemberStatusChanged, (_, _) => RefreshRows());
        Listen(game.OnUserDisconnected, _ => RefreshRows());
        Listen(game.OnUserLeftGame, _ => RefreshRows());
        Listen(game.OnEndGamePlayerReported, _ => RefreshRows());
        Listen(friends.OnFriendAdded, _ => RefreshRows());
        Listen(friends.OnReceivedFriendRequests, _ => RefreshRows());
        Listen(game.OnEndGameRequestShowReportPlayer, ShowReportPlayer);
        Listen(friends.OnRequestShowAddFriend, ShowAddFriend);
        // The rows' constructors leave status and buttons unset, so they need this first refresh
        // without waiting for an event.
        RefreshRows();
    }

    void RefreshRows()
    {
        foreach (var row in Rows.Children.Cast<BaseEndGamePartyMemberListItem>()) row.RefreshUI();
    }

    void ShowReportPlayer(EndGamePartyMemberInfo member)
    {
        var form = ShowPopup(new ReportPlayerController(member.AccountName, member.Position));
        Listen(form.OnSubmitted, _ => Services.GameService.ReportPlayer(form.Report));
    }

    void ShowAddFriend(string name)
    {
        if (name == "") return;
        var popup = new AddFriendPopupController();
        // The name is filled in before the popup is shown.
        popup.PrepopulateFriendName(name);
        ShowPopup(popup);
    }
}
