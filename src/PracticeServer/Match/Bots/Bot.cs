namespace Hollowmere.PracticeServer;

/// <summary>
/// A player without a client. It is told what a human in its seat would be told, and acts by the same messages. Its parts share one
/// <see cref="BotMind"/>.
/// </summary>
sealed class Bot
{
    readonly BotMind mind;

    public Bot(BotMind mind, Court court)
    {
        this.mind = mind;
        (Votes, Night, Talk) = (new(mind, court), new(mind), new(mind, court));
        Answers = new(mind, Talk, Night);
    }

    public Seat Seat => mind.Seat;
    public BotFindings Findings => mind.Findings;
    public BotVotes Votes { get; }
    public BotNight Night { get; }
    public BotTalk Talk { get; }
    public BotAnswers Answers { get; }

    public void Hear(Server.BaseMessage message)
    {
        var (village, suspicions) = (mind.Village, mind.Suspicions);
        switch (message)
        {
            case Server.WhoDiedAndHowMessage death:
                suspicions.LearnFromDeath(village.Seats[death.Position], village.Rules.Roles[death.Role]);
                break;
            case Server.TellJudgementVotesMessage vote when village.At(vote.Position) is { } juror:
                suspicions.NoteVerdict(juror, village.OnTrial!, (Verdict)vote.Vote);
                break;
            case Server.MayorRevealedMessage mayor:
                // As long as a turncoat lives, it may be the Mayor.
                var isProof = !village.Living.Any(seat => seat.TraitorTo is not null);
                suspicions.Blame(village.Seats[mayor.Position], isProof ? -3 * Suspicions.Proven : -1);
                break;
            case Server.VIPPlayerMessage guest: suspicions.Blame(village.Seats[guest.Position], -3 * Suspicions.Proven); break;
            case Server.TrialNotGuiltyMessage: Votes.NotePardon(village.OnTrial!); break;
            case Server.TellTownAmnesiacChangedRoleMessage news: suspicions.NoteReturnOf(news.Role); break;
            // Whoever carries the plague need not call on those who have caught it from others.
            case Server.PlagueSpreadMessage plague: Findings.Visited.Add(village.Seats[plague.Position]); break;
            case Server.UserVotedMessage vote: Votes.NoteVote(vote.SourcePosition, vote.TargetPosition); break;
            case Server.UserChangedVoteMessage vote: Votes.NoteVote(vote.SourcePosition, vote.TargetPosition); break;
            case Server.MafiaTargetingMessage { TargetInfo: var choice }: Night.NoteChoice(choice); break;
            case var _ when village.Phase == Phase.Night: Findings.Note(message); break;
        }
    }

    public void WakeUp()
    {
        mind.Spared.Clear();
        Talk.WakeUp();
        Answers.WakeUp();
        Night.WakeUp();
        Findings.Review();
        if (Seat.IsAlive && !mind.Story.IsHonest) mind.Story.MakeUpAFinding(mind.Strangers);
    }

    public void WriteWill() => mind.Story.WriteWill();

    /// <summary>Learns from a dead townsperson's will, and believes it.</summary>
    public void ReadWill(Seat author, IEnumerable<Remark> findings)
    {
        mind.Suspicions.Blame(author, -1 - mind.Suspicions[author]);
        foreach (var finding in findings) mind.Suspicions.Weigh(author, finding with { Claim = null });
    }

    /// <summary>The most suspect of those whose claim to this role has a flaw; null if none has.</summary>
    public Seat? Pretender(int claim) => mind.Suspicions.Pretender(claim);

    public bool SmellsAFool(Seat other) => mind.SmellsAFool(other);

    /// <summary>The role that it has heard them claim.</summary>
    public int? ClaimOf(Seat other) => mind.Suspicions.Claims.TryGetValue(other, out var claim) ? claim : null;
}
