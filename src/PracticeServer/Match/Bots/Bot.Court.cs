namespace Hollowmere.PracticeServer;

sealed partial class Bot
{
    /// <summary>With so few left, one more mistake is the last.</summary>
    const int Few = 4;

    /// <summary>How much doubt a townsperson needs to convict. A villain is content with less, but not so much that it shows.</summary>
    const double Conviction = 2.5;
    const double VillainsConviction = Conviction - 1;

    /// <summary>Those whom the town has pardoned today, or this bot has spoken up for.</summary>
    readonly HashSet<Seat> spared = [];
    readonly Dictionary<Seat, int> pardonedOn = [];

    bool IsShowdown => village.Living.Count() <= Few;

    /// <summary>
    /// Accuses whom it likes least, the more readily the more others do and the later it gets, but less so after each pardon of the day.
    /// With few left it must be one of them, so somebody is always accused: whoever remains once the pardoned are taken away.
    /// </summary>
    public void ConsiderVote()
    {
        var lateness = 1 - village.SecondsLeft / village.Seconds(Timings.Voting);
        var (current, best) = (court.AccusedBy(Seat), Strangers.Where(MayAccuse).MaxBy(Appeal));
        if (best is null || best == current || SmellsAFool(best)) return;
        if (!IsShowdown && Appeal(best) < 1.6 - 3 * lateness + 1.5 * pardonedOn.Values.Count(day => day == village.Day)) return;
        if (current is not null && Appeal(best) < Appeal(current) + 0.3) return;
        if (court.VotesAgainst(best) == 0 && !Seat.Has(Mark.Silenced)) speech.Answer(this, Accuse(best));
        if (Seat.Is(RoleIds.Mayor) && (village.Day > 3 || Grudge(best) > Suspicions.Proven)) RevealAsMayor();
        act(new Client.VoteTargetMessage(best.Position));
    }

    public void Judge(Seat accused, bool hasSpoken)
    {
        var doubt = Doubt(accused) + (hasSpoken ? 0 : 1) + Random.Between(-0.9, 0.9) + village.Day * 0.2 + village.QuietDays;
        var bar = Seat.Side.IsEvil() ? VillainsConviction : Conviction;
        // A bot gives up a teammate who is as good as convicted: defending them would only make it suspect itself.
        var isGuilty = IsFriend(accused) ? suspicions[accused] > 2 && Random.Chance(0.7)
            : SmellsAFool(accused) ? false
            : !IsShowdown ? doubt > bar
            : Seat.Side.IsEvil() || Strangers.Without(accused).All(other => Doubt(other) <= Doubt(accused));
        // Some who cannot make up their mind abstain.
        if (!IsShowdown && Math.Abs(doubt - bar) < 0.3 && Random.Chance(0.3)) return;
        if (!Seat.Has(Mark.Silenced) && Reaction(accused, isGuilty) is { } reaction) speech.Add(this, () => reaction);
        if (!isGuilty) spared.Add(accused);
        act(isGuilty ? new Client.VoteGuiltyMessage() : new Client.VoteInnocentMessage());
    }

    /// <summary>Nobody whom it has spared today; and a townsperson never accuses one who is known to be honest.</summary>
    bool MayAccuse(Seat other) => Court.CanBeAccused(other) && !spared.Contains(other)
        && (Seat.Side != Side.Town || suspicions[other] > -Suspicions.Proven);

    public void RevealAsMayor()
    {
        if (Seat.Is(RoleIds.Mayor)) act(new Client.DayTargetMessage(Seat.Position));
    }

    /// <summary>
    /// Whoever it would pardon it does not accuse. A pardon holds for the next day too, unless there is proof by then. Days without a
    /// death make everybody readier to agree.
    /// </summary>
    double Appeal(Seat other) => Doubt(other)
        - (pardonedOn.GetValueOrDefault(other) == village.Day - 1 ? 5 : 0)
        + village.QuietDays + (herding + 2 * village.QuietDays) * Following(other) / court.VotesNeeded;

    /// <summary>What is left of a grudge when all that speaks for somebody is held against it.</summary>
    double Doubt(Seat other) => Grudge(other) - suspicions.CreditFor(other)
        - (suspicions.WasRight(other) ? 1.5 : 0) - (spared.Contains(other) ? 9 : 0);

    int Following(Seat other) => court.VotesAgainst(other) - suspicions.Confessed.Count(voter => court.AccusedBy(voter) == other);

    Remark Accuse(Seat suspect) => ByElimination(suspect) ?? Reason(suspect)
        ?? new(Grudge(suspect) > 1 || suspicions.Claims.ContainsKey(suspect) ? "vote" : "vote.hunch", suspect);

    /// <summary>With three left: "I believe the other, so it is you." Not the day after it has said so the other way round.</summary>
    Remark? ByElimination(Seat suspect) => village.Living.Without(Seat).Without(suspect).ToList() is [var other]
        && speech.IsNew(Between(other, suspect)) ? Between(suspect, other) : null;

    static Remark Between(Seat suspect, Seat believed) => new("vote.last", suspect) { What = BotSpeech.CallName(believed) };

    Remark? Reaction(Seat accused, bool isGuilty) =>
        SmellsAFool(accused) && speech.IsNew(new("fool.smelt", accused)) ? new("fool.smelt", accused)
        : isGuilty && IsRobbedBy(accused) ? Unmask(accused)
        : isGuilty && Reason(accused) is { } reason && Random.Chance(0.5) ? reason
        : Random.Chance(0.15) ? new(isGuilty ? "guilty" : "innocent", accused) : null;

    /// <summary>A human's vote is an accusation that bots take seriously.</summary>
    void NoteVote(int source, int target)
    {
        if (village.At(source) is { Human: not null } voter) suspicions.Weigh(voter, new("", village.Seats[target], Gist.Suspicion));
    }
}
