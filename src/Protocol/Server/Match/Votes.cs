/*
 * Describes the votes to put someone on trial: cast, withdrawn or moved, and the mayor's reveal.
 * The voter comes first, then the target, and the weight last.
 */
namespace Hollowmere.Protocol.Server;

/// <summary>The count is the weight of this one vote. The seat 100 stands for an anonymous voter.</summary>
public sealed class UserVotedMessage() : BaseMessage(MessageType.UserVoted)
{
    public int SourcePosition;
    public int TargetPosition;
    public int VoteCount;

    protected override void Fields(ref Wire wire)
    {
        wire.Seat(ref SourcePosition);
        wire.Seat(ref TargetPosition);
        // The weight goes raw, not one higher: a vote that counts three times travels as 3.
        wire.Raw(ref VoteCount);
    }
}

public sealed class UserCanceledVoteMessage() : BaseMessage(MessageType.UserCanceledVote)
{
    public int SourcePosition;
    public int TargetPosition;
    public int VoteCount;

    protected override void Fields(ref Wire wire)
    {
        wire.Seat(ref SourcePosition);
        wire.Seat(ref TargetPosition);
        // The weight is sent again here, so the count to take back need not be remembered from the
        // first vote.
        wire.Raw(ref VoteCount);
    }
}

public sealed class UserChangedVoteMessage() : BaseMessage(MessageType.UserChangedVote)
{
    public int SourcePosition;
    public int TargetPosition;
    public int PreviousTargetPosition;
    public int VoteCount;

    protected override void Fields(ref Wire wire)
    {
        wire.Seat(ref SourcePosition);
        wire.Seat(ref TargetPosition);
        // The new target comes before the old one. Both have the same form, so exchanging them
        // would raise no error but would move the vote the wrong way.
        wire.Seat(ref PreviousTargetPosition);
        wire.Raw(ref VoteCount);
    }
}

public sealed class MayorRevealedMessage() : SeatMessage(MessageType.MayorRevealed);

public sealed class MayorRevealedAndAlreadyVotedMessage() : SeatMessage(MessageType.MayorRevealedAndAlreadyVoted);
