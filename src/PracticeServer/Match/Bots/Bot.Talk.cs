namespace Hollowmere.PracticeServer;

sealed partial class Bot
{
    const int Taunts = 2;

    bool hasClaimed;
    bool hasAnsweredToday;
    Seat? accusedToday;

    /// <summary>As a ghost: somebody among the living has talked to it tonight.</summary>
    bool isConsulted;

    /// <summary>As a dead Medium, whose one visit it is.</summary>
    public bool CallsOnAHuman => Seat.Tonight.SeanceHost is { Human: not null };

    public bool HasProof => Findings.Untold.Exists(finding => finding is { Gist: Gist.Proof, About.IsAlive: true });

    public bool HasNews => Findings.Untold.Exists(finding => finding.About is not { IsAlive: false });

    /// <summary>Something has befallen it in the night.</summary>
    public bool HasTale => Findings.Untold.Exists(finding => finding.About is null);

    public void Hear(Seat speaker, Remark remark)
    {
        if (village.Phase == Phase.Night)
        {
            HearInTheDark(speaker, remark);
            return;
        }
        if (!Seat.IsAlive || !speaker.IsAlive || village.Phase is < Phase.FirstDay or Phase.EndGame) return;
        suspicions.Weigh(speaker, remark);
        if (remark.Claim is not null && IsRobbedBy(speaker) && !hasAnsweredToday) Answer(Unmask(speaker));
        else if (remark.WhisperedTo == Seat && speaker.Human is not null)
            Answer(AnswerInPrivate(speaker, remark) with { WhisperedTo = speaker });
        else if (remark.About == Seat && (speaker.Human is not null || !hasAnsweredToday) && AnswerTo(speaker, remark.Gist) is { } answer)
            Answer(answer);
    }

    /// <summary>Its weightiest finding. To share one is to say what role it has, so small ones wait until that is known.</summary>
    public Remark? ShareFinding()
    {
        Findings.Untold.RemoveAll(finding => finding.About is { IsAlive: false });
        if (Findings.Untold.MinBy(Weightiness) is not { } best) return null;
        Findings.Untold.Remove(best);
        if (hasClaimed || best.About is null) return best;
        var story = Story;
        // A liar who has just thought of a better role cannot have found this out with it.
        return Claiming(best) is var told && told.Claim == story ? told : new("intro") { Claim = told.Claim };

        static (bool, bool, bool) Weightiness(Remark finding) =>
            (finding.Gist != Gist.Proof, finding.About is not null, finding.Gist == Gist.Nothing);
    }

    public Remark? GiveOpinion()
    {
        if (Jokes(0.35, 0.04)) return new("fool", Gist: Gist.Oddity);
        if (Suspects.MaxBy(Grudge) is not { } suspect) return null;
        var reasons = Suspects.Where(other => Grudge(other) > 0.5).OrderByDescending(Grudge).Select(Reason).OfType<Remark>();
        if (reasons.FirstOrDefault() is { } reason && Random.Chance(0.7)) return reason;
        // Whom it has named today it does not name again.
        var accusation = suspect == accusedToday ? null : Accusing(suspect);
        if (Grudge(suspect) > 2 && Random.Chance(0.5)) return accusation;
        var unknown =
            Strangers.Where(other => !suspicions.Claims.ContainsKey(other) && !suspicions.WasAsked(other) && !other.Has(Mark.Revealed));
        // Humans are asked first, to draw them into the talk.
        if (Random.Chance(0.6) && unknown.MaxBy(other => Grudge(other) + (other.Human is null ? 0 : 1)) is { } quiet) return Asking(quiet);
        return Grudge(suspect) > 0.2 ? accusation : new("musing");
    }

    /// <summary>Says what is wrong with a role that somebody has just claimed.</summary>
    public Remark? Contradict(Seat claimant) => IsFriend(claimant) || Reason(claimant) is not { Disputed: not null } flaw ? null : flaw;

    /// <summary>The one who claims a role that they cannot have.</summary>
    public Seat? Pretender(int claim) => suspicions.Pretender(claim);

    public bool SmellsAFool(Seat other) => Seat.Side == Side.Town && suspicions.SmellsAFool(other);

    /// <summary>Whom it would vote for, when a human asks.</summary>
    public Remark NameSuspect(Seat asker) => village.Day == 1 || Suspects.MaxBy(Grudge) is not { } suspect ? new("clueless")
        : new(suspect == asker ? "sure.you" : Grudge(suspect) > 1 ? "sure" : "vote.hunch", suspect, Gist.Suspicion);

    /// <summary>It stands by what it has said of somebody for the rest of the day.</summary>
    public void Spoke(Remark remark)
    {
        if (remark.Topic is "sure" or "hunch") accusedToday = remark.About;
        var speaksForThem = remark is { Gist: Gist.Vouch } or { Topic: "doubt" or "fair" or "thanks" };
        if (speaksForThem && remark.About is { } other && court.AccusedBy(Seat) != other) spared.Add(other);
    }

    public void Taunt()
    {
        if (Strangers.MaxBy(Grudge) is { } victim) act(new Client.TauntTargetMessage(victim.Position, subTarget: 1, Random.Next(Taunts)));
    }

    /// <summary>What it makes of a human's accusation of somebody else.</summary>
    public Remark Comment(Seat accuser, Seat accused, bool hasProof) =>
        suspicions.Confessed.Contains(accuser) ? new("distrust", accuser)
        : (Grudge(accused) > 0.9 && !spared.Contains(accused)) || suspicions.ReasonAgainst(accused) is { Disputed: not null }
            ? Reason(accused) ?? new("agree", accused, Gist.Suspicion)
        : new(hasProof ? "doubt.proof" : "doubt", accused);

    /// <summary>What it thinks of somebody, when a human asks.</summary>
    public Remark Describe(Seat other) =>
        Grudge(other) < 0.5 || spared.Contains(other) ? new("fair", other) : Reason(other) ?? Accusing(other);

    public Remark Defend() => Jokes(0.4, 0.06) ? new("fool.trial", Gist: Gist.Oddity) : Claiming(new("defence"));

    public Remark Testify() =>
        Findings.Entries.Count > 0 ? Findings.Entries[^1].Finding : new(village.Phase == Phase.Night ? "jail.plea" : "plea");

    /// <summary>
    /// What it tells the one among the living who hears the dead: all that it knows, as truthfully as its side would. Who that is, the
    /// dead do not learn.
    /// </summary>
    public Remark AnswerFromBeyond(Remark question) => question switch
    {
        { About: { IsAlive: true } other } => Describe(other),
        { Gist: Gist.Greeting } => new("ghost.greet"),
        { Gist: Gist.AsksKiller } when Seat.Death!.WasLynched => new("ghost.hanged"),
        { Gist: Gist.AsksKiller } when Seat.Death!.Causes.Exists(cause => cause is KillerIds.Guilt or KillerIds.Heartbreak) =>
            new("ghost.heart"),
        { Gist: Gist.AsksKiller } => Strangers.MaxBy(Grudge) is { } suspect && Grudge(suspect) > 0.3
            ? new("ghost.killer", suspect, Gist.Suspicion) : new("ghost.killer.unseen"),
        { Gist: Gist.AsksSight } => Findings.Entries.Count > 0 ? Findings.Entries[^1].Finding : new("ghost.blind"),
        // A villain cannot deny what the gravestone says. An honest soul whose stone was forged tells the truth.
        { Gist: Gist.Question } => new("ghost.role")
        {
            Claim = !IsHonest && RoleOnTheStone(Seat) is var role && Abilities.Knows(role) ? role : Story,
        },
        _ => TellAll(),
    };

    Remark TellAll() => HasProof ? ShareFinding()!
        : Strangers.MaxBy(Grudge) is not { } suspect || Grudge(suspect) < 0.3 ? new("ghost.blind")
        : Accusing(suspect);

    /// <summary>Whoever as good as knows it does not speak of a hunch.</summary>
    Remark Accusing(Seat suspect) => new(Grudge(suspect) > 2 ? "sure" : "hunch", suspect, Gist.Suspicion);

    /// <summary>Among the dead, unasked. Once a Medium talks to them, they only answer, and a dead Medium comes with a message.</summary>
    public Remark? Sigh() => HasProof ? ShareFinding() : CallsOnAHuman ? TellAll() : isConsulted ? null : new("ghost");

    /// <summary>Null if all lines for it have been used in this match: the same last words from two players would sound wrong.</summary>
    public Remark? LastWords()
    {
        var topic = Seat.Is(RoleIds.Jester) ? "last.fool" : Seat.Side.IsEvil() && Random.Chance(0.6) ? "last.evil" : "last.good";
        return speech.IsUsedUp(topic) ? null : new(topic);
    }

    /// <summary>A fool wants to seem guilty. Others have their gallows humour too, so it does not give him away.</summary>
    bool Jokes(double asFool, double otherwise) => Random.Chance(Seat.Is(RoleIds.Jester) ? asFool : otherwise);

    Remark? AnswerTo(Seat speaker, Gist gist) => gist switch
    {
        Gist.Proof or Gist.Suspicion when Jokes(0.5, 0.08) => new("fool", Gist: Gist.Oddity),
        Gist.Proof => Claiming(new("deny.proof", speaker)),
        Gist.Suspicion => speaker.Human is not null || Random.Chance(0.5) ? new("deny", speaker) : null,
        Gist.Question when Seat.Role.Id is RoleIds.Jailor or RoleIds.Mayor or RoleIds.Veteran && !hasClaimed && village.Day < 4 =>
            new("claim.refused", speaker),
        Gist.Question => Claiming(new("claim", speaker)),
        Gist.Vouch when speaker.Human is not null => new("thanks", speaker),
        Gist.Greeting => new("greet.back", speaker),
        Gist.AsksAdvice => new("advice", speaker),
        Gist.AsksWhom or Gist.AsksKiller => NameSuspect(speaker),
        Gist.AsksSight => ShareFinding() ?? new("clueless"),
        Gist.AsksWhy => new("because", speaker),
        Gist.Mention => new("yes", speaker),
        _ => null,
    };

    Remark AnswerInPrivate(Seat speaker, Remark remark) => remark switch
    {
        { Gist: Gist.AsksOpinion, About: { } other } when other != Seat => Describe(other),
        { About: { } other } when other != Seat => Comment(speaker, other, remark.Gist == Gist.Proof),
        { Gist: Gist.Question } => new("claim", speaker) { Claim = Story },
        { Claim: { } claim } => new(Sides.Of(village.Rules.Roles[claim]).IsEvil() ? "claim.confessed" : "claim.noted", speaker),
        _ => AnswerTo(speaker, remark.Gist) ?? new("yes", speaker),
    };

    void HearInTheDark(Seat speaker, Remark remark)
    {
        if (!Seat.IsAlive) isConsulted |= speaker.IsAlive;
        else if (Seat.Tonight.Jailor == speaker)
        {
            speech.Answer(this, hasAnsweredInJail ? Testify() : new("jail.claim") { Claim = Story });
            hasAnsweredInJail = true;
        }
        else if (speaker.Tonight.Jailor == Seat)
        {
            suspicions.Weigh(speaker, remark with { WhisperedTo = Seat });
            if (speaker.Human is not null) speech.Answer(this, new(remark.Claim is null ? "jail.again" : "jail.noted"));
        }
        else if (!speaker.IsAlive && remark is { Gist: Gist.Proof or Gist.Suspicion, About: { } named } && named != Seat)
            HearASpirit(speaker, remark);
        else if (speaker.Human is not null && speaker.IsAlive && Seat.IsInLeagueWith(speaker)) HearMate(remark);
        else if (remark is { Topic: "league.plan", About: { } wanted } && Seat.IsInLeagueWith(speaker)) proposal ??= wanted;
    }

    /// <summary>Somebody claims the role that it has itself. Unless there is only one, it does not give itself away to say so.</summary>
    bool IsRobbedBy(Seat other) => IsHonest && suspicions.Claims.TryGetValue(other, out var claim) && suspicions.IsStolen(claim)
        && (hasClaimed || Dealer.IsUnique(village.Rules, claim));

    Remark Unmask(Seat impostor) =>
        Claiming(new("impostor", impostor, Dealer.IsUnique(village.Rules, Story) ? Gist.Proof : Gist.Suspicion));

    /// <summary>The word of a spirit is worth what its gravestone says.</summary>
    void HearASpirit(Seat spirit, Remark remark)
    {
        var wasVillain = spirit.TraitorTo is not null || Sides.Of(village.Rules.Roles[RoleOnTheStone(spirit)]).IsEvil();
        if (spirit.Human is not null) speech.Answer(this, new(wasVillain ? "spirit.refused" : "spirit.heard", spirit));
        if (wasVillain) return;
        suspicions.Weigh(spirit, remark);
        if (IsHonest) Findings.Write(new("saw.spirit", remark.About, remark.Gist) { What = BotSpeech.CallName(spirit) });
    }

    static int RoleOnTheStone(Seat dead) => dead.Death!.ShownRole ?? dead.Role.Id;

    /// <summary>What speaks against somebody, if nobody has said it yet, and it is not about this bot as well.</summary>
    Remark? Reason(Seat suspect) => suspicions.ReasonAgainst(suspect) is { } reason && speech.IsNew(reason)
        && !(hasClaimed && reason.Disputed == Story) && reason.What != BotSpeech.CallName(Seat) ? reason : null;

    Remark Asking(Seat other)
    {
        var question = new Remark("ask", other, Gist.Question);
        suspicions.Weigh(Seat, question);
        return question;
    }

    Remark Claiming(Remark remark)
    {
        // Most liars have not listened: where the list leaves much open, they would otherwise never be found out.
        if (!hasClaimed && !IsHonest && Random.Chance(0.2) && suspicions.IsTaken(Story))
        {
            cover = null;
            Findings.Forget();
            WriteWill();
        }
        hasClaimed = true;
        return remark with { Claim = Story };
    }

    void Answer(Remark remark)
    {
        if (Seat.Has(Mark.Silenced) || village.Phase is Phase.Defense or Phase.LastWords) return;
        hasAnsweredToday = true;
        speech.Answer(this, remark);
    }
}
