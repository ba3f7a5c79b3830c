/*
 * Keeps the tally of accusations and leads the accused through defence, judgement and verdict.
 * Vote messages carry a weight that is added to or taken from the VoteCount of the accused, not of
 * the voter. The defence transition stores the accused's seat in TrialPosition, and the hanging
 * later relies on it. Judgement votes change nothing here and are registered for their listeners.
 */
using Hollowmere.Protocol.Server;
using static Hollowmere.Core.GameState;

namespace Hollowmere.Core;

/// <summary>Accusations, the trial and its verdict.</summary>
sealed class Votes(RunningMatch match, IGameService game)
{
    const int ExtraVotesOfAMayor = 2;

    public void Follow()
    {
        match.OnceDealt<StartVotingMessage>(OnServerStartVoting);
        match.OnceDealt<UserVotedMessage>(message => match.PlayerAt(message.TargetPosition).VoteCount += message.VoteCount);
        match.OnceDealt<UserChangedVoteMessage>(OnServerUserChangedVote);
        match.OnceDealt<UserCanceledVoteMessage>(message => match.PlayerAt(message.TargetPosition).VoteCount -= message.VoteCount);
        match.OnceDealt<MayorRevealedMessage>(OnServerMayorRevealed);
        // These votes come on top of what was counted before: a tally of 4 at the named seat
        // becomes 6.
        match.OnceDealt<MayorRevealedAndAlreadyVotedMessage>(message =>
            match.PlayerAt(message.Position).VoteCount += ExtraVotesOfAMayor);
        match.OnceDealt<JudgementVotedMessage>();
        match.OnceDealt<ChangedJudgementVoteMessage>();
        match.OnceDealt<CanceledJudgementVoteMessage>();
        match.OnceDealt<TellJudgementVotesMessage>();
        match.OnceDealt<StartDefenseTransitionMessage>(OnServerStartDefenseTransition);
        match.OnceDealt<StartDefenseMessage>(_ => Begin(Phase.Defense, game.OnStartDefense));
        match.OnceDealt<StartJudgementMessage>(_ => Begin(Phase.Judgement, game.OnStartJudgement));
        match.OnceDealt<TrialGuiltyMessage>(_ => game.SetGamePhase(Phase.LastWords));
        match.OnceDealt<TrialNotGuiltyMessage>(_ => OnServerTrialNotGuilty());
        match.OnceDealt<LynchUserMessage>(_ => OnServerLynchUser());
    }

    void Begin(Phase phase, Signal announcement)
    {
        game.SetGamePhase(phase);
        announcement.Raise();
    }

    void OnServerStartVoting(StartVotingMessage message)
    {
        game.SetGamePhase(Phase.Voting);
        game.OnVoting.Raise(message.TimeRemainingSeconds);
    }

    void OnServerUserChangedVote(UserChangedVoteMessage message)
    {
        // Both seats are found before either tally changes, so an unknown one leaves both as they
        // were. With a weight of 3, tallies of 5 and 1 become 2 and 4.
        var (spared, accused) = (match.PlayerAt(message.PreviousTargetPosition), match.PlayerAt(message.TargetPosition));
        spared.VoteCount -= message.VoteCount;
        accused.VoteCount += message.VoteCount;
    }

    void OnServerMayorRevealed(MayorRevealedMessage message)
    {
        var mayor = match.PlayerAt(message.Position);
        // The local player's role stays as it is and just loses its remaining uses; for another
        // player, the reveal is what tells the role.
        if (mayor == match.Me) mayor.AbilitiesRemaining = 0;
        else mayor.CurrentRole = match.RoleOf(RoleIds.Mayor);
        mayor.Tags.Set(PlayerTag.Revealed);
    }

    void OnServerStartDefenseTransition(StartDefenseTransitionMessage message)
    {
        // Stored before Begin raises the signal, so its listeners can already read who is on
        // trial.
        match.State.TrialPosition = match.PlayerAt(message.Position).Position;
        match.State.ResetVoting();
        Begin(Phase.DefenseTransition, game.OnDefenseTransition);
    }

    void OnServerTrialNotGuilty()
    {
        match.State.IsAccusedPardoned = true;
        // Phases sets this count back to 0 at daybreak.
        match.State.PardonsToday++;
    }

    void OnServerLynchUser()
    {
        // The handler takes the seat from TrialPosition, so the defence transition must have come
        // first. An unknown seat throws here, before the hanging is recorded.
        var hanged = match.PlayerAt(match.State.TrialPosition);
        match.State.IsAccusedHanged = true;
        game.OnPlayerLynched.Raise(hanged);
    }
}
