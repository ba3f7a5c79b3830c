namespace Hollowmere.PracticeServer;

/// <summary>What one bot makes of others' lines, and what it answers.</summary>
sealed class BotAnswers(BotMind mind, BotTalk talk, BotNight night)
{
    bool hasAnsweredToday, hasAnsweredInJail;

    Seat Self => mind.Seat;
    Village Village => mind.Village;

    public void WakeUp() => hasAnsweredToday = hasAnsweredInJail = false;

    public void Hear(Seat speaker, Remark remark)
    {
        if (Village.Phase == Phase.Night)
        {
            HearInTheDark(speaker, remark);
            return;
        }
        if (!Self.IsAlive || !speaker.IsAlive || Village.Phase is < Phase.FirstDay or Phase.EndGame) return;
        mind.Suspicions.Weigh(speaker, remark);
        if (remark.Claim is not null && mind.WouldUnmask(speaker) && !hasAnsweredToday) Answer(mind.Unmask(speaker));
        else if (remark.WhisperedTo == Self && speaker.Human is not null)
        {
            if (AnswerInPrivate(speaker, remark) is { } reply) Answer(reply with { WhisperedTo = speaker });
        }
        else if (remark.About == Self && (speaker.Human is not null || !hasAnsweredToday) && AnswerTo(speaker, remark) is { } answer)
            Answer(answer);
    }

    /// <summary>Whom it would vote for, when a human asks.</summary>
    public Remark NameSuspect(Seat asker) => Village.Day == 1 || mind.Suspects.MaxBy(mind.Grudge) is not { } suspect ? new("clueless")
        : new(suspect == asker ? "sure.you" : mind.Grudge(suspect) > 1 ? "sure" : "vote.hunch", suspect, Gist.Suspicion);

    /// <summary>What it makes of a human's accusation of somebody else.</summary>
    public Remark Comment(Seat accuser, Seat accused, bool hasProof) =>
        mind.Suspicions.Confessed.Contains(accuser) ? new("distrust", accuser)
        : (mind.Grudge(accused) > 0.9 && !mind.Spared.Contains(accused))
            || mind.Suspicions.ReasonAgainst(accused) is { Disputed: not null }
            ? mind.Reason(accused) ?? new("agree", accused, Gist.Suspicion)
        : new(hasProof ? "doubt.proof" : "doubt", accused);

    /// <summary>What it thinks of somebody, when a human asks.</summary>
    public Remark Describe(Seat other, Seat? asker = null) =>
        mind.Grudge(other) < 0.5 || mind.Spared.Contains(other) ? new(other == asker ? "claim.noted" : "fair", other)
        : mind.Reason(other) ?? mind.Accusing(other);

    public Remark AnswerClaim(Seat speaker, int claim) =>
        new(Sides.Of(Village.Rules.Roles[claim]).IsEvil() ? "claim.confessed" : "claim.noted", speaker);

    /// <summary>
    /// What it tells the one among the living who hears the dead: all that it knows, as truthfully as its side would. Who that is, the
    /// dead do not learn.
    /// </summary>
    public Remark FromBeyond(Remark question) => question switch
    {
        { About: { IsAlive: true } other } => Describe(other),
        { Gist: Gist.Greeting } => new("ghost.greet"),
        { Gist: Gist.AsksKiller } when Self.Death!.WasLynched => new("ghost.hanged"),
        { Gist: Gist.AsksKiller } when Self.Death!.Causes.Exists(cause => cause is KillerIds.Guilt or KillerIds.Heartbreak) =>
            new("ghost.heart"),
        // Of an execution or a haunting there is nothing to guess.
        { Gist: Gist.AsksKiller } when Self.Death!.Causes.Exists(cause => cause is KillerIds.Jailor or KillerIds.Jester) =>
            new("ghost.stone"),
        { Gist: Gist.AsksKiller } => mind.Strangers.MaxBy(mind.Grudge) is { } suspect && mind.Grudge(suspect) > 0.3
            ? new("ghost.killer", suspect, Gist.Suspicion) : new("ghost.killer.unseen"),
        { Gist: Gist.AsksSight } => mind.Findings.Entries.Count > 0 ? mind.Findings.Entries[^1].Finding : new("ghost.blind"),
        // A villain cannot deny what the gravestone says. An honest soul whose stone was forged tells the truth.
        { Gist: Gist.Question } => new("ghost.role")
        {
            Claim = !mind.Story.IsHonest && Village.RoleOnTheStone(Self) is { } shown ? shown.Id : mind.Story.Role,
        },
        _ => talk.TellAll(),
    };

    Remark? AnswerTo(Seat speaker, Remark remark) => remark.Gist switch
    {
        Gist.Proof or Gist.Suspicion when mind.Jokes(0.5, 0.08) => new("fool", Gist: Gist.Oddity),
        Gist.Proof => mind.Story.Claim(new("deny.proof", speaker)),
        Gist.Suspicion => speaker.Human is not null || mind.Random.Chance(0.5) ? new("deny", speaker) : null,
        Gist.Question when Self.Role.Id is RoleIds.Jailor or RoleIds.Mayor or RoleIds.Veteran
            && !mind.Story.HasClaimed && Village.Day < 4 => new("claim.refused", speaker),
        Gist.Question => mind.Story.Claim(new("claim", speaker)),
        Gist.Vouch when speaker.Human is not null => new("thanks", speaker),
        Gist.TakenBack => new("claim.noted", speaker),
        Gist.Greeting => new("greet.back", speaker),
        Gist.AsksAdvice => new("advice", speaker),
        Gist.AsksWhom or Gist.AsksKiller => NameSuspect(speaker),
        Gist.AsksSight => talk.ShareFinding() ?? mind.Findings.Entries.LastOrDefault().Finding ?? new("clueless"),
        Gist.AsksWhy => new("because", speaker),
        // "I am the Medium, Nell", after Nell has asked.
        Gist.Mention when remark.Claim is { } claim => talk.Contradict(speaker) ?? AnswerClaim(speaker, claim),
        // To a line that holds a name and cannot be followed, silence is the better answer.
        Gist.Mention when remark.IsCall => new("yes", speaker),
        _ => null,
    };

    Remark? AnswerInPrivate(Seat speaker, Remark remark) => remark switch
    {
        { Gist: Gist.AsksOpinion or Gist.Vouch, About: { } other } when other != Self => Describe(other, speaker),
        { Gist: Gist.Proof or Gist.Suspicion, About: { } other } when other != Self => Comment(speaker, other, remark.Gist == Gist.Proof),
        { Gist: Gist.News } => new("claim.noted", speaker),
        { Gist: Gist.Question } => new("claim", speaker) { Claim = mind.Story.Role },
        { Claim: { } claim } => AnswerClaim(speaker, claim),
        _ => AnswerTo(speaker, remark),
    };

    void HearInTheDark(Seat speaker, Remark remark)
    {
        if (!Self.IsAlive) talk.IsConsulted |= speaker.IsAlive;
        else if (Self.Tonight.Jailor == speaker)
        {
            mind.Speech.Answer(Self, hasAnsweredInJail ? talk.Testify() : new("jail.claim") { Claim = mind.Story.Role });
            hasAnsweredInJail = true;
        }
        else if (speaker.Tonight.Jailor == Self)
        {
            mind.Suspicions.Weigh(speaker, remark with { WhisperedTo = Self });
            if (speaker.Human is not null) mind.Speech.Answer(Self, new(remark.Claim is null ? "jail.again" : "jail.noted"));
        }
        else if (!speaker.IsAlive && remark is { Gist: Gist.Proof or Gist.Suspicion, About: { } named } && named != Self)
            HearASpirit(speaker, remark);
        else if (speaker.Human is not null && speaker.IsAlive && Self.IsInLeagueWith(speaker)) night.HearMate(remark);
    }

    /// <summary>Believes what a dead player says, unless the role on their gravestone is an evil one.</summary>
    void HearASpirit(Seat spirit, Remark remark)
    {
        var wasVillain = Village.SideOnTheStone(spirit)?.IsEvil() == true;
        if (spirit.Human is not null) mind.Speech.Answer(Self, new(wasVillain ? "spirit.refused" : "spirit.heard", spirit));
        if (wasVillain) return;
        mind.Suspicions.Weigh(spirit, remark);
        if (mind.Story.IsHonest) mind.Findings.Write(new("saw.spirit", remark.About, remark.Gist) { What = BotSpeech.CallName(spirit) });
    }

    void Answer(Remark remark)
    {
        if (Self.Has(Mark.Silenced) || Village.Phase is Phase.Defense or Phase.LastWords) return;
        hasAnsweredToday = true;
        mind.Speech.Answer(Self, remark);
    }
}
