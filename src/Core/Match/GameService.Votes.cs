/*
 * Follows the vote from its opening through defense and judgement to the verdict. Each player's
 * VoteCount holds the votes against that player and is kept as a running sum, which the vote
 * messages raise or lower by the weight they carry. Handlers resolve the seats before they touch a
 * count. ResetVoting sets all counts to zero and is called when a defense begins and also at the
 * transition to night.
 */
using Hollowmere.Protocol.Server;
using static Hollowmere.Core.GameState;

namespace Hollowmere.Core;

public partial class GameService
{
    /// <summary>
    /// Added to the votes against the seat named by MayorRevealedAndAlreadyVotedMessage: a count of
    /// 4 becomes 6.
    /// </summary>
    const int ExtraVotesOfAMayor = 2;

    void FollowVotes()
    {
        InMatch<StartVotingMessage>(OnServerStartVoting);
        InMatch<UserVotedMessage>(OnServerUserVoted);
        InMatch<UserChangedVoteMessage>(OnServerUserChangedVote);
        InMatch<UserCanceledVoteMessage>(OnServerUserCanceledVote);
        InMatch<MayorRevealedMessage>(OnServerMayorRevealed);
        InMatch<MayorRevealedAndAlreadyVotedMessage>(message => PlayerAt(message.Position).VoteCount += ExtraVotesOfAMayor);
        InMatch<StartDefenseTransitionMessage>(OnServerStartDefenseTransition);
        InMatch<StartDefenseMessage>(_ => Begin(Phase.Defense, OnStartDefense));
        InMatch<StartJudgementMessage>(_ => Begin(Phase.Judgement, OnStartJudgement));
        InMatch<JudgementVotedMessage>(message => OnJudgementVoted.Raise(SeatOrAnonymous(message.Position)));
        InMatch<ChangedJudgementVoteMessage>(message => OnChangedJudgementVote.Raise(SeatOrAnonymous(message.Position)));
        InMatch<CanceledJudgementVoteMessage>(message => OnCanceledJudgementVote.Raise(SeatOrAnonymous(message.Position)));
        InMatch<TellJudgementVotesMessage>(message => OnTellJudgmentVotes.Raise(SeatOrAnonymous(message.Position), message.Vote));
        InMatch<TrialGuiltyMessage>(OnServerTrialGuilty);
        InMatch<TrialNotGuiltyMessage>(message =>
        {
            // The pardon is noted before the signal, so listeners can already read it from the
            // match.
            Match.IsAccusedPardoned = true;
            OnInnocent.Raise(message.InnocentVoteCount, message.GuiltyVoteCount);
        });
        // With nobody on trial the exception is thrown before the signal, so listeners always
        // receive a player.
        InMatch<LynchUserMessage>(_ => OnPlayerLynched.Raise(Match.PlayerOnTrial ?? throw new UnknownToTheMatch("trial")));
    }

    void OnServerStartVoting(StartVotingMessage message)
    {
        SetGamePhase(Phase.Voting);
        OnVoting.Raise(message.TimeRemainingSeconds);
    }

    void OnServerUserVoted(UserVotedMessage message)
    {
        // The voter may be anonymous, but the accused must be a seat of the match, since the count
        // is kept there.
        var (voter, accused) = (SeatOrAnonymous(message.SourcePosition), PlayerAt(message.TargetPosition));
        accused.VoteCount += message.VoteCount;
        OnUserVoted.Raise(voter, accused.Position);
    }

    void OnServerUserChangedVote(UserChangedVoteMessage message)
    {
        var voter = SeatOrAnonymous(message.SourcePosition);
        var (spared, accused) = (PlayerAt(message.PreviousTargetPosition), PlayerAt(message.TargetPosition));
        // The weight moves from one seat to the other: with a weight of 3, counts of 5 and 1
        // become 2 and 4.
        spared.VoteCount -= message.VoteCount;
        accused.VoteCount += message.VoteCount;
        OnUserChangedVote.Raise(voter, spared.Position, accused.Position);
    }

    void OnServerUserCanceledVote(UserCanceledVoteMessage message)
    {
        var (voter, spared) = (SeatOrAnonymous(message.SourcePosition), PlayerAt(message.TargetPosition));
        // This takes back the same weight that the vote added, so the message must carry the
        // voter's weight and not simply 1.
        spared.VoteCount -= message.VoteCount;
        OnUserCanceledVote.Raise(voter, spared.Position);
    }

    void OnServerMayorRevealed(MayorRevealedMessage message)
    {
        var mayor = PlayerAt(message.Position);
        // The local mayor has the role already and only uses up the ability. For another player
        // the role becomes known through this message.
        if (mayor == Me) mayor.AbilitiesRemaining = 0;
        else mayor.CurrentRole = RoleOf(RoleIds.Mayor);
        mayor.Tags.Set(PlayerTag.Revealed);
        OnMayorRevealed.Raise(mayor.Position);
    }

    void OnServerStartDefenseTransition(StartDefenseTransitionMessage message)
    {
        Match.TrialPosition = Seat(message.Position);
        // The counts go back to zero before Begin raises its signal, so the defense starts with an
        // empty tally.
        ResetVoting();
        Begin(Phase.DefenseTransition, OnDefenseTransition);
    }

    void OnServerTrialGuilty(TrialGuiltyMessage message)
    {
        SetGamePhase(Phase.LastWords);
        OnGuilty.Raise(message.InnocentVoteCount, message.GuiltyVoteCount);
    }

    void ResetVoting()
    {
        foreach (var player in Match.Players) player.VoteCount = 0;
        // The local choice has to go together with the counts. If it stayed, CancelVoteForPlayer
        // would send a vote for a seat from an earlier round.
        Me.VoteTarget = null;
    }
}
