using static Hollowmere.Game.DialogDetails;

namespace Hollowmere.Game;

/// <summary>
/// The sounds and dialogs for news of friends and parties, and the reading of the open chat.
/// It must start before the toasters, which ask whether a line has been read.
/// </summary>
public sealed class FriendsNotificationController(UIController scene, FriendsPanelController panel) : Listener
{
    public const string NotificationSound = "Sound/Home/NotificationSound";

    static IFriendService Friends => Services.FriendService;

    Friend? ChattingWith => panel.viewMode == FriendsPanelController.ViewMode.Chat ? panel.FriendChat.Friend : null;

    protected override void Start()
    {
        Listen(panel.OnViewChanged, _ => Friends.MarkFriendConversationAsRead(ChattingWith));
        // Every line counts as unread at first, even the player's own when the server echoes it. If that is the only one, there is nothing
        // new to read; but the friend may have answered meanwhile.
        Listen(Friends.OnFriendChatMessage, (friend, line) =>
        {
            var isAllKnown = line.From == FriendChatMessage.Sender.Me && Friends.GetNumberOfUnreadMessages(friend) == 1;
            if (isAllKnown || friend.AccountId == ChattingWith?.AccountId) Friends.MarkFriendConversationAsRead(friend);
        });
        Listen(Friends.OnAddFriendRequest, ShowFriendRequestResult);
        Listen(Friends.OnReceivedFriendRequests, requests =>
        {
            if (requests.Count > 0) PlaySound(NotificationSound);
        });
        Listen(Friends.OnRemoveFriendRequest, request => Logger.Log($"Removing friend request from {request.UserName}."));
        Listen(Friends.OnAddPartyInvite, invite =>
        {
            Logger.Log($"Received party invite from {invite.HostUsername} for party {invite.PartyId}.");
            PlaySound("Sound/Home/PartyInviteSound");
        });
        Listen(Friends.OnRemovePartyInvite,
            invite => Logger.Log($"Removing party invite from {invite.HostUsername} for party {invite.PartyId}."));
        Listen(Friends.OnKickedFromParty, () =>
        {
            Logger.Log("I was kicked from party.");
            PlaySound(CommonSound.Error);
            scene.Tell(l10n("GUI_KICKED"), l10n("GUI_YOU_WERE_KICKED_FROM_PARTY"), IconType.INFORMATION);
        });
        Listen(Friends.OnRemovedKick, () => Logger.Log("Removing Kick notification."));
        Listen(Friends.OnPartyJoinFailed, () => scene.Tell(l10n("GUI_PARTY_FAILED"), l10n("GUI_PARTY_FAIL"), IconType.ERROR));
    }

    void ShowFriendRequestResult(bool wasSuccessful)
    {
        if (wasSuccessful && Friends.AskedEachOther is { } friend)
            scene.Tell(l10n("GUI_FRIEND_MUTUAL_TITLE"), l10n("GUI_FRIEND_MUTUAL", ("name", Markup.Defuse(friend.UserName))), IconType.DEFAULT);
        else if (wasSuccessful) scene.Tell(l10n("GUI_FRIEND_SUCCESS_TITLE"), l10n("GUI_FRIEND_REQUEST_SUCCEEDED"), IconType.DEFAULT);
        else scene.Tell(l10n("GUI_FRIEND_REQUEST_FAILED"), l10n("GUI_FRIEND_ERROR_ADD_FAILED"), IconType.ERROR);
    }
}
