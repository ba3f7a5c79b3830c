/*
 * Describes the messages of a trial: who has voted, changed or withdrawn a vote, how each voted,
 * and the outcome. The first three name only a seat, so the vote itself stays unknown until
 * TellJudgementVotesMessage.
 */
namespace Hollowmere.Protocol.Server;

public sealed class JudgementVotedMessage() : SeatMessage(MessageType.JudgementVoted);

public sealed class ChangedJudgementVoteMessage() : SeatMessage(MessageType.ChangedJudgementVote);

public sealed class CanceledJudgementVoteMessage() : SeatMessage(MessageType.CanceledJudgementVote);

/// <summary>The vote is a <see cref="Verdict"/>.</summary>
public sealed class TellJudgementVotesMessage() : BaseMessage(MessageType.TellJudgementVotes)
{
    public int Position;
    public int Vote;

    protected override void Fields(ref Wire wire)
    {
        wire.Seat(ref Position);
        // The verdict's number goes raw, so the values of Verdict are part of the protocol.
        wire.Raw(ref Vote);
    }
}

public sealed class TrialGuiltyMessage() : BaseMessage(MessageType.TrialGuilty)
{
    public int GuiltyVoteCount;
    public int InnocentVoteCount;

    protected override void Fields(ref Wire wire)
    {
        // Guilty votes come first, and only the order tells the two counts apart. A count of 0
        // travels as 1.
        wire.PlusOne(ref GuiltyVoteCount);
        wire.PlusOne(ref InnocentVoteCount);
    }
}

public sealed class TrialNotGuiltyMessage() : BaseMessage(MessageType.TrialNotGuilty)
{
    public int GuiltyVoteCount;
    public int InnocentVoteCount;

    protected override void Fields(ref Wire wire)
    {
        // The same layout as for a guilty outcome; the message type alone tells which it was.
        wire.PlusOne(ref GuiltyVoteCount);
        wire.PlusOne(ref InnocentVoteCount);
    }
}

public sealed class LynchUserMessage() : BaseMessage(MessageType.LynchUser);
