/*
 * Holds the rows of the notification list: a base with the shared words and answers, and derived
 * rows that carry what they ask about.
 */
namespace Hollowmere.Core;

/// <summary>One row of the notification list. The screens fill in its words and answers.</summary>
public class NotificationListData
{
    public string UserName { get; set; } = "";
    public string Message { get; set; } = "";
    public string AcceptString { get; set; } = "";
    public string DeclineString { get; set; } = "";
    /// <summary>
    /// Either answer may be null, so check before invoking.
    /// </summary>
    public Action? OnAccept { get; set; }
    public Action? OnDecline { get; set; }
}

/// <summary>
/// The request is required, so no row can be built without it.
/// </summary>
public sealed class FriendRequestNotificationListData : NotificationListData
{
    public required FriendRequest FriendRequest { get; init; }
}

public sealed class PartyInviteNotificationListData : NotificationListData
{
    public required PartyInvite PartyInvite { get; init; }
}

public sealed class KickedFromPartyNotificationListData : NotificationListData;
