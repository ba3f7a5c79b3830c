/*
 * Describes messages about players' goals: the seats they concern, the days left to find the
 * traitor, and goals that were reached.
 */
namespace Hollowmere.Protocol.Server;

public sealed class VIPPlayerMessage() : SeatMessage(MessageType.VIPPlayer);

public sealed class LoverTargetMessage() : SeatMessage(MessageType.LoverTarget);

public sealed class RivalTargetMessage() : SeatMessage(MessageType.RivalTarget);

public sealed class TraitorMessage() : SeatMessage(MessageType.TraitorPlayer);

public sealed class DaysLeftToFindTraitorMessage() : BaseMessage(MessageType.DaysLeftToFindTraitor)
{
    public int DaysLeft;

    /// <summary>
    /// Sent raw, not one higher as PlusOne would: 3 days travel as 3.
    /// </summary>
    protected override void Fields(ref Wire wire) => wire.Raw(ref DaysLeft);
}

public sealed class ExecutionerCompletedGoalMessage() : BaseMessage(MessageType.ExecutionerCompletedGoal);

public sealed class JesterCompletedGoalMessage() : BaseMessage(MessageType.JesterCompletedGoal)
{
    public List<int> NonInnocentPositions = [];

    /// <summary>
    /// The list is the whole body, so no count is needed, and an empty list leaves nothing to send.
    /// </summary>
    protected override void Fields(ref Wire wire) => wire.EachPlusOne(NonInnocentPositions);
}
