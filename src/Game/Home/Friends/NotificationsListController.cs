/*
 * Keeps one row for each friend request, party invitation and kick that the friend service holds.
 * Refresh compares the service's lists with the rows dictionary, drops the rows of notices that
 * are gone and appends new ones, so the others keep their state. An answer goes only to the
 * service; its row leaves with a later Refresh, once the notice is no longer listed.
 */
using static Hollowmere.Game.DialogDetails;

namespace Hollowmere.Game;

/// <summary>What waits for an answer, in the order of its coming: friend requests, party invitations, the notice of a kick.</summary>
public sealed partial class NotificationsListController : UIController
{
    // The row of each notice, by the service's own record of the notice.
    readonly Dictionary<object, NotificationsListItem> rows = new(ReferenceEqualityComparer.Instance);

    public NotificationsListController() => InitializeComponent();

    static IFriendService Friends => Services.FriendService;

    /// <summary>The newest stands last, and so perhaps out of sight.</summary>
    public void ShowNewest() => After(Wait.EndOfFrame, () => Rows.Children.LastOrDefault()?.BringIntoView());

    protected override void Start()
    {
        Listen(Friends.OnCountsChanged, Refresh);
        Listen(Services.LocalizationService.OnUILanguageChanged, () =>
        {
            // A row's texts are fixed when it is made, so a new language needs new rows. If the
            // dictionary kept its keys, Refresh would add none.
            rows.Clear();
            Rows.Children.Clear();
            Refresh();
        });
        Refresh();
    }

    void Refresh()
    {
        // This order by kind holds only among notices that are new together: a request that comes
        // after an invitation is added below it.
        List<object> waiting = [.. Friends.FriendRequests, .. Friends.PartyInvites, .. Friends.KickedNotifications];
        // With the dictionary's own comparer, notices are matched by instance, so a new record
        // with the same contents gets a new row.
        foreach (var answered in rows.Keys.Except(waiting, rows.Comparer).ToList())
            if (rows.Remove(answered, out var row)) Rows.Children.Remove(row);
        foreach (var news in waiting.Where(news => !rows.ContainsKey(news))) Rows.Children.Add(rows[news] = new(Describe(news), Select));
        Nothing.IsVisible = rows.Count == 0;
    }

    void Select(NotificationsListItem tapped)
    {
        foreach (var row in rows.Values) row.IsSelected = row == tapped;
    }

    /// <summary>
    /// Whatever is neither a request nor an invitation is taken for a kick, so a further kind of
    /// notice needs its own case before the last.
    /// </summary>
    NotificationListData Describe(object news) => news switch
    {
        FriendRequest request => new FriendRequestNotificationListData
        {
            FriendRequest = request, UserName = request.UserName, Message = l10n("GUI_FRIEND_FRIEND_REQUEST"),
            AcceptString = l10n("GUI_ACCEPT"), OnAccept = () => Answer(request, isAccepted: true),
            DeclineString = l10n("GUI_DECLINE"), OnDecline = () => Answer(request, isAccepted: false),
        },
        PartyInvite invite => new PartyInviteNotificationListData
        {
            PartyInvite = invite, UserName = invite.HostUsername, Message = l10n("GUI_GAME_INVITE"),
            AcceptString = l10n("GUI_ACCEPT"), OnAccept = () => Answer(invite, isAccepted: true),
            DeclineString = l10n("GUI_DECLINE"), OnDecline = () => Answer(invite, isAccepted: false),
        },
        _ => new KickedFromPartyNotificationListData
        {
            Message = l10n("GUI_KICKED"), AcceptString = l10n("GUI_OKAY"), OnAccept = Friends.RemoveKick,
        },
    };

    void Answer(FriendRequest request, bool isAccepted)
    {
        Logger.Log($"{(isAccepted ? "Accepting" : "Declining")} friend request from: {request.UserName}");
        if (isAccepted) Friends.AcceptFriendRequest(request);
        else Friends.DeclineFriendRequest(request);
    }

    void Answer(PartyInvite invite, bool isAccepted)
    {
        // An invitation stopped here gets no answer, so it stays in the list and can be accepted
        // later. Declining works in a party too.
        if (isAccepted && Friends.InParty)
        {
            Logger.Log($"Cannot accept party invite from {invite.HostUsername} because user already in a party.");
            this.Tell(l10n("GUI_FLUMMERY"), l10n("GUI_NOTIFICATION_ERROR_CANNOT_JOIN_WHILE_JOINED"), IconType.WARNING);
            return;
        }
        Logger.Log($"{(isAccepted ? "Accepting" : "Declining")} party invite from: {invite.HostUsername}");
        Friends.SendPartyInviteResponse(invite, isAccepted ? PartyResponse.Loading : PartyResponse.Deny);
    }
}
