/*
 * Describes the messages about waiting for a ranked game: joining and leaving the queue, the popup
 * and the timeout.
 */
namespace Hollowmere.Protocol.Server;

public sealed class StartRankedQueueMessage() : BaseMessage(MessageType.StartRankedQueue)
{
    public int IsRequeue;
    public int SecondsUntilQueue;

    protected override void Fields(ref Wire wire)
    {
        // A body of fewer than two bytes is accepted when reading and leaves both fields at 0.
        // Writing never stops here, so both values are sent even when they are 0.
        if (wire.IsReading && wire.Left < 2) return;
        wire.PlusOne(ref IsRequeue);
        wire.LenientNumber(ref SecondsUntilQueue);
    }
}

public sealed class LeaveRankedQueueMessage() : BaseMessage(MessageType.LeaveRankedQueue);

public sealed class AcceptRankedPopupMessage() : BaseMessage(MessageType.AcceptRankedPopup);

public sealed class RankedTimeoutDurationMessage() : BaseMessage(MessageType.RankedTimeoutDuration)
{
    public int Duration;

    protected override void Fields(ref Wire wire) => wire.Number(ref Duration);
}
