/*
 * Describes the messages that move a game from one phase to the next, with a few notices that may
 * come along the way. Most carry nothing but their type, so receiving one is the whole signal. The
 * exceptions add the dead of the night, the voting time, a seat or the id of a notice.
 */
namespace Hollowmere.Protocol.Server;

public sealed class FirstDayTransitionMessage() : BaseMessage(MessageType.FirstDayTransition);

public sealed class StartFirstDayMessage() : BaseMessage(MessageType.StartFirstDay);

public sealed class StartNightTransitionMessage() : BaseMessage(MessageType.StartNightTransition);

public sealed class StartNightMessage() : BaseMessage(MessageType.StartNight);

public sealed class StartDayTransitionMessage() : BaseMessage(MessageType.StartDayTransition)
{
    public List<int> DeadPositions = [];

    /// <summary>
    /// The dead seats fill the whole body, and their number follows from its length. A night
    /// without deaths is an empty list.
    /// </summary>
    protected override void Fields(ref Wire wire) => wire.EachPlusOne(DeadPositions);
}

public sealed class StartDayMessage() : BaseMessage(MessageType.StartDay);

public sealed class StartDiscussionMessage() : BaseMessage(MessageType.StartDiscussion);

public sealed class StartVotingMessage() : BaseMessage(MessageType.StartVoting)
{
    public int TimeRemainingSeconds;

    /// <summary>
    /// The seconds go raw, unlike the ids and seats sent through PlusOne: 30 seconds travel as 30.
    /// Changing only one side to PlusOne would put the time off by one.
    /// </summary>
    protected override void Fields(ref Wire wire) => wire.Raw(ref TimeRemainingSeconds);
}

public sealed class StartDefenseTransitionMessage() : SeatMessage(MessageType.StartDefenseTransition);

public sealed class StartDefenseMessage() : BaseMessage(MessageType.StartDefense);

public sealed class StartJudgementMessage() : BaseMessage(MessageType.StartJudgement);

public sealed class FullMoonNightMessage() : BaseMessage(MessageType.FullMoonNight);

public sealed class OneDayBeforeStalemateMessage() : BaseMessage(MessageType.OneDayBeforeStalemate);

public sealed class UserDisconnectedMessage() : SeatMessage(MessageType.UserDisconnected);

/// <summary>A numbered notice, which the client shows in its own language.</summary>
public sealed class StringTableMessage() : BaseMessage(MessageType.StringTableMessage)
{
    public int StringTableId;

    /// <summary>
    /// The id is sent one higher, so notice 0 travels as 1. Only the number is sent, so both sides
    /// must agree on what it refers to.
    /// </summary>
    protected override void Fields(ref Wire wire) => wire.PlusOne(ref StringTableId);
}
