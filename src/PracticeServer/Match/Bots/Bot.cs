namespace Hollowmere.PracticeServer;

/// <summary>
/// A player without a client. It is told what a human in its seat would be told, and acts by the same messages.
/// Of other seats it looks only at what the town can see, and at its own league.
/// </summary>
sealed partial class Bot
{
    static readonly int[] Covers =
    [
        RoleIds.Doctor, RoleIds.Sheriff, RoleIds.Lookout, RoleIds.Escort, RoleIds.Medium, RoleIds.Bodyguard, RoleIds.Vigilante,
        RoleIds.Crusader, RoleIds.Tracker,
    ];

    readonly Village village;
    readonly Court court;
    readonly BotSpeech speech;
    readonly Action<Client.BaseMessage> act;
    readonly Suspicions suspicions;

    /// <summary>How much the others' votes sway it.</summary>
    readonly double herding;
    int? cover;

    public Bot(Seat seat, Village village, Court court, BotSpeech speech, RoomOnTheList room, Action<Client.BaseMessage> act)
    {
        (Seat, this.village, this.court, this.speech, this.act) = (seat, village, court, speech, act);
        suspicions = new(village, seat, room);
        Findings = new(village, seat, suspicions);
        herding = Random.Between(1.5, 3.5);
    }

    public Seat Seat { get; }
    public BotFindings Findings { get; }

    Random Random => village.Random;

    bool IsHonest => Seat.Side == Side.Town || Seat.Is(RoleIds.Survivor) || Seat.Is(RoleIds.GuardianAngel) || Seat.Is(RoleIds.Amnesiac);

    /// <summary>The role it tells the town. A convert or a traitor keeps to the town role that it knows.</summary>
    int Story => IsHonest ? Seat.Role.Id
        : cover ??= Seat.Roles[0].Faction == Factions.Town ? Seat.Roles[0].Id
        : Seat.Is(RoleIds.Executioner) ? RoleIds.Sheriff
        : Cover();

    /// <summary>A harmless role for which the list has room.</summary>
    int Cover(int? except = null) => Random.Shuffled(Covers).Where(role => role != except)
        .OrderBy(role => (!village.PossibleRoles.Contains(role), suspicions.IsTaken(role))).First();

    IEnumerable<Seat> Strangers => village.Living.Where(other => other != Seat && !IsFriend(other));

    /// <summary>Those against whom it may speak without contradicting itself.</summary>
    IEnumerable<Seat> Suspects => Strangers.Where(other => !spared.Contains(other) && !SmellsAFool(other));

    public void Hear(Server.BaseMessage message)
    {
        switch (message)
        {
            case Server.WhoDiedAndHowMessage death:
                suspicions.LearnFromDeath(village.Seats[death.Position], village.Rules.Roles[death.Role]);
                break;
            case Server.TellJudgementVotesMessage vote when village.At(vote.Position) is { } juror:
                suspicions.NoteVerdict(juror, village.OnTrial!, (Verdict)vote.Vote);
                break;
            case Server.MayorRevealedMessage mayor: suspicions.Blame(village.Seats[mayor.Position], -3 * Suspicions.Proven); break;
            case Server.VIPPlayerMessage guest: suspicions.Blame(village.Seats[guest.Position], -3 * Suspicions.Proven); break;
            case Server.TrialNotGuiltyMessage:
                spared.Add(village.OnTrial!);
                pardonedOn[village.OnTrial!] = village.Day;
                break;
            case Server.TellTownAmnesiacChangedRoleMessage news: suspicions.NoteReturnOf(news.Role); break;
            // Whoever carries the plague need not call on those who have caught it from others.
            case Server.PlagueSpreadMessage plague: Findings.Visited.Add(village.Seats[plague.Position]); break;
            case Server.UserVotedMessage vote: NoteVote(vote.SourcePosition, vote.TargetPosition); break;
            case Server.UserChangedVoteMessage vote: NoteVote(vote.SourcePosition, vote.TargetPosition); break;
            case Server.MafiaTargetingMessage { TargetInfo: var choice }: NoteChoice(choice); break;
            case var _ when village.Phase == Phase.Night: Findings.Note(message); break;
        }
    }

    public void WakeUp()
    {
        spared.Clear();
        hasAnsweredToday = false;
        accusedToday = null;
        isConsulted = false;
        proposal = null;
        leftAlone.Clear();
        Findings.Review();
        if (Seat.IsAlive && !IsHonest) MakeUpAFinding();
    }

    /// <summary>A dead townsperson's word is believed.</summary>
    public void ReadWill(Seat author, IEnumerable<Remark> findings)
    {
        suspicions.Blame(author, -1 - suspicions[author]);
        foreach (var finding in findings) suspicions.Weigh(author, finding with { Claim = null });
    }

    public void WriteWill()
    {
        var nights = Findings.Entries.TakeLast(5)
            .Select(entry => $"{speech.Word(new("will.night") { What = $"{entry.Night}" })} {speech.Word(entry.Finding)}");
        var heading = speech.Word(new("will.heading", Seat) { Claim = Story });
        act(new Client.SendLastWillMessage(string.Join('\n', nights.DefaultIfEmpty(speech.Word(new("will.empty"))).Prepend(heading))));
    }

    bool IsFriend(Seat other) => Seat.IsInLeagueWith(other) || other == Seat.Lover || IsOurGuest(other)
        || (Seat.Is(RoleIds.GuardianAngel) && other == Seat.Goal);

    bool IsOurGuest(Seat other) => other == village.GuestOfHonour && Seat.Side == Side.Town;

    /// <summary>How much it wants somebody hanged: a townsperson those it suspects, any other whoever is in its way.</summary>
    double Grudge(Seat other) => IsFriend(other) ? -10
        : suspicions[other] + (Seat.Is(RoleIds.Executioner) && other == Seat.Goal ? 4 : other == Seat.Rival ? 0.8 : 0);

    void MakeUpAFinding()
    {
        var victim = Seat.Is(RoleIds.Executioner) && Seat.Goal is { IsAlive: true } mark ? mark : Random.OneOf(Strangers);
        if (victim is null || Findings.Entries.Exists(entry => entry.Finding.About == victim)) return;
        // No bot makes up a finding against a human on the first two days: nobody should be hanged by a lie that early.
        var isBold = (victim.Human is null || village.Day > 2) && Random.Chance(victim == Seat.Goal ? 0.45 : 0.2);
        if (Story == RoleIds.Sheriff && isBold) Findings.Write(new("saw.suspicious", victim, Gist.Proof));
        else if (Story == RoleIds.Sheriff && victim != Seat.Goal)
            Findings.Write(new("saw.innocent", Random.OneOf(village.Living.Without(Seat)), Gist.Vouch));
        else if (Story == RoleIds.Lookout) Findings.Write(new("saw.nobody", victim));
        else if (Story is not (RoleIds.Sheriff or RoleIds.Medium or RoleIds.Vigilante)) Findings.Write(new("did.visit", victim));
    }
}
