/*
 * Carries friend requests and their outcomes: those waiting for the player, whether a request
 * could be sent, and how a confirmation or refusal ended. Requests come as a list of name and id,
 * while the answers hold little more than a flag or an id.
 */
namespace Hollowmere.Protocol.Server;

/// <summary>Names at least one request: where there are none, the server sends no message.</summary>
public sealed class FriendRequestNotificationMessage() : BaseMessage(MessageType.FriendRequestNotification)
{
    public List<FriendRequest> notifications = [];

    protected override void Fields(ref Wire wire) => wire.Split('*').Each(notifications, (ref entries, ref request) =>
    {
        var pieces = entries.Split(',');
        pieces.Text(ref request.UserName);
        pieces.Number(ref request.AccountId);
    });
}

public sealed class AddFriendRequestMessage() : BaseMessage(MessageType.AddFriendRequest)
{
    public bool Success;

    protected override void Fields(ref Wire wire) => wire.Flag(ref Success);
}

public sealed class ConfirmFriendRequestMessage() : BaseMessage(MessageType.ConfirmFriendRequest)
{
    public int AccountID;
    public ActivityStatus Status = ActivityStatus.Offline;
    public bool Success;
    public bool OwnsVethra;

    protected override void Fields(ref Wire wire)
    {
        var pieces = wire.Split('*');
        pieces.LenientNumber(ref AccountID);
        // Success isn't sent but inferred from what follows the id: an id alone means failure,
        // while two more pieces mean success. The count is right only after the id has been taken.
        // When writing, the caller's value decides.
        if (wire.IsReading) Success = pieces.Left >= 2;
        // After a failure, Status stays Offline and OwnsVethra false.
        if (!Success) return;
        pieces.Raw(ref Status);
        pieces.Flag(ref OwnsVethra);
    }
}

public sealed class DeclinedFriendRequestMessage() : BaseMessage(MessageType.DeclinedFriendRequest);
