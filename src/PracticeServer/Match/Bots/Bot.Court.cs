namespace Hollowmere.PracticeServer;

sealed partial class Bot
{
    /// <summary>Those whom the town has pardoned today, or this bot has spoken up for.</summary>
    readonly HashSet<Seat> spared = [];
    int pardons;

    /// <summary>
    /// Accuses whom it likes least, the more readily the more others do and the later it gets, but less so after each pardon of the day.
    /// </summary>
    public void ConsiderVote()
    {
        var lateness = 1 - village.SecondsLeft / village.Seconds(Timings.Voting);
        var (current, best) = (court.AccusedBy(Seat), Strangers.Where(Court.CanBeAccused).Except(spared).MaxBy(Appeal));
        if (best is null || best == current || Appeal(best) < 1.2 - 3 * lateness + 1.5 * pardons) return;
        if (current is not null && Appeal(best) < Appeal(current) + 0.3) return;
        if (court.VotesAgainst(best) == 0 && !Seat.Has(Mark.Silenced))
            speech.Answer(this, new(Grudge(best) > 1 || suspicions.Claims.ContainsKey(best) ? "vote" : "vote.hunch", best));
        if (Seat.Is(RoleIds.Mayor) && (village.Day > 3 || Grudge(best) > Suspicions.Proven)) RevealAsMayor();
        act(new Client.VoteTargetMessage(best.Position));
    }

    public void Judge(Seat accused, bool hasSpoken)
    {
        var credit = suspicions.CreditFor(accused) + (suspicions.WasRight(accused) ? 1.5 : 0)
            + (spared.Contains(accused) ? 9 : 0);
        var doubt = Grudge(accused) - credit + (hasSpoken ? 0 : 1) + Random.Between(-0.9, 0.9) + village.Day * 0.1 + village.QuietDays;
        // A bot gives up a teammate who is as good as convicted: defending them would only make it suspect itself.
        var isGuilty = IsFriend(accused) ? suspicions[accused] > 2 && Random.Chance(0.7)
            : Seat.Side.IsEvil() ? doubt > -0.3 : doubt > 1.1;
        if (Math.Abs(doubt) < 0.3 && Random.Chance(0.3)) return;
        if (Random.Chance(0.15) && !Seat.Has(Mark.Silenced)) speech.Add(this, () => new(isGuilty ? "guilty" : "innocent", accused));
        act(isGuilty ? new Client.VoteGuiltyMessage() : new Client.VoteInnocentMessage());
    }

    public void RevealAsMayor()
    {
        if (Seat.Is(RoleIds.Mayor)) act(new Client.DayTargetMessage(Seat.Position));
    }

    /// <summary>Days without a death make everybody readier to agree.</summary>
    double Appeal(Seat other) =>
        Grudge(other) + village.QuietDays + (herding + 2 * village.QuietDays) * Following(other) / court.VotesNeeded;

    int Following(Seat other) => court.VotesAgainst(other) - suspicions.Confessed.Count(voter => court.AccusedBy(voter) == other);

    /// <summary>A human's vote is an accusation that bots take seriously.</summary>
    void NoteVote(int source, int target)
    {
        if (village.At(source) is { Human: not null } voter) suspicions.Weigh(voter, new("", village.Seats[target], Gist.Suspicion));
    }
}
