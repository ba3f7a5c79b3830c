/*
 * Carries party invitations: the invitation itself, its failure, the state of those still pending,
 * and the right to invite. PartyMemberInviteStatus is shared by three of the messages but isn't
 * encoded alike. The failure message sends it as a text of "1" or "2", and the others send the
 * enum's own value.
 */
namespace Hollowmere.Protocol.Server;

public sealed class PartyInviteFailedMessage() : BaseMessage(MessageType.PartyInviteFailed)
{
    /// <summary>Failed, or Locale.</summary>
    public PartyMemberInviteStatus Status = PartyMemberInviteStatus.Failed;
    public string Username = "";

    protected override void Fields(ref Wire wire)
    {
        var pieces = wire.Split('*');
        // Prepares the text for writing; when reading, it is replaced by the piece that came.
        var cause = Status == PartyMemberInviteStatus.Locale ? "1" : "2";
        pieces.Text(ref Username);
        pieces.Text(ref cause);
        // Any cause but "1" reads as Failed. This runs after writing too, so a status other than
        // Locale ends up as Failed.
        Status = cause == "1" ? PartyMemberInviteStatus.Locale : PartyMemberInviteStatus.Failed;
    }
}

public sealed class PartyInviteNotificationMessage() : BaseMessage(MessageType.PartyInviteNotification)
{
    public PartyInvite PartyInvite = new();

    protected override void Fields(ref Wire wire)
    {
        var pieces = wire.Split('*');
        // Too few pieces raise no error: the message is still delivered, with IsValid not set.
        // Receivers must check that before they use the id or the host's name.
        if (wire.IsReading && pieces.Left < 2) return;
        pieces.LenientNumber(ref PartyInvite.PartyId);
        pieces.Text(ref PartyInvite.HostUsername);
        PartyInvite.IsValid = true;
    }
}

public sealed class AcceptedPartyInviteMessage() : BaseMessage(MessageType.AcceptedPartyInvite)
{
    public PartyMemberInviteStatus Status;

    protected override void Fields(ref Wire wire) => wire.Raw(ref Status);
}

public sealed class PendingPartyInviteStatusMessage() : BaseMessage(MessageType.PendingPartyInviteStatus)
{
    public string Username = "";
    public PartyMemberInviteStatus Status;

    protected override void Fields(ref Wire wire)
    {
        var pieces = wire.Split('*');
        pieces.Text(ref Username);
        // Unlike the texts in PartyInviteFailedMessage, this is the enum's value unshifted, so a
        // status of 0 can't be sent.
        pieces.Raw(ref Status);
    }
}

public sealed class PartyInvitePowerNotificationMessage() : BaseMessage(MessageType.PartyInvitePowerNotification)
{
    public string Username = "";

    protected override void Fields(ref Wire wire) => wire.Text(ref Username);
}

public sealed class YouHavePartyInvitePowerMessage() : BaseMessage(MessageType.YouHavePartyInvitePower);
