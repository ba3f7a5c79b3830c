namespace Hollowmere.PracticeServer;

/// <summary>Whom one bot accuses, and how it judges.</summary>
sealed class BotVotes(BotMind mind, Court court)
{
    /// <summary>How few are left when one more mistake would be the last.</summary>
    const int Few = 4;

    /// <summary>How much doubt a townsperson needs to convict. A villain is content with less, but not so much that it shows.</summary>
    const double Conviction = 2.5;
    const double VillainsConviction = Conviction - 1;

    /// <summary>How much the others' votes sway it.</summary>
    readonly double herding = mind.Random.Between(1.5, 3.5);
    readonly Dictionary<Seat, int> pardonedOn = [];

    Seat Self => mind.Seat;
    Village Village => mind.Village;

    bool IsShowdown => Village.Living.Count() <= Few;

    /// <summary>
    /// Accuses whom it likes least, the more readily the more others do and the later it gets, but less so after each pardon of the day.
    /// With few left it must be one of them, so somebody is always accused: whoever remains once the pardoned are taken away.
    /// </summary>
    public void Consider()
    {
        var lateness = 1 - Village.SecondsLeft / Village.Seconds(Timings.Voting);
        var (current, best) = (court.AccusedBy(Self), mind.Strangers.Where(MayAccuse).MaxBy(Appeal));
        if (best is null || best == current || mind.SmellsAFool(best)) return;
        if (!IsShowdown && Appeal(best) < 1.6 - 3 * lateness + 1.5 * pardonedOn.Values.Count(day => day == Village.Day)) return;
        if (current is not null && Appeal(best) < Appeal(current) + 0.3) return;
        if (court.VotesAgainst(best) == 0 && !Self.Has(Mark.Silenced)) mind.Speech.Answer(Self, Accuse(best));
        if (Village.Day > 3 || IsShowdown || mind.Grudge(best) > Suspicions.Proven) RevealAsMayor();
        mind.Act(new Client.VoteTargetMessage(best.Position));
    }

    public void Judge(Seat accused, bool hasSpoken)
    {
        var doubt = Doubt(accused) + (hasSpoken ? 0 : 1) + mind.Random.Between(-0.9, 0.9) + Village.Day * 0.2 + Village.QuietDays;
        var bar = Self.Side.IsEvil() ? VillainsConviction : Conviction;
        // A bot gives up a teammate who is as good as convicted: defending them would only make it suspect itself. With a lover it would
        // die.
        var isGuilty = accused == Self.Lover ? false
            : mind.IsFriend(accused) ? mind.Suspicions[accused] > 2 && mind.Random.Chance(0.7)
            : mind.SmellsAFool(accused) ? false
            : !IsShowdown ? doubt > bar
            : Self.Side.IsEvil() || mind.Strangers.Without(accused).All(other => Doubt(other) <= Doubt(accused));
        // Some who cannot make up their mind abstain.
        if (!IsShowdown && Math.Abs(doubt - bar) < 0.3 && mind.Random.Chance(0.3)) return;
        if (!Self.Has(Mark.Silenced) && Reaction(accused, isGuilty) is { } reaction) mind.Speech.Add(Self, () => reaction);
        if (!isGuilty) mind.Spared.Add(accused);
        mind.Act(isGuilty ? new Client.VoteGuiltyMessage() : new Client.VoteInnocentMessage());
    }

    /// <summary>It accuses nobody whom it has spared today, and a townsperson nobody who is known to be honest.</summary>
    bool MayAccuse(Seat other) => Court.CanBeAccused(other) && !mind.Spared.Contains(other)
        && (Self.Side != Side.Town || mind.Suspicions[other] > -Suspicions.Proven);

    public void RevealAsMayor()
    {
        if (Self.Is(RoleIds.Mayor)) mind.Act(new Client.DayTargetMessage(Self.Position));
    }

    /// <summary>
    /// How much it wants to accuse somebody. It accuses nobody whom it would pardon, and a pardon holds for the next day too, unless there
    /// is proof by then. Days without a death make everybody readier to agree.
    /// </summary>
    double Appeal(Seat other) => Doubt(other)
        - (pardonedOn.GetValueOrDefault(other) == Village.Day - 1 ? 5 : 0)
        + Village.QuietDays + (herding + 2 * Village.QuietDays) * Following(other) / court.VotesNeeded;

    /// <summary>What is left of a grudge when all that speaks for somebody is held against it.</summary>
    double Doubt(Seat other) => mind.Grudge(other) - mind.Suspicions.CreditFor(other)
        - (mind.Suspicions.WasRight(other) ? 1.5 : 0) - (mind.Spared.Contains(other) ? 9 : 0);

    int Following(Seat other) => court.VotesAgainst(other) - mind.Suspicions.Confessed.Count(voter => court.AccusedBy(voter) == other);

    Remark Accuse(Seat suspect) => ByElimination(suspect) ?? mind.Reason(suspect)
        ?? new(mind.Grudge(suspect) > 1 || mind.Suspicions.Claims.ContainsKey(suspect) ? "vote" : "vote.hunch", suspect);

    /// <summary>
    /// With three left it says: "I believe the other, so it is you." It does not if somebody has said the opposite before.
    /// </summary>
    Remark? ByElimination(Seat suspect) => Village.Living.Without(Self).Without(suspect).ToList() is [var other]
        && mind.Speech.IsNew(Between(other, suspect)) ? Between(suspect, other) : null;

    static Remark Between(Seat suspect, Seat believed) => new("vote.last", suspect) { What = BotSpeech.CallName(believed) };

    Remark? Reaction(Seat accused, bool isGuilty) =>
        mind.SmellsAFool(accused) && mind.Speech.IsNew(new("fool.smelt", accused)) ? new("fool.smelt", accused)
        : isGuilty && mind.WouldUnmask(accused) ? mind.Unmask(accused)
        : isGuilty && mind.Reason(accused) is { } reason && mind.Random.Chance(0.5) ? reason
        : mind.Random.Chance(0.15) ? new(isGuilty ? "guilty" : "innocent", accused) : null;

    public void NotePardon(Seat accused)
    {
        mind.Spared.Add(accused);
        pardonedOn[accused] = Village.Day;
    }

    /// <summary>A human's vote is an accusation that bots take seriously.</summary>
    public void NoteVote(int source, int target)
    {
        if (Village.At(source) is { Human: not null } voter)
            mind.Suspicions.Weigh(voter, new("", Village.Seats[target], Gist.Suspicion) { IsCharge = true });
    }
}
