namespace Hollowmere.Protocol.Server;

public sealed class ConnectionStatusMessage() : BaseMessage(MessageType.ConnectionStatus)
{
    /// <summary>
    /// The statuses that the client or the practice town treats by name. Up to <see cref="LastOfProgress"/>, the login goes on.
    /// </summary>
    public const int LastOfProgress = 4, Suspended = 7, ClosedForRepairs = 9, Frozen = 10, TooManyKnocks = 12, PasswordIsDue = 13,
        InOwnWords = 99;

    public int Status;
    public int SuspensionTime;

    /// <summary>-1 if the server gave none.</summary>
    public int Reason;
    public string DirectMessage = "";

    protected override void Fields(ref Wire wire)
    {
        wire.PlusOne(ref Status);
        if (Status == InOwnWords) wire.Text(ref DirectMessage);
        else if (Status == Suspended || wire.Has(Reason >= 0)) wire.PlusOne(ref Reason);
        else Reason = -1;
        if (Status == Suspended) wire.LenientNumber(ref SuspensionTime);
    }
}

public sealed class DisconnectMessage() : BaseMessage(MessageType.Disconnected)
{
    public int Reason;

    protected override void Fields(ref Wire wire) => wire.PlusOne(ref Reason);
}

public sealed class ReturnToHomeMessage() : BaseMessage(MessageType.ReturnToHome);
