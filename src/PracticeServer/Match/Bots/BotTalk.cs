namespace Hollowmere.PracticeServer;

/// <summary>What one bot says by itself: findings, opinions, a defence, last words, and its sighs among the dead.</summary>
sealed class BotTalk(BotMind mind, Court court)
{
    const int Taunts = 2;

    Seat? accusedToday;

    /// <summary>Whether it is a dead Medium that talks to a living human tonight. A Medium can do that only once.</summary>
    public bool CallsOnAHuman => mind.Seat.Tonight.SeanceHost is { Human: not null };

    public bool HasProof => mind.Findings.Untold.Exists(finding => finding is { Gist: Gist.Proof, About.IsAlive: true });

    public bool HasNews => mind.Findings.Untold.Exists(finding => finding.About is not { IsAlive: false });

    /// <summary>Something has befallen it in the night.</summary>
    public bool HasTale => mind.Findings.Untold.Exists(finding => finding.About is null);

    /// <summary>Somebody among the living has talked to this ghost tonight.</summary>
    public bool IsConsulted { get; set; }

    public void WakeUp()
    {
        accusedToday = null;
        IsConsulted = false;
    }

    /// <summary>Its weightiest finding. To share one is to say what role it has, so small ones wait until that is known.</summary>
    public Remark? ShareFinding()
    {
        var untold = mind.Findings.Untold;
        untold.RemoveAll(finding => finding.About is { IsAlive: false });
        if (untold.MinBy(Weightiness) is not { } best) return null;
        untold.Remove(best);
        if (mind.Story.HasClaimed || best.About is null) return best;
        var role = mind.Story.Role;
        // A liar who has just thought of a better role cannot have found this out with it.
        return mind.Story.Claim(best) is var told && told.Claim == role ? told : new("intro") { Claim = told.Claim };

        static (bool, bool, bool) Weightiness(Remark finding) =>
            (finding.Gist != Gist.Proof, finding.About is not null, finding.Gist == Gist.Nothing);
    }

    public Remark? GiveOpinion()
    {
        if (mind.Jokes(0.35, 0.04)) return new("fool", Gist: Gist.Oddity);
        if (mind.Suspects.MaxBy(mind.Grudge) is not { } suspect) return null;
        var reasons = mind.Suspects.Where(other => mind.Grudge(other) > 0.5).OrderByDescending(mind.Grudge).Select(mind.Reason);
        if (reasons.OfType<Remark>().FirstOrDefault() is { } reason && mind.Random.Chance(0.7)) return reason;
        // Whom it has named today it does not name again.
        var accusation = suspect == accusedToday ? null : mind.Accusing(suspect);
        if (mind.Grudge(suspect) > 2 && mind.Random.Chance(0.5)) return accusation;
        // Humans are asked first, to draw them into the talk.
        if (mind.Random.Chance(0.6) && mind.Strangers.Where(IsUnknown).MaxBy(other => mind.Grudge(other) + (other.Human is null ? 0 : 1))
            is { } quiet) return Asking(quiet);
        return mind.Grudge(suspect) > 0.2 ? accusation : new("musing");
    }

    /// <summary>Says what is wrong with a role that somebody has just claimed.</summary>
    public Remark? Contradict(Seat claimant) =>
        mind.IsFriend(claimant) || mind.Reason(claimant) is not { Disputed: not null } flaw ? null : flaw;

    /// <summary>Notes what it has said of somebody, and stands by it for the rest of the day.</summary>
    public void Spoke(Remark remark)
    {
        if (remark.Topic is "sure" or "hunch") accusedToday = remark.About;
        var speaksForThem = remark is { Gist: Gist.Vouch } or { Topic: "doubt" or "fair" or "thanks" };
        if (speaksForThem && remark.About is { } other && court.AccusedBy(mind.Seat) != other) mind.Spared.Add(other);
    }

    public void Taunt()
    {
        if (mind.Strangers.MaxBy(mind.Grudge) is { } victim)
            mind.Act(new Client.TauntTargetMessage(victim.Position, subTarget: 1, mind.Random.Next(Taunts)));
    }

    public Remark Defend() => mind.Jokes(0.4, 0.06) ? new("fool.trial", Gist: Gist.Oddity) : mind.Story.Claim(new("defence"));

    public Remark Testify() => mind.Findings.Entries.Count > 0 ? mind.Findings.Entries[^1].Finding
        : new(mind.Village.Phase == Phase.Night ? "jail.plea" : "plea");

    /// <summary>Null if all lines for it have been used in this match: the same last words from two players would sound wrong.</summary>
    public Remark? LastWords()
    {
        var topic = mind.Seat.Is(RoleIds.Jester) ? "last.fool"
            : mind.Seat.Side.IsEvil() && mind.Random.Chance(0.6) ? "last.evil" : "last.good";
        return mind.Speech.IsUsedUp(topic) ? null : new(topic);
    }

    /// <summary>
    /// What a ghost says unasked: a proof, a message to the human on whom a dead Medium calls, or a sigh. Once a Medium has talked to it,
    /// it no longer sighs.
    /// </summary>
    public Remark? Sigh() => HasProof ? ShareFinding() : CallsOnAHuman ? TellAll() : IsConsulted ? null : new("ghost");

    public Remark TellAll() => HasProof ? ShareFinding()!
        : mind.Strangers.MaxBy(mind.Grudge) is not { } suspect || mind.Grudge(suspect) < 0.3 ? new("ghost.blind")
        : mind.Accusing(suspect);

    bool IsUnknown(Seat other) =>
        !mind.Suspicions.Claims.ContainsKey(other) && !mind.Suspicions.WasAsked(other) && !other.Has(Mark.Revealed);

    Remark Asking(Seat other)
    {
        var question = new Remark("ask", other, Gist.Question);
        mind.Suspicions.Weigh(mind.Seat, question);
        return question;
    }
}
