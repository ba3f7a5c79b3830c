namespace Hollowmere.PracticeServer;

/// <summary>
/// Takes each spoken line to the bots that hear it, and has somebody answer a human: by day, in their league, or among the dead.
/// </summary>
sealed class BotConversation(Village village, BotSpeech speech, BotRoster bots)
{
    /// <summary>What each human says to the town, to their league or to one neighbour. No whisper interrupts the rest.</summary>
    readonly Dictionary<(Seat Speaker, Seat? Ear, bool IsNight), Monologue> monologues = [];

    public void Relay(Spoken spoken)
    {
        var (speaker, line, audience) = spoken;
        // Before the roles are dealt nobody has anything to hide.
        if (speaker.Roles.Count == 0) return;
        var remarks = speaker.Human is null ? [speech.Current!] : Understand(speaker, line, audience).ConvertAll(FindPretender);
        // What is whispered to somebody is about them, unless it names another.
        if (audience is [var only] && only != speaker) remarks = remarks.ConvertAll(remark => remark with
        {
            WhisperedTo = only, About = remark.About ?? only, Gist = remark.Gist == Gist.Nothing ? Gist.Mention : remark.Gist,
        });
        foreach (var remark in remarks)
            foreach (var listener in bots.All.Where(bot => bot.Seat != speaker && audience.Contains(bot.Seat)))
                listener.Answers.Hear(speaker, remark);
        if (remarks[0] is { Topic: "league.plan", About: { } wanted })
            foreach (var mate in bots.All.Where(bot => audience.Contains(bot.Seat))) mate.Night.NotePlan(wanted);
        if (speaker.Human is not null && village.IsPlotting(speaker)) PassOnOrders(speaker, line);
        var isOpenTalk = audience.Count > 1 && village.Phase is Phase.FirstDay or Phase.Discussion or Phase.Voting;
        if (isOpenTalk && speaker.IsAlive && remarks[0].Claim is not null && !speech.IsAnswering) Contradict(speaker);
        // What matters most comes first, and is answered.
        if (speaker.Human is not null && village.Phase != Phase.EndGame) Answer(speaker, line, remarks[0], audience, isOpenTalk);
    }

    /// <summary>A mate who is called by name goes where a human sends them.</summary>
    void PassOnOrders(Seat human, string line)
    {
        foreach (var (mate, goal) in new LeagueTalk(new HumanLine(line, human, village).Clauses).Orders)
            if (human.IsInLeagueWith(mate) && !human.IsInLeagueWith(goal)) bots.Living.Find(bot => bot.Seat == mate)?.Night.GoTo(goal);
    }

    List<Remark> Understand(Seat human, string line, IReadOnlyList<Seat> audience)
    {
        var circle = (human, audience is [var only] ? only : null, village.Phase == Phase.Night);
        if (!monologues.TryGetValue(circle, out var monologue)) monologues[circle] = monologue = new(human, village);
        return monologue.GoOn(line, RoleKnownTo(audience, human));
    }

    /// <summary>What they have claimed holds until they claim another role. Not everybody has heard what was whispered.</summary>
    Role? RoleKnownTo(IReadOnlyList<Seat> audience, Seat human) =>
        bots.All.Where(bot => bot.Seat.IsAlive && audience.Contains(bot.Seat)).Select(bot => bot.ClaimOf(human)).Distinct().ToList()
            is [{ } role] ? village.Rules.Roles[role] : null;

    /// <summary>"The Doctor is dead!" speaks against whoever claims to be the Doctor, if that is so.</summary>
    Remark FindPretender(Remark remark)
    {
        if (remark is not { Disputed: { } role, About: null }) return remark;
        var pretender = bots.Living.Select(bot => bot.Pretender(role)).FirstOrDefault(seat => seat is not null);
        return pretender is null ? remark with { Gist = Gist.Nothing } : remark with { About = pretender };
    }

    /// <summary>Somebody says so when a role that has just been claimed cannot be true.</summary>
    void Contradict(Seat claimant)
    {
        foreach (var bot in bots.Talkers.Where(bot => bot.Seat != claimant))
        {
            if (bot.Talk.Contradict(claimant) is not { } flaw) continue;
            speech.Answer(bot.Seat, flaw);
            return;
        }
    }

    void Answer(Seat human, string line, Remark remark, IReadOnlyList<Seat> audience, bool isOpenTalk)
    {
        var ghosts = bots.Ghosts.FindAll(bot => audience.Contains(bot.Seat));
        if (isOpenTalk && human.IsAlive) AnswerInTown(human, line, remark);
        else if (ghosts.Count > 0 && (human.IsAlive ? village.Phase == Phase.Night : remark.IsQuestion))
            AnswerFromBeyond(line, remark, ghosts);
        else if (!human.IsAlive && ghosts.Count > 0 && !speech.IsAnswering) speech.Answer(ghosts[0].Seat, new("ghost.back", human));
        else if (human.IsAlive && village.Phase == Phase.Night && !speech.IsAnsweringAmong(audience))
            AnswerInLeague(human, line, remark, audience);
    }

    /// <summary>Whoever is called by name answers, or else anybody of the league.</summary>
    void AnswerInLeague(Seat human, string line, Remark remark, IReadOnlyList<Seat> audience)
    {
        var mates = bots.Living.FindAll(bot => bot.Seat.IsInLeagueWith(human) && audience.Contains(bot.Seat));
        var mate = mates.Find(bot => Understanding.Names(line, bot.Seat, village)) ?? mates.FirstOrDefault();
        if (mate?.Night.Confer(human, remark) is { } answer) speech.Answer(mate.Seat, answer);
    }

    /// <summary>
    /// Dead bots answer a Medium, or a ghost who asks: those who are called by name, or else the two with the most to tell.
    /// </summary>
    void AnswerFromBeyond(string line, Remark remark, List<Bot> ghosts)
    {
        var asked = ghosts.FindAll(ghost => Understanding.Names(line, ghost.Seat, village));
        if (asked.Count == 0 && village.Seats.FirstOrDefault(seat =>
                seat is { IsAlive: false, Presence: Presence.Gone } && Understanding.Names(line, seat, village)) is { } gone)
        {
            speech.Answer(ghosts[0].Seat, new("ghost.gone", gone));
            return;
        }
        foreach (var ghost in asked.Count > 0 ? asked : ghosts.OrderBy(ghost => !ghost.Talk.HasProof).Take(2))
            speech.Answer(ghost.Seat, ghost.Answers.FromBeyond(remark));
    }

    /// <summary>A bystander takes up what a human has said.</summary>
    void AnswerInTown(Seat human, string line, Remark remark)
    {
        var isOpenQuestion = remark is { Gist: Gist.Question or Gist.AsksSight, About: null };
        var bystanders = bots.Talkers.FindAll(bot => bot.Seat != remark.About);
        var asked = remark.Gist == Gist.AsksOpinion ? bystanders.Find(bot => Understanding.Names(line, bot.Seat, village))
            : isOpenQuestion ? bystanders.Find(bot => bot.Talk.HasNews) : null;
        if ((asked ?? bystanders.FirstOrDefault()) is not { } bystander) return;
        var response = remark switch
        {
            { Gist: Gist.Proof or Gist.Suspicion, About: { } accused } =>
                bystander.Answers.Comment(human, accused, remark.Gist == Gist.Proof),
            { Gist: Gist.AsksOpinion, About: { } other } => bystander.Answers.Describe(other, human),
            { Claim: not null } when speech.IsAnswering => null,
            { Claim: { } claim } => bystander.Answers.AnswerClaim(human, claim),
            { Gist: Gist.News } => new("claim.noted", human),
            { Gist: Gist.Greeting, About: null } => new("greet.back", human),
            { Gist: Gist.AsksAdvice, About: null } => new("advice", human),
            { Gist: Gist.AsksWhy, About: null } => new("because", human),
            { Gist: Gist.AsksWhom or Gist.AsksKiller, About: null } => bystander.Answers.NameSuspect(human),
            _ when isOpenQuestion => bystander.Talk.ShareFinding() ?? new("clueless"),
            _ => null,
        };
        if (response is not null) speech.Answer(bystander.Seat, response);
        var warning = new Remark("fool.smelt", human);
        if (remark.Claim is not null && speech.IsNew(warning)
            && bystanders.Find(bot => bot != bystander && bot.SmellsAFool(human)) is { } sceptic) speech.Answer(sceptic.Seat, warning);
    }
}
