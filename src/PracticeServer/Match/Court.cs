namespace Hollowmere.PracticeServer;

/// <summary>A day's business: discussion, accusations, trials, and perhaps an execution.</summary>
sealed class Court(Village village)
{
    const int MayorsWeight = 3;

    /// <summary>The shortest time to vote after a trial. Even after a pardon in the last second, somebody else can be accused.</summary>
    const double LeastSecondsToVote = 10;

    readonly Dictionary<Seat, Seat> accusations = [];
    readonly Dictionary<Seat, Verdict> verdicts = [];

    public int VotesNeeded => village.Living.Count() / 2 + 1;

    public Seat? AccusedBy(Seat voter) => accusations.GetValueOrDefault(voter);

    public int VotesAgainst(Seat seat) => accusations.Where(vote => vote.Value == seat).Sum(vote => WeightOf(vote.Key));

    public static bool CanBeAccused(Seat seat) => seat is { IsAlive: true, Presence: not Presence.Gone } && !seat.Has(Mark.Blessed);

    public static Server.StartVotingMessage VotingFor(double seconds, int pace) =>
        new() { TimeRemainingSeconds = Math.Clamp((int)seconds / pace, 1, byte.MaxValue) };

    public IEnumerable<Wait> Play()
    {
        village.Enter(Phase.Discussion, new Server.StartDiscussionMessage());
        ModeExtras.NameRivals(village);
        yield return village.Pause(Timings.Discussion);
        double secondsLeft = village.Seconds(Timings.Voting);
        for (var trial = 0; trial < village.Setup.Mode.TrialCount; trial++)
        {
            OpenVoting(secondsLeft);
            yield return Wait.Until(() => village.OnTrial is not null || village.SecondsLeft <= 0);
            if (village.OnTrial is not { } accused) yield break;
            secondsLeft = Math.Max(LeastSecondsToVote, Math.Ceiling(village.SecondsLeft));
            yield return Wait.For(Try(accused));
            village.OnTrial = null;
            if (!accused.IsAlive) yield break;
        }
    }

    /// <summary>Accusing the same one again takes the accusation back.</summary>
    public void Accuse(Seat voter, Seat? target)
    {
        if (village.Phase != Phase.Voting || village.OnTrial is not null || !voter.IsAlive || target is null || target == voter) return;
        var (before, source, weight) = (AccusedBy(voter), Shown(voter), WeightOf(voter));
        if (before == target)
        {
            accusations.Remove(voter);
            village.Seats.Tell(new Server.UserCanceledVoteMessage
            {
                SourcePosition = source, TargetPosition = target.Position, VoteCount = weight,
            });
            return;
        }
        if (!CanBeAccused(target)) return;
        accusations[voter] = target;
        village.Seats.Tell(before is null
            ? new Server.UserVotedMessage { SourcePosition = source, TargetPosition = target.Position, VoteCount = weight }
            : new Server.UserChangedVoteMessage
            {
                SourcePosition = source, TargetPosition = target.Position, PreviousTargetPosition = before.Position, VoteCount = weight,
            });
        if (VotesAgainst(target) >= VotesNeeded) village.OnTrial = target;
    }

    /// <summary>Giving the same verdict again takes it back.</summary>
    public void Judge(Seat juror, Verdict verdict)
    {
        if (village.Phase != Phase.Judgement || !juror.IsAlive || juror == village.OnTrial) return;
        var (before, position) = (VerdictOf(juror), Shown(juror));
        verdicts[juror] = before == verdict ? Verdict.Abstained : verdict;
        village.Seats.Tell(before == Verdict.Abstained ? new Server.JudgementVotedMessage { Position = position }
            : before == verdict ? new Server.CanceledJudgementVoteMessage { Position = position }
            : new Server.ChangedJudgementVoteMessage { Position = position });
    }

    public void Withdraw(Seat voter)
    {
        Accuse(voter, AccusedBy(voter));
        if (VerdictOf(voter) != Verdict.Abstained) Judge(voter, VerdictOf(voter));
    }

    public void RevealMayor(Seat mayor)
    {
        if (!village.IsDaylight || !mayor.IsAlive || mayor.Has(Mark.Revealed)) return;
        mayor.Set(Mark.Revealed);
        village.Seats.Tell(new Server.MayorRevealedMessage { Position = mayor.Position });
        if (village.Phase != Phase.Voting || AccusedBy(mayor) is not { } target) return;
        village.Seats.Tell(new Server.MayorRevealedAndAlreadyVotedMessage { Position = target.Position });
        if (VotesAgainst(target) >= VotesNeeded) village.OnTrial ??= target;
    }

    static int WeightOf(Seat seat) => seat.Has(Mark.Revealed) ? MayorsWeight : 1;

    int Shown(Seat voter) => village.Setup.IsVotingSilent ? GameState.Anonymous : voter.Position;

    Verdict VerdictOf(Seat juror) => verdicts.GetValueOrDefault(juror, Verdict.Abstained);

    void OpenVoting(double seconds)
    {
        accusations.Clear();
        verdicts.Clear();
        village.PhaseEndsAt = village.Clock.Time + seconds;
        village.Enter(Phase.Voting, VotingFor(seconds, village.Setup.Pace));
    }

    IEnumerable<Wait> Try(Seat accused)
    {
        village.Enter(Phase.DefenseTransition, new Server.StartDefenseTransitionMessage { Position = accused.Position });
        yield return village.Pause(Timings.DefenseTransition);
        // Nobody speaks for somebody who has gone.
        if (accused.Presence != Presence.Gone)
        {
            village.Enter(Phase.Defense, new Server.StartDefenseMessage());
            yield return village.Pause(Timings.Defense);
        }
        village.Enter(Phase.Judgement, new Server.StartJudgementMessage());
        yield return village.Pause(Timings.Judgement);

        var jury = village.Living.Without(accused).ToList();
        jury.ForEach(juror => village.Seats.Tell(new Server.TellJudgementVotesMessage
        {
            Position = Shown(juror), Vote = (int)VerdictOf(juror),
        }));
        var (guilty, innocent) = (Count(Verdict.Guilty), Count(Verdict.Innocent));
        if (guilty <= innocent)
        {
            village.Enter(Phase.Innocent, new Server.TrialNotGuiltyMessage { GuiltyVoteCount = guilty, InnocentVoteCount = innocent });
            yield return village.Pause(Timings.Innocent);
            yield break;
        }
        village.Enter(Phase.LastWords, new Server.TrialGuiltyMessage { GuiltyVoteCount = guilty, InnocentVoteCount = innocent });
        yield return village.Pause(Timings.LastWords);
        yield return Wait.For(DeathReport.Execute(village, accused, () => RewardThoseWhoWantedIt(accused, jury)));
        RoleSuccession.FillVacancies(village);

        int Count(Verdict verdict) => jury.Where(juror => VerdictOf(juror) == verdict).Sum(WeightOf);
    }

    void RewardThoseWhoWantedIt(Seat hanged, List<Seat> jury)
    {
        foreach (var executioner in village.LivingAs(RoleIds.Executioner).Where(seat => seat.Goal == hanged))
        {
            executioner.HasReachedGoal = true;
            executioner.Tell(new Server.ExecutionerCompletedGoalMessage());
        }
        if (!hanged.Is(RoleIds.Jester)) return;
        hanged.HasReachedGoal = true;
        hanged.Memory.Hauntable.AddRange(jury.Where(juror => VerdictOf(juror) != Verdict.Innocent));
        hanged.Tell(new Server.JesterCompletedGoalMessage { NonInnocentPositions = hanged.Memory.Hauntable.Positions() });
    }
}
