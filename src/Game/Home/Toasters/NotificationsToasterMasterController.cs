/*
 * Turns signals of the friend service into toasters, by way of a queue. The listeners set up in
 * Start fill the queue, and a single routine, CheckForToasterReady, empties it at a steady pace
 * into a panel. Each toaster takes itself out of that panel when it is done, so nothing here
 * tracks those on show.
 */
using static Hollowmere.Game.ToasterData;

namespace Hollowmere.Game;

/// <summary>Queues news of friends and parties, and shows one toaster after the other for as long as the player wants toasters.</summary>
public sealed class NotificationsToasterMasterController : UIController
{
    public const int SecondsBetweenNotices = 3;

    readonly Queue<ToasterData> queue = [];
    readonly StackPanel toasters = new();
    Routine? showing;

    public NotificationsToasterMasterController() => (Content, ClipToBounds) = (toasters, false);

    static IFriendService Friends => Services.FriendService;

    static Setting<bool> IsWanted => Services.UserService.Preferences.ToasterEnabled;

    protected override void Start()
    {
        Listen(Friends.OnReceivedFriendRequests, requests =>
        {
            // The filter runs anew for each request as the loop reaches it, so an account that
            // comes twice in one batch is queued once. Only waiting entries count, not toasters
            // already shown.
            foreach (var request in requests.Where(request => queue.All(queued => queued.Id != request.AccountId)))
                Add(ToasterDataType.FriendRequest, request.AccountId, request.UserName,
                    "GUI_TOASTER_FRIEND_REQUEST_TITLE", "GUI_TOASTER_FRIEND_REQUEST_CONTENT");
        });
        Listen(Friends.OnFriendChatMessage, (friend, line) =>
        {
            // The server echoes the player's own lines.
            if (line.From == FriendChatMessage.Sender.Me || !IsWanted.Value || Friends.IsFriendConversationRead(friend)) return;
            var title = l10n("GUI_TOASTER_CHAT_MESSAGE_TITLE", ("name", Markup.Defuse(friend.UserName)));
            queue.Enqueue(new(ToasterDataType.FriendChatMessage, friend.AccountId, friend.UserName, title, Markup.Defuse(line.Message)));
        });
        Listen(Friends.OnAddPartyInvite, invite => Add(ToasterDataType.PartyInvite, invite.PartyId, invite.HostUsername,
            "GUI_TOASTER_PARTY_INVITE_TITLE", "GUI_TOASTER_PARTY_INVITE_CONTENT"));
        // There is no party to name or to open here, hence -1 and an empty name.
        Listen(Friends.OnKickedFromParty,
            () => Add(ToasterDataType.PartyKicked, -1, "", "GUI_TOASTER_KICKED_TITLE", "GUI_TOASTER_KICKED_CONTENT"));
        Listen(IsWanted.OnChanged, _ => StartOver());
        StartOver();
    }

    void Add(ToasterDataType type, int id, string name, string titleKey, string contentKey)
    {
        if (IsWanted.Value) queue.Enqueue(new(type, id, name, l10n(titleKey), l10n(contentKey, ("name", Markup.Defuse(name)))));
    }

    /// <summary>Begins the wait for the next toaster anew. What is queued is kept while the player wants no toasters.</summary>
    void StartOver()
    {
        // Without this, each change of the setting would add another loop drawing on the same
        // queue.
        showing?.Stop();
        showing = Run(CheckForToasterReady());
    }

    IEnumerable<Wait> CheckForToasterReady()
    {
        while (true)
        {
            // The pause is shorter than a toaster's stay, so they can overlap: with three queued,
            // they appear after 3, 6 and 9 seconds, and the first stays until 8 at least.
            yield return Wait.Seconds(SecondsBetweenNotices);
            while (IsWanted.Value && queue.TryDequeue(out var next))
            {
                // The conversation may have been read while the line waited. It is dropped and the
                // next entry tried at once, without another pause.
                if (next.ToasterType == ToasterDataType.FriendChatMessage && Friends.IsFriendConversationRead(next.Id)) continue;
                toasters.Children.Add(new NotificationToasterController(next));
                break;
            }
        }
    }
}
